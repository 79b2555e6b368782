import type { Point } from '../../core/Geometry.ts';
import { distanceBetween } from '../../core/Geometry.ts';
import { clamp01, lerpClamped } from '../../core/Numbers.ts';
import type { ItemType } from '../../levels/CropCatalog.ts';

const TARGETS_PER_CROP_TYPE = 4;
/** Distances are told in hundreds of world pixels. */
const DISTANCE_UNIT = 100;
const METRES_PER_UNIT = 2;
/** Up to the first distance a ring is bright, and from the second on it is faint, in hundreds of world pixels. */
const RING_FADE = { near: 1, far: 4, faint: 0.4 };
/** Below the first distance, in metres, a bubble is gone; from the second on it is whole. */
const BUBBLE_FADE_METRES = [1, 3] as const;

export interface CompassTarget extends Point {
  cropType: ItemType;
}

export interface SelectedCompassTarget extends CompassTarget {
  distance: number;
  /** 0 for the nearest of its type. */
  rank: number;
}

/** The few nearest targets of each crop type, types in the order in which they first occur. */
export function selectCompassTargets(
  actor: Readonly<Point>,
  targets: readonly Readonly<CompassTarget>[],
): SelectedCompassTarget[] {
  const nearestByType = new Map<ItemType, SelectedCompassTarget[]>();
  for (const target of targets) {
    const distance = distanceBetween(actor, target) / DISTANCE_UNIT;
    const nearest = nearestByType.get(target.cropType) ?? [];
    nearestByType.set(target.cropType, nearest);
    const farther = nearest.findIndex((other) => other.distance > distance);
    const rank = farther < 0 ? nearest.length : farther;
    if (rank >= TARGETS_PER_CROP_TYPE) continue;
    nearest.splice(rank, 0, { cropType: target.cropType, x: target.x, y: target.y, distance, rank });
    nearest.length = Math.min(nearest.length, TARGETS_PER_CROP_TYPE);
  }
  const selected = [...nearestByType.values()];
  for (const nearest of selected) for (const [rank, target] of nearest.entries()) target.rank = rank;
  return selected.flat();
}

export function formatCompassDistance(distance: number): string {
  return `${Math.max(0, Math.round(distance * METRES_PER_UNIT))}m`;
}

/** How bright a ring is: the nearest ones lead on. */
export function compassRingStrength(distance: number): number {
  const { near, far, faint } = RING_FADE;
  return lerpClamped(1, faint, (distance - near) / (far - near));
}

/** How much of an arrow just before its target still shows. */
export function compassBubbleFade(distance: number): number {
  const [gone, whole] = BUBBLE_FADE_METRES;
  const t = clamp01((distance * METRES_PER_UNIT - gone) / (whole - gone));
  return t * t * (3 - 2 * t);
}
