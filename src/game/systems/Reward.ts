/*
 * Checks configured rewards and adds them to a save. Validation takes unknown data, stops at the
 * first fault and narrows the value to `Reward`. Granting relies on that for amounts and booster
 * ids and does not check them again, so configured data has to be validated first. Both accept a
 * wording, so that the same rules can report faults in the terms of another kind of configuration.
 */
import { isPlainObject } from '../core/FieldChecks.ts';
import type { BoosterPouch, InGameBoosterId, OuterBoosterId } from './Boosters.ts';
import { changeBoosterCount, isInGameBoosterId, isOuterBoosterId } from './Boosters.ts';
import type { InfiniteBoostersState } from './InfiniteBoosters.ts';
import { addInfiniteBoosterWindow, isInfiniteBoosterType } from './InfiniteBoosters.ts';

export interface InGameBoosterGrant {
  boosterId: InGameBoosterId;
  amount: number;
}

/** A reward from a daily login, a timed event or a purchase. */
export type Reward =
  | { type: 'coins'; amount: number }
  | { type: 'outerBooster'; boosterId: OuterBoosterId; amount: number }
  | { type: 'inGameBooster'; boosterId: InGameBoosterId; amount: number }
  | { type: 'inGameBoosterBundle'; boosters: InGameBoosterGrant[] }
  | { type: 'infiniteBooster'; boosterType: string };

/** Error messages about rewards, worded for one kind of configuration. */
export interface RewardWording {
  /** Start of the error message about a reward that cannot be granted. */
  source: string;
  notAnObject(path: string, what: 'reward' | 'grant'): string;
  badField(path: string, field: string, fault: string): string;
  duplicateBooster(path: string, id: string): string;
  unknownType(path: string, type: unknown): string;
}

const DAILY_REWARD_WORDING: RewardWording = {
  source: 'Daily reward',
  notAnObject: (path, what) => `${path}: ${what} must be an object`,
  badField: (path, field, fault) => `${path}: ${field} ${fault}`,
  duplicateBooster: (path, id) => `${path}: duplicate boosterId ${id}`,
  unknownType: (path, type) => `${path}: unknown reward type ${type}`,
};

/** Throws an error for the first fault of a configured reward. `path` is its position in the configuration. */
export function validateDailyReward(
  reward: unknown,
  path: string,
  wording: RewardWording = DAILY_REWARD_WORDING,
): asserts reward is Reward {
  if (!isPlainObject(reward)) throw new Error(wording.notAnObject(path, 'reward'));
  const requireField = (isValid: boolean, field: string, fault: string) => {
    if (!isValid) throw new Error(wording.badField(path, field, fault));
  };
  switch (reward.type) {
    // An infinite booster has no amount, so this case returns before the amount check at the end.
    // A bundle does too, because its amounts belong to the single grants.
    case 'infiniteBooster':
      requireField(isInfiniteBoosterType(reward.boosterType), 'boosterType', 'must be a valid infinite booster type');
      return;
    case 'inGameBoosterBundle':
      validateBoosterBundleGrants(reward.boosters, path, wording);
      return;
    case 'outerBooster':
      requireField(isOuterBoosterId(reward.boosterId), 'boosterId', 'must be a known outer booster');
      break;
    case 'inGameBooster':
      requireField(isInGameBoosterId(reward.boosterId), 'boosterId', 'must be a known in-game booster');
      break;
    case 'coins':
      break;
    default:
      // A missing `type` ends here as well, reported as undefined.
      throw new Error(wording.unknownType(path, reward.type));
  }
  // Reached by the cases that break: coins and both kinds of single booster.
  requireField(isPositiveInteger(reward.amount), 'amount', 'must be a positive integer');
}

export function validateBoosterBundleGrants(
  grants: unknown,
  path: string,
  wording: RewardWording = DAILY_REWARD_WORDING,
): void {
  // An empty bundle is refused, since it would pass as a reward but give nothing.
  if (!Array.isArray(grants) || grants.length === 0) {
    throw new Error(wording.badField(path, 'boosters', 'must be a non-empty array'));
  }
  // Each booster may appear once per bundle, so its whole amount stands in one grant.
  const seen = new Set<string>();
  grants.forEach((grant: unknown, index) => {
    // Points to the faulty grant: with the path `rewards[2]`, the second grant is reported as
    // `rewards[2].boosters[1]`.
    const at = `${path}.boosters[${index}]`;
    if (!isPlainObject(grant)) throw new Error(wording.notAnObject(at, 'grant'));
    const { boosterId, amount } = grant;
    if (!isInGameBoosterId(boosterId)) {
      throw new Error(wording.badField(at, 'boosterId', 'must be a known in-game booster'));
    }
    if (seen.has(boosterId)) throw new Error(wording.duplicateBooster(at, boosterId));
    if (!isPositiveInteger(amount)) throw new Error(wording.badField(at, 'amount', 'must be a positive integer'));
    seen.add(boosterId);
  });
}

export interface RewardGrantOptions {
  now: number;
  wording?: RewardWording;
}

interface Possessions extends BoosterPouch {
  totalCurrency: number;
  infiniteBoosters: InfiniteBoostersState;
}

/** Counts have no upper limit. */
export function applyDailyReward<Save extends Possessions>(
  save: Save,
  reward: Reward,
  { now, wording = DAILY_REWARD_WORDING }: RewardGrantOptions,
): Save {
  // There is no default case: if `Reward` gains a type, strict compilation fails here until it is
  // handled.
  switch (reward.type) {
    case 'coins':
      return { ...save, totalCurrency: save.totalCurrency + reward.amount };
    case 'outerBooster':
    case 'inGameBooster':
      return changeBoosterCount(save, reward.boosterId, reward.amount);
    case 'inGameBoosterBundle':
      // Each grant builds on the save that the previous one returned. Starting from `save` every
      // time would keep only the last grant.
      return reward.boosters.reduce((next, grant) => changeBoosterCount(next, grant.boosterId, grant.amount), save);
    case 'infiniteBooster': {
      const next = addInfiniteBoosterWindow(save, reward.boosterType, now);
      // `boosterType` is a plain string in `Reward`, so the compiler cannot rule out an unknown
      // one. Throwing keeps the caller from storing a save without the reward.
      if (!next) throw new Error(`${wording.source} has invalid infinite booster type: ${reward.boosterType}`);
      return next;
    }
  }
}

/**
 * Converts nothing: the string '3' fails, as do 0, 1.5 and NaN. `Number(value)` is there for the
 * compiler, because `Number.isInteger` does not narrow the type.
 */
export function isPositiveInteger(value: unknown): value is number {
  return Number.isInteger(value) && Number(value) > 0;
}
