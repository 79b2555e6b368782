import type { Texture } from 'pixi.js';
import { normalizeCropTypeName } from '../../levels/CropCatalog.ts';
import { Preloaded } from '../Preloaded.ts';
import { loadAtlasTextures, loadTextureFile, loadTextures } from './TextureTables.ts';

/** The sacks in which crops ride on the worker's back. */
const CARRY_BAG_PATHS = {
  Carrot: '/assets/carry-bags/bag-orange.png',
  Tomato: '/assets/carry-bags/bag-brown.png',
  Potato: '/assets/carry-bags/bag-blue.png',
  Diamond: '/assets/carry-bags/bag-red.png',
  Mushroom: '/assets/carry-bags/bag-green.png',
  Corn: '/assets/carry-bags/bag-yellow.png',
  Coal: '/assets/carry-bags/bag-green.png',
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

export type ItemIconKind = keyof typeof ATLAS_ICON_PATHS | keyof typeof FILE_ICON_PATHS;

/** The first pattern that fits a name decides. "Tree" must stand alone: a tree house is no log. */
const KINDS_BY_NAME: readonly (readonly [RegExp, ItemIconKind])[] = [
  [/radioactive/, 'radioactiveOre'],
  [/coal/, 'coal'],
  [/corn/, 'corn'],
  [/tomato/, 'tomato'],
  [/mushroom/, 'mushroom'],
  [/potato/, 'potato'],
  [/carrot/, 'carrot'],
  [/wheat/, 'wheat'],
  [/flour/, 'flour'],
  [/bush|branch/, 'bush'],
  [/gold/, 'gold'],
  [/gnome/, 'gnome'],
  [/dark tree/, 'darkTree'],
  [/^tree$|tree log/, 'tree'],
  [/diamond/, 'diamond'],
];

const carryBags = new Preloaded(async () => new Map(Object.entries(await loadAtlasTextures(CARRY_BAG_PATHS))));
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

/** Null before loading and for crops that are carried without a bag. */
export function carryBagTexture(cropType: string): Texture | null {
  return carryBags.get()?.get(cropType) ?? null;
}

/** Which icon a crop or item is shown with, by any name it goes by. */
export function itemKindFromName(name: string): ItemIconKind | null {
  const normalized = normalizeCropTypeName(name);
  return KINDS_BY_NAME.find(([pattern]) => pattern.test(normalized))?.[1] ?? null;
}

export function itemIconTexture(kind: string): Texture {
  const icon = itemIcons.require('Item icon assets must be loaded before requesting item icon textures.').get(kind);
  if (!icon) throw new Error(`Missing item icon texture "${kind}".`);
  return icon;
}

/** Null before loading and for names without an icon. */
export function itemIconTextureForName(name: string): Texture | null {
  const kind = itemKindFromName(name);
  return (kind && itemIcons.get()?.get(kind)) ?? null;
}
