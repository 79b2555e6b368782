import { isPlainObject } from '../../core/FieldChecks.ts';
import { finiteOrNull, wholeCount } from '../../core/Numbers.ts';
import { isTreasureHuntUnlocked } from '../PreLevelFeatureUnlocks.ts';
import type { TimedEventDefinition, TimedEventsConfig } from './TimedEventsConfig.ts';
import { isSlotNumber } from './TimedEventsConfig.ts';

// Rules for the player's progress in one period of a timed event. Each period starts at zero.

const MAX_TREASURE_SPAWNS_PER_LEVEL = 3;

export interface TimedEventLevelProgress {
  levelId: string;
  /** In ascending order, without duplicates. */
  collectedSlotIndices: number[];
}

export interface TimedEventProgress {
  eventId: string;
  spawnableId: string;
  /** Null until the event has started. */
  endsAtTimestamp: number | null;
  /** Pickups since the last claim of a milestone, or since the period began. */
  collectedCount: number;
  unlockedMilestoneIndices: number[];
  claimedMilestoneIndices: number[];
  /** Sorted by level id. */
  levelProgress: TimedEventLevelProgress[];
  /** Always null. Saves of older versions may hold an object here; their event starts afresh. */
  pendingEndScreen: null;
  /**
   * The last period in which the player made progress. A milestone unlocked in it can still be claimed, and it resumes
   * if only a wrong clock had ended it.
   */
  endedPeriod?: TimedEventProgress;
}

export interface TimedEventsSaveState {
  /** One entry per configured event, in the order of the configuration. */
  activeEvents: TimedEventProgress[];
}

/** Pickups of one event that were collected in a level. */
export interface TimedEventFinds {
  spawnableId: string;
  levelId: string;
  collectedSlotIndices: number[];
}

/** The finds of one event in one run. */
export interface TimedEventRunCollection extends TimedEventFinds {
  displayName: string;
}

interface EventsState {
  currentLevelUnlocked: number;
  timedEvents?: TimedEventsSaveState;
}

export function isTimedEventsAvailable(save: Readonly<EventsState>): boolean {
  return isTreasureHuntUnlocked(save.currentLevelUnlocked);
}

/** Removes the events from a save that has not unlocked the treasure hunt. */
export function normalizeTreasureHuntStateForLevel<Save extends EventsState>(save: Save): Save {
  if (isTimedEventsAvailable(save) || !save.timedEvents) return save;
  return { ...save, timedEvents: undefined };
}

/** Reads the stored events, or returns undefined if there are none. Events without an entry are idle. */
export function normalizeTimedEventsState(
  stored: unknown,
  config: TimedEventsConfig,
): TimedEventsSaveState | undefined {
  if (!isPlainObject(stored) || !Array.isArray(stored.activeEvents)) return undefined;
  const entries = stored.activeEvents.filter(isPlainObject).filter((entry) => isFilledText(entry.spawnableId));
  return {
    activeEvents: config.events.map((definition) => {
      const entry = entries.filter(({ eventId }) => eventId === definition.id).at(-1);
      return entry ? normalizeTimedEventProgress(definition, entry) : createIdleTimedEventProgress(definition);
    }),
  };
}

export function createIdleTimedEventProgress(definition: TimedEventDefinition): TimedEventProgress {
  return {
    eventId: definition.id,
    spawnableId: definition.spawnableId,
    endsAtTimestamp: null,
    collectedCount: 0,
    unlockedMilestoneIndices: [],
    claimedMilestoneIndices: [],
    levelProgress: [],
    pendingEndScreen: null,
  };
}

/** Whether the period ends within its full duration from now. An end set by a wrong clock must not extend it. */
export function isPeriodRunning(
  { endsAtTimestamp }: TimedEventProgress,
  { durationSeconds }: TimedEventDefinition,
  now: number,
): boolean {
  return endsAtTimestamp !== null && endsAtTimestamp > now && endsAtTimestamp <= now + durationSeconds * 1000;
}

/**
 * Starts the next period once one has ended. Periods keep their rhythm, however long the game was closed. A period that
 * only a wrong clock had ended resumes.
 */
