import { keysOf, tableOf } from '../core/Tables.ts';
import type { PictureName } from '../engine/pictures/PictureNames.ts';
import type { SkinOf } from '../world/spine/SpineAssets.ts';

export type CropTrait = 'heavy' | 'living' | 'smelly' | 'seed';

interface ItemFacts {
  /** Short name, shown in place of a missing plant. */
  readonly abbreviation: string;
  readonly color: number;
  readonly value: number;
  readonly weight: number;
  /** Backpack cells that one item occupies. */
  readonly size: { readonly columns: number; readonly rows: number };
  readonly traits: readonly CropTrait[];
  /** Awakening points per second that a carried smelly item adds. */
  readonly smellyAwakeningPerSecond?: number;
  readonly icon: PictureName;
}

/** Items that are carried as a block of their own shape instead of in a bag. */
export type CarryBlock = 'log' | 'wheat' | 'bush' | 'flour';

/** How an item is carried on the worker's back: in a bag, or as a block of its own shape. */
type Carriage =
  { readonly bag: PictureName; readonly block?: undefined } | { readonly block: CarryBlock; readonly bag?: undefined };

/** Something that the worker can carry home and that goals can ask for. */
export type ItemDefinition = ItemFacts & Carriage;

export const HARVEST_TOOLS = ['axe', 'pickaxe'] as const satisfies readonly SkinOf<'worker'>[];
export type HarvestTool = (typeof HARVEST_TOOLS)[number];

interface CropFacts {
  /** Awakening points that one harvest adds. */
  readonly awakeningAmount: number;
  readonly harvestTimeMs: number;
  readonly tool: HarvestTool;
  /** Colour of the crumbs that fly at the harvest. It matches the plant, while `color` matches the item's bag. */
  readonly crumbColor: number;
  /** Only for crops that grow as a single plant. All others grow as a pool of plants, pulled out one by one. */
  readonly cut?: CropCut;
}

/** How a crop that takes several hits is cut. */
export interface CropCut {
  /** Skins from uncut to cut down; the last one appears with the last hit. */
  readonly stateSkins: readonly SkinOf<'treeCrop'>[];
  readonly hitsPerState: number;
}

type Crop = ItemDefinition & CropFacts;

const PLAIN = { size: { columns: 1, rows: 1 }, traits: [] };
const LOG = { ...PLAIN, abbreviation: 'Tr', color: 0x8a5a2e, value: 2, weight: 0.5, block: 'log' } as const;

/** Crops that grow on fields, in the order in which the level editor lists them. */
const crops = {
  Carrot: {
    ...PLAIN,
    abbreviation: 'C',
    color: 0xd9813c,
    value: 3,
    weight: 0.5,
    awakeningAmount: 3,
    harvestTimeMs: 800,
    tool: 'pickaxe',
    crumbColor: 0xff9440,
    icon: 'item-icons/item-carrot-flyout',
    bag: 'carry-bags/bag-orange',
  },
  Tomato: {
    ...PLAIN,
    abbreviation: 'T',
    color: 0xd96f2a,
    value: 5,
    weight: 2,
    awakeningAmount: 13,
    harvestTimeMs: 1900,
    traits: ['heavy'],
    tool: 'pickaxe',
    crumbColor: 0xf0442e,
    icon: 'item-icons/item-tomato-flyout',
    bag: 'carry-bags/bag-brown',
  },
  Potato: {
    ...PLAIN,
    abbreviation: 'P',
    color: 0x6d78c8,
    value: 5,
    weight: 1,
    awakeningAmount: 12,
    harvestTimeMs: 1700,
    traits: ['living'],
    tool: 'pickaxe',
    crumbColor: 0xd79c5e,
    icon: 'item-icons/item-potato-flyout',
    bag: 'carry-bags/bag-blue',
  },
  Diamond: {
    ...PLAIN,
    abbreviation: 'D',
    color: 0x8fd7ee,
    value: 6,
    weight: 0.5,
    awakeningAmount: 14,
    harvestTimeMs: 1500,
    tool: 'pickaxe',
    crumbColor: 0xa6e4f6,
    icon: 'item-icons/item-diamond-flyout',
    bag: 'carry-bags/bag-red',
  },
  Mushroom: {
    ...PLAIN,
    abbreviation: 'Mu',
    color: 0x7ca34c,
    value: 4,
    weight: 0.5,
    awakeningAmount: 6,
    harvestTimeMs: 1100,
    traits: ['smelly'],
    smellyAwakeningPerSecond: 0.18,
    tool: 'pickaxe',
    crumbColor: 0xf2503f,
    icon: 'item-icons/item-mushroom-flyout',
    bag: 'carry-bags/bag-green',
  },
  Corn: {
    ...PLAIN,
    abbreviation: 'Co',
    color: 0xf0bb46,
    value: 5,
    weight: 1.5,
    awakeningAmount: 10,
    harvestTimeMs: 1600,
    traits: ['heavy'],
    tool: 'pickaxe',
    crumbColor: 0xffcb3d,
    icon: 'item-icons/item-corn-flyout',
    bag: 'carry-bags/bag-yellow',
  },
  Coal: {
    ...PLAIN,
    abbreviation: 'Cl',
    color: 0xb08b55,
    value: 2,
    weight: 0.5,
    awakeningAmount: 2,
    harvestTimeMs: 700,
    traits: ['seed'],
    tool: 'pickaxe',
    crumbColor: 0x6a6480,
    icon: 'item-icons/item-coal-flyout',
    bag: 'carry-bags/bag-green',
  },
  Wheat: {
    ...PLAIN,
    abbreviation: 'W',
    color: 0xe5ad32,
    value: 3,
    weight: 0.5,
    awakeningAmount: 3,
    harvestTimeMs: 50,
    traits: ['seed'],
    tool: 'pickaxe',
    crumbColor: 0xf5b83c,
    icon: 'item-icons/item-wheat-flyout',
    block: 'wheat',
    cut: { stateSkins: ['wheat-state-1', 'wheat-state-2'], hitsPerState: 1 },
  },
  Tree: {
    ...LOG,
    awakeningAmount: 1,
    harvestTimeMs: 2100,
    tool: 'axe',
    crumbColor: 0xd9925a,
    icon: 'item-icons/log-item',
    cut: { stateSkins: ['state-1', 'state-2', 'state-3', 'state-4'], hitsPerState: 2 },
  },
  Bush: {
    ...PLAIN,
    abbreviation: 'B',
    color: 0x9b5b4d,
    value: 2,
    weight: 0.5,
    awakeningAmount: 1,
    harvestTimeMs: 2100,
    tool: 'axe',
    crumbColor: 0xaf5748,
    icon: 'item-icons/bush-item',
    block: 'bush',
    cut: { stateSkins: ['bush-state-1', 'bush-state-2', 'bush-state-3', 'bush-state-4'], hitsPerState: 2 },
  },
} satisfies Record<string, Crop>;

