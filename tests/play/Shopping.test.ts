import { afterEach, expect, it } from 'vitest';
import { BOOSTERS } from '../../src/game/systems/Boosters.ts';
import { findShopOffer } from '../../src/game/systems/shop/ShopOffers.ts';
import { PlayedGame } from './PlayedGame.ts';

let game: PlayedGame;
afterEach(() => game?.close());

it('leads through the dialog before a level into a run, where a booster is bought with coins from the shop', async () => {
  const { price, packSize } = BOOSTERS.compass.shop;
  game = await PlayedGame.openAtLevel(7, { totalCurrency: price - 1 });
  await game.tap('main-menu-start-button');
  await game.waitFor('the first gift', async () => (await game.find('count'))?.text === '1');
  await game.tap('backpack-slot');
  await game.tap('green-button');
  await game.waitFor('level 7', ({ run }) => run?.levelId === 'level-7' && run.phase === 'playing');

  await game.tap('booster-button-compass');
  await game.waitFor('the run to wait', ({ run }) => run?.phase === 'held');
  await game.tap('green-button');
  await game.tapWords(findShopOffer('coin_pack_1000').priceLabel);
  await game.waitFor('the coins', () => game.find(String(price + 999)));
  await game.tap('close-button');
  await game.tap('green-button');
  await game.waitFor('the run to go on', ({ run }) => run?.phase === 'playing');
  const save = await game.page.evaluate(() => JSON.parse(localStorage.getItem('burrowlark-save-v1') ?? ''));
  expect(save).toMatchObject({
    totalCurrency: 999,
    inGameBoosters: { compass: packSize },
    outerBoosters: { backpack: 2 },
  });
  expect(game.errors).toEqual([]);
});
