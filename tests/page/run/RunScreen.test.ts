import { Spine } from '@esotericsoftware/spine-pixi-v8';
import { Container } from 'pixi.js';
import { afterEach, beforeAll, describe, expect, it, vi } from 'vitest';
import { distanceBetween, rectCenter } from '../../../src/game/core/Geometry.ts';
import { MovementInput } from '../../../src/game/engine/input/MovementInput.ts';
import { audioManager } from '../../../src/game/engine/sound/AudioManager.ts';
import { createBlankHarvestItem } from '../../../src/game/entities/backpack/BackpackItem.ts';
import { FarmingWindmillMechanic } from '../../../src/game/entities/mechanics/FarmingWindmillMechanic.ts';
import type { ItemType } from '../../../src/game/levels/CropCatalog.ts';
import type { RunParts } from '../../../src/game/screens/RunScreen.ts';
import { RunScreen } from '../../../src/game/screens/RunScreen.ts';
import { RunEffectPools } from '../../../src/game/screens/run/RunEffectPools.ts';
import type { RunScreenOptions } from '../../../src/game/screens/run/RunOptions.ts';
import { NO_BOOSTER_CONTROLLER } from '../../../src/game/screens/run/RunOptions.ts';
import { preloadGameAssets } from '../../../src/game/startup/AssetPreload.ts';
import type { InGameBoosterId } from '../../../src/game/systems/Boosters.ts';
import { BOOSTER_BOOST_IDS, boosterLockedLabel } from '../../../src/game/systems/RunBoosters.ts';
import type { RunResult } from '../../../src/game/systems/RunResult.ts';
import { createDefaultSaveData } from '../../../src/game/systems/SaveData.ts';
import { TimedEventService } from '../../../src/game/systems/timedEvents/TimedEventService.ts';
import { getRunModifiers } from '../../../src/game/systems/Upgrades.ts';
import { GameplayHud } from '../../../src/game/ui/hud/GameplayHud.ts';
import { findLevel } from '../../FindLevel.ts';
import { SAMPLE_HUNT } from '../../SampleHunt.ts';
import { findNode, shownTexts } from '../ui/TestStage.ts';
import { createPlainRun } from './PlainField.ts';

const FRAME_SECONDS = 1 / 60;
const input = new MovementInput();
let screen: RunScreen;
let run: RunParts;
let results: RunResult[];

beforeAll(() => preloadGameAssets());
afterEach(() => screen.destroy({ children: true }));

function begin(levelId: string, options: Partial<RunScreenOptions> = {}): void {
  const level = findLevel(levelId);
  const modifiers = getRunModifiers(createDefaultSaveData());
  results = [];
  screen = new RunScreen({ input, level, modifiers, onRunComplete: (result) => results.push(result), ...options });
  run = screen.parts;
}

function pass(seconds: number): void {
  for (let frame = Math.round(seconds / FRAME_SECONDS); frame > 0; frame--) screen.update(FRAME_SECONDS);
}

function place(isInGate: boolean): void {
  const { x, y, width, height } = run.level.gate;
  run.worker.position.set(x + width / 2, isInGate ? y + height / 2 : y - 90);
}

function carry(cropType: ItemType, count: number): void {
  for (let i = 0; i < count; i++) {
    run.backpack.tryAddItem({ ...createBlankHarvestItem(), id: `${i}`, name: cropType, cropType, value: 3 });
  }
}

describe('the way out', () => {
  it('stays shut on the first levels until the harvest is complete', () => {
    begin('level-2');
    pass(1);
    place(true);
    pass(2);
    expect(run.extraction.extractionSeconds).toBe(0);
    run.state.finishRun('extracted');
    expect(run.state.end).toBeNull();
    carry('Mushroom', 5);
    pass(1);
    expect(run.state.end).toBe('extracted');
  });

  it('takes the worker in after a while, in which the time stands still', () => {
    const onEscape = vi.fn();
    begin('level-4', { onEscape });
    pass(1);
    place(true);
    const { secondsRemaining } = run.state;
    pass(0.82);
    expect(run.extraction.extractionSeconds).toBeCloseTo(run.extraction.extractionHoldSeconds / 2, 1);
    place(false);
    pass(1);
    expect(run.extraction.extractionSeconds).toBeCloseTo(run.extraction.extractionHoldSeconds / 4, 1);
    place(true);
    pass(1.3);
    expect(run.state.secondsRemaining).toBeCloseTo(secondsRemaining - 1, 1);
    expect([onEscape.mock.calls.length, results.length]).toEqual([1, 0]);
    pass(3);
    const result = { escaped: true, reason: 'extracted', goalMet: false, levelId: 'level-4', completionTimeSeconds: 1 };
    expect(results).toMatchObject([result]);
    expect(onEscape.mock.calls).toEqual([results]);
  });

  it('is shown by an arrow once the harvest is complete', () => {
    begin('level-4');
    pass(1);
    run.worker.position.set(600, 900);
    pass(1);
    const arrow = findNode(run.layers.pointers, 'run-gate-offscreen-pointer');
    expect(arrow.visible).toBe(false);
    carry('Mushroom', 13);
    pass(0.1);
    expect(arrow.visible).toBe(true);
  });

  it('leaves the worker the time to pick up a goal crop that he loses on it', () => {
    begin('level-4');
    pass(1);
    carry('Mushroom', 13);
    place(true);
    pass(run.extraction.extractionHoldSeconds - 0.1);
    run.bags.dropTopBagFromHit();
    pass(0.8);
    expect(run.state.end).toBeNull();
    run.worker.position.copyFrom(run.bags.list[0]?.target ?? run.worker);
    pass(0.1);
    place(true);
    pass(run.extraction.extractionHoldSeconds + 3);
    expect(results).toMatchObject([{ reason: 'extracted', goalMet: true }]);
  });
});