/** Items that do not grow as crops: the windmill makes flour, and trees with a dark skin yield "Dark Tree". */
const products = {
  'Dark Tree': { ...LOG, icon: 'item-icons/item-dark-tree' },
  Flour: {
    ...PLAIN,
    abbreviation: 'F',
    color: 0xffefd3,
    value: 0,
    weight: 0.5,
    icon: 'item-icons/flour-item',
    block: 'flour',
  },
} satisfies Record<string, ItemDefinition>;

export type CropType = keyof typeof crops;
/** Crops that grow as a pool of plants. */
export type PoolCropType = {
  [Type in CropType]: (typeof crops)[Type] extends { cut: CropCut } ? never : Type;
}[CropType];
export type ItemType = CropType | keyof typeof products;
export type CropDefinition = Crop & { readonly type: CropType };

/**
 * All items. To add one, add a record to one of the tables above. Its icon is drawn in
 * `content/pictures/HarvestPictures.ts`, and a crop's plant in `content/drawings/FieldCrops.ts`.
 */
export const ITEM_DEFINITIONS: Readonly<Record<ItemType, ItemDefinition>> = { ...crops, ...products };

const definitions: Readonly<Record<CropType, CropDefinition>> = tableOf(keysOf(crops), (type) => ({
  type,
  ...crops[type],
}));
export const CROP_DEFINITIONS: readonly CropDefinition[] = Object.values(definitions);

export function isItemType(text: string): text is ItemType {
  return Object.hasOwn(ITEM_DEFINITIONS, text);
}

export function getCropDefinition(type: CropType): CropDefinition {
  if (!isKnownCropType(type)) throw new Error(`Unknown crop type "${type}".`);
  return definitions[type];
}

/** Whether the crop is cut with several hits and changes its skin meanwhile: trees, bushes and wheat. */
export function isTreeLikeCropType(type: CropType): boolean {
  return definitions[type].cut !== undefined;
}

export function isPlainTreeCropType(type: CropType): boolean {
  return type === 'Tree';
}

// Level files refer to crops and goals by name; the rest of the game uses only the types.

export function isKnownCropType(name: string): name is CropType {
  return Object.hasOwn(crops, name);
}

/** Returns the item type of a goal. Crop names must match exactly; product names may have any spelling. */
export function findGoalType(name: string): ItemType | null {
  if (isKnownCropType(name)) return name;
  const wanted = normalizeCropTypeName(name);
  return keysOf(products).find((type) => normalizeCropTypeName(type) === wanted) ?? null;
}

/** "Dark_Tree" and " dark-tree " both become "dark tree". */
export function normalizeCropTypeName(type: string): string {
  return type
    .trim()
    .toLowerCase()
    .replace(/[-_\s]+/g, ' ');
}
