/*
 * Decides after each eligible level completion whether an ad may follow, from persisted counters
 * and a policy. The class reads the state, lets pure functions compute the next one and writes it
 * back. Recording a completion only advances the counters; the ad itself must be reported in a
 * second call, which restarts the count and the cooldown.
 */
import { isPlainObject } from '../core/FieldChecks.ts';
import { createLogger } from '../core/Logger.ts';
import { finiteOr, finiteOrNull, wholeCount } from '../core/Numbers.ts';
import type { SafeStorage } from '../core/SafeStorage.ts';
import { StoredRecord } from '../core/StoredRecord.ts';

/** Stored outside the save, so that a new game does not bring back the first completion without an ad. */
export const INTERSTITIAL_CADENCE_STORAGE_KEY = 'burrowlark-level-finish-interstitial-v1';

export interface InterstitialCadenceState {
  eligibleCompletions: number;
  /**
   * Also grows during the skipped first completions and while the cooldown blocks an ad. Only a
   * recorded showing sets it back to 0.
   */
  completionsSinceLastInterstitial: number;
  lastInterstitialShownAtMs: number | null;
}

export interface InterstitialPolicy {
  firstEligibleCompletionsToSkip: number;
  completionsPerInterstitial: number;
  cooldownMs: number;
}

export interface InterstitialDecision {
  shouldShow: boolean;
  /** The rule that spoke against an ad, or 'eligible'. */
  reason: 'first-eligible-skip' | 'cadence' | 'cooldown' | 'eligible';
  /** New state, which includes this completion. */
  state: InterstitialCadenceState;
}

export const DEFAULT_INTERSTITIAL_POLICY: Readonly<InterstitialPolicy> = {
  firstEligibleCompletionsToSkip: 1,
  completionsPerInterstitial: 3,
  cooldownMs: 180_000,
};

export function normalizeInterstitialCadenceState(stored: unknown): InterstitialCadenceState {
  const state = isPlainObject(stored) ? stored : {};
  const shownAt = finiteOrNull(state.lastInterstitialShownAtMs);
  return {
    eligibleCompletions: wholeCount(state.eligibleCompletions),
    completionsSinceLastInterstitial: wholeCount(state.completionsSinceLastInterstitial),
    lastInterstitialShownAtMs: shownAt === null ? null : wholeCount(shownAt),
  };
}

export function normalizeInterstitialPolicy(policy: Partial<InterstitialPolicy>): InterstitialPolicy {
  // Falls back field by field, so a partial policy keeps the defaults for the rest.
  const read = (field: keyof InterstitialPolicy) =>
    wholeCount(finiteOr(policy[field], DEFAULT_INTERSTITIAL_POLICY[field]));
  return {
    firstEligibleCompletionsToSkip: read('firstEligibleCompletionsToSkip'),
    completionsPerInterstitial: Math.max(1, read('completionsPerInterstitial')),
    cooldownMs: read('cooldownMs'),
  };
}

/** Counts one more eligible completion and decides whether an ad may follow it. */
export function evaluateInterstitialEligibility(
  stored: unknown,
  now: number,
  policy: InterstitialPolicy = DEFAULT_INTERSTITIAL_POLICY,
): InterstitialDecision {
  // Normalizing builds a new object, so the increments below do not alter the caller's state.
  const state = normalizeInterstitialCadenceState(stored);
  state.eligibleCompletions += 1;
  state.completionsSinceLastInterstitial += 1;
  const reason = interstitialReason(state, now, policy);
  return { shouldShow: reason === 'eligible', reason, state };
}

/**
 * Keeps `eligibleCompletions`, so the skip at the beginning does not repeat after an ad.
 */
export function resetInterstitialCadenceAfterShow(stored: unknown, now: number): InterstitialCadenceState {
  return {
    ...normalizeInterstitialCadenceState(stored),
    completionsSinceLastInterstitial: 0,
    lastInterstitialShownAtMs: Math.max(0, finiteOr(now, Date.now())),
  };
}

export interface InterstitialCadenceOptions {
  storage?: SafeStorage;
  storageKey?: string;
  policy?: Partial<InterstitialPolicy>;
}

/** Decides when an ad may follow a finished level. The counters continue across sessions. */
export class LevelFinishInterstitialCadence {
  private readonly stored: StoredRecord<InterstitialCadenceState>;
  private readonly policy: InterstitialPolicy;

  constructor({
    storage,
    storageKey: key = INTERSTITIAL_CADENCE_STORAGE_KEY,
    policy = {},
  }: InterstitialCadenceOptions = {}) {
    const logger = createLogger('ads');
    this.stored = new StoredRecord({ key, parse: normalizeInterstitialCadenceState, logger, storage });
    // Normalized once here, because the evaluation uses its policy as given.
    this.policy = normalizeInterstitialPolicy(policy);
  }

  getState(): InterstitialCadenceState {
    return this.stored.read() ?? normalizeInterstitialCadenceState(null);
  }

  recordEligibleCompletion(now = Date.now()): InterstitialDecision {
    const decision = evaluateInterstitialEligibility(this.getState(), now, this.policy);
    // Written even when no ad may follow, otherwise the counters would never reach the thresholds.
    this.stored.write(decision.state);
    return decision;
  }

  /**
   * Call this once the ad was shown. Without it, the count stays at the threshold and no cooldown
   * starts, so the next completion is eligible again.
   */
  recordInterstitialShown(now = Date.now()): void {
    this.stored.write(resetInterstitialCadenceAfterShow(this.getState(), now));
  }

  /** Called when the opt-out prompt was shown in place of an ad. */
  recordInterstitialOpportunityHandled(now = Date.now()): void {
    // The prompt uses up the ad's turn: the count restarts and the cooldown runs as after an ad.
    this.recordInterstitialShown(now);
  }
}

export function createLevelFinishInterstitialCadence(): LevelFinishInterstitialCadence {
  return new LevelFinishInterstitialCadence();
}

/**
 * Returns the first rule that blocks an ad. With the default policy and no earlier ad, completion
 * 1 gives "first-eligible-skip", completion 2 gives "cadence" (2 < 3) and completion 3 is
 * eligible. After that ad, completion 6 is the next candidate; if it comes 100 seconds later, it
 * gives "cooldown", and completion 7 can qualify as soon as 180 seconds have passed.
 */
function interstitialReason(
  state: InterstitialCadenceState,
  now: number,
  policy: InterstitialPolicy,
): InterstitialDecision['reason'] {
  if (state.eligibleCompletions <= policy.firstEligibleCompletionsToSkip) return 'first-eligible-skip';
  if (state.completionsSinceLastInterstitial < policy.completionsPerInterstitial) return 'cadence';
  const shownAt = state.lastInterstitialShownAtMs;
  // A timestamp in the future comes from a wrong clock and causes no cooldown.
  const isRecent = shownAt !== null && shownAt <= now && now - shownAt < policy.cooldownMs;
  return isRecent ? 'cooldown' : 'eligible';
}
