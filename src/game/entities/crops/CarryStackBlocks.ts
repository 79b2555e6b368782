import type { Texture } from 'pixi.js';
import { Sprite } from 'pixi.js';
import type { Size } from '../../core/Geometry.ts';
import type { ItemType } from '../../levels/CropCatalog.ts';
import { ITEM_DEFINITIONS } from '../../levels/CropCatalog.ts';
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
  /** The largest size on the worker's back and on the ground. */
  box: Readonly<Size>;
}

const FAMILIES = {
  log: { keys: TREE_LOG_STACK_KEYS, box: { width: 47, height: 18 } },
  wheat: { keys: WHEAT_STACK_KEYS, box: { width: 48, height: 34 } },
  bush: { keys: BUSH_STACK_KEYS, box: { width: 50, height: 38 } },
  flour: { keys: FLOUR_STACK_KEYS, box: { width: 48, height: 31 } },
} satisfies Record<string, BlockFamily>;

export type CarryBlock = keyof typeof FAMILIES;

const textures = new Preloaded(async () => {
  const paths = { ...LOG_PATHS, ...WHEAT_PATHS, ...BUSH_PATHS, ...FLOUR_PATHS };
  return new Map(Object.entries(await loadTextures(paths, (path) => loadTextureFile(path))));
});

export const loadCarryStackBlocks = textures.load;

/** The block in which an item lies at that place of the stack; null for crops that are carried in bags. */
export function carryStackBlockKey({ cropType }: Readonly<{ cropType: ItemType }>, index: number): string | null {
  if (!Number.isSafeInteger(index) || index < 0) {
    throw new Error('Dropped carry stack index must be a non-negative safe integer.');
  }
  const { block } = ITEM_DEFINITIONS[cropType];
  if (!block) return null;
  const { keys } = FAMILIES[block];
  return keys[index % keys.length] ?? null;
}

export function getCarryStackBlockTexture(key: string): Texture {
  const texture = textures.require('Carry stack blocks must be loaded before requesting their textures.').get(key);
  if (!texture) throw new Error(`Missing carry stack block texture "${key}".`);
  return texture;
}

/** A block at the size in which it is carried, around its middle; null when no block has that key. */
export function createCarryStackBlock(key: string): Sprite | null {
  const family = Object.values(FAMILIES).find(({ keys }) => keys.includes(key));
  if (!family) return null;
  const block = new Sprite({ texture: getCarryStackBlockTexture(key), anchor: 0.5 });
  fitSpriteScale(block, family.box.width, family.box.height);
  return block;
}
