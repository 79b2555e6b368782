import type { Texture } from 'pixi.js';
import type { PictureName } from '../../engine/PictureNames.ts';
import { getPicture } from '../../engine/Pictures.ts';
import type { ItemType } from '../../levels/CropCatalog.ts';
import { ITEM_DEFINITIONS } from '../../levels/CropCatalog.ts';

const { Coal, Corn, Tomato, Mushroom, Potato, Carrot, Wheat, Flour, Bush, Tree, Diamond } = ITEM_DEFINITIONS;

const ITEM_ICONS = {
  radioactiveOre: 'item-icons/item-radioactive-ore-flyout',
  coal: Coal.icon,
  corn: Corn.icon,
  tomato: Tomato.icon,
  mushroom: Mushroom.icon,
  potato: Potato.icon,
  carrot: Carrot.icon,
  wheat: Wheat.icon,
  flour: Flour.icon,
  bush: Bush.icon,
  gold: 'item-icons/item-gold-flyout',
  gnome: 'timed-events/gnome-item',
  darkTree: ITEM_DEFINITIONS['Dark Tree'].icon,
  tree: Tree.icon,
  diamond: Diamond.icon,
} as const satisfies Record<string, PictureName>;

export type ItemIconKind = keyof typeof ITEM_ICONS;

/** The first pattern that matches a name decides. */
const KINDS_BY_NAME: readonly (readonly [name: RegExp, kind: ItemIconKind])[] = [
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

/** Returns null for items that are carried without a bag. */
export function carryBagTexture(type: ItemType): Texture | null {
  const { bag } = ITEM_DEFINITIONS[type];
  return bag ? getPicture(bag) : null;
}

export function itemIconTexture(type: ItemType): Texture {
  return getPicture(ITEM_DEFINITIONS[type].icon);
}

/** Finds the icon of an item by any of its names, such as "tree log" or "gold_carrot". */
export function itemKindFromName(name: string): ItemIconKind | null {
  const normalized = name
    .toLowerCase()
    .replace(/[-_\s]+/g, ' ')
    .trim();
  return KINDS_BY_NAME.find(([pattern]) => pattern.test(normalized))?.[1] ?? null;
}

export function itemIconTextureForName(name: string): Texture | null {
  const kind = itemKindFromName(name);
  return kind && getPicture(ITEM_ICONS[kind]);
}
