import { describe, expect, it, vi } from 'vitest';
import { NO_SERVICES } from '../../../src/game/services/NoServices.ts';
import { addInfiniteBoosterWindow } from '../../../src/game/systems/InfiniteBoosters.ts';
import { PLAY_ON_COIN_PRICE } from '../../../src/game/systems/RunEconomy.ts';
import type { RunResult } from '../../../src/game/systems/RunResult.ts';
import type { SaveData } from '../../../src/game/systems/SaveData.ts';
import { createDefaultSaveData } from '../../../src/game/systems/SaveData.ts';
import { ownedBoosters } from '../../OwnedBoosters.ts';
import { sampleRunResult } from '../ui/SampleRunResult.ts';
import { PlainGame } from './PlainGame.ts';

/** Enough to play on once. That leaves 100. */
const COINS = PLAY_ON_COIN_PRICE + 100;
const ESCAPE: Partial<RunResult> = {
  escaped: true,
  reason: 'extracted',
  goalMet: true,
  carriedValue: 37,
  storedValue: 37,
  awakeningRewardValue: 12,
};
const LOSS: Partial<RunResult> = {
  escaped: false,
  reason: 'timer',
  goalMet: false,
  carriedValue: 40,
  storedValue: 10,
  awakeningRewardValue: 0,
};
const QUIT: Partial<RunResult> = { ...LOSS, reason: 'quit', storedValue: 0 };

function quit(game: PlainGame, result: Partial<RunResult>): void {
  game.run.showRunScreen(result.levelId ?? 'level-3');
  const { run } = game.stage;
  if (!run) throw new Error('No run was started.');
  vi.mocked(run.createQuitRunResult).mockReturnValue(sampleRunResult(result));
  game.runFailure.openEarlyExitOverlay(run);
  game.buttons.onQuit();
}

describe('settles a run once, whatever way it ends', () => {
  const cases: [name: string, end: (game: PlainGame) => void, changes: Partial<SaveData>][] = [
    [
      'an escape with its goal met',
      (game) => {
        game.play(ESCAPE);
        game.buttons.onContinue();
      },
      { totalCurrency: COINS + 49, energy: 5, currentLevelUnlocked: 4, totalSuccessfulExtractions: 1 },
    ],
    [
      'an escape without its goal',
      (game) => {
        game.play({ ...ESCAPE, goalMet: false });
        game.buttons.onContinue();
      },
      { totalCurrency: COINS + 49, energy: 4, currentLevelUnlocked: 3, totalSuccessfulExtractions: 1 },
    ],
    [
      'a loss that the player accepts',
      (game) => {
        game.play(LOSS);
        game.buttons.onCommitFailure();
        game.buttons.onCommitFailure();
        game.buttons.onExitToBase();
      },
      { totalCurrency: COINS + 10, energy: 4, totalFailedRuns: 1 },
    ],
    [
      'a loss played on, and then an escape',
      (game) => {
        const run = game.play(LOSS);
        vi.mocked(run.recoverFromFailure).mockReturnValue(true);
        game.buttons.onPlayOn();
        run.options.onRunComplete(sampleRunResult({ ...ESCAPE, levelId: 'level-3' }));
        game.buttons.onContinue();
      },
      { totalCurrency: 149, energy: 5, currentLevelUnlocked: 4, totalFailedRuns: 0, totalSuccessfulExtractions: 1 },
    ],
    ['a run given up', (game) => quit(game, QUIT), { totalCurrency: COINS, energy: 4, totalFailedRuns: 1 }],
    [
      'a loss that was still open when another screen came',
      (game) => {
        game.play(LOSS);
        game.home.showBaseScreen();
        game.buttons.onCommitFailure();
      },
      { totalCurrency: COINS, energy: 5, totalFailedRuns: 0 },
    ],
  ];
  it.each(cases)('%s', async (_name, end, changes) => {
    const game = new PlainGame({ totalCurrency: COINS, currentLevelUnlocked: 3 });
    end(game);
    expect(game.saveData).toMatchObject(changes);
    await expect.poll(() => game.stage.home !== null).toBe(true);
  });
});

