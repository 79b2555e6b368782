import { afterEach, beforeAll, expect, it } from 'vitest';
import { PLAYER_RADIUS } from '../../../src/game/core/GameConstants.ts';
import type { Point } from '../../../src/game/core/Geometry.ts';
import { createBlankHarvestItem } from '../../../src/game/entities/backpack/BackpackItem.ts';
import { getCropDefinition } from '../../../src/game/levels/CropCatalog.ts';
import type { CropPlacement, LevelDefinition } from '../../../src/game/levels/LevelDefinition.ts';
import { isFreePosition } from '../../../src/game/levels/MovementBlockers.ts';
import type { RunParts, RunScreen } from '../../../src/game/screens/RunScreen.ts';
import { preloadGameAssets } from '../../../src/game/startup/AssetPreload.ts';
import { createDefaultSaveData } from '../../../src/game/systems/SaveData.ts';
import { getRunModifiers } from '../../../src/game/systems/Upgrades.ts';
import { createPlainRun } from './PlainField.ts';

const CARROTS: CropPlacement = { id: 'carrots', cropType: 'Carrot', x: 300, y: 600, cropStyle: { poolCount: 3 } };
const DIAMOND: CropPlacement = { id: 'diamond', cropType: 'Diamond', x: 800, y: 600, cropStyle: { poolCount: 1 } };
/** At this position, the tree gets one of the smallest sizes. */
const TREE: CropPlacement = { id: 'tree', cropType: 'Tree', x: 300, y: 1001, blocksMovementUntilCut: true };
const AWAY = { x: 600, y: 900 };

let screen: RunScreen;
let run: RunParts;

beforeAll(() => preloadGameAssets());
afterEach(() => screen.destroy({ children: true }));

/** Starts a run and waits until the worker has arrived. */
function start(level: Partial<LevelDefinition>, cells = 30): void {
  const modifiers = { ...getRunModifiers(createDefaultSaveData()), backpackColumns: cells, backpackRows: 1 };
  screen = createPlainRun(level, { modifiers });
  run = screen.parts;
  stay(3);
}

function stay(seconds: number, place: Readonly<Point> = run.worker): void {
  run.worker.position.set(place.x, place.y);
  for (let frame = 0; frame < seconds * 60; frame++) screen.update(1 / 60);
}

function stayUntil(place: Readonly<Point>, isSo: () => boolean): void {
  for (let frame = 0; frame < 600 && !isSo(); frame++) stay(1 / 60, place);
  expect(isSo()).toBe(true);
}

const carried = () => run.backpack.getLiveState().items.map(({ name }) => name);

it('takes a crop plant by plant, for one item and one awakening in all', () => {
  start({ cropPlacements: [CARROTS] });
  const harvested: unknown[] = [];
  run.events.subscribe(({ type, payload }) => {
    if (type === 'run:crop-harvested') harvested.push(payload);
  });
  const [crop] = run.crops.list;
  stayUntil(CARROTS, () => crop?.getHarvestedPieceCount() === 2);
  stay(1, CARROTS);
  stay(1, AWAY);
  expect(run.crops.list).toEqual([]);
  expect(carried()).toEqual(['Carrot']);
  expect(run.awakening.getPoints()).toBe(getCropDefinition('Carrot').awakeningAmount);
  expect(harvested).toEqual([{ levelId: 'plain', cropId: 'carrots', cropsHarvested: 1, cropType: 'Carrot' }]);
});

it('makes a harvest worth a quarter more at night', () => {
  start({ cropPlacements: [CARROTS] });
  run.awakening.add(75);
  stayUntil(CARROTS, () => carried().length === 1);
  expect(run.backpack.getTotalValue()).toBe(Math.round(1.25 * getCropDefinition('Carrot').value));
});

