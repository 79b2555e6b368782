import { DEFAULT_WORLD_HEIGHT, DEFAULT_WORLD_WIDTH } from '../core/GameConstants.ts';
import type { Rect } from '../core/Geometry.ts';
import { circleIntersectsRect, rectsOverlap } from '../core/Geometry.ts';
import type { GridCell, WrittenLevel } from './LevelDefinition.ts';
import { createRoadGrid, hasGridCell, isInRoadGrid, roadCellRect } from './LevelGrid.ts';

/** Minimum distance between crops and water. */
const CROP_WATER_CLEARANCE = 22;

/** Returns the world rectangles of the water cells. Ignores cells outside the grid. */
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

/** Throws if water lies outside the level grid or on a road, crop or gate. Expects fields that were checked before. */
export function validateLevelWaterLayout(level: Readonly<WrittenLevel>): void {
  const { waterCells, cropPlacements, gate } = level;
  const { worldWidth = DEFAULT_WORLD_WIDTH, worldHeight = DEFAULT_WORLD_HEIGHT } = level;
  if (!waterCells) return;
  const roads = createRoadGrid(worldWidth, worldHeight, level.roadCells);
  for (const [index, { column, row }] of waterCells.entries()) {
    if (!isInRoadGrid(roads, column, row)) throw new Error(`waterCells[${index}] is outside the road grid bounds`);
    if (hasGridCell(roads, column, row)) throw new Error(`waterCells[${index}] is a road cell too`);
  }
  const water = waterCellRects(worldWidth, worldHeight, waterCells);
  const wetCrop = cropPlacements.findIndex(({ x, y }) =>
    water.some((rect) => circleIntersectsRect(x, y, CROP_WATER_CLEARANCE, rect)),
  );
  if (wetCrop >= 0) throw new Error(`cropPlacements[${wetCrop}] cannot be placed on water`);
  if (water.some((rect) => rectsOverlap(rect, gate))) throw new Error('gate cannot be placed on water');
}