it('is silent about digging while the run is held', () => {
  const setLoop = vi.spyOn(audioManager, 'setLoop');
  const isHeard = () => setLoop.mock.calls.findLast(([id]) => id === 'collect')?.[1];
  begin('level-4');
  pass(1);
  place(true);
  for (const isPaused of [false, true, false]) {
    screen.setPaused(isPaused);
    pass(0.1);
    expect(isHeard()).toBe(!isPaused);
  }
  pass(3);
  expect(isHeard()).toBe(false);
  setLoop.mockRestore();
});

it('takes its rain and its field along when the player leaves it', () => {
  const setLoop = vi.spyOn(audioManager, 'setLoop');
  const isRainHeard = () => setLoop.mock.calls.findLast(([id]) => id === 'rain')?.[1];
  begin('level-4');
  const pictures = new Container();
  screen.attachRenderPipelineRoots(pictures, pictures);
  run.awakening.add(100);
  pass(1);
  expect(isRainHeard()).toBe(true);
  screen.destroy({ children: true });
  expect([isRainHeard(), pictures.children.length]).toEqual([false, 0]);
  setLoop.mockRestore();
  begin('level-4');
});

it('tells the player how the worker fares', () => {
  const isLocked = (id: InGameBoosterId) => id === 'speed';
  begin('level-4', { boosterController: { ...NO_BOOSTER_CONTROLLER, getCount: () => 3, isLocked } });
  pass(2);
  const healthBar = findNode(run.hud, 'player-health-bar');
  expect(healthBar.visible).toBe(false);
  run.worker.position.set(600, 900);
  run.state.secondsRemaining = 84.5;
  carry('Mushroom', 2);
  run.awakening.add(25);
  run.health.applyEnemyHit({ damage: 1, dropsBag: false });
  pass(1);
  const textsOf = (label: string) => shownTexts(findNode(run.hud, label)).map(({ text }) => text);
  expect(textsOf('timer-panel')).toEqual(['1:24']);
  expect(textsOf('awakening-bar')).toEqual(['25%']);
  expect(textsOf('quest-task-card-0')).toContain('2');
  expect(textsOf('backpack-button')).toContain('+6');
  expect(textsOf('booster-button-freeze')).toContain('3');
  expect(textsOf('booster-button-speed')).toEqual([boosterLockedLabel('speed')]);
  expect(healthBar.visible).toBe(true);
  const distance = distanceBetween(rectCenter(healthBar.getBounds()), run.camera.worldToScreen(run.worker));
  expect(distance, 'from the worker to his health').toBeLessThan(60);
});

describe('a lost run', () => {
  it('tells what the worker carried before he fell, and can go on until he falls again', () => {
    begin('level-4');
    pass(1);
    carry('Carrot', 13);
    run.health.applyEnemyHit({ damage: 5, dropsBag: false });
    screen.setPaused(true);
    pass(2);
    expect(results).toMatchObject([{ escaped: false, reason: 'health', carriedValue: 39, storedValue: 9 }]);
    expect(run.bags.list).toHaveLength(13);

    screen.setPaused(false);
    expect(screen.recoverFromFailure('health')).toBe(true);
    expect(screen.recoverFromFailure('health')).toBe(false);
    pass(1);
    expect(run.state.end).toBeNull();
    expect([run.health.playerHealth, run.worker.isKnockedOut]).toEqual([3, false]);
    expect(results).toHaveLength(1);
    run.health.applyEnemyHit({ damage: 3, dropsBag: false });
    pass(2);
    expect(results).toHaveLength(2);
  });

  it('gives time when it goes on after the time ran out', () => {
    begin('level-4');
    pass(1);
    run.state.secondsRemaining = 0.05;
    pass(2);
    expect(results).toMatchObject([{ reason: 'timer', secondsRemaining: 0 }]);
    expect(screen.recoverFromFailure('timer')).toBe(true);
    expect(run.state.secondsRemaining).toBe(30);
  });
});

