import type { Point } from '../../../core/Geometry.ts';

export const STEALTH_RADIUS = 70;
const CLOSE_RADIUS = 44;
const MIN_CLUMPS = 10;
const MIN_CLOSE_CLUMPS = 3;
/** Minimum number of the four quadrants around the worker that must contain grass. */
const MIN_QUARTERS = 3;
/** Maximum distance between the worker and the centre of the clumps around him. */
const MAX_OFFSET = 34;

interface EnemyPresence {
  /** Enemies on the field, including the spiders that chase the worker. */
  activeHazardCount: number;
  /** Enemies that appear only when the field awakens. */
  pendingEnemyCount: number;
}

export function anyEnemyPresence({ activeHazardCount, pendingEnemyCount }: Readonly<EnemyPresence>): boolean {
  return activeHazardCount > 0 || pendingEnemyCount > 0;
}

/** Whether grass hides the worker: there must be enough clumps, some of them close, and spread around him. */
export function isPlayerHiddenByThickGrass(worker: Readonly<Point>, clumps: readonly Readonly<Point>[]): boolean {
  let count = 0;
  let closeCount = 0;
  let quarters = 0;
  let sumX = 0;
  let sumY = 0;
  for (const clump of clumps) {
    const dx = clump.x - worker.x;
    const dy = clump.y - worker.y;
    const squared = dx * dx + dy * dy;
    if (squared > STEALTH_RADIUS ** 2) continue;
    count++;
    if (squared <= CLOSE_RADIUS ** 2) closeCount++;
    quarters |= 1 << ((dx < 0 ? 0 : 1) + (dy < 0 ? 0 : 2));
    sumX += dx;
    sumY += dy;
  }
  return (
    count >= MIN_CLUMPS &&
    closeCount >= MIN_CLOSE_CLUMPS &&
    countBits(quarters) >= MIN_QUARTERS &&
    Math.hypot(sumX, sumY) <= MAX_OFFSET * count
  );
}

function countBits(bits: number): number {
  let count = 0;
  for (let rest = bits; rest > 0; rest >>= 1) count += rest & 1;
  return count;
}
