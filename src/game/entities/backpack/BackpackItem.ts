import { trackGameAllocation } from '../../core/ProfilerHooks.ts';
import type { ItemType } from '../../levels/CropCatalog.ts';

/** The category of items that take cells of the grid; all others lie outside it. */
export const CROP_CATEGORY = 'crop';

/** Something that the worker can carry. Nothing uses `abbreviation`, `description` and `charges` yet. */
export interface BackpackItem {
  /** All pieces of one crop pool share the pool's id. */
  id: string;
  name: string;
  category: string;
  abbreviation: string;
  description?: string;
  /** Stands in for a missing picture. */
  color: number;
  value: number;
  weight: number;
  size: Readonly<{ columns: number; rows: number }>;
  /** "heavy", "living" and "smelly" have an effect while carried. */
  traits: readonly string[];
  charges?: number;
  smellyAwakeningPerSecond?: number;
  /** What goals count the item as, and where it finds its pictures. */
  cropType: ItemType;
}

export function cloneBackpackItem(item: Readonly<BackpackItem>): BackpackItem {
  return copyItem(item, 'clone-backpack-item');
}

/** A placed item as it was before it had a place in the grid. */
export function toBackpackItem(placedItem: Readonly<BackpackItem>): BackpackItem {
  return copyItem(placedItem, 'to-backpack-item');
}

/** Writes every field of an item into another record; size and traits are then shared. */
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

/** To be written over before anybody reads it. */
export function createBlankBackpackItem(): BackpackItem {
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
    cropType: 'Carrot',
  };
}

function copyItem(item: Readonly<BackpackItem>, label: string): BackpackItem {
  const copy = assignBackpackItem(createBlankBackpackItem(), item);
  copy.size = { ...item.size };
  copy.traits = [...item.traits];
  trackGameAllocation(label, 3 + copy.traits.length, 160 + 8 * copy.traits.length);
  return copy;
}
