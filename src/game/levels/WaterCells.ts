import { DEFAULT_WORLD_HEIGHT, DEFAULT_WORLD_WIDTH } from '../core/GameConstants.ts';
import type { Rect } from '../core/Geometry.ts';
import { circleOverlapsRect } from '../core/Geometry.ts';
import type { GridCell, WrittenLevel } from './LevelDefinition.ts';
import { cellKeys, createRoadGrid, isInRoadGrid, roadCellRect, roadGridBounds } from './LevelGrid.ts';

/** Crops keep this far from water. */
const CROP_WATER_CLEARANCE = 22;

interface Circle {
  x: number;
  y: number;
  radius: number;
}

/** Water must lie inside the level grid. The list comes from outside, so nothing about it is taken for granted. */
export function validateWaterCells(
  levelId: string,
  worldWidth: number,
  worldHeight: number,
  waterCells: readonly GridCell[] | undefined,
): void {
  if (waterCells === undefined) return;
  if (!Array.isArray(waterCells)) throw new Error(`Level ${levelId} waterCells must be an array when present.`);
  const bounds = roadGridBounds(worldWidth, worldHeight);
  for (const cell of waterCells as readonly (GridCell | null)[]) {
    if (!cell || !Number.isInteger(cell.column) || !Number.isInteger(cell.row)) {
      throw new Error(`Level ${levelId} water cell column and row must be integers.`);
    }
    if (!isInRoadGrid(bounds, cell.column, cell.row)) {
      throw new Error(`Level ${levelId} water cell ${cell.column}:${cell.row} is outside the road grid bounds.`);
    }
  }
}

export function assertRoadWaterDisjoint(
  levelId: string,
  roadCells: readonly GridCell[] | undefined,
  waterCells: readonly GridCell[] | undefined,
): void {
  if (!roadCells || !waterCells) return;
  const roadKeys = cellKeys(roadCells);
  const both = Array.from(cellKeys(waterCells)).find((key) => roadKeys.has(key));
  if (both) throw new Error(`Level ${levelId} cannot define both road and water at cell ${both}.`);
}

/** Where the water lies in the world; cells outside the grid are dropped. */
export function waterCellRects(
  worldWidth: number,
  worldHeight: number,
  waterCells: readonly GridCell[] | undefined,
): Rect[] {
  if (!waterCells?.length) return [];
  const grid = createRoadGrid(worldWidth, worldHeight);
  return waterCells
    .filter(({ column, row }) => isInRoadGrid(grid, column, row))
    .map(({ column, row }) => roadCellRect(grid, column, row));
}

export function circleOverlapsWater(
  worldWidth: number,
  worldHeight: number,
  waterCells: readonly GridCell[] | undefined,
  circle: Readonly<Circle>,
): boolean {
  const water = waterCellRects(worldWidth, worldHeight, waterCells);
  return water.some((rect) => circleOverlapsRect(circle.x, circle.y, circle.radius, rect));
}

/** Water inside the grid, apart from roads and away from crops. */
export function validateLevelWaterLayout(level: Readonly<WrittenLevel>): void {
  const { id, roadCells, waterCells, worldWidth = DEFAULT_WORLD_WIDTH, worldHeight = DEFAULT_WORLD_HEIGHT } = level;
  validateWaterCells(id, worldWidth, worldHeight, waterCells);
  assertRoadWaterDisjoint(id, roadCells, waterCells);
  const water = waterCellRects(worldWidth, worldHeight, waterCells);
  if (water.length === 0) return;
  const wetCrop = level.cropPlacements.find(({ x, y }) =>
    water.some((rect) => circleOverlapsRect(x, y, CROP_WATER_CLEARANCE, rect)),
  );
  if (wetCrop) throw new Error(`Level ${id} crop placement ${wetCrop.id} cannot be placed on water.`);
}
