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
  /** From the actor. Written by each selection, as is the rank. */
  distance: number;
  /** 0 for the nearest of its type. */
  rank: number;
}

/** Fills the list with the few nearest targets of each crop type, the nearest first. */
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
    if (target.rank < TARGETS_PER_CROP_TYPE) selected[count++] = target;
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

export function toCompassMetres(distance: number): number {
  return Math.max(0, Math.round(distance * METRES_PER_UNIT));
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
