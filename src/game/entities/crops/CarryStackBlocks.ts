import type { Sprite, Texture } from 'pixi.js';
import type { Size } from '../../core/Geometry.ts';
import type { PictureName } from '../../engine/pictures/PictureNames.ts';
import { getPicture } from '../../engine/pictures/Pictures.ts';
import type { CarryBlock } from '../../levels/CropCatalog.ts';
import { ITEM_DEFINITIONS } from '../../levels/CropCatalog.ts';
import { createFittedSprite } from '../../ui/layout/SpriteFit.ts';
import type { NamedItem } from '../backpack/BackpackItem.ts';
import { getItemType } from '../backpack/BackpackItem.ts';

const BLOCKS = {
  'tree-log-stack-4': 'items/tree-log/log-4',
  'tree-log-stack-5': 'items/tree-log/log-5',
  'tree-log-stack-6': 'items/tree-log/log-6',
  'wheat-stack-1': 'items/wheat/wheat-stack-1',
  'wheat-stack-2': 'items/wheat/wheat-stack-2',
  'bush-stack-1': 'items/bush/bush-stack-1',
  'bush-stack-2': 'items/bush/bush-stack-2',
  'flour-stack-item-1': 'items/flour/flour-stack-item-1',
  'flour-stack-item-2': 'items/flour/flour-stack-item-2',
  'flour-stack-item-3': 'items/flour/flour-stack-item-3',
} as const satisfies Record<string, PictureName>;

type BlockKey = keyof typeof BLOCKS;

// Callers pick a key by index modulo the length, so the order matters.
export const TREE_LOG_STACK_KEYS: readonly BlockKey[] = ['tree-log-stack-4', 'tree-log-stack-5', 'tree-log-stack-6'];
export const WHEAT_STACK_KEYS: readonly BlockKey[] = ['wheat-stack-1', 'wheat-stack-2'];
export const BUSH_STACK_KEYS: readonly BlockKey[] = ['bush-stack-1', 'bush-stack-2'];
export const FLOUR_STACK_KEYS: readonly BlockKey[] = ['flour-stack-item-1', 'flour-stack-item-2', 'flour-stack-item-3'];

interface BlockFamily {
  keys: readonly string[];
  box: Readonly<Size>;
}

const FAMILIES: Readonly<Record<CarryBlock, BlockFamily>> = {
  log: { keys: TREE_LOG_STACK_KEYS, box: { width: 47, height: 18 } },
  wheat: { keys: WHEAT_STACK_KEYS, box: { width: 48, height: 34 } },
  bush: { keys: BUSH_STACK_KEYS, box: { width: 50, height: 38 } },
  flour: { keys: FLOUR_STACK_KEYS, box: { width: 48, height: 31 } },
};

/** Returns the block for an item at this index of the stack; null for crops that are carried in bags. */
export function droppedCarryStackVisualKey(item: NamedItem, index: number): string | null {
  if (!Number.isSafeInteger(index) || index < 0) {
    throw new Error('Dropped carry stack index must be a non-negative safe integer.');
  }
  const type = getItemType(item);
  const block = type && ITEM_DEFINITIONS[type].block;
  if (!block) return null;
  const { keys } = FAMILIES[block];
  return keys[index % keys.length] ?? null;
}

const isBlockKey = (key: string): key is BlockKey => key in BLOCKS;

export function getCarryStackBlockTexture(key: string): Texture {
  if (!isBlockKey(key)) throw new Error(`Missing carry stack block texture "${key}".`);
  return getPicture(BLOCKS[key]);
}

export function createCarryStackBlock(key: string): Sprite | null {
  const family = Object.values(FAMILIES).find(({ keys }) => keys.some((known) => known === key));
  return family ? createFittedSprite(getCarryStackBlockTexture(key), family.box.width, family.box.height) : null;
}
