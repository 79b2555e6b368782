import type { Texture } from 'pixi.js';
import { getPicture } from '../../engine/Pictures.ts';
import type { ItemType } from '../../levels/CropCatalog.ts';
import { ITEM_DEFINITIONS } from '../../levels/CropCatalog.ts';

/** Returns null for items that are carried without a bag. */
export function carryBagTexture(type: ItemType): Texture | null {
  const { bag } = ITEM_DEFINITIONS[type];
  return bag ? getPicture(bag) : null;
}

export function itemIconTexture(type: ItemType): Texture {
  return getPicture(ITEM_DEFINITIONS[type].icon);
}
