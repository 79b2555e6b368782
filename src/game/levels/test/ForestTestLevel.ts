/*
 * Lays out a forest test level as plain data, computed once when the module loads. Trees and wheat
 * go through the same grid builder, while bushes and pickups come from hand-placed positions. The
 * builders use no randomness, so repeated calls give the same ids and places in new arrays.
 */
import type { CropPlacement, LevelDefinition, PickupKind, PickupPlacement } from '../LevelDefinition.ts';
import { DEFAULT_STAR_THRESHOLDS } from '../StarThresholds.ts';
import type { DarkTreeSkin } from '../TreeCrops.ts';
import { DARK_TREE_SKINS } from '../TreeCrops.ts';

/**
 * The sizes must stay above the level, whose initialiser already calls the builders: reading a
 * constant before it is set throws a ReferenceError.
 */
const TREE_ROWS = 11;
const TREES_PER_ROW = 8;
const WHEAT_ROWS = 5;
const WHEAT_PER_ROW = 10;

/** A level to try out everything that can be cut: trees, dark trees, bushes and wheat, with pickups and a pond. */
export const FOREST_TEST_LEVEL: LevelDefinition = {
  id: 'test-level',
  name: 'Test Level - Tree and Bush Crop Forest',
  isTutorial: false,
  durationSeconds: 120,
  starThresholds: { ...DEFAULT_STAR_THRESHOLDS },
  groundColor: 0x6f8d4c,
  gate: { x: 534, y: 1660, width: 132, height: 54 },
  obstacles: [],
  cropPlacements: [...forestTreeCrops(), ...forestBushCrops(), ...forestWheatCrops()],
  pickupPlacements: [
    ...pickups('gnome', [144, 356], [1056, 490], [130, 870], [1034, 1208], [562, 1430]),
    ...pickups('backpack', [530, 296], [916, 684], [226, 1030], [760, 1210], [1040, 1530]),
    ...pickups('time', [600, 910]),
  ],
  roadCells: [],
  waterCells: [
    { column: 7, row: 1 },
    { column: 8, row: 1 },
    { column: 7, row: 2 },
    { column: 8, row: 2 },
    { column: 9, row: 2 },
  ],
  goal: [
    { cropType: 'Tree', count: 10 },
    { cropType: 'Bush', count: 6 },
    { cropType: 'Wheat', count: 10 },
  ],
};

/** Creates a slightly irregular forest, dark at the top and light at the bottom. */
export function forestTreeCrops(): CropPlacement[] {
  return grid(TREE_ROWS, TREES_PER_ROW, (row, column, number) => {
    const treeSkin = forestDarkTreeSkin(row, column);
    // Tree 10 has row 1 and column 1, so it stands at x 250 + 100 + 38 = 388 and y 420 + 96 + 12 =
    // 528. For a light tree, spreading undefined adds no `treeSkin` key.
    return {
      id: `test-l55-tree-${number}`,
      cropType: 'Tree',
      x: 250 + column * 100 + (row % 2 === 1 ? 38 : 0),
      y: 420 + row * 96 + (column % 2 === 1 ? 12 : -10),
      awakeningTier: 0,
      ...(treeSkin && { treeSkin }),
      cropStyle: { harvestSpeedMultiplier: 1.35, progressColor: treeSkin ? 0x8b70d6 : 0x77b84a },
    };
  });
}

/** Returns undefined for a light tree. Each row has fewer dark trees, in different columns. */
export function forestDarkTreeSkin(row: number, column: number): DarkTreeSkin | undefined {
  const lastRow = TREE_ROWS - 1;
  // Falls from 8 in row 0 to 0 in row 10; rounding gives rows 2 and 3 the same count, 6.
  const darkTrees = Math.round(((lastRow - row) / lastRow) * TREES_PER_ROW);
  // Within a row each remainder occurs once, so exactly `darkTrees` columns pass. Row 5 has 4:
  // column 0 gives 15 % 8 = 7 and stays light, while columns 1 to 4 give 0 to 3 and turn dark.
  if ((column + 3 * row) % TREES_PER_ROW >= darkTrees) return undefined;
  return DARK_TREE_SKINS[(row + column) % DARK_TREE_SKINS.length];
}

export function forestBushCrops(): CropPlacement[] {
  const positions = [
    [140, 510],
    [108, 710],
    [146, 930],
    [1042, 590],
    [1088, 820],
    [1036, 1110],
    [356, 1540],
    [874, 1510],
  ] as const;
  // Ids follow the list order, so inserting a position renumbers the bushes after it.
  return positions.map(([x, y], index) => ({
    id: `test-l55-bush-${index + 1}`,
    cropType: 'Bush',
    x,
    y,
    awakeningTier: 0,
    cropStyle: { harvestSpeedMultiplier: 1.35, progressColor: 0xb45f52 },
  }));
}

export function forestWheatCrops(): CropPlacement[] {
  return grid(WHEAT_ROWS, WHEAT_PER_ROW, (row, column, number) => ({
    id: `test-l55-wheat-${number}`,
    cropType: 'Wheat',
    x: 170 + column * 86,
    y: 1452 + row * 46,
    awakeningTier: 0,
    cropStyle: { harvestSpeedMultiplier: 1.1, progressColor: 0xf0bb46 },
  }));
}

/** Builds the items row by row. Rows and columns count from 0, numbers from 1. */
function grid<Item>(
  rows: number,
  columns: number,
  build: (row: number, column: number, number: number) => Item,
): Item[] {
  return Array.from({ length: rows * columns }, (_, index) =>
    build(Math.floor(index / columns), index % columns, index + 1),
  );
}

/**
 * Numbering restarts at 1 on each call, so a second call with the same kind would repeat ids.
 */
function pickups(kind: PickupKind, ...positions: [x: number, y: number][]): PickupPlacement[] {
  return positions.map(([x, y], index) => ({ id: `test-l55-${kind}-${index + 1}`, kind, x, y }));
}
