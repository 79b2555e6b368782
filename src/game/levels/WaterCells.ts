/*
 * Converts a level's water cells to world rectangles and checks that the water keeps clear of
 * roads, crops and the gate. The checks run on cells first and on rectangles afterwards, and the
 * first conflict ends them with an error that names the offending entry. Conversion alone is
 * lenient: it drops cells outside the grid, where validation throws.
 */
import { DEFAULT_WORLD_HEIGHT, DEFAULT_WORLD_WIDTH } from '../core/GameConstants.ts';
import type { Point, Rect } from '../core/Geometry.ts';
import { circleIntersectsRect, rectsOverlap } from '../core/Geometry.ts';
import type { GridCell, WrittenLevel } from './LevelDefinition.ts';
import type { RoadGrid } from './LevelGrid.ts';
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
  // No road cells are passed, as the grid serves only for bounds and cell sizes here.
  const grid = createRoadGrid(worldWidth, worldHeight);
  return waterCells
    .filter(({ column, row }) => isInRoadGrid(grid, column, row))
    .map(({ column, row }) => roadCellRect(grid, column, row));
}

/** Throws if water lies outside the level grid or on a road, crop or gate. Expects fields that were checked before. */
export function validateLevelWaterLayout(level: Readonly<WrittenLevel>): void {
  const { waterCells, roadCells, cropPlacements, gate } = level;
  const { worldWidth = DEFAULT_WORLD_WIDTH, worldHeight = DEFAULT_WORLD_HEIGHT } = level;
  if (!waterCells) return;
  const roads = createRoadGrid(worldWidth, worldHeight, roadCells);
  // Must come before `waterCellRects`, which would silently drop an outside cell and so hide the
  // mistake.
  validateWaterCells(roads, waterCells);
  assertRoadWaterDisjoint(roads, waterCells);
  const water = waterCellRects(worldWidth, worldHeight, waterCells);
  // Each crop counts as a circle of radius 22 around its position, so a crop beside a water cell
  // can fail too.
  const wetCrop = cropPlacements.findIndex((crop) => circleOverlapsWater(water, crop, CROP_WATER_CLEARANCE));
  if (wetCrop >= 0) throw new Error(`cropPlacements[${wetCrop}] cannot be placed on water`);
  if (water.some((rect) => rectsOverlap(rect, gate))) throw new Error('gate cannot be placed on water');
}

export function validateWaterCells(grid: Readonly<RoadGrid>, waterCells: readonly GridCell[]): void {
  const outside = waterCells.findIndex(({ column, row }) => !isInRoadGrid(grid, column, row));
  if (outside >= 0) throw new Error(`waterCells[${outside}] is outside the road grid bounds`);
}

/**
 * Compares cells, not rectangles, so water may lie directly next to a road.
 */
export function assertRoadWaterDisjoint(roads: Readonly<RoadGrid>, waterCells: readonly GridCell[]): void {
  const shared = waterCells.findIndex(({ column, row }) => hasGridCell(roads, column, row));
  if (shared >= 0) throw new Error(`waterCells[${shared}] is a road cell too`);
}

/** `water` are the rectangles from `waterCellRects`. */
export function circleOverlapsWater(water: readonly Rect[], { x, y }: Readonly<Point>, radius: number): boolean {
  return water.some((rect) => circleIntersectsRect(x, y, radius, rect));
}
