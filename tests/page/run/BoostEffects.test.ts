import { afterEach, beforeAll, expect, it, vi } from 'vitest';
import { createBlankHarvestItem } from '../../../src/game/entities/backpack/BackpackItem.ts';
import type { EnemyKind } from '../../../src/game/levels/LevelDefinition.ts';
import type { RunParts, RunScreen } from '../../../src/game/screens/RunScreen.ts';
import type { OuterBoosterOptions } from '../../../src/game/screens/run/RunOptions.ts';
import { NO_BOOSTER_CONTROLLER } from '../../../src/game/screens/run/RunOptions.ts';
import { preloadGameAssets } from '../../../src/game/startup/AssetPreload.ts';
import type { InGameBoosterId } from '../../../src/game/systems/Boosters.ts';
import { IN_GAME_BOOSTER_IDS } from '../../../src/game/systems/Boosters.ts';
import { BOOSTER_BOOST_IDS } from '../../../src/game/systems/RunBoosters.ts';
import type { RunEndReason } from '../../../src/game/systems/RunResult.ts';
import type { SavedRunTutorialId } from '../../../src/game/systems/SavedRunTutorials.ts';
import { findNode } from '../ui/TestStage.ts';
import { createPlainRun } from './PlainField.ts';

const PLACE = { x: 900, y: 900 };
const CHOMP = { id: 'chomp', kind: 'chomp', x: PLACE.x + 90, y: PLACE.y, awakeningTier: 0 } as const;
const CARROT = { id: 'carrot', cropType: 'Carrot', x: 200, y: 200 } as const;

let screen: RunScreen;
let run: RunParts;

beforeAll(async () => {
  await preloadGameAssets();
  // Otherwise the chomp would sometimes prepare a bite instead of running after the worker.
  vi.spyOn(Math, 'random').mockReturnValue(0.5);
});
afterEach(() => screen.destroy({ children: true }));

/**
 * Places the worker in the middle of the field with every booster in stock. The chomp beside him bites, so he survives
 * only a few seconds.
 */
function begin(outerBoosters: Partial<OuterBoosterOptions> = {}): void {
  const boosterController = { ...NO_BOOSTER_CONTROLLER, getCount: () => 1 };
  const cropPlacements = [CARROT, { ...CARROT, id: 'corn', cropType: 'Corn' as const }];
  const goal = [{ cropType: CARROT.cropType, count: 1 }];
  screen = createPlainRun({ id: 'level-9', cropPlacements, goal }, { boosterController, outerBoosters });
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
  const { playerHealth } = run.health;
  run.worker.position.copyFrom(run.hazards.list[0] ?? PLACE);
  pass(1);
  expect(run.health.playerHealth, 'beside the frozen enemy').toBe(playerHealth);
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

it('points with the compass only to what the goal needs, and ends every booster', () => {
  begin();
  run.hazards.list.length = 0;
  for (const id of IN_GAME_BOOSTER_IDS) use(id);
  pass(0.5);
  const marks = findNode(screen, 'compass-overlay');
  expect(marks.children.map(({ label }) => label)).toEqual([expect.stringContaining(CARROT.cropType)]);
  pass(60);
  expect([marks.visible, run.layers.scarecrow.children.length]).toEqual([false, 0]);
  expect(Math.max(...Object.values(run.state.boosterSeconds))).toBe(0);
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

it.each<[what: string, kind: EnemyKind, lessons: SavedRunTutorialId[], isHurt: boolean, end: RunEndReason | null]>([
  ['lets a chomp hurt the worker', 'chomp', [], true, null],
  ['lets a chomp only push him in his first run among enemies', 'chomp', ['level-2-run'], false, null],
  ['ends the run when a guardian touches him', 'guardian', [], false, 'guardian'],
])('%s', (_, kind, pendingTutorials, isHurt, end) => {
  const onTutorialComplete = vi.fn();
  screen = createPlainRun({}, { pendingTutorials, onTutorialComplete });
  run = screen.parts;
  pass(3);
  const { playerHealth } = run.health;
  run.hazards.addEnemyPlacement({ ...CHOMP, kind, x: run.worker.x + 10, y: run.worker.y });
  pass(1.5);
  expect([run.health.playerHealth < playerHealth, run.state.end]).toEqual([isHurt, end]);
  expect(onTutorialComplete.mock.calls.flat(), 'lessons that do not come again').toEqual(pendingTutorials);
});

it('heals the worker when nobody has hurt him for a while', () => {
  begin();
  run.hazards.list.length = 0;
  run.health.applyEnemyHit({ damage: 2, dropsBag: false });
  pass(14.9);
  expect(run.health.playerHealth).toBe(3);
  pass(0.2);
  expect(run.health.playerHealth).toBe(4);
  pass(31);
  expect(run.health.playerHealth).toBe(5);
});
