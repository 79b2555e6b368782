import type { Point } from '../../core/Geometry.ts';
import { hashToUnit, waterFrogCellSeed, waterWaveCellSeed } from '../../core/Hashing.ts';
import { lerp } from '../../core/Numbers.ts';
import type { GridCell } from '../../levels/LevelDefinition.ts';
import type { GridNeighbours, RoadGrid } from '../../levels/LevelGrid.ts';
import {
  hasGridCell,
  roadCellCenter,
  roadCellKey,
  roadCellNeighbours,
  roadCellRect,
  sortRoadCells,
} from '../../levels/LevelGrid.ts';

// Places things on a level's water. All random numbers are seeded by the cell, so that the editor shows the same pond.

const WAVES_PER_CELL = 2;
const WAVE_BASE_SCALES = [0.42, 0.48, 0.78];
/** Distance of waves from the edge of their cell; larger at the shore, where the bank covers part of the cell. */
const INLAND_INSET = 20;
const SHORE_INSET = 34;

export interface WaterWaveSpec extends Point {
  textureIndex: number;
  rotation: number;
  baseScale: number;
  driftPixels: number;
  bobPixels: number;
  durationSeconds: number;
  phaseSeconds: number;
  alphaPhase: number;
  scalePhase: number;
  minAlpha: number;
  maxAlpha: number;
}

interface RankedWave {
  isShore: boolean;
  score: number;
  layout: WaterWaveSpec;
}

/** Returns the waves in drawing order, those along the shore on top. */
export function layoutWaterWaves(grid: Readonly<RoadGrid>): WaterWaveSpec[] {
  const waves = sortRoadCells(grid.cells).flatMap((cell) => {
    const isShore = Object.values(roadCellNeighbours(grid, cell.column, cell.row)).includes(false);
    return Array.from({ length: WAVES_PER_CELL }, (_, index) => layoutWave(grid, cell, index, isShore));
  });
  waves.sort((a, b) => Number(a.isShore) - Number(b.isShore) || a.score - b.score);
  return waves.map(({ layout }) => layout);
}

function layoutWave(grid: Readonly<RoadGrid>, cell: GridCell, index: number, isShore: boolean): RankedWave {
  const seed = waterWaveCellSeed(cell.column, cell.row, index);
  const draw = (number: number, from: number, to: number): number => lerp(from, to, hashToUnit(seed, number));
  const { x, y, width, height } = roadCellRect(grid, cell.column, cell.row);
  const inset = isShore ? SHORE_INSET : INLAND_INSET;
  const textureIndex = Math.floor(draw(3, 0, WAVE_BASE_SCALES.length));
  const durationSeconds = draw(5, 2.5, 5);
  return {
    isShore,
    score: draw(0, 0, 1),
    layout: {
      x: draw(1, x + inset, x + width - inset),
      y: draw(2, y + inset, y + height - inset),
      textureIndex,
      rotation: draw(6, -0.06, 0.06),
      baseScale: (WAVE_BASE_SCALES[textureIndex] ?? 1) * draw(4, 0.9, 1.1),
      driftPixels: draw(7, 4, 10),
      bobPixels: draw(8, 1, 3),
      durationSeconds,
      phaseSeconds: draw(9, 0, durationSeconds),
      alphaPhase: draw(10, 0, 2 * Math.PI),
      scalePhase: draw(11, 0, 2 * Math.PI),
      minAlpha: draw(12, 0.2, 0.26),
      maxAlpha: draw(13, 0.42, 0.54),
    },
  };
}

/** Returns the water cell with the most water around it, where sides count double; null without water. */
export function chooseWaterFrogCell(grid: Readonly<RoadGrid>): (GridCell & Point) | null {
  const ranked = sortRoadCells(grid.cells).map((cell) => ({ cell, score: waterAround(grid, cell) }));
  ranked.sort((a, b) => b.score - a.score || frogDraw(a.cell) - frogDraw(b.cell));
  const cell = ranked[0]?.cell;
  return cell ? { ...cell, ...roadCellCenter(grid, cell.column, cell.row) } : null;
}

function waterAround(grid: Readonly<RoadGrid>, { column, row }: GridCell): number {
  const { north, east, south, west, ...corners } = roadCellNeighbours(grid, column, row);
  return 2 * countSet([north, east, south, west]) + countSet(Object.values(corners));
}

function countSet(flags: readonly boolean[]): number {
  return flags.filter(Boolean).length;
}

function frogDraw({ column, row }: GridCell): number {
  return hashToUnit(waterFrogCellSeed(column, row), 0);
}

export function waterEdgeCells(grid: Readonly<RoadGrid>): GridCell[] {
  const edge = new Map<string, GridCell>();
  for (const { column, row } of sortRoadCells(grid.cells)) {
    for (let x = column - 1; x <= column + 1; x++) {
      for (let y = row - 1; y <= row + 1; y++) {
        if (!hasGridCell(grid, x, y)) edge.set(roadCellKey(x, y), { column: x, row: y });
      }
    }
  }
  return [...edge.values()];
}

/** Cells beyond the grid count as land too, so a pond at the edge of the world keeps its bank. */
export function landNeighbours(grid: Readonly<RoadGrid>, column: number, row: number): GridNeighbours {
  const water = roadCellNeighbours(grid, column, row);
  return {
    north: !water.north,
    east: !water.east,
    south: !water.south,
    west: !water.west,
    northWest: !water.northWest,
    northEast: !water.northEast,
    southEast: !water.southEast,
    southWest: !water.southWest,
  };
}