it.each<[name: string, end: (game: PlainGame) => void, changes: Partial<SaveData>]>([
  ['an escape', (game) => game.play(ESCAPE), { totalCurrency: COINS + 49, energy: 5, totalSuccessfulExtractions: 1 }],
  ['a loss', (game) => game.play(LOSS), { totalCurrency: COINS + 10, energy: 4, totalFailedRuns: 1 }],
  ['a run given up', (game) => quit(game, QUIT), { totalCurrency: COINS, energy: 4, totalFailedRuns: 1 }],
])('settles %s once and leads home even when no dialog can be shown', async (_name, end, changes) => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const game = new PlainGame({ totalCurrency: COINS, currentLevelUnlocked: 3 });
  game.breakOverlays();
  end(game);
  await Promise.resolve();
  expect(game.saveData).toMatchObject(changes);
  expect(game.stage.home).not.toBeNull();
});

it('tells the player what an escape without its goal has cost them', () => {
  const infinite = addInfiniteBoosterWindow(createDefaultSaveData(), 'infinite_energy_1h', Date.now());
  const costs = [{}, infinite].map((save) => {
    const game = new PlainGame({ ...save, currentLevelUnlocked: 3 });
    game.play({ ...ESCAPE, goalMet: false });
    return game.shownResults?.[1];
  });
  expect(costs).toEqual([1, 0]);
});

it('pays an escape out in its first moment, and not again when it has been shown', () => {
  const game = new PlainGame({ currentLevelUnlocked: 3 });
  game.run.showRunScreen('level-3');
  const result = sampleRunResult({ ...ESCAPE, levelId: 'level-3' });
  game.stage.run?.options.onEscape?.(result);
  expect(game.saveData.totalCurrency).toBe(49);
  game.stage.run?.options.onRunComplete(result);
  expect(game.saveData.totalCurrency).toBe(49);
});

describe('a run that is never settled costs nothing', () => {
  const owned: Partial<SaveData> = {
    currentLevelUnlocked: 7,
    totalCurrency: COINS,
    ...ownedBoosters({ compass: 1, backpack: 2, time: 1 }),
  };
  /** Takes boosters into a run, uses another one, loses the run and pays to play on. */
  const playExpensively = (game: PlainGame) => {
    game.run.startRunWithMenuTransition('level-7', { backpackActive: true, timeActive: true });
    const { run } = game.stage;
    if (!run) throw new Error('No run was started.');
    run.options.boosterController?.consume('compass');
    // A tutorial gives a booster to a player who has none.
    run.options.boosterController?.grant('freeze', 1);
    vi.mocked(run.recoverFromFailure).mockReturnValue(true);
    run.options.onRunComplete(sampleRunResult({ ...LOSS, levelId: 'level-7' }));
    game.buttons.onPlayOn();
    expect(game.saveData).toMatchObject({
      totalCurrency: 100,
      outerBoosters: { backpack: 1, time: 0 },
      inGameBoosters: { compass: 0, freeze: 1 },
    });
    return run;
  };

  it('when it cannot be built, or breaks down', () => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    const game = new PlainGame(owned);
    const { saveData } = game;
    game.levels.unread.add('level-3');
    game.run.startRunWithMenuTransition('level-3', { backpackActive: true, timeActive: true });
    expect(game.stage.home).not.toBeNull();
    expect(game.saveData).toEqual(saveData);

    playExpensively(game).options.onBreakdown?.();
    expect(game.stage.home).not.toBeNull();
    expect(game.saveData).toEqual(saveData);
    expect(game.said).toEqual([expect.stringContaining('did not open'), expect.stringContaining('cost you nothing')]);
  });

  it('when its page is gone, which another page can tell from one that plays on', async () => {
    const game = new PlainGame(owned);
    const { saveData } = game;
    playExpensively(game);
    const next = new PlainGame(game.saveData);
    next.pages.ownId = 'next';
    next.pages.list = async () => new Set(['next', 'this']);
    await next.run.refundLostRuns();
    expect(next.saveData).toEqual(game.saveData);
    next.pages.list = async () => new Set(['next']);
    await next.run.refundLostRuns();
    expect(next.saveData).toEqual(saveData);
  });

  it('but one that was settled has cost what it has cost', async () => {
    const game = new PlainGame(owned);
    playExpensively(game).options.onRunComplete(sampleRunResult({ ...ESCAPE, levelId: 'level-7' }));
    game.buttons.onContinue();
    await vi.waitUntil(() => game.stage.home !== null);
    expect(game.saveData).toMatchObject({ totalCurrency: 149, outerBoosters: { backpack: 1, time: 0 }, openRuns: [] });
  });
});

