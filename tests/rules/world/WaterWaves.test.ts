/*
 * Checks how waves, a frog and the bank are laid out for water cells in a grid. The layout is
 * computed from the grid alone, and one pond of three by three cells serves most of the tests.
 */
import { describe, expect, it } from 'vitest';
import type { GridCell } from '../../../src/game/levels/LevelDefinition.ts';
import { createRoadGrid, roadCellRect } from '../../../src/game/levels/LevelGrid.ts';
import {
  chooseWaterFrogCell,
  layoutWaterWaves,
  waterEdgeCells,
} from '../../../src/game/world/terrain/WaterWaveLayout.ts';

function pond(left: number, top: number, columns: number, rows: number): GridCell[] {
  return Array.from({ length: columns * rows }, (_, index) => ({
    column: left + (index % columns),
    row: top + Math.floor(index / columns),
  }));
}

describe('a pond of nine cells', () => {
  const grid = createRoadGrid(1200, 1800, pond(3, 4, 3, 3));
  const waves = layoutWaterWaves(grid);

  it('has two waves a cell, none of which drifts onto the bank', () => {
    expect(waves).toHaveLength(18);
    const { x, y } = roadCellRect(grid, 3, 4);
    // The outer positions of the movement count, not the resting place: even at full swing a wave
    // stays more than 20 pixels inside the pond, whose cells measure 128.
    for (const wave of waves) {
      expect(wave.x - wave.driftPixels).toBeGreaterThan(x + 20);
      expect(wave.x + wave.driftPixels).toBeLessThan(x + 3 * 128 - 20);
      expect(wave.y - wave.bobPixels).toBeGreaterThan(y + 20);
      expect(wave.y + wave.bobPixels).toBeLessThan(y + 3 * 128 - 20);
    }
  });

  it('draws the waves of its middle first', () => {
    const middle = roadCellRect(grid, 4, 5);
    const isInMiddle = ({ x, y }: { x: number; y: number }) =>
      x > middle.x && x < middle.x + 128 && y > middle.y && y < middle.y + 128;
    // With two waves a cell, a last index of 1 means that the middle cell takes the first two
    // places.
    expect(waves.map(isInMiddle).lastIndexOf(true)).toBe(1);
  });

  it('keeps its frog in the middle and land all round', () => {
    expect(chooseWaterFrogCell(grid)).toMatchObject({ column: 4, row: 5 });
    // The ring includes the corners: 5 * 5 cells less the 9 of water.
    expect(waterEdgeCells(grid)).toHaveLength(16);
  });

  it('looks the same every time', () => {
    // A second layout must match the first in all its numbers, so nothing may depend on chance or
    // on an earlier call.
    expect(layoutWaterWaves(grid)).toEqual(waves);
  });
});

it('has no frog without water', () => {
  expect(chooseWaterFrogCell(createRoadGrid(1200, 1800))).toBeNull();
});

it('gives a pond at the end of the grid its bank too', () => {
  const grid = createRoadGrid(1200, 1800, pond(0, 0, 1, 1));
  // In the corner of the grid, five of the eight cells around the water have a negative column or
  // row, and they count all the same.
  expect(waterEdgeCells(grid)).toHaveLength(8);
});
