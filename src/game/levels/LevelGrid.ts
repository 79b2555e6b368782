import type { Point, Rect } from '../core/Geometry.ts';
import type { GridCell } from './LevelDefinition.ts';

/** Side length of a cell of the level grid, in world pixels. */
export const ROAD_TILE_SIZE = 128;
/** Road tiles are drawn this much larger than their cell, to hide seams between neighbours. */
export const ROAD_TILE_OVERLAP = 2;

/** Size of the smallest grid. Larger worlds add columns and rows in pairs, one per side, so that cells stay put. */
const ROAD_GRID_BASE_COLUMNS = 11;
const ROAD_GRID_BASE_ROWS = 15;

/** The cell at the centre of the world, whatever the world's size. */
export const ROAD_GRID_CENTER_COLUMN = Math.floor(ROAD_GRID_BASE_COLUMNS / 2);
export const ROAD_GRID_CENTER_ROW = Math.floor(ROAD_GRID_BASE_ROWS / 2);

/** The bounds are inclusive; in large worlds the first columns and rows are negative. */
export interface RoadGridBounds {
  columns: number;
  rows: number;
  minColumn: number;
  maxColumn: number;
  minRow: number;
  maxRow: number;
}

/** The grid of square cells over a level's world, in which either the road or the water is marked. */
export interface RoadGrid extends RoadGridBounds {
  /** World position of the top left corner of cell (0, 0). */
  originX: number;
  originY: number;
  tileSize: number;
  /** Keys of the marked cells; see `roadCellKey`. */
  cells: Set<string>;
}

/** Which of a cell's eight neighbours are marked. */
export interface GridNeighbours {
  north: boolean;
  east: boolean;
  south: boolean;
  west: boolean;
  northWest: boolean;
  northEast: boolean;
  southEast: boolean;
  southWest: boolean;
}

export function roadGridBounds(worldWidth: number, worldHeight: number): RoadGridBounds {
  const columns = roadGridSpan(worldWidth, ROAD_GRID_BASE_COLUMNS);
  const rows = roadGridSpan(worldHeight, ROAD_GRID_BASE_ROWS);
  const extraColumns = (columns - ROAD_GRID_BASE_COLUMNS) / 2;
  const extraRows = (rows - ROAD_GRID_BASE_ROWS) / 2;
  return {
    columns,
    rows,
    minColumn: 0 - extraColumns,
    maxColumn: ROAD_GRID_BASE_COLUMNS - 1 + extraColumns,
    minRow: 0 - extraRows,
    maxRow: ROAD_GRID_BASE_ROWS - 1 + extraRows,
  };
}

/** Returns how many cells cover a side of the world: an odd number, at least the base count. */
export function roadGridSpan(size: number, baseCount: number): number {
  if (!Number.isFinite(size) || size <= 0) throw new Error(`Invalid road grid world size ${size}.`);
  const count = Math.ceil(size / ROAD_TILE_SIZE);
  return Math.max(baseCount, count % 2 === 0 ? count + 1 : count);
}

/** Ignores cells outside the grid. */
export function createRoadGrid(
  worldWidth: number,
  worldHeight: number,
  cells: readonly Readonly<GridCell>[] = [],
): RoadGrid {
  const grid: RoadGrid = {
    ...roadGridBounds(worldWidth, worldHeight),
    originX: worldWidth / 2 - (ROAD_GRID_BASE_COLUMNS / 2) * ROAD_TILE_SIZE,
    originY: worldHeight / 2 - (ROAD_GRID_BASE_ROWS / 2) * ROAD_TILE_SIZE,
    tileSize: ROAD_TILE_SIZE,
    cells: new Set(),
  };
  for (const { column, row } of cells) {
    if (isInRoadGrid(grid, column, row)) grid.cells.add(roadCellKey(column, row));
  }
  return grid;
}

export function isInRoadGrid(grid: Readonly<RoadGridBounds>, column: number, row: number): boolean {
  return column >= grid.minColumn && column <= grid.maxColumn && row >= grid.minRow && row <= grid.maxRow;
}

