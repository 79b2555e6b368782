import { hashString32, hashToUnit } from '../core/Hashing.ts';
import type { GridCell } from './LevelDefinition.ts';
import {
  createRoadGrid,
  isInRoadGrid,
  ROAD_GRID_CENTER_COLUMN,
  ROAD_GRID_CENTER_ROW,
  roadCellKey,
  sortRoadCells,
} from './LevelGrid.ts';

/** Chance that a cell of the road cross gets a neighbour beside it. */
const ROAD_JOG_CHANCE = 0.22;
const ROAD_SPUR_KEEP_CHANCE = 0.74;
const SPUR_GROW_CHANCE = 0.56;

/** Single road cells away from the cross, as [column, row]. */
const SPURS = [
  [2, 2],
  [8, 3],
  [2, 12],
  [8, 12],
  [3, 5],
  [7, 10],
] as const;

/** Steps to the east, west, south and north, as [column, row]. */
const DIRECTIONS = [
  [1, 0],
  [-1, 0],
  [0, 1],
  [0, -1],
] as const;

/** Generates the road of a level: a cross through the middle, with side cells that are chosen by the level id. */
export function generateRoadGridCells(levelId: string, worldWidth: number, worldHeight: number): GridCell[] {
  const grid = createRoadGrid(worldWidth, worldHeight);
  const seed = hashString32(`${levelId}:road-grid`);
  const lay = (column: number, row: number): void => {
    if (isInRoadGrid(grid, column, row)) grid.cells.add(roadCellKey(column, row));
  };

  for (let row = grid.minRow + 1; row < grid.maxRow; row++) lay(ROAD_GRID_CENTER_COLUMN, row);
  for (let column = grid.minColumn + 1; column < grid.maxColumn; column++) lay(column, ROAD_GRID_CENTER_ROW);

  let draw = 0;
  const drawJog = (): number => {
    const laid = hashToUnit(seed, draw) < ROAD_JOG_CHANCE;
    const side = hashToUnit(seed, draw + 1) < 0.5 ? -1 : 1;
    draw += 2;
    return laid ? side : 0;
  };
  for (let row = grid.minRow + 2; row < grid.maxRow - 1; row++) {
    if (Math.abs(row - ROAD_GRID_CENTER_ROW) > 1) lay(ROAD_GRID_CENTER_COLUMN + drawJog(), row);
  }
  for (let column = grid.minColumn + 2; column < grid.maxColumn - 1; column++) {
    if (Math.abs(column - ROAD_GRID_CENTER_COLUMN) > 1) lay(column, ROAD_GRID_CENTER_ROW + drawJog());
  }

  SPURS.forEach(([column, row], index) => {
    if (hashToUnit(seed, 100 + index) > ROAD_SPUR_KEEP_CHANCE) return;
    lay(column, row);
    const direction = DIRECTIONS[Math.floor(hashToUnit(seed, 120 + index) * DIRECTIONS.length)];
    if (direction && hashToUnit(seed, 140 + index) < SPUR_GROW_CHANCE) lay(column + direction[0], row + direction[1]);
  });
  return sortRoadCells(grid.cells);
}