it('lets a deserted crop grow back', () => {
  start({ cropPlacements: [CARROTS] });
  const [crop] = run.crops.list;
  stayUntil(CARROTS, () => crop?.getHarvestedPieceCount() === 1);
  stay(0.9, AWAY);
  expect(crop?.getHarvestedPieceCount()).toBe(1);
  stay(0.2, AWAY);
  expect(crop?.getHarvestedPieceCount()).toBe(0);
  expect(carried()).toEqual([]);
});

it('clears the way with the last hit on a tree, from wherever he touches it, and leaves the stump', () => {
  start({ cropPlacements: [TREE] });
  const atItsCorner = { x: TREE.x + 38, y: TREE.y - 54 };
  expect(run.movement.blockers.treeCropBlockers).toHaveLength(1);
  stayUntil(atItsCorner, () => run.state.cropsHarvested === 1);
  expect(run.crops.list[0]?.getHarvestedPieceCount()).toBe(6);
  expect(run.movement.blockers.treeCropBlockers).toEqual([]);
  stay(1, atItsCorner);
  expect(carried()).toEqual(['Tree']);
});

it('throws down what finds no room, to be picked up later', () => {
  const corn: CropPlacement = { ...CARROTS, id: 'corn', cropType: 'Corn', y: 1200 };
  start({ cropPlacements: [CARROTS, DIAMOND, corn] }, 1);
  stayUntil(CARROTS, () => carried().length === 1);
  stayUntil(DIAMOND, () => run.bags.list.length === 1);
  stayUntil(corn, () => run.bags.list.length === 2);
  stay(2, AWAY);
  const [bag] = run.bags.list;
  if (!bag) throw new Error('The diamond is gone.');
  stay(0.5, bag.target);
  expect(carried()).toEqual(['Carrot']);
  run.backpack.addBonusCells(1);
  stay(0.1, bag.target);
  expect(carried()).toEqual(['Carrot', 'Diamond']);
  expect(run.bags.list.map(({ item }) => item.name)).toEqual(['Corn']);
});

it('makes room with one tap an item, and lets lie what he threw out', () => {
  start({ cropPlacements: [] });
  for (const id of ['a', 'b', 'c']) run.backpack.tryAddItem({ ...createBlankHarvestItem(), id, name: id });
  // At the gate, the worker might start to dig where the bag lies.
  stay(0.1, AWAY);
  const dropped: string[] = [];
  run.events.subscribe(({ type, payload }) => {
    if (type === 'run:backpack-item-dropped') dropped.push(payload.itemId);
  });
  run.menu.selectBackpackItem('b');
  run.menu.dropSelectedItem();
  expect(run.menu.selectedItem?.id).toBe('a');
  run.menu.dropSelectedItem();
  expect([carried(), dropped]).toEqual([['c'], ['b', 'a']]);

  stay(1);
  const [bag] = run.bags.list;
  if (!bag) throw new Error('There is no bag.');
  stay(3, bag.target);
  expect(run.bags.list).toContain(bag);
  stay(2, bag.target);
  expect(run.bags.list).not.toContain(bag);
});

it('loses the most precious item to a hit, and all of them in the end, but none into a rock', () => {
  const rock = { id: 'rock', kind: 'rock', x: AWAY.x - 100, y: AWAY.y + 30, width: 200, height: 50 } as const;
  start({ cropPlacements: [CARROTS, DIAMOND], obstacles: [rock] });
  stayUntil(CARROTS, () => carried().length === 1);
  stayUntil(DIAMOND, () => carried().length === 2);
  stay(0.1, AWAY);
  run.bags.dropTopBagFromHit();
  expect(carried()).toEqual(['Carrot']);
  run.state.finishRun('health');
  stay(1 / 60);
  expect(carried()).toEqual([]);
  stay(1);
  expect(run.bags.list.map(({ item, landed }) => [item.name, landed])).toEqual([
    ['Diamond', true],
    ['Carrot', true],
  ]);
  const isFree = ({ x, y }: Point) => isFreePosition(x, y, PLAYER_RADIUS, run.movement.blockers);
  expect(run.bags.list.every(({ target }) => isFree(target))).toBe(true);
});