export function hasGridCell(grid: Readonly<RoadGrid>, column: number, row: number): boolean {
  return grid.cells.has(roadCellKey(column, row));
}

/** Returns the cell at a world point, or null outside the grid. */
export function roadCellAtPoint(grid: Readonly<RoadGrid>, x: number, y: number): GridCell | null {
  const column = Math.floor((x - grid.originX) / grid.tileSize);
  const row = Math.floor((y - grid.originY) / grid.tileSize);
  return isInRoadGrid(grid, column, row) ? { column, row } : null;
}

/** Whether a world point lies in a marked cell. */
export function isOnGridCell(grid: Readonly<RoadGrid>, x: number, y: number): boolean {
  const cell = roadCellAtPoint(grid, x, y);
  return cell !== null && hasGridCell(grid, cell.column, cell.row);
}

export function roadCellNeighbours(grid: Readonly<RoadGrid>, column: number, row: number): GridNeighbours {
  return {
    north: hasGridCell(grid, column, row - 1),
    east: hasGridCell(grid, column + 1, row),
    south: hasGridCell(grid, column, row + 1),
    west: hasGridCell(grid, column - 1, row),
    northWest: hasGridCell(grid, column - 1, row - 1),
    northEast: hasGridCell(grid, column + 1, row - 1),
    southEast: hasGridCell(grid, column + 1, row + 1),
    southWest: hasGridCell(grid, column - 1, row + 1),
  };
}

export function roadCellRect(grid: Readonly<RoadGrid>, column: number, row: number): Rect {
  const { originX, originY, tileSize } = grid;
  return { x: originX + column * tileSize, y: originY + row * tileSize, width: tileSize, height: tileSize };
}

export function roadCellCenter(grid: Readonly<RoadGrid>, column: number, row: number): Point {
  const { originX, originY, tileSize } = grid;
  return { x: originX + (column + 0.5) * tileSize, y: originY + (row + 0.5) * tileSize };
}

export function roadCellKey(column: number, row: number): string {
  return `${column}:${row}`;
}

export function parseRoadCellKey(key: string): GridCell {
  const match = /^(-?\d+):(-?\d+)$/.exec(key);
  if (!match) throw new Error(`Invalid road cell key "${key}".`);
  return { column: Number(match[1]), row: Number(match[2]) };
}

/** Returns the cells of the keys, sorted by row and then by column. */
export function sortRoadCells(keys: Iterable<string>): GridCell[] {
  return Array.from(keys, parseRoadCellKey).sort((a, b) => a.row - b.row || a.column - b.column);
}

export interface PaintedCells {
  primaryCells: GridCell[];
  secondaryCells: GridCell[];
  /** Key of the painted cell. */
  selectedKey: string;
}

/**
 * Applies one touch of a brush. The primary cells are road for the road brush and water for the water brush; the
 * secondary cells are the other kind. Drawing removes the cell from the secondary ones, because it cannot be both.
 */
export function paintGridCell(
  primaryCells: readonly GridCell[] | undefined,
  secondaryCells: readonly GridCell[] | undefined,
  cell: Readonly<GridCell>,
  mode: 'draw' | 'erase' | 'toggle',
): PaintedCells {
  const primary = cellKeys(primaryCells);
  const secondary = cellKeys(secondaryCells);
  const selectedKey = roadCellKey(cell.column, cell.row);
  const erases = mode === 'erase' || (mode === 'toggle' && primary.has(selectedKey));
  if (erases) {
    primary.delete(selectedKey);
  } else {
    primary.add(selectedKey);
    secondary.delete(selectedKey);
  }
  return { primaryCells: sortRoadCells(primary), secondaryCells: sortRoadCells(secondary), selectedKey };
}

function cellKeys(cells: readonly Readonly<GridCell>[] = []): Set<string> {
  return new Set(cells.map(({ column, row }) => roadCellKey(column, row)));
}