export function rollTimedEventPeriods(
  progress: TimedEventProgress,
  definition: TimedEventDefinition,
  now: number,
): TimedEventProgress {
  if (isPeriodRunning(progress, definition, now)) return progress;
  const duration = definition.durationSeconds * 1000;
  const end = progress.endsAtTimestamp ?? now;
  const { endedPeriod, ...ended } = progress;
  if (end > now) {
    const isEndedTooSoon = endedPeriod && isPeriodRunning(endedPeriod, definition, now);
    return isEndedTooSoon ? endedPeriod : { ...progress, endsAtTimestamp: now + duration };
  }
  return {
    ...createIdleTimedEventProgress(definition),
    endsAtTimestamp: nextAlignedPeriodEnd(end, duration, now),
    endedPeriod: hasBegun(ended) ? ended : endedPeriod,
  };
}

/** Returns the first end after now that is a whole number of periods after `end`. */
export function nextAlignedPeriodEnd(end: number, duration: number, now: number): number {
  const latestEnd = now + duration;
  const aligned = end + (Math.floor((now - end) / duration) + 1) * duration;
  // The sum is too imprecise for an end that is absurdly long ago.
  return aligned > now && aligned <= latestEnd ? aligned : latestEnd;
}

function hasBegun({ collectedCount, claimedMilestoneIndices }: TimedEventProgress): boolean {
  return collectedCount > 0 || claimedMilestoneIndices.length > 0;
}

/** `slotCountOverride` is the number of pickups in a level that places them by hand. */
export function spawnSlotsPerLevel(definition: TimedEventDefinition, slotCountOverride?: number): number {
  if (definition.subtype !== 'treasure-hunt') return 0;
  if (slotCountOverride === undefined) return Math.min(MAX_TREASURE_SPAWNS_PER_LEVEL, definition.spawnPerLevel);
  if (!isSlotNumber(slotCountOverride)) {
    throw new Error('Timed event slot count override must be a non-negative integer.');
  }
  return slotCountOverride;
}

export function collectedSlotsForLevel(progress: TimedEventProgress, levelId: string): readonly number[] {
  return progress.levelProgress.find((level) => level.levelId === levelId)?.collectedSlotIndices ?? [];
}

export function addCollectedSlot(
  progress: TimedEventProgress,
  definition: TimedEventDefinition,
  { levelId, slotIndex }: { levelId: string; slotIndex: number },
): TimedEventProgress {
  const slots = [...collectedSlotsForLevel(progress, levelId), slotIndex];
  return countPickups(progress, definition, { levelId, slots, change: 1 });
}

/** Removes the pickups of a failed run, including those that were collected before the last period ended. */
export function removeLevelSlots(
  progress: TimedEventProgress,
  definition: TimedEventDefinition,
  run: TimedEventFinds,
): TimedEventProgress {
  const { levelId, collectedSlotIndices } = run;
  const { endedPeriod } = progress;
  const before = collectedSlotsForLevel(progress, levelId);
  const slots = before.filter((slot) => !collectedSlotIndices.includes(slot));
  const left = countPickups(progress, definition, { levelId, slots, change: slots.length - before.length });
  const earlier = { ...run, collectedSlotIndices: collectedSlotIndices.filter((slot) => !before.includes(slot)) };
  return endedPeriod ? { ...left, endedPeriod: removeLevelSlots(endedPeriod, definition, earlier) } : left;
}

export function countCollectedSlots({ levelProgress, endedPeriod }: TimedEventProgress): number {
  const count = levelProgress.reduce((sum, level) => sum + level.collectedSlotIndices.length, 0);
  return endedPeriod ? count + countCollectedSlots(endedPeriod) : count;
}

/** Returns the only milestone that pickups count towards, or -1 if all are claimed. */
export function firstUnclaimedMilestoneIndex(progress: TimedEventProgress, definition: TimedEventDefinition): number {
  return definition.milestones.findIndex((_, index) => !progress.claimedMilestoneIndices.includes(index));
}