it('leaves nothing behind when it cannot be built', () => {
  const parts = [GameplayHud, RunEffectPools, FarmingWindmillMechanic];
  const ends = parts.map((part) => vi.spyOn(part.prototype, 'destroy'));
  const steers = vi.spyOn(input, 'setJoystickEnabled');
  const timedEventService = new TimedEventService({
    getSaveData: () => {
      throw new Error('No save.');
    },
    setSaveData: () => {},
  });
  expect(() => begin('level-7', { timedEventService })).toThrow('No save.');
  expect(ends.map(({ mock }) => mock.calls.length)).toEqual([1, 1, 1]);
  expect(steers).toHaveBeenLastCalledWith(false);
  vi.restoreAllMocks();
  begin('level-7');
});

it('grinds the worker’s wheat where there is a windmill', () => {
  begin('level-7');
  pass(1);
  carry('Wheat', 5);
  const { windmill } = run.level;
  // The worker jumps from the pad for wheat to the pad for flour.
  run.worker.position.set((windmill?.x ?? 0) - 130, (windmill?.y ?? 0) + 25);
  pass(2);
  expect(run.backpack.countItemsByCropType('Wheat')).toBe(0);
  pass(2);
  run.worker.position.set((windmill?.x ?? 0) + 135, (windmill?.y ?? 0) + 25);
  pass(1);
  expect(run.goals.computeGoalProgress()).toMatchObject([{ cropType: 'Flour', held: 1 }]);
});

it('gives the worker what he finds: the boosts of a win streak, and the gnomes of a hunt', () => {
  let save = { ...createDefaultSaveData(), currentLevelUnlocked: 9 };
  const timedEventService = new TimedEventService({
    config: SAMPLE_HUNT,
    getSaveData: () => save,
    setSaveData: (next) => {
      save = next;
    },
  });
  const modifiers = { ...getRunModifiers(save), streakBonusCount: 1 };
  screen = createPlainRun({ id: 'level-9' }, { timedEventService, modifiers });
  run = screen.parts;
  pass(3);
  const { totalCells } = run.backpack.getLiveState();
  const { secondsRemaining } = run.state;
  const gnomes = run.finds.list.map(({ label }) => label);
  for (const label of ['streak-bonus-time', 'streak-bonus-backpack', ...gnomes]) {
    run.worker.position.copyFrom(findNode(screen, label));
    pass(0.1);
  }
  pass(1);
  expect(run.backpack.getLiveState().totalCells).toBeGreaterThan(totalCells);
  expect(run.state.secondsRemaining).toBeGreaterThan(secondsRemaining);
  expect(shownTexts(findNode(run.hud, 'timed-event-run-strip')).map(({ text }) => text)).toEqual(['3']);
  expect(timedEventService.getState().events[0]?.collectedCount).toBe(3);
  expect(screen.createQuitRunResult().timedEventCollections).toMatchObject([{ collectedSlotIndices: [0, 1, 2] }]);
});

it('lays no words over each other, however much happens at once', () => {
  begin('level-4');
  for (const height of [54, 32, 58, 42, 54, 32]) run.floats.showFloatingText(`from ${height}`, 300, -height, 0xffffff);
  const heights = run.layers.floats.children.map(({ y }) => y).sort((a, b) => b - a);
  expect(heights).toHaveLength(4);
  for (const [index, y] of heights.entries()) if (index > 0) expect((heights[index - 1] ?? y) - y).toBeGreaterThan(15);
});

it('lays neither texts nor the HUD over messages about the awakening', () => {
  begin('level-4');
  pass(1);
  const { worker, floats, layers, hud } = run;
  floats.showAwakeningEventFlyout('The field stirs...', 'bad');
  for (const height of [32, 92]) floats.showFloatingText(`from ${height}`, worker.x, worker.y - height, 0xffffff);
  pass(0.1);
  expect(layers.floats.children.map(({ alpha }) => alpha > 0)).toEqual([true, false]);

  // The worker is just below the goals, where there is room for one message only.
  floats.clearWords();
  const { x, y } = run.camera.worldToScreen(worker);
  worker.position.set(worker.x + 50 - x, worker.y + 200 - y);
  for (const text of ['2 bushes appeared!', '3 enemies spawned!']) floats.showAwakeningEventFlyout(text, 'bad');
  const messages = layers.awakeningFlyouts.children.map(({ y }) => y);
  const goals = hud.getQuestCardsScreenBounds();
  expect(messages).toHaveLength(1);
  expect(messages[0]).toBeGreaterThan((goals?.y ?? 0) + (goals?.height ?? 0));
});

