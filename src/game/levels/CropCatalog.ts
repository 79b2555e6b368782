export type CropTrait = 'heavy' | 'living' | 'smelly' | 'seed';

export interface CropDefinition {
  /** Compared by exact spelling. */
  type: string;
  /** Drawn where the crop has no picture. */
  abbreviation: string;
  color: number;
  /** Worth of one harvested item. */
  value: number;
  weight: number;
  /** Awakening points that one harvest adds. */
  awakeningAmount: number;
  harvestTimeMs: number;
  /** Cells that one item takes in the backpack. */
  size: { columns: number; rows: number };
  traits: readonly CropTrait[];
  /** Awakening that a smelly item adds while it is carried. */
  smellyAwakeningPerSecond?: number;
}

/** Every crop, in the order in which the level editor lists them. */
export const CROP_DEFINITIONS: readonly Readonly<CropDefinition>[] = [
  crop('Carrot', 'C', 0xd9813c, { value: 3, weight: 0.5, awakeningAmount: 3, harvestTimeMs: 800 }),
  crop('Tomato', 'T', 0xd96f2a, { value: 5, weight: 2, awakeningAmount: 13, harvestTimeMs: 1900 }, ['heavy']),
  crop('Potato', 'P', 0x6d78c8, { value: 5, weight: 1, awakeningAmount: 12, harvestTimeMs: 1700 }, ['living']),
  crop('Diamond', 'D', 0x8fd7ee, { value: 6, weight: 0.5, awakeningAmount: 14, harvestTimeMs: 1500 }),
  {
    ...crop('Mushroom', 'Mu', 0x7ca34c, { value: 4, weight: 0.5, awakeningAmount: 6, harvestTimeMs: 1100 }, ['smelly']),
    smellyAwakeningPerSecond: 0.18,
  },
  crop('Corn', 'Co', 0xf0bb46, { value: 5, weight: 1.5, awakeningAmount: 10, harvestTimeMs: 1600 }, ['heavy']),
  crop('Coal', 'Cl', 0xb08b55, { value: 2, weight: 0.5, awakeningAmount: 2, harvestTimeMs: 700 }, ['seed']),
  crop('Wheat', 'W', 0xe5ad32, { value: 3, weight: 0.5, awakeningAmount: 3, harvestTimeMs: 50 }, ['seed']),
  crop('Tree', 'Tr', 0x8a5a2e, { value: 2, weight: 0.5, awakeningAmount: 1, harvestTimeMs: 2100 }),
  crop('Bush', 'B', 0x9b5b4d, { value: 2, weight: 0.5, awakeningAmount: 1, harvestTimeMs: 2100 }),
];

function crop(
  type: string,
  abbreviation: string,
  color: number,
  facts: Pick<CropDefinition, 'value' | 'weight' | 'awakeningAmount' | 'harvestTimeMs'>,
  traits: CropTrait[] = [],
): CropDefinition {
  return { type, abbreviation, color, ...facts, size: { columns: 1, rows: 1 }, traits };
}

const definitionsByType = new Map(CROP_DEFINITIONS.map((definition) => [definition.type, definition]));

export function isKnownCropType(type: string): boolean {
  return definitionsByType.has(type);
}

export function getCropDefinition(type: string): Readonly<CropDefinition> {
  const definition = definitionsByType.get(type);
  if (!definition) throw new Error(`Unknown crop type "${type}".`);
  return definition;
}

/** Goals may ask for these two, but they are no crops: a tree with a dark skin, and what the windmill makes. */
export const DARK_TREE_GOAL_TYPE = 'Dark Tree';
export const FLOUR_GOAL_TYPE = 'Flour';

/** "Dark_Tree" and " dark-tree " both become "dark tree". */
export function normalizeCropTypeName(type: string): string {
  return type
    .trim()
    .toLowerCase()
    .replace(/[-_\s]+/g, ' ');
}

// These compare normalised names, unlike the two lookups above.
export const isPlainTreeCropType = nameTest('tree');
export const isBushCropType = nameTest('bush');
export const isWheatCropType = nameTest('wheat');
/** Crops that are cut with several hits and change their look on the way. */
export const isTreeLikeCropType = nameTest('tree', 'bush', 'wheat');
export const isDarkTreeGoalType = nameTest('dark tree');
export const isTreeOrDarkTreeType = nameTest('tree', 'dark tree');
export const isFlourType = nameTest('flour');
export const isGoalOnlyCropType = nameTest('dark tree', 'flour');

function nameTest(...names: string[]): (type: string) => boolean {
  return (type) => names.includes(normalizeCropTypeName(type));
}
