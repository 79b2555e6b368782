import type { Point } from '../../../core/Geometry.ts';
import { lerpClamped } from '../../../core/Numbers.ts';
import type { BackpackItem } from '../../../entities/backpack/BackpackItem.ts';
import { CROP_CATEGORY } from '../../../entities/backpack/BackpackItem.ts';
import type { ItemType } from '../../../levels/CropCatalog.ts';
import type { CompassTarget } from '../../../ui/effects/CompassTargets.ts';

const BACKPACK_SPILL_START_FULLNESS = 0.75;
const BACKPACK_SPILL_FULL_FULLNESS = 1;
const BACKPACK_SPILL_MIN_CHANCE = 0.05;
const BACKPACK_SPILL_MAX_CHANCE = 0.25;

const LANDED_SCALE = 1.2;
/** Bags that fall when the worker dies form a pile, with layers of 3 × 3 bags. */
const PILE_SIDE = 3;

/** Returns the chance that one roll shakes off the top bag; `fullness` is used cells / all cells. */
export function backpackSpillChance(fullness: number): number {
  if (!(Number.isFinite(fullness) && fullness >= 0)) {
    throw new Error('Backpack fullness must be a finite non-negative number.');
  }
  if (fullness < BACKPACK_SPILL_START_FULLNESS) return 0;
  const risk =
    (fullness - BACKPACK_SPILL_START_FULLNESS) / (BACKPACK_SPILL_FULL_FULLNESS - BACKPACK_SPILL_START_FULLNESS);
  return lerpClamped(BACKPACK_SPILL_MIN_CHANCE, BACKPACK_SPILL_MAX_CHANCE, risk);
}

export function droppedBagLandedScale(landingScale = 1): number {
  if (!(Number.isFinite(landingScale) && landingScale > 0)) {
    throw new Error('Dropped bag landing scale must be a positive finite number.');
  }
  return landingScale * LANDED_SCALE;
}

/** Returns the place of a bag in the pile, relative to the worker's position. */
export function droppedBagPileOffset(index: number): Point {
  if (!Number.isSafeInteger(index) || index < 0) {
    throw new Error('Dropped bag pile index must be a non-negative safe integer.');
  }
  const layer = Math.floor(index / PILE_SIDE ** 2);
  const column = index % PILE_SIDE;
  const row = Math.floor(index / PILE_SIDE) % PILE_SIDE;
  return { x: (column - 1) * 22 + (layer % 2) * 5, y: 44 + (row - 1) * 16 - layer * 4 };
}

interface DroppedItem {
  item: Readonly<BackpackItem>;
  /** Where the bag lands. */
  target: Readonly<Point>;
  landed: boolean;
}

type CropTarget = Pick<CompassTarget, 'cropType' | 'x' | 'y'>;

/**
 * Returns the crops in landed bags that the goals still need, of the types in `filter` if there is one. Callers that ask
 * every frame pass their last list as `targets`, which is then reused.
 */
export function droppedGoalCropTargets(
  bags: readonly Readonly<DroppedItem>[],
  unmetTypes: ReadonlySet<ItemType>,
  filter: ReadonlySet<ItemType> | null = null,
  targets: CropTarget[] = [],
): CropTarget[] {
  let count = 0;
  for (const { item, target, landed } of bags) {
    if (!landed || item.category !== CROP_CATEGORY) continue;
    const { cropType } = item;
    if (!cropType) throw new Error(`Dropped crop item "${item.name}" is missing cropType.`);
    if (!unmetTypes.has(cropType) || filter?.has(cropType) === false) continue;
    const found = targets[count] ?? { cropType, x: 0, y: 0 };
    found.cropType = cropType;
    found.x = target.x;
    found.y = target.y;
    targets[count++] = found;
  }
  targets.length = count;
  return targets;
}
