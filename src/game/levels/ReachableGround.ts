import type { Point } from '../core/Geometry.ts';
import { distanceBetween } from '../core/Geometry.ts';
import type { MovementBlockers } from './MovementBlockers.ts';
import { isFreePosition } from './MovementBlockers.ts';

/** The search covers a grid around the start, with cells of `STEP` pixels and `REACH` cells to each side. */
const STEP = 12;
const REACH = 18;
const ROW = 2 * REACH + 1;
const NEIGHBOURS = [1, -1, ROW, -ROW];

export interface WayOnFoot {
  /** Start of the walk, which must be free ground. */
  from: Readonly<Point>;
  target: Readonly<Point>;
  radius: number;
  blockers: Readonly<MovementBlockers>;
}

/**
 * Returns the point nearest to the target that can be reached on foot. Free ground alone is not enough, because a gap
 * enclosed by trees is free too.
 */
export function findReachableGround({ from, target, radius, blockers }: Readonly<WayOnFoot>): Point {
  const isFree = (place: Readonly<Point>): boolean => isFreePosition(place.x, place.y, radius, blockers);
  const placeOf = (cell: number): Point => ({
    x: from.x + ((cell % ROW) - REACH) * STEP,
    y: from.y + (Math.floor(cell / ROW) - REACH) * STEP,
  });
  const start = REACH * ROW + REACH;
  const seen = new Set([start]);
  const isTargetFree = isFree(target);
  let nearest: Point = { x: from.x, y: from.y };
  for (const cell of seen) {
    const place = placeOf(cell);
    const distance = distanceBetween(place, target);
    if (isTargetFree && distance < STEP) return { x: target.x, y: target.y };
    if (distance < distanceBetween(nearest, target)) nearest = place;
    // Cells at the left and right edge are not expanded, because their row would continue in the next one.
    const column = cell % ROW;
    if (column === 0 || column === ROW - 1) continue;
    for (const step of NEIGHBOURS) {
      const next = cell + step;
      if (next >= 0 && next < ROW * ROW && !seen.has(next) && isFree(placeOf(next))) seen.add(next);
    }
  }
  return nearest;
}
