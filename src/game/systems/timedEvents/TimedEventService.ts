import type { Reward } from '../Reward.ts';
import { applyDailyReward } from '../Reward.ts';
import type { SaveAccess, SaveData } from '../SaveData.ts';
import type { TimedEventFinds, TimedEventProgress } from './TimedEventProgress.ts';
import {
  addCollectedSlot,
  claimMilestone,
  collectedSlotsForLevel,
  countCollectedSlots,
  createIdleTimedEventProgress,
  firstUnclaimedMilestoneIndex,
  isFilledText,
  isMilestoneClaimable,
  isPeriodRunning,
  isTimedEventsAvailable,
  normalizeTimedEventsState,
  normalizeTreasureHuntStateForLevel,
  removeLevelSlots,
  rollTimedEventPeriods,
  spawnSlotsPerLevel,
} from './TimedEventProgress.ts';
import type { SpawnableId, TimedEventDefinition, TimedEventMilestone, TimedEventsConfig } from './TimedEventsConfig.ts';
import {
  DEFAULT_TIMED_EVENTS_CONFIG,
  isSlotNumber,
  TIMED_EVENT_REWARD_WORDING,
  validateTimedEventsConfig,
} from './TimedEventsConfig.ts';

export interface TimedEventMilestoneView extends TimedEventMilestone {
  unlocked: boolean;
  claimed: boolean;
}

/** An active event as the run, its HUD and the home screen show it. */
export interface TimedEventView {
  eventId: string;
  spawnableId: SpawnableId;
  displayName: string;
  subtype: string;
  collectedCount: number;
  timeRemainingMs: number;
  spawnPerLevel: number;
  tint: { color: number; alpha: number };
  milestones: TimedEventMilestoneView[];
  /** Null once all milestones are claimed. */
  nextMilestoneCount: number | null;
}

export interface TimedEventsState {
  active: boolean;
  events: readonly (TimedEventView & { status: 'active'; durationSeconds: number; pendingEndScreen: null })[];
}

export const INACTIVE_TIMED_EVENTS_STATE: TimedEventsState = { active: false, events: [] };

export interface TimedEventMilestonePick {
  milestone: TimedEventMilestoneView;
  index: number;
  claimable: boolean;
}

/** Returns the milestone that can be claimed, otherwise the next one to reach, otherwise the last one. */
export function currentTimedEventMilestone({ eventId, milestones }: TimedEventView): TimedEventMilestonePick {
  const ready = milestones.findIndex(({ unlocked, claimed }) => unlocked && !claimed);
  const open = milestones.findIndex(({ claimed }) => !claimed);
  const index = [ready, open].find((found) => found >= 0) ?? milestones.length - 1;
  const milestone = milestones[index];
  if (!milestone) throw new Error(`Timed event ${eventId} has no milestones.`);
  return { milestone, index, claimable: index === ready };
}

export interface TimedEventSlots {
  spawnableId: string;
  levelId: string;
  /** Number of pickups in a level that places them by hand. */
  slotCountOverride?: number;
}

export interface TimedEventClaim {
  eventId: string;
  milestoneIndex: number;
  reward: Reward;
}

export interface TimedEventServiceOptions extends SaveAccess {
  config?: TimedEventsConfig;
  now?: () => number;
  /** Called with the save that already counts the pickup. What it returns is stored. */
  noteFind?: (save: SaveData, find: TimedEventFinds) => SaveData;
}

/**
 * Manages the timed events of the live save: periods, pickups and milestones. Every operation first updates the events
 * to the current time, and writes the save only if something changed.
 */
export class TimedEventService {
  private readonly save: SaveAccess;
  private readonly noteFind: NonNullable<TimedEventServiceOptions['noteFind']>;
  private readonly config: TimedEventsConfig;
  private readonly now: () => number;
  /** Events that were last checked and updated, cached because the state is read every frame. */
  private soundEvents: readonly TimedEventProgress[] | null = null;
  /** Events that `state` was built from. */
  private shownEvents: readonly TimedEventProgress[] = [];
  private state = INACTIVE_TIMED_EVENTS_STATE;

  constructor({
    config = DEFAULT_TIMED_EVENTS_CONFIG,
    now = Date.now,
    noteFind = (save) => save,
    ...save
  }: TimedEventServiceOptions) {
    validateTimedEventsConfig(config);
    this.save = save;
    this.noteFind = noteFind;
    this.config = config;
    this.now = now;
  }