/** Claiming a milestone resets the count for the next one. */
export function claimMilestone(progress: TimedEventProgress, milestoneIndex: number): TimedEventProgress {
  const claimed = normalizeSlotIndices([...progress.claimedMilestoneIndices, milestoneIndex]);
  return {
    ...progress,
    collectedCount: 0,
    unlockedMilestoneIndices: claimed,
    claimedMilestoneIndices: claimed,
  };
}

export function isMilestoneClaimable(progress: TimedEventProgress, milestoneIndex: number): boolean {
  return (
    progress.unlockedMilestoneIndices.includes(milestoneIndex) &&
    !progress.claimedMilestoneIndices.includes(milestoneIndex)
  );
}

/** Replaces the collected slots of a level, changes the count, and unlocks or locks the next milestone accordingly. */
function countPickups(
  progress: TimedEventProgress,
  definition: TimedEventDefinition,
  { levelId, slots, change }: { levelId: string; slots: readonly number[]; change: number },
): TimedEventProgress {
  const collectedCount = Math.max(0, progress.collectedCount + change);
  const levels = progress.levelProgress.filter((level) => level.levelId !== levelId);
  if (slots.length > 0) levels.push({ levelId, collectedSlotIndices: normalizeSlotIndices(slots) });
  return {
    ...progress,
    collectedCount,
    unlockedMilestoneIndices: recomputeUnlockedMilestones({ ...progress, collectedCount }, definition),
    levelProgress: sortByLevelId(levels),
  };
}

/** Returns the claimed milestones and, if the count is high enough, the next one. */
export function recomputeUnlockedMilestones(progress: TimedEventProgress, definition: TimedEventDefinition): number[] {
  const { collectedCount, claimedMilestoneIndices } = progress;
  const next = firstUnclaimedMilestoneIndex(progress, definition);
  const isReached = collectedCount >= (definition.milestones[next]?.count ?? Number.POSITIVE_INFINITY);
  return normalizeSlotIndices(isReached ? [...claimedMilestoneIndices, next] : claimedMilestoneIndices);
}

export function normalizeTimedEventProgress(
  definition: TimedEventDefinition,
  entry: Record<string, unknown>,
): TimedEventProgress {
  if (isPlainObject(entry.pendingEndScreen)) return createIdleTimedEventProgress(definition);
  return {
    eventId: definition.id,
    spawnableId: definition.spawnableId,
    endsAtTimestamp: finiteOrNull(entry.endsAtTimestamp),
    collectedCount: wholeCount(entry.collectedCount),
    unlockedMilestoneIndices: normalizeSlotIndices(entry.unlockedMilestoneIndices),
    claimedMilestoneIndices: normalizeSlotIndices(entry.claimedMilestoneIndices),
    levelProgress: normalizeLevelProgress(entry.levelProgress),
    pendingEndScreen: null,
    endedPeriod: isPlainObject(entry.endedPeriod)
      ? normalizeTimedEventProgress(definition, entry.endedPeriod)
      : undefined,
  };
}

export function normalizeLevelProgress(stored: unknown): TimedEventLevelProgress[] {
  const levels = new Map<string, TimedEventLevelProgress>();
  for (const entry of Array.isArray(stored) ? stored : []) {
    if (!isPlainObject(entry) || !isFilledText(entry.levelId)) continue;
    const collectedSlotIndices = normalizeSlotIndices(entry.collectedSlotIndices);
    levels.set(entry.levelId, { levelId: entry.levelId, collectedSlotIndices });
  }
  return sortByLevelId([...levels.values()]);
}

function sortByLevelId(levels: TimedEventLevelProgress[]): TimedEventLevelProgress[] {
  return levels.sort((a, b) => (a.levelId < b.levelId ? -1 : 1));
}

export function normalizeSlotIndices(stored: unknown): number[] {
  return Array.isArray(stored) ? [...new Set(stored.filter(isSlotNumber))].sort((a, b) => a - b) : [];
}

export function isFilledText(value: unknown): value is string {
  return typeof value === 'string' && value.trim() !== '';
}
