import type { PlacedBackpackItem } from '../../../entities/backpack/Backpack.ts';
import type { ItemType } from '../../../levels/CropCatalog.ts';
import type { GoalProgressRow } from '../../../ui/hud/GameplayHudState.ts';

/** What the windmill makes of a crop. */
const PRODUCTS: Partial<Record<ItemType, ItemType>> = { Wheat: 'Flour' };

/** The first item, row by row, that the goals do not need; null when they need them all. */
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
 * The items of a type count towards its goal in their order; what comes after is spare. A crop is not spare while a
 * goal still asks for what is made of it.
 */
function isSpare(
  item: Readonly<PlacedBackpackItem>,
  items: readonly Readonly<PlacedBackpackItem>[],
  goals: readonly Readonly<GoalProgressRow>[],
): boolean {
  const { cropType } = item;
  if (goals.some((goal) => goal.cropType === PRODUCTS[cropType] && !goal.met)) return false;
  let needed = 0;
  for (const goal of goals) if (goal.cropType === cropType) needed += goal.required;
  for (const other of items) if (other.cropType === cropType && isBefore(other, item)) needed--;
  return needed <= 0;
}

function isBefore(a: Readonly<PlacedBackpackItem>, b: Readonly<PlacedBackpackItem>): boolean {
  return a.gridY < b.gridY || (a.gridY === b.gridY && a.gridX < b.gridX);
}
