import { afterEach, expect, it, vi } from 'vitest';
import { BOOSTERS } from '../../src/game/systems/Boosters.ts';
import { findShopOffer } from '../../src/game/systems/shop/ShopOffers.ts';
import { PlayedGame } from './PlayedGame.ts';

let game: PlayedGame;
afterEach(async () => {
  vi.unstubAllEnvs();
  await game?.close();
});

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
    hasCompletedLevel7BackpackTutorial: true,
    totalCurrency: 999,
    inGameBoosters: { compass: packSize },
    outerBoosters: { backpack: 2 },
  });
  expect(game.errors).toEqual([]);
});

/** Puts a player into the phone app. Its store takes their money, but the app ends before the page gets an answer. */
function putIntoPhone(): void {
  type Ids = { productId: string; productIds: string[] };
  localStorage['burrowlark-save-v1'] ??= '{"hasCompletedFTUE":true}';
  const store: Record<string, (ids: Ids) => unknown> = {
    getProducts: ({ productIds }) => ({
      products: productIds.map((productId) => ({ productId, priceLabel: `¥ ${productId}` })),
    }),
    purchase({ productId }) {
      localStorage.paid = JSON.stringify([{ productId, transactionId: '1' }]);
      return new Promise(() => {});
    },
    getUnfinishedPurchases: () => ({ purchases: JSON.parse(localStorage.paid ?? '[]') }),
    finishPurchase: () => localStorage.removeItem('paid'),
  };
  const methods = Object.keys(store).map((name) => ({ name, rtype: 'promise' }));
  const Capacitor = {
    getPlatform: () => 'android',
    isPluginAvailable: (name: string) => name === 'VantorelStore',
    PluginHeaders: [{ name: 'VantorelStore', methods }],
    nativePromise: async (_plugin: string, method: string, ids: Ids) => store[method]?.(ids),
  };
  Object.assign(window, { androidBridge: {}, Capacitor });
}

it("sells at the prices of the phone's store, and gives what was paid there before the app ended", async () => {
  const { productId, coins } = findShopOffer('starter_pack');
  // The phone app does not start without these addresses.
  for (const name of ['APP_API', 'EVENT_BUS', 'TRUSTED_TIME'])
    vi.stubEnv(`GLENVARROW_${name}_URL`, 'http://127.0.0.1:9');
  game = await PlayedGame.open('/', putIntoPhone);
  await game.tapWords('Shop');
  await game.tapWords(`¥ ${productId}`);
  await game.page.waitForFunction(() => localStorage.paid);
  await game.reload();
  await game.waitFor('the coins', async () => (await game.find('coins'))?.text === String(coins));
  await game.page.waitForFunction(() => !localStorage.paid);
  expect(game.errors).toEqual([]);
});
