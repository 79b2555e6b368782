import {
  requireFiniteNumber,
  requireNonEmptyString,
  requireObject,
  requireObjectArray,
} from '../../levels/FieldChecks.ts';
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

export function buildGhostSegment(
  { currentLevelUnlocked, profile }: SaveData,
  productiveSeconds: number,
): GhostSegment {
  if (!Number.isFinite(productiveSeconds) || productiveSeconds <= 0) {
    throw new Error('Ghost segment productiveSeconds must be a positive finite number.');
  }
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

function ghostSegmentStartStage(levelNumber: number): number {
  return ghostSegmentEndStage(levelNumber) - GHOST_SEGMENT_STAGE_SPAN + 1;
}

function ghostSegmentEndStage(levelNumber: number): number {
  if (!Number.isFinite(levelNumber)) throw new Error('Ghost segment sync requires a finite stage value.');
  return Math.ceil(Math.max(1, Math.floor(levelNumber)) / GHOST_SEGMENT_STAGE_SPAN) * GHOST_SEGMENT_STAGE_SPAN;
}

export function createEmptyGhostQueue(): GhostFeatureQueueState {
  return { schemaVersion: GHOST_QUEUE_SCHEMA_VERSION, queuedSegments: [] };
}

export function parseGhostFeatureState(stored: unknown): GhostFeatureQueueState {
  requireObject(stored, 'ghost queue');
  if (stored.schemaVersion !== GHOST_QUEUE_SCHEMA_VERSION) throw new Error('ghost queue has an unknown schemaVersion');
  const { queuedSegments } = stored;
  requireObjectArray(queuedSegments, 'queuedSegments');
  return { ...createEmptyGhostQueue(), queuedSegments: queuedSegments.map(parseGhostSegment) };
}

function parseGhostSegment(segment: Record<string, unknown>): GhostSegment {
  const { fromStage, toStage, productiveSeconds, reachedProductiveSeconds, playerLevel, avatarId } = segment;
  requireFiniteNumber(fromStage, 'fromStage');
  requireFiniteNumber(toStage, 'toStage');
  requireFiniteNumber(productiveSeconds, 'productiveSeconds');
  requireFiniteNumber(reachedProductiveSeconds, 'reachedProductiveSeconds');
  requireFiniteNumber(playerLevel, 'playerLevel');
  requireNonEmptyString(avatarId, 'avatarId');
  return { fromStage, toStage, productiveSeconds, reachedProductiveSeconds, playerLevel, avatarId };
}