it('adds what belongs to each step of its awakening once that is reached, also the last one', () => {
  const things = ([25, 100] as const).map((awakeningTier) => {
    return { id: `${awakeningTier} %`, x: 600, y: 900 + awakeningTier, width: 20, height: 20, awakeningTier };
  });
  screen = createPlainRun({
    cropPlacements: things.map((thing) => ({ ...thing, cropType: 'Carrot' })),
    enemies: things.map((thing) => ({ ...thing, kind: 'cactus' })),
    obstacles: things.map((thing) => ({ ...thing, kind: 'rock' })),
  });
  run = screen.parts;
  pass(1);
  const appeared = [0, 25, 74, 1].map((points) => {
    run.awakening.add(points);
    pass(0.1);
    return [run.crops.list, run.hazards.list, run.movement.blockers.obstacles].map(({ length }) => length);
  });
  expect(appeared).toEqual([0, 1, 1, 2].map((count) => [count, count, count]));
});

it('stands still while it is held, with all that flies, everybody in it, and boosters', () => {
  begin('level-4', { boosterController: { ...NO_BOOSTER_CONTROLLER, getCount: () => 1 } });
  pass(1);
  carry('Carrot', 3);
  run.hazards.addEnemyPlacement({ id: 'foe', kind: 'guardian', x: 300, y: 1300, awakeningTier: 0 });
  for (const id of ['compass', 'scarecrow'] as const) run.boosts.useBoost(BOOSTER_BOOST_IDS[id]);
  run.floats.showFloatingText('Hit!', 300, 300, 0xffffff);
  run.floats.showPopEffect(300, 300, 0xffffff);
  run.floats.showAwakeningEventFlyout('The field stirs...', 'bad');
  run.bags.dropTopBagFromHit();
  pass(0.1);
  const { worldReadable, worldUi, awakeningFlyouts } = run.layers;
  const describeWorld = () => [worldReadable, worldUi, awakeningFlyouts].flatMap(describeMotion);
  const before = describeWorld();
  const boosterSeconds = { ...run.state.boosterSeconds };
  screen.setPaused(true);
  pass(0.5);
  expect(describeWorld()).toEqual(before);
  expect(run.state.boosterSeconds).toEqual(boosterSeconds);
  screen.setPaused(false);
  pass(0.1);
  const moved = describeWorld().filter((look, index) => look !== before[index]);
  for (const label of ['floating-text', 'pop-effect', 'awakening-event-flyout', 'dropped-bag', 'worker-skeleton']) {
    expect(moved.join(' ')).toContain(label);
  }
});

it('shows the field after the home screen just as it always is', () => {
  const introOptions = { cameraOffsetY: 90, cameraZoom: 0.9, durationSeconds: 1.02, keepEntranceAligned: true };
  const describeField = () => {
    pass(2.5);
    const { decor, depthBack, depthFront, ui } = run.layers;
    const views = [decor, depthBack, depthFront].flatMap((layer) => layer.children);
    const looks = views.map(({ label, x, y, scale, alpha }) => [label, ...round(x, y, scale.x, scale.y, alpha)].join());
    return { looks: looks.sort(), screen: round(run.camera.x, run.camera.y, run.camera.zoom, ui.y, ui.alpha) };
  };
  // The level's own hedges grow only later, so the test adds one that is in view from the start.
  const hedge = { id: 'hedge', kind: 'bush', x: 400, y: 1380, width: 28, height: 172 } as const;
  const level = findLevel('level-3');
  level.obstacles.push(hedge);
  begin('level-3', { level: structuredClone(level) });
  pass(0.5);
  const plain = describeField();
  screen.destroy({ children: true });
  begin('level-3', { level: structuredClone(level) ?? undefined, introOptions });
  expect(run.layers.ui.alpha).toBe(0);
  pass(0.5);
  const { alpha } = run.layers.ui;
  screen.setPaused(true);
  pass(1);
  expect(run.layers.ui.alpha, 'behind a dialog').toBe(alpha);
  screen.setPaused(false);
  expect(describeField()).toEqual(plain);
});

/** Describes the position of everything, and how far the skeletons are in their animations. */
function describeMotion(node: Container): string[] {
  const { label, x, y, scale, rotation, alpha, children, parent } = node;
  const seconds = node instanceof Spine ? (node.state.getTrack(0)?.trackTime ?? 0) : 0;
  const name = node instanceof Spine ? `${parent?.parent?.parent?.label}-skeleton` : label;
  return [[name, ...round(x, y, scale.x, rotation, alpha, seconds)].join(), ...children.flatMap(describeMotion)];
}

function round(...values: number[]): string[] {
  return values.map((value) => value.toFixed(3));
}
