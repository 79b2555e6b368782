import { afterEach, expect, it } from 'vitest';
import { SAVE_STORAGE_KEY } from '../../src/game/systems/SaveStore.ts';
import { PlayedGame } from './PlayedGame.ts';

let game: PlayedGame;
afterEach(() => game?.close());

it('holds a run when the player goes back, and goes on with what they have done in another page meanwhile', async () => {
  game = await PlayedGame.openAtLevel(2, { totalCurrency: 100 });
  const other = await game.page.context().newPage();
  await other.goto(new URL('/assets/layouts.json', game.page.url()).href);
  const playElsewhere = (change: object) =>
    other.evaluate(
      ([key, news]) => {
        const save = JSON.parse(localStorage.getItem(key) ?? '');
        localStorage.setItem(key, JSON.stringify({ ...save, ...news }));
      },
      [SAVE_STORAGE_KEY, change] as const,
    );
  await game.page.bringToFront();

  await game.tap('main-menu-start-button');
  await game.waitFor('the field', ({ run }) => run?.phase === 'playing');
  await playElsewhere({ currentLevelUnlocked: 5, totalCurrency: 700 });
  await game.page.goBack();
  await game.tap('quit-button');
  await game.tap('quit-button');
  await game.waitFor('the level of the other page', () => game.find('Level 5'));
  const [coins, energy] = await Promise.all(['coins', 'energy'].map((name) => game.find(name)));
  expect([coins?.text, energy?.text]).toEqual(['700', '4/5']);

  await playElsewhere({ currentLevelUnlocked: 6 });
  await game.waitFor('the next one', () => game.find('Level 6'));
  expect(game.errors).toEqual([]);
});

it('closes a dialog when the player goes back, and pauses a run that they have left', async () => {
  game = await PlayedGame.openAtLevel(2);
  await game.tap('settings-icon');
  await game.waitFor('the settings', async () => (await game.find('close-icon'))?.takesTaps === true);
  // The player goes back twice, faster than they can see what the first time has done.
  await game.page.evaluate(() => window.playedFrames.hold());
  for (let press = 0; press < 2; press++) {
    await game.page.goBack();
    await game.page.waitForFunction(() => history.state?.catchesBack, undefined, { polling: 10 });
  }
  await game.page.evaluate(() => window.playedFrames.release());
  await game.waitFor('the home screen', async () => (await game.find('close-icon')) === null);

  await game.tap('main-menu-start-button');
  await game.waitFor('the field', ({ run }) => run?.phase === 'playing');
  await game.page.evaluate(() => {
    Object.defineProperty(document, 'visibilityState', { value: 'hidden' });
    document.dispatchEvent(new Event('visibilitychange'));
  });
  await game.tap('continue-button');
  await game.waitFor('the run to go on', ({ run }) => run?.phase === 'playing');
  expect(game.errors).toEqual([]);
});
