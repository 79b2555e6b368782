import type { PlacedBackpackItem } from '../../../entities/backpack/Backpack.ts';
import { getItemType } from '../../../entities/backpack/BackpackItem.ts';
import type { ItemType } from '../../../levels/CropCatalog.ts';
import type { GoalProgressRow } from '../../../systems/RunResult.ts';

/** Products that the windmill makes, by crop. */
const PRODUCTS: Partial<Record<ItemType, ItemType>> = { Wheat: 'Flour' };

/** Returns the id of the first item, row by row, that no goal needs; null if there is none. */
export function findBackpackDroppingCandidate(
  items: readonly Readonly<PlacedBackpackItem>[],
  goals: readonly Readonly<GoalProgressRow>[],
): string | null {
  let first: Readonly<PlacedBackpackItem> | null = null;
  for (const item of items) {
    if ((!first || isBefore(item, first)) && isSpare(item, items, goals)) first = item;
  }
  return first?.id ?? null;
}

/**
 * Whether no goal needs the item. Items count towards their goal in the order of the grid, so later ones are spare
 * first. A crop is also needed while the goal for its product is not met.
 */
function isSpare(
  item: Readonly<PlacedBackpackItem>,
  items: readonly Readonly<PlacedBackpackItem>[],
  goals: readonly Readonly<GoalProgressRow>[],
): boolean {
  const cropType = getItemType(item);
  if (!cropType) return true;
  if (goals.some((goal) => goal.cropType === PRODUCTS[cropType] && !goal.met)) return false;
  let needed = 0;
  for (const goal of goals) if (goal.cropType === cropType) needed += goal.required;
  for (const other of items) if (getItemType(other) === cropType && isBefore(other, item)) needed--;
  return needed <= 0;
}

function isBefore(a: Readonly<PlacedBackpackItem>, b: Readonly<PlacedBackpackItem>): boolean {
  return a.gridY < b.gridY || (a.gridY === b.gridY && a.gridX < b.gridX);
}
