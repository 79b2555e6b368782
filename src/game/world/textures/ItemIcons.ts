/*
 * Finds item textures in two ways: by exact item type, straight from the catalogue, or by a
 * free-form name. A name is first normalized, then matched against an ordered table of patterns,
 * which adds a few icons that the catalogue constants here do not supply.
 */
import type { Texture } from 'pixi.js';
import { keysOf } from '../../core/Tables.ts';
import type { PictureName } from '../../engine/pictures/PictureNames.ts';
import { getPicture } from '../../engine/pictures/Pictures.ts';
import type { ItemType } from '../../levels/CropCatalog.ts';
import { ITEM_DEFINITIONS } from '../../levels/CropCatalog.ts';

const { Coal, Corn, Tomato, Mushroom, Potato, Carrot, Wheat, Flour, Bush, Tree, Diamond } = ITEM_DEFINITIONS;

/** Icons of items by their names. The first pattern that matches a name decides. */
const ITEM_ICONS = {
  radioactiveOre: { name: /radioactive/, icon: 'item-icons/item-radioactive-ore-flyout' },
  coal: { name: /coal/, icon: Coal.icon },
  corn: { name: /corn/, icon: Corn.icon },
  tomato: { name: /tomato/, icon: Tomato.icon },
  mushroom: { name: /mushroom/, icon: Mushroom.icon },
  potato: { name: /potato/, icon: Potato.icon },
  carrot: { name: /carrot/, icon: Carrot.icon },
  wheat: { name: /wheat/, icon: Wheat.icon },
  flour: { name: /flour/, icon: Flour.icon },
  bush: { name: /bush|branch/, icon: Bush.icon },
  gold: { name: /gold/, icon: 'item-icons/item-gold-flyout' },
  gnome: { name: /gnome/, icon: 'timed-events/gnome-item' },
  darkTree: { name: /dark tree/, icon: ITEM_DEFINITIONS['Dark Tree'].icon },
  tree: { name: /^tree$|tree log/, icon: Tree.icon },
  diamond: { name: /diamond/, icon: Diamond.icon },
} as const satisfies Record<string, { name: RegExp; icon: PictureName }>;

export type ItemIconKind = keyof typeof ITEM_ICONS;

/** Returns null for items that are carried without a bag. */
export function carryBagTexture(type: ItemType): Texture | null {
  // The bag is optional in the catalogue, while the icon used below is required.
  const { bag } = ITEM_DEFINITIONS[type];
  return bag ? getPicture(bag) : null;
}

export function itemIconTexture(type: ItemType): Texture {
  return getPicture(ITEM_DEFINITIONS[type].icon);
}

/** Finds the icon of an item by any of its names, such as "tree log" or "gold_carrot". */
export function itemKindFromName(name: string): ItemIconKind | null {
  // Runs of hyphens, underscores and spaces become one space, which patterns such as `dark tree`
  // rely on: "Dark__Tree" becomes "dark tree". Trimming lets " Tree " match `^tree$`.
  const normalized = name
    .toLowerCase()
    .replace(/[-_\s]+/g, ' ')
    .trim();
  // Order matters where a name fits several patterns: "gold carrot" is a carrot because that entry
  // precedes gold, and "dark tree log" must meet the dark tree before the tree. The patterns have
  // no `g` flag, so repeated tests keep no state.
  return keysOf(ITEM_ICONS).find((kind) => ITEM_ICONS[kind].name.test(normalized)) ?? null;
}

export function itemIconTextureForName(name: string): Texture | null {
  const kind = itemKindFromName(name);
  // An unknown name passes its null through; no kind is an empty string, so each match reaches
  // `getPicture`.
  return kind && getPicture(ITEM_ICONS[kind].icon);
}
