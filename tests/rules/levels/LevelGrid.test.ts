import { describe, expect, test } from 'vitest';
import type { GridCell } from '../../../src/game/levels/LevelDefinition.ts';
import {
  createRoadGrid,
  paintGridCell,
  parseRoadCellKey,
  roadCellAtPoint,
  roadCellNeighbours,
  roadGridSpan,
} from '../../../src/game/levels/LevelGrid.ts';
import { generateRoadGridCells } from '../../../src/game/levels/RoadGenerator.ts';

function cells(...pairs: [column: number, row: number][]): GridCell[] {
  return pairs.map(([column, row]) => ({ column, row }));
}

describe('the level grid', () => {
  test.each([
    [1280, 11],
    [1408, 11],
    [1409, 13],
  ])('spans a world of %i px with %i cells', (size, count) => {
    expect(roadGridSpan(size, 11)).toBe(count);
  });

  test.each([0, -5, Number.NaN])('refuses a world of %d px', (size) => {
    expect(() => roadGridSpan(size, 11)).toThrow(`Invalid road grid world size ${size}.`);
  });

  test('grows on both sides of the cells that every world has', () => {
    expect(createRoadGrid(1040, 2100)).toMatchObject({
      originX: -184,
      originY: 90,
      minColumn: 0,
      minRow: -1,
      maxRow: 15,
    });
    expect(createRoadGrid(2500, 2500)).toMatchObject({ originX: 546, originY: 290, minColumn: -5, maxColumn: 15 });
  });

  test('finds the cell under a point', () => {
    const grid = createRoadGrid(1200, 1800);
    expect(roadCellAtPoint(grid, -104, -60)).toEqual({ column: 0, row: 0 });
    expect(roadCellAtPoint(grid, -105, -60)).toBeNull();
  });

  test('drops cells outside of it', () => {
    const grid = createRoadGrid(1200, 1800, cells([11, 3], [10, 2]));
    expect(roadCellNeighbours(grid, 10, 3)).toMatchObject({ north: true, east: false });
  });

  test.each(['3:4:5', 'a:1', '3:'])('refuses the cell key %s', (key) => {
    expect(() => parseRoadCellKey(key)).toThrow(`Invalid road cell key "${key}".`);
  });

  test('a brush paints road over water and erases only road', () => {
    const road = cells([3, 3]);
    const water = cells([3, 3], [2, 5]);
    expect(paintGridCell(road, water, { column: 2, row: 5 }, 'toggle')).toEqual({
      primaryCells: cells([3, 3], [2, 5]),
      secondaryCells: cells([3, 3]),
      selectedKey: '2:5',
    });
    expect(paintGridCell(road, water, { column: 3, row: 3 }, 'toggle')).toMatchObject({
      primaryCells: [],
      secondaryCells: water,
    });
  });
});

describe('a generated road', () => {
  const crossing = [
    ...Array.from({ length: 13 }, (_, index) => `5:${index + 1}`),
    ...Array.from({ length: 9 }, (_, index) => `${index + 1}:7`),
  ];

  test('is a cross with a few cells beside it, the same for the same level', () => {
    const roads = ['level-59', 'level-60', 'level-61'].map((id) => generateRoadGridCells(id, 1200, 1800));
    for (const road of roads) {
      const keys = road.map(({ column, row }) => `${column}:${row}`);
      expect(keys).toEqual(expect.arrayContaining(crossing));
      expect(keys).not.toContain('5:0');
      expect(keys).not.toContain('0:7');
    }
    expect(new Set(roads.map((road) => JSON.stringify(road))).size).toBe(3);
    expect(generateRoadGridCells('level-59', 1200, 1800)).toEqual(roads[0]);
  });
});