it('takes back what a lesson has lent to a run that was cut off, so that no reload wins a booster', async () => {
  let game = new PlainGame({ currentLevelUnlocked: 3 });
  for (const isUsed of [true, false, true]) {
    game.run.showRunScreen('level-3');
    const boosters = game.stage.run?.options.boosterController;
    if (boosters?.getCount('compass') === 0) boosters.grant('compass', 1);
    expect(boosters?.getCount('compass')).toBe(1);
    if (isUsed) boosters?.consume('compass');
    game = new PlainGame(game.saveData);
    game.pages.list = async () => new Set();
    await game.run.refundLostRuns();
    expect(game.saveData.inGameBoosters.compass).toBe(0);
  }
});

it('takes along the bonus of the win streak, and only boosters that the player has', () => {
  const game = new PlainGame({ currentLevelUnlocked: 9, winStreak: 2 });
  game.run.startRunWithMenuTransition('level-9', { backpackActive: true, timeActive: false });
  expect(game.stage.run?.options).toMatchObject({
    modifiers: { streakBonusCount: 2 },
    outerBoosters: { backpackActive: false, timeActive: false },
  });
});

it.each<[name: string, end: (game: PlainGame) => void]>([
  [
    'won',
    (game) => {
      game.play({ ...ESCAPE, levelId: 'level-9' });
      game.buttons.onContinue();
    },
  ],
  [
    'lost',
    (game) => {
      game.play({ ...LOSS, levelId: 'level-9' });
      game.buttons.onCommitFailure();
      game.buttons.onRetry({ backpackActive: false, timeActive: false });
      game.stage.run?.options.boosterController?.consume('compass');
      game.stage.run?.options.onTutorialComplete?.('backpack-dropping');
      game.home.showBaseScreen();
    },
  ],
  ['given up', (game) => quit(game, { ...QUIT, levelId: 'level-9' })],
])('leaves the save as it is when a level that the player has not come to yet is %s', async (_how, end) => {
  const reports = { ...NO_SERVICES.reports, trackRunStart: vi.fn(), trackRunResult: vi.fn() };
  const game = new PlainGame({ currentLevelUnlocked: 4, winStreak: 0, ...ownedBoosters({ compass: 1 }) }, { reports });
  const { saveData } = game;
  end(game);
  await vi.waitUntil(() => game.stage.home !== null);
  expect(game.saveData).toEqual(saveData);
  expect([reports.trackRunStart, reports.trackRunResult].flatMap(({ mock }) => mock.calls)).toEqual([]);
});

it('keeps the gnomes of an escape, and takes back those of a run that was given up or cut off', () => {
  for (const [end, kept] of [
    [(game: PlainGame, result: object) => game.play({ ...ESCAPE, ...result }), 1],
    [(game: PlainGame, result: object) => quit(game, { ...QUIT, ...result }), 0],
    [(game: PlainGame) => game.home.showBaseScreen(), 0],
  ] as const) {
    const game = new PlainGame({ currentLevelUnlocked: 9 });
    game.timedEvents.registerCollect({ spawnableId: 'gnome', levelId: 'level-9', slotIndex: 0 });
    const gnomes = { spawnableId: 'gnome', displayName: 'Gnome', levelId: 'level-9', collectedSlotIndices: [0] };
    end(game, { timedEventCollections: [gnomes] });
    expect(game.timedEvents.getState().events[0]?.collectedCount).toBe(kept);
  }
});

it('takes no coins for a run that cannot go on, and none that the player does not have', () => {
  const game = new PlainGame({ totalCurrency: PLAY_ON_COIN_PRICE });
  vi.mocked(game.play(LOSS).recoverFromFailure).mockReturnValue(false);
  expect(game.buttons.onPlayOn()).toBe(false);
  expect(game.saveData.totalCurrency).toBe(PLAY_ON_COIN_PRICE);

  game.saveData = { ...game.saveData, totalCurrency: PLAY_ON_COIN_PRICE - 1 };
  const run = game.play(LOSS);
  game.buttons.onPlayOn();
  expect(run.recoverFromFailure).not.toHaveBeenCalled();
  expect(game.openedShop).toBe('limited');
});

