/*
 * Checks the grid of a backpack and what its items do while they are carried. Most tests build a
 * small backpack, fill it with one-cell carrots and then drop or add items to see which cells are
 * taken. Time passes just through update, which returns the awakening gained and the messages of
 * that step. The live state tells used cells, weight and items of the grid, but not what is
 * carried outside it.
 */
import { expect, it } from 'vitest';
import type { BackpackOptions } from '../../../src/game/entities/backpack/Backpack.ts';
import { Backpack, backpackFullReason, isBackpackFull } from '../../../src/game/entities/backpack/Backpack.ts';
import type { BackpackItem } from '../../../src/game/entities/backpack/BackpackItem.ts';
import { createBlankHarvestItem } from '../../../src/game/entities/backpack/BackpackItem.ts';

function item(id: string, facts: Partial<BackpackItem> = {}): BackpackItem {
  return { ...createBlankHarvestItem(), id, name: 'Carrot', value: 3, weight: 0.5, ...facts };
}

/**
 * Adds carrots until one is refused and returns their cells in the order in which they were given
 * out. The limit of 100 ends the loop should a backpack never refuse. A second call uses the ids
 * from i0 again, which the backpack accepts.
 */
function fill(backpack: Backpack): string[] {
  const cells: string[] = [];
  for (let i = 0; i < 100; i++) {
    const placed = backpack.tryAddItem(item(`i${i}`));
    if (!placed) break;
    cells.push(`${placed.gridX},${placed.gridY}`);
  }
  return cells;
}

function livingIn(options: BackpackOptions): Backpack {
  const backpack = new Backpack(options);
  backpack.tryAddItem(item('potato', { name: 'Potato', traits: ['living'] }));
  return backpack;
}

it('fills row by row, bonus cells last, and gives freed cells away again', () => {
  // There are 6 * 5 + 4 = 34 cells. The four bonus cells begin a sixth row, so the last one is at
  // 3,5.
  const backpack = new Backpack({ columns: 6, rows: 5, bonusCells: 4 });
  const cells = fill(backpack);
  expect(cells).toHaveLength(34);
  expect(cells.slice(5, 7)).toEqual(['5,0', '0,1']);
  expect(cells.at(-1)).toBe('3,5');
  expect(backpack.getLiveState()).toMatchObject({ usedCells: 34, totalCells: 34, rows: 6, baseRows: 5 });
  expect(backpackFullReason(backpack.getLiveState())).toBe('full');

  expect(backpack.dropItem('i7')).toMatchObject({ id: 'i7', gridX: 1, gridY: 1 });
  expect(backpack.tryAddItem(item('new'))).toMatchObject({ gridX: 1, gridY: 1 });
  // A part of a cell does not count: 2.9 adds two, at 4,5 and 5,5.
  backpack.addBonusCells(2.9);
  expect(fill(backpack)).toEqual(['4,5', '5,5']);
});

it('refuses a large item when only scattered cells are left', () => {
  const backpack = new Backpack({ columns: 3, rows: 1 });
  fill(backpack);
  backpack.dropItem('i0');
  backpack.dropItem('i2');
  const wide = item('wide', { size: { columns: 2, rows: 1 } });
  expect(backpack.canFitItem(wide)).toBe(false);
  expect(backpack.tryAddItem(wide)).toBeNull();
  // One of three cells is used, so the reason is the lack of two cells side by side, not a full
  // backpack.
  expect(backpackFullReason(backpack.getLiveState())).toBe('noRoom');
  expect(() => isBackpackFull({ usedCells: 2, totalCells: 1 })).toThrow('cannot exceed');
});

it('hands out copies, and keeps what it was given apart from reused records', () => {
  const backpack = new Backpack({ columns: 2, rows: 1 });
  backpack.tryAddItem(item('twin', { value: 1 }));
  backpack.tryAddItem(item('twin', { value: 2 }));
  // This copy is taken before the drop. If it were the backpack's own record, adding the next item
  // could change its value to 9.
  const twin = backpack.getItem('twin');
  expect(backpack.dropItem('twin')?.value).toBe(1);
  backpack.tryAddItem(item('later', { value: 9 }));
  expect(twin?.value).toBe(1);
  expect(backpack.getLiveState().items.map(({ value }) => value)).toEqual([2, 9]);
  expect(backpack.getTotalValue()).toBe(11);
  expect(backpack.dropItem(null)).toBeNull();
  backpack.reset();
  // An empty id can be added but not looked up.
  backpack.tryAddItem(item(''));
  expect(backpack.getItem('')).toBeNull();
});

it('carries what is no crop outside the grid', () => {
  const backpack = new Backpack({ columns: 1, rows: 1 });
  fill(backpack);
  expect(backpack.tryAddItem(item('key', { category: 'tool', value: 50, weight: 9 }))).not.toBeNull();
  expect(backpack.getItem('key')).not.toBeNull();
  expect(backpack.getLiveState()).toMatchObject({ usedCells: 1, totalWeight: 0.5, items: [{ id: 'i0' }] });
  expect(backpack.hasAnyItem(({ id }) => id === 'key')).toBe(false);
});

it('slows the worker by weight, as far as the multiplier says', () => {
  // Both items together weigh 4. The multiplier scales the loss of 0.14, so 0 leaves the full
  // speed.
  const heavy = { weight: 2, traits: ['heavy'] };
  const factors = [1, 0].map((weightPenaltyMultiplier) => {
    const backpack = new Backpack({ columns: 6, rows: 5, weightPenaltyMultiplier });
    backpack.tryAddItem(item('a', heavy));
    backpack.tryAddItem(item('b', heavy));
    return backpack.getMovementSpeedMultiplier();
  });
  expect(factors).toEqual([0.86, 1]);
});

it('lets smelly items wake the field', () => {
  const backpack = new Backpack({ columns: 2, rows: 1 });
  backpack.tryAddItem(item('cheese', { traits: ['smelly'] }));
  backpack.tryAddItem(item('mushroom', { traits: ['smelly'], smellyAwakeningPerSecond: 0.18 }));
  // Half a second of the mushroom gives 0.09, and the other 0.08 comes from the cheese, which sets
  // no rate here.
  expect(backpack.update(0.5).awakeningGain).toBeCloseTo(0.17);
});

it('lets living items grow into free cells, and panic without any', () => {
  const backpack = livingIn({ columns: 2, rows: 2 });
  expect(backpack.update(45)).toEqual({ awakeningGain: 0, messages: ['Potato spreads', 'Potato spreads'] });
  expect(backpack.getLiveState().items[0]?.extraCells).toEqual([
    { x: 1, y: 0 },
    { x: 0, y: 1 },
  ]);
  expect(backpack.update(14.9).messages).toEqual([]);
  // Time adds up over the calls: 59.9 seconds bring two spreads, and this step passes 60 and takes
  // the last free cell. The next 20 seconds find none, hence the panic.
  backpack.update(0.2);
  expect(backpack.update(20)).toEqual({ awakeningGain: 10, messages: ['Living root panics!'] });
  backpack.dropItem('potato');
  // Dropping the item must free the cells it grew into as well as its own.
  expect(fill(backpack)).toHaveLength(4);
});
