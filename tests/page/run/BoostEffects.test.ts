import { afterEach, beforeAll, expect, it } from 'vitest';
import { createBlankHarvestItem } from '../../../src/game/entities/backpack/BackpackItem.ts';
import type { RunParts, RunScreen } from '../../../src/game/screens/RunScreen.ts';
import type { OuterBoosterOptions } from '../../../src/game/screens/run/RunOptions.ts';
import { NO_BOOSTER_CONTROLLER } from '../../../src/game/screens/run/RunOptions.ts';
import { preloadGameAssets } from '../../../src/game/startup/AssetPreload.ts';
import type { InGameBoosterId } from '../../../src/game/systems/Boosters.ts';
import { BOOSTER_BOOST_IDS } from '../../../src/game/systems/RunBoosters.ts';
import { createPlainRun } from './PlainField.ts';

const PLACE = { x: 900, y: 900 };
const CHOMP = { id: 'chomp', kind: 'chomp', x: PLACE.x + 90, y: PLACE.y, awakeningTier: 0 } as const;

let screen: RunScreen;
let run: RunParts;

beforeAll(() => preloadGameAssets());
afterEach(() => screen.destroy({ children: true }));

/**
 * Places the worker in the middle of the field with every booster in stock. The chomp beside him bites, so he survives
 * only a few seconds.
 */
function begin(outerBoosters: Partial<OuterBoosterOptions> = {}): void {
  const boosterController = { ...NO_BOOSTER_CONTROLLER, getCount: () => 1 };
  screen = createPlainRun({}, { boosterController, outerBoosters });
  run = screen.parts;
  pass(3);
  run.worker.position.copyFrom(PLACE);
  run.hazards.addEnemyPlacement(CHOMP);
  pass(0.5);
}

function use(booster: InGameBoosterId): void {
  run.boosts.useBoost(BOOSTER_BOOST_IDS[booster]);
}

function pass(seconds: number): void {
  for (let frame = Math.round(seconds * 60); frame > 0; frame--) screen.update(1 / 60);
}

/** Lets the worker run left for a second. Returns how far he and the chomp moved, and the run time that passed. */
function runOn(): { way: number; chase: number; time: number } {
  const { worker, hazards, state } = run;
  const look = () => [worker.x, hazards.list[0]?.x ?? 0, state.secondsRemaining] as const;
  const [workerX, chompX, seconds] = look();
  screen.options.input.setScriptedMovementVector({ x: -1, y: 0 });
  pass(1);
  screen.options.input.setScriptedMovementVector(null);
  const [workerEndX, chompEndX, secondsLeft] = look();
  return { way: workerX - workerEndX, chase: chompX - chompEndX, time: seconds - secondsLeft };
}

it('makes the worker faster', () => {
  begin();
  expect(runOn().way).toBeLessThan(175);
  use('speed');
  expect(runOn().way).toBeGreaterThan(235);
});

it('freezes enemies and the time, but not the worker', () => {
  begin();
  const { chase, time } = runOn();
  expect([chase > 20, Math.round(time)]).toEqual([true, 1]);
  use('freeze');
  expect(runOn()).toMatchObject({ way: expect.closeTo(170, 0), chase: 0, time: 0 });
});

it('draws enemies to the scarecrow, away from the worker', () => {
  begin();
  const [chomp] = run.hazards.list;
  run.worker.x = CHOMP.x - 300;
  use('scarecrow');
  run.worker.x = CHOMP.x + 100;
  pass(1);
  expect(chomp?.x).toBeLessThan(CHOMP.x - 30);
});

it('brings the seconds and the cells that were chosen before the run', () => {
  begin();
  const plain = { seconds: run.state.secondsRemaining, cells: run.backpack.getLiveState().totalCells };
  screen.destroy({ children: true });
  begin({ timeActive: true, backpackActive: true });
  expect(run.state.secondsRemaining).toBeCloseTo(plain.seconds + 30);
  expect(run.backpack.getLiveState().totalCells).toBe(plain.cells + 4);
});

it.each([
  ['second', {}, 2],
  ['fifth', { ropeActive: true }, 5],
])('costs a bag with every %s hit (%j)', (_, outerBoosters, interval) => {
  begin(outerBoosters);
  run.worker.x -= 600;
  run.backpack.tryAddItem({ ...createBlankHarvestItem(), id: 'carrot', name: 'Carrot' });
  const hit = () => run.health.applyEnemyHit({ damage: 0.1, dropsBag: false });
  for (let hits = 1; hits < interval; hits++) hit();
  expect(run.bags.list).toHaveLength(0);
  hit();
  expect(run.bags.list).toHaveLength(1);
});

it('shields the worker after a paid Play On until he has run for a moment', () => {
  begin();
  run.state.finishRun('timer');
  pass(0.1);
  screen.recoverFromFailure('timer');
  screen.startPaidPlayOnProtection();
  run.health.applyEnemyHit({ damage: 1, dropsBag: false });
  pass(1.9);
  run.health.applyEnemyHit({ damage: 1, dropsBag: false });
  expect(run.health.playerHealth).toBe(3);
  runOn();
  run.health.applyEnemyHit({ damage: 1, dropsBag: false });
  expect(run.health.playerHealth).toBe(2);
});

it('heals the worker when nobody has hurt him for a while', () => {
  begin();
  run.worker.x -= 600;
  run.health.applyEnemyHit({ damage: 2, dropsBag: false });
  pass(14.9);
  expect(run.health.playerHealth).toBe(3);
  pass(0.2);
  expect(run.health.playerHealth).toBe(4);
});
