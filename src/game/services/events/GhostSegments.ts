/*
 * Defines ghost segments and their stored queue, builds segments from the save data and checks
 * those read back from storage. Building maps the player's level to its block of ten stages.
 * Parsing works from the queue down to each segment and throws on the first mismatch, so a single
 * bad segment fails the whole queue.
 */
import { isPlainObject } from '../../core/FieldChecks.ts';
import type { SaveData } from '../../systems/SaveData.ts';

/**
 * How long a player took for a level, for others to race against. `fromStage` and `toStage` bound the ten levels that
 * it belongs to.
 */
export interface GhostSegment {
  fromStage: number;
  toStage: number;
  productiveSeconds: number;
  reachedProductiveSeconds: number;
  playerLevel: number;
  /** The game's own id of the avatar, not the backend's. */
  avatarId: string;
}

const GHOST_QUEUE_SCHEMA_VERSION = 1;

export interface GhostFeatureQueueState {
  schemaVersion: typeof GHOST_QUEUE_SCHEMA_VERSION;
  /** Oldest first. */
  queuedSegments: GhostSegment[];
}

const GHOST_SEGMENT_STAGE_SPAN = 10;
/**
 * The check of stored segments runs over this list, so a new numeric field has to be added here
 * too.
 */
const NUMBER_FIELDS = ['fromStage', 'toStage', 'productiveSeconds', 'reachedProductiveSeconds', 'playerLevel'] as const;

export function buildGhostSegment(
  { currentLevelUnlocked, profile }: SaveData,
  productiveSeconds: number,
): GhostSegment {
  if (!Number.isFinite(productiveSeconds) || productiveSeconds <= 0) {
    throw new Error('Ghost segment productiveSeconds must be a positive finite number.');
  }
  // Whole seconds only: 83.9 becomes 83. Both time fields receive this same value.
  const seconds = Math.floor(productiveSeconds);
  return {
    fromStage: ghostSegmentStartStage(currentLevelUnlocked),
    toStage: ghostSegmentEndStage(currentLevelUnlocked),
    productiveSeconds: seconds,
    reachedProductiveSeconds: seconds,
    playerLevel: Math.max(1, Math.floor(currentLevelUnlocked)),
    avatarId: profile.avatarId,
  };
}

/**
 * Derived from the end, so the two bounds cannot drift apart: level 23 ends at 30 and starts at 30
 * - 10 + 1 = 21.
 */
export function ghostSegmentStartStage(levelNumber: number): number {
  return ghostSegmentEndStage(levelNumber) - GHOST_SEGMENT_STAGE_SPAN + 1;
}

export function ghostSegmentEndStage(levelNumber: number): number {
  if (!Number.isFinite(levelNumber)) throw new Error('Ghost segment sync requires a finite stage value.');
  // Level 23 gives ceil(2.3) * 10 = 30, while level 20 still belongs to the block ending at 20.
  // Levels below 1 count as 1 and give 10.
  return Math.ceil(Math.max(1, Math.floor(levelNumber)) / GHOST_SEGMENT_STAGE_SPAN) * GHOST_SEGMENT_STAGE_SPAN;
}

export function createEmptyGhostQueue(): GhostFeatureQueueState {
  return { schemaVersion: GHOST_QUEUE_SCHEMA_VERSION, queuedSegments: [] };
}

export function parseGhostFeatureState(stored: unknown): GhostFeatureQueueState {
  if (!isPlainObject(stored)) throw new Error('Stored ghost feature state is not an object.');
  const { schemaVersion, queuedSegments } = stored;
  if (schemaVersion !== GHOST_QUEUE_SCHEMA_VERSION || !Array.isArray(queuedSegments)) {
    throw new Error('Stored ghost feature state does not match the expected schema.');
  }
  return { schemaVersion, queuedSegments: queuedSegments.map(parseGhostSegment) };
}

/** Drops fields that do not belong to a segment. */
export function parseGhostSegment(stored: unknown): GhostSegment {
  assertGhostSegment(stored);
  const { fromStage, toStage, productiveSeconds, reachedProductiveSeconds, playerLevel, avatarId } = stored;
  // The fields have the same order as in `buildGhostSegment`. `GhostFeatureQueue` compares
  // segments by their JSON text, which depends on that order.
  return { fromStage, toStage, productiveSeconds, reachedProductiveSeconds, playerLevel, avatarId };
}

function assertGhostSegment(value: unknown): asserts value is GhostSegment {
  if (!isPlainObject(value)) throw new Error('Stored ghost segment is not an object.');
  // `Number.isFinite` does not convert, so a stored text such as "12" is refused, as are missing
  // fields.
  const hasNumbers = NUMBER_FIELDS.every((name) => Number.isFinite(value[name]));
  if (!hasNumbers || typeof value.avatarId !== 'string') {
    throw new Error('Stored ghost segment does not match the expected schema.');
  }
}
