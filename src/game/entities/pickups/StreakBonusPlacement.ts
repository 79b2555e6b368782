import type { Point } from '../../core/Geometry.ts';
import { distanceBetween } from '../../core/Geometry.ts';
import { hashString32, hashToUnit } from '../../core/Hashing.ts';
import type { MovementBlockers } from '../../levels/MovementBlockers.ts';
import { circleOverlapsAnyBlocker, isInsideWorldMargin } from '../../levels/MovementBlockers.ts';

const SLOT_SPACING = 90;
const ROWS_ABOVE_START = 150;
const LANE_OFFSET = 64;
const DEFAULT_RADIUS = 118;
const DEFAULT_ATTEMPTS = 64;
/** Multiples of the radius, tried in turn: a pickup lies farther away where trees fill the nearer area. */
const SEARCH_RINGS = [1, 2, 3];
const CLEARANCE = 28;
/** Pickups lie at most this far below the start, because the gate is there, and the worker would leave through it. */
const LOWEST_BELOW_START = 32;

export interface StreakBonusPlacementRequest {
  levelId: string;
  boosterId: string;
  /** Place in a row of `count`. */
  slotIndex: number;
  count: number;
  /** -1 is the row farther from the gate, 1 the nearer one. */
  lane: number;
  startPosition: Readonly<Point>;
  blockers: Readonly<MovementBlockers>;
  taken: readonly Readonly<Point>[];
  localRadius?: number;
  /** Number of spots that are tried within each radius. */
  maxAttempts?: number;
  /** Returns the same number from 0 to 1 for the same seed and index. */
  randomUnit?: (seed: number, index: number) => number;
}

/** Returns a free spot near the start for a win streak pickup, the same in every run; null when there is none. */
export function placeStreakBonusPickup(request: Readonly<StreakBonusPlacementRequest>): Point | null {
  const { levelId, boosterId, slotIndex, count, lane, startPosition } = request;
  const { localRadius = DEFAULT_RADIUS, maxAttempts = DEFAULT_ATTEMPTS, randomUnit = hashToUnit } = request;
  const centerX = startPosition.x + (slotIndex - (count - 1) / 2) * SLOT_SPACING;
  const centerY = startPosition.y - ROWS_ABOVE_START + lane * LANE_OFFSET;
  const seed = hashString32([levelId, 'streak-bonus', boosterId, slotIndex, count, lane].join(':'));
  for (const [index, ring] of SEARCH_RINGS.entries()) {
    for (let attempt = 0; attempt < maxAttempts; attempt++) {
      const draw = 2 * (index * maxAttempts + attempt);
      const angle = randomUnit(seed, draw) * 2 * Math.PI;
      const distance = Math.sqrt(randomUnit(seed, draw + 1)) * ring * localRadius;
      const spot = { x: centerX + distance * Math.cos(angle), y: centerY + distance * Math.sin(angle) };
      if (isFree(spot, request)) return spot;
    }
  }
  return null;
}

function isFree(spot: Point, request: Readonly<StreakBonusPlacementRequest>): boolean {
  const { startPosition, blockers, taken } = request;
  const { x, y } = spot;
  return (
    y <= startPosition.y + LOWEST_BELOW_START &&
    isInsideWorldMargin(x, y, CLEARANCE, blockers.worldWidth, blockers.worldHeight) &&
    taken.every((other) => distanceBetween(spot, other) >= 2 * CLEARANCE) &&
    !circleOverlapsAnyBlocker(x, y, CLEARANCE, blockers)
  );
}