  /** Starts the events once they are unlocked. Every other operation does so too. */
  ensureInitialized(): void {
    this.syncAvailability(this.now());
  }

  /** While only time passes, returns the same record with a new `timeRemainingMs`, so read it anew each time. */
  getState(): TimedEventsState {
    const now = this.now();
    const events = this.syncAvailability(now);
    if (!events) return INACTIVE_TIMED_EVENTS_STATE;
    if (events !== this.shownEvents) {
      this.shownEvents = events;
      this.state = { active: true, events: events.map((progress) => this.viewFor(progress)) };
    }
    for (let i = 0; i < events.length; i++) {
      const view = this.state.events[i];
      if (view) view.timeRemainingMs = (events[i]?.endsAtTimestamp ?? now) - now;
    }
    return this.state;
  }

  getActiveEventViews(): readonly TimedEventView[] {
    return this.getState().events;
  }

  /** Returns the level's slots that still have a pickup in this period, or none once all rewards are claimed. */
  getSpawnSlotIndicesForLevel({ spawnableId, levelId, slotCountOverride }: TimedEventSlots): number[] {
    if (!isFilledText(levelId)) throw new Error('Timed event spawn slots require a non-empty level id.');
    const progress = this.syncAvailability(this.now())?.find((event) => event.spawnableId === spawnableId);
    const definition = progress && this.requireEvent(progress.eventId);
    if (!definition || firstUnclaimedMilestoneIndex(progress, definition) < 0) return [];
    const slots = spawnSlotsPerLevel(definition, slotCountOverride);
    const collected = collectedSlotsForLevel(progress, levelId);
    return Array.from({ length: slots }, (_, slot) => slot).filter((slot) => !collected.includes(slot));
  }

  /** Counts a pickup. Returns false if it does not count, for example because it was collected before. */
  registerCollect({
    spawnableId,
    levelId,
    slotIndex,
    slotCountOverride,
  }: TimedEventSlots & { slotIndex: number }): boolean {
    if (!isFilledText(levelId)) throw new Error('Timed event collection requires a non-empty level id.');
    if (!isSlotNumber(slotIndex)) throw new Error('Timed event collection requires a non-negative slot index.');
    const events = this.syncAvailability(this.now());
    const progress = events?.find((event) => event.spawnableId === spawnableId);
    if (!events || !progress) return false;
    const definition = this.requireEvent(progress.eventId);
    if (definition.subtype !== 'treasure-hunt') return false;
    if (slotIndex >= spawnSlotsPerLevel(definition, slotCountOverride)) {
      throw new Error(`Timed event collection slot ${slotIndex} exceeds ${progress.eventId} level cap.`);
    }
    if (collectedSlotsForLevel(progress, levelId).includes(slotIndex)) return false;
    const activeEvents = replaceEvent(events, progress, addCollectedSlot(progress, definition, { levelId, slotIndex }));
    const saveData = { ...this.save.getSaveData(), timedEvents: { activeEvents } };
    this.save.setSaveData(this.noteFind(saveData, { spawnableId, levelId, collectedSlotIndices: [slotIndex] }));
    return true;
  }

  /** Returns the number of pickups that were removed. */
  discardRunCollections(collections: readonly TimedEventFinds[]): number {
    const events = collections.length > 0 ? this.syncAvailability(this.now()) : null;
    if (!events) return 0;
    let removed = 0;
    const next = events.map((progress) => {
      const definition = this.requireEvent(progress.eventId);
      const left = collections
        .filter((collection) => collection.spawnableId === progress.spawnableId)
        .reduce((current, collection) => removeLevelSlots(current, definition, collection), progress);
      removed += countCollectedSlots(progress) - countCollectedSlots(left);
      return left;
    });
    if (removed > 0) this.commit(next);
    return removed;
  }

  /** Claims an unlocked milestone and grants its reward. Returns null if the milestone cannot be claimed. */
  claimMilestone(eventId: string, milestoneIndex: number): TimedEventClaim | null {
    const events = this.syncAvailability(this.now());
    const progress = events?.find((event) => event.eventId === eventId);
    if (!events || !progress || !isMilestoneClaimable(progress, milestoneIndex)) return null;
    const activeEvents = replaceEvent(events, progress, claimMilestone(progress, milestoneIndex));
    return this.grant({ eventId, milestoneIndex }, activeEvents);
  }

