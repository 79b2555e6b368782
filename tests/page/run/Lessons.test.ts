import { beforeAll, describe, expect, it, vi } from 'vitest';
import { createBlankHarvestItem } from '../../../src/game/entities/backpack/BackpackItem.ts';
import type { ItemType } from '../../../src/game/levels/CropCatalog.ts';
import { TutorialOverlay } from '../../../src/game/ui/tutorial/TutorialOverlay.ts';
import { coverScreen } from '../ui/TestStage.ts';
import { SteppedGame } from './SteppedGame.ts';

const render = vi.spyOn(TutorialOverlay.prototype, 'render');
let game: SteppedGame;

beforeAll(async () => {
  game = await SteppedGame.start();
});

function pack(cropType: ItemType, count: number): void {
  for (let i = 0; i < count; i++) {
    game.run.backpack.tryAddItem({ ...createBlankHarvestItem(), id: `${cropType}-${i}`, name: cropType, cropType });
  }
}

function harvest(cropType: ItemType): void {
  const crop = game.run.crops.list.find(({ spawn }) => spawn.crop.type === cropType);
  if (!crop) throw new Error(`There is no ${cropType}.`);
  game.run.worker.position.copyFrom(crop);
  for (let i = 0; i < 20 && game.run.crops.list.includes(crop); i++) game.pass(0.5);
}

function meetEnemy(): void {
  const { hazards, worker } = game.run;
  hazards.addEnemyPlacement({ id: 'foe', kind: 'chomp', x: worker.x + 90, y: worker.y - 90, awakeningTier: 0 });
}

const arrive = () => {};

/** Steps of each lesson, each with the action that leads to it. */
const LESSONS: Readonly<Record<string, readonly (readonly [step: string, reach: () => void])[]>> = {
  'level-1': [
    ['how to steer', arrive],
    ['the potato', () => game.run.worker.position.set(game.run.worker.x, game.run.worker.y - 50)],
    ['the goal', () => harvest('Potato')],
    ['the other crops', () => game.pass(1.5)],
    ['the way home', () => pack('Carrot', 4)],
  ],
  'level-2': [['nothing', arrive]],
  'level-3': [
    ['nothing yet', arrive],
    ['the compass', () => game.pass(1.5)],
  ],
  'level-4': [
    ['nothing yet', arrive],
    ['the ice', () => (game.run.state.secondsRemaining = 80)],
  ],
  'level-5': [
    ['nothing yet', arrive],
    ['the boots', () => game.pass(1.5)],
  ],
  'level-6': [
    ['nothing yet', arrive],
    ['that enemies come', meetEnemy],
    ['nothing while the player looks at them', () => game.pass(2.5)],
    ['the scarecrow', () => game.pass(1.5)],
  ],
  'level-8': [
    ['that the backpack is full', () => pack('Corn', 30)],
    ['which item is spare', () => game.tap('backpack-button')],
    ['how to drop it', () => game.tap('backpack-slot-0')],
  ],
};

/** Things that players do instead of what the lesson asks for, and things that happen to them meanwhile. */
const MISHAPS: readonly (() => void)[] = [
  function looksIntoBackpack() {
    game.tap('backpack-button');
    game.pass(3);
  },
  function tapsAllOverTheScreen() {
    for (const label of ['booster-button-scarecrow', 'backpack-slot-3', 'close', 'timer-panel']) game.tap(label);
  },
  function pauses() {
    game.tap('pause-button');
    game.pass(3);
    game.tap('continue-button');
  },
  function wantsToQuitAndStays() {
    for (const label of ['pause-button', 'quit-button', 'continue-button']) game.tap(label);
  },
  function swipes() {
    for (const y of [150, 700]) game.swipe({ x: 60, y: 220 }, { x: 60, y });
  },
  function turnsThePhone() {
    coverScreen({ top: 47, bottom: 34 });
    window.dispatchEvent(new Event('resize'));
  },
  function goesElsewhere() {
    window.dispatchEvent(new Event('blur'));
    document.dispatchEvent(new Event('visibilitychange'));
  },
  function isHit() {
    game.run.events.emit('run:player-hit', { levelId: game.run.level.id });
    game.run.health.applyEnemyHit({ damage: 1, dropsBag: true });
  },
  function waits() {
    game.pass(6);
  },
  function fallsAndPlaysOn() {
    game.run.state.finishRun('health');
    game.pass(0.2);
    game.tap('backpack-button');
    game.pass(3);
    game.tap('play-on-button');
  },
];

/** Control that a lesson asks for while it holds the run, by what it points to. */
const ASKED_FOR: Readonly<Record<string, string>> = {
  'compass-button': 'booster-button-compass',
  'freeze-button': 'booster-button-freeze',
  'speed-button': 'booster-button-speed',
  'scarecrow-button': 'booster-button-scarecrow',
  'backpack-button': 'backpack-button',
  'backpack-dropping-item': 'backpack-slot-0',
  'backpack-drop-button': 'drop-button',
};

/** Returns the control that must be tapped to continue the run, or null while the run is active. */
function findWayOn(): string | null {
  const { state, hud } = game.run;
  if (state.phase === 'playing') return null;
  const [shown] = render.mock.lastCall ?? [];
  return ASKED_FOR[shown?.targetId ?? ''] ?? (hud.isBackpackOverlayVisible() ? 'close' : 'nothing');
}

describe.each(Object.entries(LESSONS))('the lesson of %s', (levelId, steps) => {
  it.each(steps.map(([step], index) => [step, index] as const))(
    'cannot lock the run when it tells %s',
    async (_, index) => {
      await game.play(levelId);
      game.pass(2);
      for (const [, reach] of steps.slice(0, index + 1)) {
        reach();
        game.pass(0.2);
      }
      // Each step starts with a different mishap.
      for (const happen of [...MISHAPS.slice(index), ...MISHAPS.slice(0, index)]) {
        happen();
        game.pass(0.3);
        if (findWayOn() === 'nothing') game.pass(3);
        const wayOn = findWayOn();
        if (wayOn) expect(game.whatIsOver(wayOn), `after he ${happen.name}`).toBe(wayOn);
      }
      for (let tap = 0; tap < 4; tap++) game.tap(findWayOn() ?? '');
      expect(game.run.state.phase).toBe('playing');
      if (levelId === 'level-1') return;
      for (const label of ['pause-button', 'quit-button', 'quit-button']) game.tap(label);
      expect(game.game.stage.run?.parts.state.phase).toBeUndefined();
    },
  );
});

it('throws out of the backpack what the player has chosen there', async () => {
  await game.play('level-9');
  game.pass(2);
  pack('Corn', 3);
  for (const label of ['backpack-button', 'backpack-slot-1', 'drop-button']) game.tap(label);
  expect(game.run.backpack.getLiveState().items.map(({ id }) => id)).toEqual(['Corn-0', 'Corn-2']);
});
