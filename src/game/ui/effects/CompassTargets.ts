import type { Point } from '../../core/Geometry.ts';
import { distanceBetween } from '../../core/Geometry.ts';
import { clamp01, lerpClamped } from '../../core/Numbers.ts';
import type { ItemType } from '../../levels/CropCatalog.ts';

const COMPASS_TARGETS_PER_CROP_TYPE = 4;
/** World pixels per unit of `distance`. */
const DISTANCE_UNIT = 100;
const COMPASS_METRES_PER_UNIT = 2;
/** Rings are bright up to the distance `near`, and `faint` from `far` on. Distances are in hundreds of world pixels. */
const RING_FADE = { near: 1, far: 4, faint: 0.4 };
/** An arrow at a target in view is invisible below the first distance, and opaque above the second one, in metres. */
const BUBBLE_FADE_METRES = [1, 3] as const;

export interface CompassTarget extends Point {
  cropType: ItemType;
  /** Distance from the actor. `selectCompassTargets` writes it, like the rank. */
  distance: number;
  /** 0 for the nearest target of its crop type. */
  rank: number;
}

/** Fills `selected` with the few nearest targets of each crop type, sorted by distance. */
export function selectCompassTargets(
  actor: Readonly<Point>,
  targets: readonly CompassTarget[],
  selected: CompassTarget[],
): void {
  selected.length = 0;
  for (const target of targets) {
    target.distance = distanceBetween(actor, target) / DISTANCE_UNIT;
    insertByDistance(target, selected);
  }
  let count = 0;
  for (const target of selected) {
    target.rank = 0;
    for (let i = 0; i < count; i++) if (selected[i]?.cropType === target.cropType) target.rank++;
    if (target.rank < COMPASS_TARGETS_PER_CROP_TYPE) selected[count++] = target;
  }
  selected.length = count;
}

function insertByDistance(target: CompassTarget, sorted: CompassTarget[]): void {
  let place = sorted.length;
  for (let before = sorted[place - 1]; before && before.distance > target.distance; before = sorted[place - 1]) {
    sorted[place] = before;
    place--;
  }
  sorted[place] = target;
}

/** `distance` is in hundreds of world pixels. */
export function formatCompassDistance(distance: number): string {
  return `${toCompassMetres(distance)}m`;
}

export function toCompassMetres(distance: number): number {
  return Math.max(0, Math.round(distance * COMPASS_METRES_PER_UNIT));
}

export function compassRingStrength(distance: number): number {
  const { near, far, faint } = RING_FADE;
  return lerpClamped(1, faint, (distance - near) / (far - near));
}

export function compassBubbleFade(distance: number): number {
  const [gone, whole] = BUBBLE_FADE_METRES;
  const t = clamp01((distance * COMPASS_METRES_PER_UNIT - gone) / (whole - gone));
  return t * t * (3 - 2 * t);
}
