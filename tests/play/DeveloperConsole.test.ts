import { readdirSync } from 'node:fs';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { distanceBetween } from '../../src/game/core/Geometry.ts';
import { createDevConsoleCommands } from '../../src/game/devtools/console/ConsoleCommands.ts';
import type { SaveData } from '../../src/game/systems/SaveData.ts';
import { ownedBoosters } from '../OwnedBoosters.ts';
import { LocalServer } from '../rules/services/LocalServer.ts';
import { PlayedGame } from './PlayedGame.ts';

let server: LocalServer;
let game: PlayedGame;

beforeEach(async () => {
  server = await LocalServer.openBackend();
  vi.stubEnv('GLENVARROW_DEV_CONSOLE', 'on');
  vi.stubEnv('GLENVARROW_APP_API_URL', server.url);
  game = await PlayedGame.openAtLevel(2, { totalCurrency: 236 });
});

afterEach(async () => {
  await game?.close();
  server?.close();
  vi.unstubAllEnvs();
});

const LEVEL_COUNT = readdirSync('src/game/levels/data').filter((name) => /^level-\d+\.json$/.test(name)).length;

/** Each typed line with its answer and what the save contains afterwards. */
const LINES: readonly (readonly [line: string, answer: string, held?: Partial<SaveData>])[] = [
  ['fps', 'perf instrumentation on'],
  ['perf phase shop tab', 'perf phase -> shop tab'],
  ['perf off', 'perf instrumentation off'],
  ['perf fast', 'error: Expected perf on, off, auto, or phase; got "fast".'],

  ['cash 5000000', 'cash +999999 -> $1000235', { totalCurrency: 1_000_235 }],
  ['cash much', 'error: Expected a number, got "much".'],
  ['energy 10', 'energy -> 15', { energy: 15 }],
  ['boosters 2', 'boosters +2', { energy: 16, outerBoosters: ownedBoosters({ backpack: 2, time: 2 }).outerBoosters }],
  ['upgrade betterBoots1', 'upgrade purchased -> betterBoots1', { purchasedUpgrades: ['betterBoots1'] }],
  ['infinite energy 0m', 'invalid duration "0m" (use e.g. 15m, 1h, 1h30m)'],
  ['infinite "energy" 1h30m', 'granted -> infinite_energy_1h30m'],
  ['coin_flyout', 'coin_flyout started (10)'],
  ['ads-dialog', 'ads dialog opened'],
  ['setDailyRewardDay 4', 'daily reward day -> 4'],
  ['setDailyRewardDay 8', 'error: Daily reward day must be 1-7, got "8".'],
  ['dailyNextDay', 'daily reward day already claimable'],

  ['features', 'feature menu -> toggle'],
  ['race-ui show', 'race UI -> open'],
  ['challenge-ui', 'challenge UI -> toggle'],
  ['ghost-ui', 'ghost UI -> toggle'],
  ['event-bus-ui', 'error: This build names no event bus. "npm start" brings one.'],
  ['ghost-ui hide', 'ghost UI -> close'],

  ['unlock 1', 'unlocked through level 1', { currentLevelUnlocked: 1, hasCompletedFTUE: true }],
  ['ftue', 'ftue complete -> level 2 unlocked', { currentLevelUnlocked: 2, hasBackpackPatch: true }],
  ['set 4', 'current level -> 4', { currentLevelUnlocked: 4 }],
  ['set 99', "missing level 'level-99'", { currentLevelUnlocked: 4 }],
  ['skip_tutorial', 'tutorial skipped -> level 2', { currentLevelUnlocked: 2 }],
  ['win', 'win failed: start a run first'],
  ['l4', 'loaded test-level-4'],
  ['loss time', 'simulated timer loss'],
  ['water', 'loaded water-level'],
  ['win', 'simulated goal-complete win'],
  ['Level7', 'loaded level-7'],
  ['level07', "missing level 'level-07'"],
  [
    'load_current_save',
    'tutorial skipped -> level 2 current sample loaded -> level 51',
    { totalCurrency: 236, currentLevelUnlocked: 51, hasClaimedTutorialScarecrows: false },
  ],
  [
    'unlock_all',
    `unlocked all bundled levels -> level ${LEVEL_COUNT} level-gated features enabled`,
    { currentLevelUnlocked: LEVEL_COUNT, hasClaimedTutorialScarecrows: true },
  ],
  ['reset_save', 'save reset', { totalCurrency: 0, currentLevelUnlocked: 1, validatedPurchaseTransactions: [] }],
  ['undo', "unknown command 'undo' type 'help' for command list"],
];

