import type { Texture } from 'pixi.js';
import type { ItemType } from '../../levels/CropCatalog.ts';
import { ITEM_DEFINITIONS } from '../../levels/CropCatalog.ts';
import { Preloaded } from '../Preloaded.ts';
import { loadAtlasTextures, loadTextureFile, loadTextures } from './TextureTables.ts';

/** The sacks in which crops ride on the worker's back. */
const CARRY_BAG_PATHS = {
  orange: '/assets/carry-bags/bag-orange.png',
  brown: '/assets/carry-bags/bag-brown.png',
  blue: '/assets/carry-bags/bag-blue.png',
  red: '/assets/carry-bags/bag-red.png',
  green: '/assets/carry-bags/bag-green.png',
  yellow: '/assets/carry-bags/bag-yellow.png',
};

const ATLAS_ICON_PATHS = {
  coal: '/assets/item-icons/item-coal-flyout.png',
  corn: '/assets/item-icons/item-corn-flyout.png',
  tomato: '/assets/item-icons/item-tomato-flyout.png',
  mushroom: '/assets/item-icons/item-mushroom-flyout.png',
  potato: '/assets/item-icons/item-potato-flyout.png',
  carrot: '/assets/item-icons/item-carrot-flyout.png',
  gold: '/assets/item-icons/item-gold-flyout.png',
  diamond: '/assets/item-icons/item-diamond-flyout.png',
  radioactiveOre: '/assets/item-icons/item-radioactive-ore-flyout.png',
};
const FILE_ICON_PATHS = {
  wheat: '/assets/item-icons/item-wheat-flyout.png',
  flour: '/assets/item-icons/flour-item.png',
  bush: '/assets/item-icons/bush-item.png',
  gnome: '/assets/timed-events/gnome-item.png',
  tree: '/assets/item-icons/log-item.png',
  darkTree: '/assets/item-icons/item-dark-tree.png',
};

export type CarryBag = keyof typeof CARRY_BAG_PATHS;
export type ItemIconKind = keyof typeof ATLAS_ICON_PATHS | keyof typeof FILE_ICON_PATHS;

const carryBags = new Preloaded(async () => {
  const bags = await loadAtlasTextures(CARRY_BAG_PATHS);
  const items = Object.entries(ITEM_DEFINITIONS);
  return new Map(items.flatMap(([type, { bag }]): [string, Texture][] => (bag ? [[type, bags[bag]]] : [])));
});
const itemIcons = new Preloaded(async () => {
  const [atlasIcons, fileIcons] = await Promise.all([
    loadAtlasTextures(ATLAS_ICON_PATHS),
    loadTextures(FILE_ICON_PATHS, (path, kind) =>
      loadTextureFile(path, `item-icon:${kind}`, `Item icon asset "${kind}"`),
    ),
  ]);
  return new Map(Object.entries({ ...atlasIcons, ...fileIcons }));
});

export const loadCarryBagTextures = carryBags.load;
export const loadItemIconTextures = itemIcons.load;

/** Null before loading and for items that are carried without a bag. */
export function carryBagTexture(itemType: string): Texture | null {
  return carryBags.get()?.get(itemType) ?? null;
}

export function itemIconTexture(type: ItemType): Texture {
  const kind = ITEM_DEFINITIONS[type].icon;
  const icon = itemIcons.require('Item icon assets must be loaded before requesting item icon textures.').get(kind);
  if (!icon) throw new Error(`Missing item icon texture "${kind}".`);
  return icon;
}
