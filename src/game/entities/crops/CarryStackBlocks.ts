import type { Texture } from 'pixi.js';
import { Sprite } from 'pixi.js';
import type { Size } from '../../core/Geometry.ts';
import { isBushCropType, isFlourType, isTreeOrDarkTreeType, isWheatCropType } from '../../levels/CropCatalog.ts';
import { fitSpriteScale } from '../../ui/layout/SpriteFit.ts';
import { Preloaded } from '../../world/Preloaded.ts';
import { loadTextureFile, loadTextures } from '../../world/textures/TextureTables.ts';

const LOG_PATHS = {
  'tree-log-stack-4': '/assets/items/tree-log/log-4.png',
  'tree-log-stack-5': '/assets/items/tree-log/log-5.png',
  'tree-log-stack-6': '/assets/items/tree-log/log-6.png',
};
const WHEAT_PATHS = {
  'wheat-stack-1': '/assets/items/wheat/wheat-stack-1.png',
  'wheat-stack-2': '/assets/items/wheat/wheat-stack-2.png',
};
const BUSH_PATHS = {
  'bush-stack-1': '/assets/items/bush/bush-stack-1.png',
  'bush-stack-2': '/assets/items/bush/bush-stack-2.png',
};
const FLOUR_PATHS = {
  'flour-stack-item-1': '/assets/items/flour/flour-stack-item-1.png',
  'flour-stack-item-2': '/assets/items/flour/flour-stack-item-2.png',
  'flour-stack-item-3': '/assets/items/flour/flour-stack-item-3.png',
};

// Users take a key by an index modulo the length, so the order counts.
const TREE_LOG_STACK_KEYS = Object.keys(LOG_PATHS);
export const WHEAT_STACK_KEYS = Object.keys(WHEAT_PATHS);
const BUSH_STACK_KEYS = Object.keys(BUSH_PATHS);
export const FLOUR_STACK_KEYS = Object.keys(FLOUR_PATHS);

interface BlockFamily {
  keys: readonly string[];
  /** Whether a crop or item of that name is carried so. */
  holds: (cropType: string) => boolean;
  /** The largest size on the worker's back and on the ground. */
  box: Readonly<Size>;
}

const FAMILIES: readonly BlockFamily[] = [
  { keys: TREE_LOG_STACK_KEYS, holds: isTreeOrDarkTreeType, box: { width: 47, height: 18 } },
  { keys: WHEAT_STACK_KEYS, holds: isWheatCropType, box: { width: 48, height: 34 } },
  { keys: BUSH_STACK_KEYS, holds: isBushCropType, box: { width: 50, height: 38 } },
  { keys: FLOUR_STACK_KEYS, holds: isFlourType, box: { width: 48, height: 31 } },
];

const textures = new Preloaded(async () => {
  const paths = { ...LOG_PATHS, ...WHEAT_PATHS, ...BUSH_PATHS, ...FLOUR_PATHS };
  return new Map(Object.entries(await loadTextures(paths, (path) => loadTextureFile(path))));
});

export const loadCarryStackBlocks = textures.load;

/** The block in which an item lies at that place of the stack; null for crops that are carried in bags. */
export function carryStackBlockKey(item: Readonly<{ name: string; cropType?: string }>, index: number): string | null {
  if (!Number.isSafeInteger(index) || index < 0) {
    throw new Error('Dropped carry stack index must be a non-negative safe integer.');
  }
  const family = FAMILIES.find(({ holds }) => holds(item.cropType ?? item.name));
  return family?.keys[index % family.keys.length] ?? null;
}

export function getCarryStackBlockTexture(key: string): Texture {
  const texture = textures.require('Carry stack blocks must be loaded before requesting their textures.').get(key);
  if (!texture) throw new Error(`Missing carry stack block texture "${key}".`);
  return texture;
}

/** A block at the size in which it is carried, around its middle; null when no block has that key. */
export function createCarryStackBlock(key: string): Sprite | null {
  const family = FAMILIES.find(({ keys }) => keys.includes(key));
  if (!family) return null;
  const block = new Sprite({ texture: getCarryStackBlockTexture(key), anchor: 0.5 });
  fitSpriteScale(block, family.box.width, family.box.height);
  return block;
}
