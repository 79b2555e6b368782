import type { Point } from '../../core/Geometry.ts';
import { distanceBetween } from '../../core/Geometry.ts';
import { isTreeLikeCropType } from '../../levels/CropCatalog.ts';
import type { CropSpawn } from './CropSpawn.ts';

export const CROP_POOL_RADIUS = 58;
export const CROP_POOL_OFFSET_Y = -4;

const RARE_VALUE = 90;
const PLACE_ATTEMPTS = 18;
/** Crops that take up at least this many backpack cells grow fewer plants, further apart. */
const LARGE_ITEM_CELLS = 4;

/** Ellipse and minimum spacing of the plants; the first row whose `count` is not exceeded applies. */
const POOL_SHAPES = [
  { count: 3, radiusX: 25, radiusY: 19, spacing: 18 },
  { count: 4, radiusX: 31, radiusY: 23, spacing: 15 },
  { count: Number.POSITIVE_INFINITY, radiusX: 37, radiusY: 28, spacing: 15 },
];

/** Returns a number in [0, 1) that depends only on place and seed, so a crop looks the same in every run. */
export function getStableRandom({ x, y }: Readonly<Point>, seed = 0): number {
  return Math.abs(Math.sin((x + 31.7 * seed) * 12.9898 + 78.233 * y)) % 1;
}

export function isRareCrop({ id, crop }: Readonly<CropSpawn>): boolean {
  return !isTreeLikeCropType(crop.type) && (id.startsWith('rare') || crop.value >= RARE_VALUE);
}

export function getPoolCount(spawn: Readonly<CropSpawn>): number {
  const { x, y, crop, style } = spawn;
  if (style?.poolCount !== undefined) return Math.max(1, Math.floor(style.poolCount));
  const variant = Math.floor(Math.abs(Math.sin(12.9898 * x + 78.233 * y)) * 43758.5453) % 3;
  if (isRareCrop(spawn)) return 3 + variant;
  return isLarge(crop) ? 3 + (variant % 2) : 4 + variant;
}

export function getPoolOffsets(spawn: Readonly<CropSpawn>, count: number): Point[] {
  const shape = POOL_SHAPES.find((candidate) => count <= candidate.count);
  if (!shape) return [];
  const spread = isLarge(spawn.crop) ? 1.75 : 1.55;
  const offsets: Point[] = [];
  for (let piece = 0; piece < count; piece++) {
    let best: Point = { x: 0, y: 0 };
    let bestScore = Number.NEGATIVE_INFINITY;
    for (let attempt = 0; attempt < PLACE_ATTEMPTS; attempt++) {
      const seed = 120 + 43 * piece + 7 * attempt;
      const angle = 2 * Math.PI * getStableRandom(spawn, seed);
      const reach = Math.sqrt(getStableRandom(spawn, seed + 1));
      const candidate = {
        x: spread * (shape.radiusX * reach * Math.cos(angle) + 9 * (getStableRandom(spawn, seed + 2) - 0.5)),
        y: spread * (shape.radiusY * reach * Math.sin(angle) + 8 * (getStableRandom(spawn, seed + 3) - 0.5)),
      };
      const gap = Math.min(...offsets.map((offset) => distanceBetween(offset, candidate)));
      const score = gap - 0.08 * Math.hypot(candidate.x, candidate.y);
      if (score <= bestScore) continue;
      best = candidate;
      bestScore = score;
      if (gap >= shape.spacing * spread) break;
    }
    offsets.push(best);
  }
  return centred(offsets);
}

function centred(offsets: readonly Point[]): Point[] {
  const middleX = offsets.reduce((sum, { x }) => sum + x, 0) / offsets.length;
  const middleY = offsets.reduce((sum, { y }) => sum + y, 0) / offsets.length;
  return offsets.map(({ x, y }) => ({ x: x - middleX, y: y - middleY }));
}

function isLarge({ size }: CropSpawn['crop']): boolean {
  return size.columns * size.rows >= LARGE_ITEM_CELLS;
}
