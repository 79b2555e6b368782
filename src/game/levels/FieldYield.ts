import { BACKPACK_COLUMNS, BACKPACK_ROWS, PLAYER_RADIUS } from '../core/GameConstants.ts';
import type { Rect } from '../core/Geometry.ts';
import type { ItemType } from './CropCatalog.ts';
import { getCropDefinition } from './CropCatalog.ts';
import { createFtueCrops, FTUE_WAVES, GUIDED_PATH_AWAKENING, hasGuidedPath } from './FtueCropPositions.ts';
import type { CatalogLevel, CropPlacement } from './LevelDefinition.ts';
import { AWAKENING_TIERS } from './LevelDefinition.ts';
import { buildingBlockersFromLevel, waterBlockersFromLevel } from './MovementBlockers.ts';
import { boundaryTreesClearOfGate } from './Strokes.ts';
import { treeCropDisplayName } from './TreeCrops.ts';
import { WINDMILL_LEVEL_LAYOUT } from './WindmillLayout.ts';

/** Number of items that a player without boosters can carry; each occupies one cell of the backpack. */
export const BACKPACK_CELLS = BACKPACK_COLUMNS * BACKPACK_ROWS;

/** Side length of the square cells in which the ground is searched, in world pixels. */
const CELL = 10;
/** Cells are numbered row by row; this is more than the number of cells in a row or column of any field. */
const ROW = 1000;
/** The worker can harvest a crop from anywhere in the square that reaches this far around it. */
const HARVEST_REACH = 40;

export const WHEAT_PER_FLOUR = WINDMILL_LEVEL_LAYOUT.windmillProcessing.wheatPerFlour;

/** What a run can bring in this level. */
export interface FieldYield {
  /** Returns how many items of a type the player can harvest, or mill. */
  countOf(type: ItemType): number;
  /** Awakening in percent after the harvest of the goals alone, and after the harvest of everything. */
  awakening: { byGoals: number; byAll: number };
  /** Whether the worker cannot reach any part of the gate. */
  isGateBlocked: boolean;
}

export function findFieldYield(level: CatalogLevel): FieldYield {
  const reached = findReachedCells(level);
  const harvest = findHarvest(level, reached);
  const cropsOf = (type: ItemType): CropPlacement[] =>
    harvest.filter(({ cropType, treeSkin }) => treeCropDisplayName(cropType, treeSkin) === type);
  const goalCrops = level.goal.flatMap(({ cropType, count }) =>
    cropType === 'Flour' ? cropsOf('Wheat').slice(0, count * WHEAT_PER_FLOUR) : cropsOf(cropType).slice(0, count),
  );
  return {
    countOf: (type) => {
      if (type !== 'Flour') return cropsOf(type).length;
      return level.windmill ? Math.floor(cropsOf('Wheat').length / WHEAT_PER_FLOUR) : 0;
    },
    awakening: { byGoals: awakeningOf(level, goalCrops), byAll: awakeningOf(level, harvest) },
    isGateBlocked: reached.size === 0,
  };
}

function awakeningOf(level: CatalogLevel, crops: readonly CropPlacement[]): number {
  if (level.isTutorial) return hasGuidedPath(level) ? GUIDED_PATH_AWAKENING : 0;
  const sum = crops.reduce((total, { cropType }) => total + getCropDefinition(cropType).awakeningAmount, 0);
  return Math.min(100, sum);
}

/**
 * Returns the crops that can be harvested in one run. Crops of a later tier appear only if earlier harvests raise the
 * awakening that far; in tutorials no harvest does. Bites and smelly crops raise it too, but no player should need them.
 */
function findHarvest(level: CatalogLevel, reached: ReadonlySet<number>): CropPlacement[] {
  const inReach = level.cropPlacements.filter(({ x, y }) =>
    cellsIn({ x, y, width: 0, height: 0 }, HARVEST_REACH).some((cell) => reached.has(cell)),
  );
  const isGuided = hasGuidedPath(level);
  const harvest = isGuided ? FTUE_WAVES.flatMap((wave) => createFtueCrops(level.gate, wave)) : [];
  for (const tier of AWAKENING_TIERS) {
    if (tier > awakeningOf(level, harvest)) break;
    // The guide's crops take the place of those that are there from the start.
    if (tier === 0 && isGuided) continue;
    harvest.push(...inReach.filter(({ awakeningTier = 0 }) => awakeningTier === tier));
  }
  return harvest;
}

/** Returns the cells that the worker can walk to from the gate. Trees that he can cut do not stop him. */
function findReachedCells(level: CatalogLevel): Set<number> {
  const { gate, obstacles, worldWidth, worldHeight } = level;
  const borderTrees = boundaryTreesClearOfGate(level);
  const walls = [...obstacles, ...borderTrees, ...waterBlockersFromLevel(level), ...buildingBlockersFromLevel(level)];
  const unseen = new Set(cellsIn({ x: 0, y: 0, width: worldWidth, height: worldHeight }, -PLAYER_RADIUS));
  for (const wall of walls) for (const cell of cellsIn(wall, PLAYER_RADIUS)) unseen.delete(cell);
  const reached = new Set(cellsIn(gate).filter((cell) => unseen.has(cell)));
  for (const cell of reached) {
    for (const step of [1, -1, ROW, -ROW]) if (unseen.delete(cell + step)) reached.add(cell + step);
  }
  return reached;
}

/** Returns the cells whose centres lie in the area, extended by the margin on each side. Only cells with a number count. */
function cellsIn({ x, y, width, height }: Readonly<Rect>, margin = 0): number[] {
  const cells: number[] = [];
  const [firstRow, lastRow] = cellRange(y - margin, y + height + margin);
  const [firstColumn, lastColumn] = cellRange(x - margin, x + width + margin);
  for (let row = firstRow; row <= lastRow; row++) {
    for (let column = firstColumn; column <= lastColumn; column++) cells.push(row * ROW + column);
  }
  return cells;
}

function cellRange(start: number, end: number): [first: number, last: number] {
  return [Math.max(0, Math.ceil(start / CELL - 0.5)), Math.min(ROW - 1, Math.floor(end / CELL - 0.5))];
}