it('tries a lost level again with the chosen boosters, even without energy', () => {
  const boosters = ownedBoosters({ backpack: 2, time: 1 });
  const game = new PlainGame({ energy: 0, currentLevelUnlocked: 9, winStreak: 2, ...boosters });
  const lost = game.play({ ...LOSS, levelId: 'level-8' });
  game.buttons.onCommitFailure();
  // A booster that the player has just bought is still flying to its slot.
  game.rewards.show({ icon: 'coin_currency', count: 1, target: 'start', targetGlobal: { x: 0, y: 0 } });
  game.buttons.onRetry({ backpackActive: true, timeActive: false });
  expect(game.rewards.isShowing).toBe(false);
  expect(game.stage.run).not.toBe(lost);
  expect(game.stage.run?.options).toMatchObject({
    level: { id: 'level-8' },
    outerBoosters: { backpackActive: true, timeActive: false },
  });
  expect(game.saveData).toMatchObject({ winStreak: 0, outerBoosters: { backpack: 1, time: 1 } });
});

it('waits for a level that was not read yet, and goes home with the pay when it cannot be had', async () => {
  const game = new PlainGame();
  const finishTutorial = () => {
    game.levels.unread.add('level-2');
    game.play({ ...ESCAPE, levelId: 'level-1', tutorialContinueLevelId: 'level-2' });
    game.buttons.onContinue();
    game.buttons.onContinue();
  };
  finishTutorial();
  await expect.poll(() => game.stage.run?.options.level.id).toBe('level-2');

  vi.spyOn(console, 'warn').mockImplementation(() => {});
  game.levels.isLineDead = true;
  finishTutorial();
  await expect.poll(() => game.stage.home !== null).toBe(true);
  expect(game.said.at(-1)).toBe('The field did not load. Try again.');
  expect(game.saveData).toMatchObject({ energy: 5, totalCurrency: 98 });

  game.levels.isLineDead = false;
  game.buttons.onStartRun();
  await expect.poll(() => game.stage.run?.options.level.id).toBe('level-2');
});

it.each([false, true])('leaves a player alone who did not wait for the level (dead line: %s)', async (isLineDead) => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const game = new PlainGame();
  game.levels.isLineDead = isLineDead;
  game.levels.unread.add('level-1');
  game.home.showBaseScreen();
  game.buttons.onStartRun();
  game.run.showRunScreen('level-3');
  const { run } = game.stage;
  await new Promise((resolve) => setTimeout(resolve));
  expect(game.stage.run).toBe(run);
});

it('starts no run under a dialog that the player has opened while waiting for the level', async () => {
  const game = new PlainGame();
  game.levels.unread.add('level-1');
  game.home.showBaseScreen();
  game.buttons.onStartRun();
  game.buttons.onOpenProfile();
  await new Promise((resolve) => setTimeout(resolve));
  expect(game.levels.has('level-1')).toBe(true);
  expect(game.stage.run).toBeNull();
});

it('goes from the first level straight into the next, and brings each tutorial until it is done', () => {
  const game = new PlainGame();
  game.play({ ...ESCAPE, levelId: 'level-1', tutorialContinueLevelId: 'level-2' });
  game.buttons.onContinue();
  expect(game.saveData.hasCompletedFTUE).toBe(true);
  expect(game.stage.run?.options).toMatchObject({
    level: { id: 'level-2' },
    pendingTutorials: ['level-2-run', 'backpack-dropping'],
  });
  game.stage.run?.options.onTutorialComplete?.('level-2-run');
  expect(game.tutorials.getPendingRunTutorials('level-2')).toEqual(['backpack-dropping']);

  game.play({ ...ESCAPE, levelId: 'level-2', tutorialContinueLevelId: 'water-level' });
  game.buttons.onContinue();
  expect(game.stage.run?.options.level.id, 'a level without a number').toBe('water-level');
});
