import { afterEach, expect, it } from 'vitest';
import type { SaveData } from '../../src/game/systems/SaveData.ts';
import { findShopOffer } from '../../src/game/systems/shop/ShopOffers.ts';
import { PlayedGame } from './PlayedGame.ts';

let game: PlayedGame;
afterEach(() => game?.close());

const readSave = (): Promise<SaveData> => game.page.evaluate(() => JSON.parse(localStorage['burrowlark-save-v1']));

it('costs the player nothing when the app ends in a run, though local storage was not on the disk yet', async () => {
  const lessons = { hasClaimedTutorialBackpacks: true, hasCompletedLevel7BackpackTutorial: true };
  game = await PlayedGame.openAtLevel(7, lessons);
  const { page } = game;
  await game.waitFor('the home screen', () => game.find('main-menu-start-button'));
  const disk = await page.evaluate(() => ({ ...localStorage }));

  await game.tapWords('Shop');
  const { coins, priceLabel } = findShopOffer('starter_pack');
  await game.tapWords(priceLabel);
  await game.waitFor('the store to hear of it', () =>
    page.evaluate(() => localStorage['burrowlark:stand-in-purchases'] === '[]'),
  );
  const { totalCurrency, inGameBoosters, outerBoosters } = await readSave();
  expect(totalCurrency).toBe(coins);
  await game.waitFor('all of it to land', async () => !(await game.find('home-reward-blocker')));
  await game.tapWords('Home');
  await game.tap('main-menu-start-button');
  await game.tap('backpack-slot');
  await game.tap('green-button');
  await game.waitFor('the field', ({ run }) => run?.phase === 'playing');
  await game.tap('booster-button-compass');
  await game.waitFor('the compass', async () => (await readSave()).inGameBoosters.compass < inGameBoosters.compass);
  expect((await readSave()).outerBoosters.backpack).toBe(outerBoosters.backpack - 1);

  // Another purchase was paid for, but the app ended before the player got anything.
  const unfinished = [{ productId: 'burrowlark.coin_pack_1000', transactionId: 'unfinished' }];
  disk['burrowlark:stand-in-purchases'] = JSON.stringify(unfinished);
  const { origin } = new URL(page.url());
  await page.goto(`${origin}/assets/layouts.json`);
  await page.evaluate((texts) => {
    localStorage.clear();
    sessionStorage.clear();
    Object.assign(localStorage, texts);
  }, disk);
  await page.goto(origin);
  await game.waitFor('the home screen', () => game.find('main-menu-start-button'));
  await game.waitFor('all that the run had cost', async () => (await readSave()).openRuns.length === 0);
  await game.waitFor('what was paid for', async () => (await readSave()).totalCurrency > totalCurrency);
  expect(await readSave()).toMatchObject({ totalCurrency: totalCurrency + 1000, inGameBoosters, outerBoosters });
  expect(game.errors).toEqual([]);
});

it('opens the home screen of a player whose lost save comes back from its copy late', async () => {
  game = await PlayedGame.openAtLevel(20);
  const { page } = game;
  await game.waitFor('the home screen', () => game.find('main-menu-start-button'));
  const { origin } = new URL(page.url());
  await page.goto(`${origin}/assets/layouts.json`);
  await page.evaluate(() => {
    localStorage.clear();
    sessionStorage.clear();
    localStorage['burrowlark-save-v1'] = '';
  });
  // The game stops waiting at once, so that reading the copy always takes too long.
  await page.addInitScript((patienceMs) => {
    const { setTimeout } = window;
    const hurry = (work: TimerHandler, ms?: number, ...values: unknown[]) =>
      setTimeout(work, ms === patienceMs ? 0 : ms, ...values);
    Object.assign(window, { setTimeout: hurry });
  }, 2000);
  await page.goto(origin);
  await game.waitFor('the home screen', () => game.find('main-menu-start-button'));
  expect((await readSave()).currentLevelUnlocked).toBe(20);
});