  /** Claims a milestone that was unlocked before the last period ended. Returns null if there is none. */
  claimLateMilestone(): TimedEventClaim | null {
    const events = this.syncAvailability(this.now()) ?? [];
    for (const progress of events) {
      const { eventId, endedPeriod } = progress;
      if (!endedPeriod) continue;
      const { milestones } = this.requireEvent(eventId);
      const milestoneIndex = milestones.findIndex((_, index) => isMilestoneClaimable(endedPeriod, index));
      if (milestoneIndex < 0) continue;
      const claimed = { ...progress, endedPeriod: claimMilestone(endedPeriod, milestoneIndex) };
      return this.grant({ eventId, milestoneIndex }, replaceEvent(events, progress, claimed));
    }
    return null;
  }

  /** Updates the events in the save to the current time. Returns null while the events are locked. */
  private syncAvailability(now: number): readonly TimedEventProgress[] | null {
    const save = this.save.getSaveData();
    if (!isTimedEventsAvailable(save)) {
      const next = normalizeTreasureHuntStateForLevel(save);
      if (next !== save) this.save.setSaveData(next);
      return null;
    }
    const stored = save.timedEvents?.activeEvents;
    // Saves are never changed in place, so events that were valid before remain so until their period ends.
    if (stored && stored === this.soundEvents && this.areRunning(stored, now)) return stored;
    const normalized = normalizeTimedEventsState(save.timedEvents, this.config)?.activeEvents;
    const events = this.config.events.map((definition, index) =>
      rollTimedEventPeriods(normalized?.[index] ?? createIdleTimedEventProgress(definition), definition, now),
    );
    const isSound = stored && JSON.stringify(events) === JSON.stringify(stored);
    if (!isSound) this.commit(events);
    this.soundEvents = isSound ? stored : events;
    return this.soundEvents;
  }

  private areRunning(events: readonly TimedEventProgress[], now: number): boolean {
    return this.config.events.every((definition, index) => {
      const event = events[index];
      return event !== undefined && isPeriodRunning(event, definition, now);
    });
  }

  private viewFor(progress: TimedEventProgress): TimedEventsState['events'][number] {
    const definition = this.requireEvent(progress.eventId);
    return {
      eventId: progress.eventId,
      spawnableId: definition.spawnableId,
      displayName: definition.displayName,
      subtype: definition.subtype,
      collectedCount: progress.collectedCount,
      timeRemainingMs: 0,
      spawnPerLevel: spawnSlotsPerLevel(definition),
      tint: definition.spawnableTint,
      milestones: definition.milestones.map((milestone, index) => toMilestoneView(progress, milestone, index)),
      nextMilestoneCount: definition.milestones[firstUnclaimedMilestoneIndex(progress, definition)]?.count ?? null,
      status: 'active',
      durationSeconds: definition.durationSeconds,
      pendingEndScreen: null,
    };
  }

  private requireEvent(eventId: string): TimedEventDefinition {
    const definition = this.config.events.find((event) => event.id === eventId);
    if (!definition) throw new Error(`Timed event save entry references unknown event id: ${eventId}.`);
    return definition;
  }

  /** Stores the reward and the claim in the same new save. */
  private grant(
    { eventId, milestoneIndex }: Omit<TimedEventClaim, 'reward'>,
    activeEvents: TimedEventProgress[],
  ): TimedEventClaim | null {
    const reward = this.requireEvent(eventId).milestones[milestoneIndex]?.reward;
    if (!reward) return null;
    const save: SaveData = { ...this.save.getSaveData(), timedEvents: { activeEvents } };
    const options = { now: this.now(), wording: TIMED_EVENT_REWARD_WORDING };
    this.save.setSaveData(applyDailyReward(save, reward, options));
    return { eventId, milestoneIndex, reward };
  }

  private commit(activeEvents: TimedEventProgress[]): void {
    this.save.setSaveData({ ...this.save.getSaveData(), timedEvents: { activeEvents } });
  }
}

export function toMilestoneView(
  { unlockedMilestoneIndices, claimedMilestoneIndices }: TimedEventProgress,
  milestone: TimedEventMilestone,
  index: number,
): TimedEventMilestoneView {
  const unlocked = unlockedMilestoneIndices.includes(index);
  return { ...milestone, unlocked, claimed: claimedMilestoneIndices.includes(index) };
}

function replaceEvent(
  events: readonly TimedEventProgress[],
  old: TimedEventProgress,
  next: TimedEventProgress,
): TimedEventProgress[] {
  return events.map((event) => (event === old ? next : event));
}