it('answers every command, and does what it says', async () => {
  const tried = LINES.map(([line]) => line.split(' ')[0]);
  expect(tried).toEqual(expect.arrayContaining(createDevConsoleCommands().map(({ name }) => name)));
  await openConsole();
  for (const [line, answer, held = {}] of LINES) {
    expect([line, await type(line)]).toEqual([line, answer]);
    expect(await readSave()).toMatchObject(held);
  }
  await closeConsole();
  await game.waitFor('the first level', ({ run }) => run?.levelId === 'level-1' && run.phase === 'playing');

  // The game stands still under the console, so `perf auto` must close it to measure anything.
  await openConsole();
  await enter('perf auto');
  await game.waitFor('the game without the console', async () => !(await game.find('dev-console')));
  expect(game.errors).toEqual([]);
});

it('starts a race with the backend, wins it and claims the reward', async () => {
  await openConsole();
  await type('race-ui');
  await closeConsole();
  await game.waitFor('the race of the day', () => game.find('Load race: race window loaded'));
  await game.tap('feature-button-Start race');
  await game.waitFor('the rivals', () => game.find('#5'));
  await openConsole();
  await type('unlock 9');
  await closeConsole();
  await game.tap('feature-button-Refresh result');
  await game.tap('feature-button-Claim reward');
  await game.waitFor('the coins', async () => (await readSave()).totalCurrency === 536);
  expect(game.errors).toEqual([]);
});

it('keeps a press on a dialog from steering the worker behind it', async () => {
  await openConsole();
  await type('level7');
  await closeConsole();
  await game.waitFor('the field', ({ run }) => run?.phase === 'playing');
  for (const [line, closeButton] of [
    ['ads-dialog', 'green-button'],
    ['ghost-ui', 'feature-dialog-close'],
  ] as const) {
    expect(await drag(), 'without a dialog').toBeGreaterThan(20);
    await openConsole();
    await type(line);
    await closeConsole();
    expect(await drag(), line).toBe(0);
    await game.tap(closeButton);
  }
  expect(game.errors).toEqual([]);
});

/** Drags a finger up and down over the middle of the screen. Returns how far the worker has gone. */
async function drag(): Promise<number> {
  const readPlace = async () => (await game.read()).run?.worker ?? { x: 0, y: 0 };
  const { mouse } = game.page;
  const before = await readPlace();
  await mouse.move(195, 420);
  await mouse.down();
  await mouse.move(195, 340);
  await game.pass(0.5);
  const after = await readPlace();
  await mouse.up();
  await game.pass(0.2);
  return distanceBetween(before, after);
}

/** Presses the key repeatedly, because it does nothing until the developer tools are loaded. */
async function openConsole(): Promise<void> {
  await game.waitFor('the console', async () => {
    const panel = await game.find('dev-console');
    if (!panel) await game.page.keyboard.press('Backquote');
    return panel;
  });
}

async function closeConsole(): Promise<void> {
  await game.page.keyboard.press('Escape');
  await game.waitFor('the game without the console', async () => !(await game.find('dev-console')));
}

function readSave(): Promise<SaveData> {
  return game.page.evaluate(() => JSON.parse(localStorage['burrowlark-save-v1']));
}

async function enter(line: string): Promise<void> {
  const field = game.page.getByLabel('Burrowlark dev console command');
  await field.fill(line);
  await field.press('Enter');
}

async function type(line: string): Promise<string> {
  await enter(line);
  return game.waitFor(`an answer to "${line}"`, async () => {
    const [echo = '', ...answer] = ((await game.find('dev-console-lines'))?.text.split('] ').at(-1) ?? '').split('\n');
    return echo === line ? answer.join(' ').replace(/\s+/g, ' ') : '';
  });
}
