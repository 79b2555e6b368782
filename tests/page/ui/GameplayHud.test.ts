import type { Container, Point } from 'pixi.js';
import { afterEach, beforeAll, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { tableOf } from '../../../src/game/core/Tables.ts';
import { loadPictures } from '../../../src/game/engine/pictures/Pictures.ts';
import type { ItemType } from '../../../src/game/levels/CropCatalog.ts';
import { IN_GAME_BOOSTER_IDS } from '../../../src/game/systems/Boosters.ts';
import { GameplayHud } from '../../../src/game/ui/hud/GameplayHud.ts';
import type { BoosterHudState, GameplayHudState } from '../../../src/game/ui/hud/GameplayHudState.ts';
import { resetGameplayHudTuning, updateGameplayHudTuning } from '../../../src/game/ui/hud/HudTuning.ts';
import { loadLayouts } from '../../../src/game/ui/layout/Layouts.ts';
import type { TestStage } from './TestStage.ts';
import { coverScreen, createTestStage, findNode, findTightButtons, shownTexts } from './TestStage.ts';

const callbacks = {
  canOpenBackpack: vi.fn(() => true),
  onToggleBackpack: vi.fn(),
  onSelectBackpackItem: vi.fn(),
  onDropSelectedItem: vi.fn(),
  onUseBoost: vi.fn(),
};
let stage: TestStage;
let hud: GameplayHud;
let state: GameplayHudState;

function boost(change: Partial<BoosterHudState> = {}): BoosterHudState {
  return { count: 2, active: false, remaining: 0, total: 10, locked: false, lockedLabel: 'Level 6', ...change };
}

function createState(): GameplayHudState {
  const goal = (cropType: ItemType, held: number, required: number) => {
    return { cropType, held, required, met: held >= required };
  };
  return {
    backpack: {
      usedCells: 7,
      totalCells: 20,
      totalWeight: 0,
      movementSpeedMultiplier: 1,
      columns: 6,
      rows: 4,
      baseRows: 4,
      bonusCells: 0,
      items: [],
    },
    awakening: { points: 18, progress: 0.18, message: '' },
    carriedValue: 1340,
    carriedWeight: 0,
    movementSpeedMultiplier: 1,
    cropsHarvested: 0,
    secondsRemaining: 84,
    timerFrozen: false,
    awakeningEmphasis: false,
    extractionActive: false,
    extractionProgress: 0,
    extractionHoldSeconds: 2,
    context: null,
    selectedItem: null,
    pulseSeconds: 0,
    boosts: {
      ...tableOf(IN_GAME_BOOSTER_IDS, () => boost({ locked: true, visible: false })),
      compass: boost({ count: 0 }),
      freeze: boost({ active: true, remaining: 4 }),
      scarecrow: boost({ locked: true, visible: true }),
    },
    health: { current: 5, max: 5, visible: false },
    playerScreenPosition: { x: 195, y: 400 },
    goalProgress: [goal('Carrot', 4, 5), goal('Tomato', 1, 3)],
  };
}

function play(seconds: number): void {
  for (let frames = Math.round(seconds * 60); frames > 0; frames--) {
    state.pulseSeconds += 1 / 60;
    hud.updateState(state);
  }
}

const node = (label: string): Container => findNode(hud, label);

/** Returns null while the card is hidden. */
function placeOfCard(index: number): Point | null {
  const card = node(`quest-task-card-${index}`);
  return card.visible ? card.getGlobalPosition() : null;
}

/** The renderer counts every change of position, look or content on the display object itself. */
function countChanges({ _didContainerChangeTick, _didViewChangeTick, children }: Container): number {
  return children.reduce((sum, child) => sum + countChanges(child), _didContainerChangeTick + _didViewChangeTick);
}

function textsOf(label: string): string[] {
  return shownTexts(node(label)).map(({ text }) => text);
}

beforeAll(async () => {
  await Promise.all([loadPictures(), loadLayouts()]);
  stage = await createTestStage();
});

beforeEach(() => {
  hud = stage.app.stage.addChild(new GameplayHud(callbacks));
  state = createState();
  hud.updateState(state);
});

afterEach(() => {
  expect(findTightButtons(hud)).toEqual([]);
  coverScreen({ top: 0, bottom: 0 });
  hud.destroy({ children: true });
  vi.clearAllMocks();
});

it('shows the run, and reports taps', () => {
  expect(textsOf('timer-panel')).toEqual(['1:24']);
  expect(textsOf('awakening-bar')).toEqual(['18%']);
  expect(textsOf('backpack-button')).toEqual(['+1.3k', '7/20']);
  expect(textsOf('quest-task-card-0')).toEqual(['4', '/5']);
  expect(textsOf('booster-button-compass')).toContain('+');
  expect(hud.getBoosterButtonScreenBounds('speed')).toBeNull();

  const onPause = vi.fn();
  hud.setOnPauseTap(onPause);
  for (const label of ['pause-button', 'booster-button-compass', 'booster-button-freeze', 'booster-button-scarecrow']) {
    stage.tap(node(label));
  }
  expect(onPause).toHaveBeenCalledTimes(1);
  expect(callbacks.onUseBoost.mock.calls).toEqual([['boost-compass']]);

  callbacks.canOpenBackpack.mockReturnValueOnce(false);
  stage.tap(node('backpack-button'));
  expect(hud.isBackpackOverlayVisible()).toBe(false);
  stage.tap(node('backpack-button'));
  expect(hud.isBackpackOverlayVisible()).toBe(true);
});

it('leaves touches that steer the worker alone, but not a tap that slips', () => {
  const compass = node('booster-button-compass');
  for (const lengths of [[26], [10, 20, -30]]) stage.stroke(compass, ...lengths);
  expect(callbacks.onUseBoost).not.toHaveBeenCalled();
  stage.stroke(compass, 15);
  expect(callbacks.onUseBoost).toHaveBeenCalledOnce();
});

it('plays a met goal out of the row, and brings it back when it is lost again', () => {
  const first = placeOfCard(0);
  const [carrots] = state.goalProgress;
  Object.assign(carrots ?? {}, { held: 5, met: true });
  play(0.5);
  expect(placeOfCard(0)).not.toBeNull();
  play(1.5);
  expect(placeOfCard(0)).toBeNull();
  expect(placeOfCard(1)).toEqual(first);

  Object.assign(carrots ?? {}, { held: 4, met: false });
  play(1.5);
  expect(placeOfCard(0)).toEqual(first);
  expect(textsOf('quest-task-card-0')).toEqual(['4', '/5']);
});

it('lets the player see the worker behind a card, and all that is near him', () => {
  const pieces = ['quest-task-card-0', 'quest-task-card-1', 'pause-button'];
  const alphas = () => pieces.map((label) => node(label).alpha);
  state.playerScreenPosition = placeOfCard(0) ?? state.playerScreenPosition;
  play(1);
  expect(alphas()).toEqual([expect.closeTo(0.35), expect.closeTo(0.35), 1]);
  const [carrots] = state.goalProgress;
  Object.assign(carrots ?? {}, { held: 5, met: true });
  play(0.9);
  expect(alphas()[0], 'as its goal is met').toBeLessThan(0.2);
  Object.assign(carrots ?? {}, { held: 4, met: false });
  state.playerScreenPosition = { x: 195, y: 400 };
  play(1);
  expect(alphas()).toEqual([expect.closeTo(1), expect.closeTo(1), 1]);
});

it('stays transparent while the worker walks behind it, also in the gaps and where cards lie over one another', () => {
  const crops = ['Carrot', 'Tomato', 'Corn', 'Potato'] as const;
  state.goalProgress = crops.map((cropType) => ({ cropType, held: 0, required: 1, met: false }));
  play(1);
  state.playerScreenPosition = placeOfCard(1) ?? state.playerScreenPosition;
  play(1);
  expect(node('quest-task-card-2').alpha).toBeCloseTo(0.35);
  expect(node('waiting-quests').alpha).toBeCloseTo(0.35);

  let highest = 0;
  for (let x = 130; x < 310; x += 3) {
    state.playerScreenPosition = { x, y: 70 };
    play(1 / 60);
    highest = Math.max(highest, node('timer-panel').alpha);
  }
  expect(highest).toBeLessThan(0.4);
  play(1);
  expect(node('timer-panel').alpha, 'when he stops beside it').toBeCloseTo(1);
});

it('hands the cards of goals that are done to those that still wait, and counts these', () => {
  const crops = ['Carrot', 'Tomato', 'Corn', 'Potato', 'Mushroom'] as const;
  const goals = crops.map((cropType, index) => ({ cropType, held: 0, required: index + 1, met: false }));
  const meet = (index: number) => Object.assign(goals[index] ?? {}, { met: true });
  const cards = () => [0, 1, 2].map((index) => textsOf(`quest-task-card-${index}`).join(''));
  state.goalProgress = goals;
  play(1);
  expect([...cards(), ...textsOf('waiting-quests')]).toEqual(['0/1', '0/2', '0/3', '+2']);
  meet(1);
  play(2);
  expect([...cards(), ...textsOf('waiting-quests')]).toEqual(['0/1', '0/4', '0/3', '+1']);

  // A goal that is met while it waits needs no card. One that is lost again waits for the next free card.
  meet(4);
  Object.assign(goals[1] ?? {}, { met: false });
  play(2);
  expect([...cards(), ...textsOf('waiting-quests')]).toEqual(['0/1', '0/4', '0/3', '+1']);
  meet(0);
  play(2);
  expect([...cards(), ...textsOf('waiting-quests')]).toEqual(['0/2', '0/4', '0/3']);
});

it('holds a new count back until the full pool lets go of the card', () => {
  hud.onPoolCollectComplete({ poolId: 'bed', cropType: 'Tomato', totalCrops: 4 });
  play(0.3);
  Object.assign(state.goalProgress[1] ?? {}, { held: 2 });
  play(0.1);
  expect(textsOf('quest-task-card-1')).toEqual(['1', '/3']);
  play(0.1);
  expect(textsOf('quest-task-card-1')).toEqual(['2', '/3']);
});

it('stands still while the run stands, and costs nothing while nothing changes', () => {
  hud.playTimerBonusFeedback(60, 84);
  play(0.1);
  const counting = textsOf('timer-panel');
  for (let i = 0; i < 100; i++) hud.updateState(state);
  expect(textsOf('timer-panel')).toEqual(counting);
  play(3);

  const settled = countChanges(hud);
  play(1);
  expect(countChanges(hud)).toBe(settled);
  state.secondsRemaining = 83;
  play(0.1);
  expect(countChanges(hud)).toBeGreaterThan(settled);
});

it('keeps clear of notches, and takes a new layout without losing its state', () => {
  const timerTop = hud.getTimerPanelScreenBounds()?.y ?? 0;
  const compassTop = hud.getBoosterButtonScreenBounds('compass')?.y ?? 0;
  coverScreen({ top: 30, bottom: 0 });
  expect(hud.getTimerPanelScreenBounds()?.y, 'a notch above all of the HUD').toBe(timerTop);
  hud.updateState(state);
  expect(hud.coveredAreas[0], 'marks on the field keep clear of it').toMatchObject({ y: 0, height: 30 });
  coverScreen({ top: 59, bottom: 34 });
  const timer = hud.getTimerPanelScreenBounds();
  expect(timer?.y).toBeGreaterThan(59);
  expect(hud.getBoosterButtonScreenBounds('compass')?.y).toBeLessThan(compassTop);

  hud.setTutorialVisibilityMask({ hidePause: true });
  onTestFinished(resetGameplayHudTuning);
  Object.assign(state.goalProgress[0] ?? {}, { held: 5, met: true });
  play(2);
  expect(placeOfCard(0)).toBeNull();
  updateGameplayHudTuning((tuning) => ({ ...tuning, timer: { ...tuning.timer, x: 20 } }));
  expect(hud.getTimerPanelScreenBounds()).toEqual({ ...timer, x: 20 });
  expect(textsOf('timer-panel')).toEqual(['1:24']);
  expect(node('pause-button').visible).toBe(false);
  expect(placeOfCard(0), 'the card of a met goal comes back with its tick').not.toBeNull();
});

it('shows in bars how much is left of the health and of a booster', () => {
  const bars = [node('player-health-bar'), findNode(node('booster-button-freeze'), 'booster-cooldown')];
  const measure = () => bars.map((bar) => bar.children.at(-1)?.width ?? 0);
  Object.assign(state.boosts.freeze, { remaining: 10 });
  play(1);
  const [health = 0, freeze = 0] = measure();
  Object.assign(state.health, { current: 2 });
  Object.assign(state.boosts.freeze, { remaining: 4 });
  play(1);
  expect(measure()).toEqual([expect.closeTo(0.4 * health, 0), expect.closeTo(0.4 * freeze, 0)]);
});

it.each([8, 60])('leaves room for the health in a bar of %i, however wide its gap is tuned', (size) => {
  onTestFinished(resetGameplayHudTuning);
  updateGameplayHudTuning((tuning) => ({ ...tuning, hearts: { ...tuning.hearts, size, gap: 40 } }));
  state.health = { current: 4, max: 5, visible: true };
  play(0.1);
  const fill = node('player-health-bar').children.at(-1);
  expect(fill?.width).toBeGreaterThan(2);
  expect(fill?.height).toBeGreaterThan(2);
});
