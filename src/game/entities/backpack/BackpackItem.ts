import { trackGameAllocation } from '../../core/ProfilerHooks.ts';
import type { ItemType } from '../../levels/CropCatalog.ts';
import { findGoalType } from '../../levels/CropCatalog.ts';

/** Category of the items that take up grid cells; all other items stay outside the grid. */
export const CROP_CATEGORY = 'crop';

/** An item that the worker can carry. */
export interface BackpackItem {
  /** All pieces of one crop pool share the pool's id. */
  id: string;
  name: string;
  category: string;
  /** Written on the drawing that stands in for a missing picture. */
  abbreviation: string;
  description?: string;
  /** Shown in place of a missing picture. */
  color: number;
  value: number;
  weight: number;
  size: Readonly<{ columns: number; rows: number }>;
  /** Only "heavy", "living" and "smelly" have an effect while the item is carried. */
  traits: readonly string[];
  charges?: number;
  smellyAwakeningPerSecond?: number;
  /** Decides which goals count the item and which pictures it uses. By default, its name does. */
  cropType?: ItemType;
}

/** The part of an item that tells its type. */
export type NamedItem = Readonly<Pick<BackpackItem, 'cropType' | 'name'>>;

/** Returns null for an item that is neither a crop nor made of one. */
export function getItemType({ cropType, name }: NamedItem): ItemType | null {
  return cropType ?? findGoalType(name);
}

export function cloneBackpackItem(item: Readonly<BackpackItem>): BackpackItem {
  return copyItem(item, 'clone-backpack-item');
}

/** Returns a copy of a placed item without its grid fields. */
export function toBackpackItem(placedItem: Readonly<BackpackItem>): BackpackItem {
  return copyItem(placedItem, 'to-backpack-item');
}

/** Copies every field of the item into `target`; `size` and `traits` are shared, not cloned. */
export function assignBackpackItem<T extends BackpackItem>(target: T, item: Readonly<BackpackItem>): T {
  target.id = item.id;
  target.name = item.name;
  target.category = item.category;
  target.abbreviation = item.abbreviation;
  target.description = item.description;
  target.color = item.color;
  target.value = item.value;
  target.weight = item.weight;
  target.size = item.size;
  target.traits = item.traits;
  target.charges = item.charges;
  target.smellyAwakeningPerSecond = item.smellyAwakeningPerSecond;
  target.cropType = item.cropType;
  return target;
}

/** Returns a placeholder whose fields the caller must overwrite. */
export function createBlankHarvestItem(): BackpackItem {
  return {
    id: '',
    name: '',
    category: CROP_CATEGORY,
    abbreviation: '',
    description: undefined,
    color: 0,
    value: 0,
    weight: 0,
    size: { columns: 1, rows: 1 },
    traits: [],
    charges: undefined,
    smellyAwakeningPerSecond: undefined,
    cropType: undefined,
  };
}

function copyItem(item: Readonly<BackpackItem>, label: string): BackpackItem {
  const copy = assignBackpackItem(createBlankHarvestItem(), item);
  copy.size = { ...item.size };
  copy.traits = [...item.traits];
  trackGameAllocation(label, 3 + copy.traits.length, 160 + 8 * copy.traits.length);
  return copy;
}
