import { afterEach, describe, expect, it, vi } from 'vitest';
import type { CompletedPurchase, GameAds, GameReports, GameStore } from '../../../src/game/services/GameServices.ts';
import { NO_SERVICES } from '../../../src/game/services/NoServices.ts';
import { BOOSTERS } from '../../../src/game/systems/Boosters.ts';
import { DEFAULT_INTERSTITIAL_POLICY } from '../../../src/game/systems/LevelFinishInterstitialCadence.ts';
import type { RunResult } from '../../../src/game/systems/RunResult.ts';
import type { SaveData } from '../../../src/game/systems/SaveData.ts';
import { NO_ADS_OFFER_COINS } from '../../../src/game/systems/shop/NoAdsOffer.ts';
import { findShopOffer } from '../../../src/game/systems/shop/ShopOffers.ts';
import { ownedBoosters } from '../../OwnedBoosters.ts';
import { PlainGame } from './PlainGame.ts';

afterEach(() => {
  vi.restoreAllMocks();
});

const SOURCE = { x: 0, y: 0 };
const settle = () => new Promise((resolve) => setTimeout(resolve));

function openStore(change: Partial<GameStore> = {}): GameStore {
  let count = 0;
  return {
    unavailableReason: null,
    loadPriceLabels: async () => {},
    getPriceLabel: () => null,
    purchase: vi.fn(async (productId) => ({ productId, transactionId: `T${++count}` })),
    findUnfinished: async () => [],
    confirm: vi.fn(async () => {}),
    ...change,
  };
}

describe('a purchase', () => {
  const buy = async (game: PlainGame, id: string) => {
    game.shop.counter.buy(findShopOffer(id), SOURCE);
    await settle();
  };

  it('costs what the store says', () => {
    const { counter } = new PlainGame({}, { store: openStore({ getPriceLabel: () => '4,99 €' }) }).shop;
    expect(counter.getPriceLabel(findShopOffer('small_bundle'))).toBe('4,99 €');
  });

  it('gives what was paid for, tells of it, and leaves the shop when it is sold out', async () => {
    const store = openStore();
    const reports: GameReports = { ...NO_SERVICES.reports, trackCoinDelta: vi.fn(), trackPurchase: vi.fn() };
    const game = new PlainGame({}, { store, reports });
    game.home.showBaseScreen();
    await buy(game, 'starter_pack');
    const { coins } = findShopOffer('starter_pack');
    expect(game.saveData.totalCurrency).toBe(coins);
    expect(game.saveData.inGameBoosters.compass).toBeGreaterThan(0);
    expect(store.confirm).toHaveBeenCalledOnce();
    const origin = { originType: 'purchase', origin: 'burrowlark.starter_pack' };
    expect(reports.trackCoinDelta).toHaveBeenCalledExactlyOnceWith(0, coins, origin);
    expect(reports.trackPurchase).toHaveBeenCalledOnce();
    expect(game.shop.counter.listOffers().bundleOffers.map(({ id }) => id)).not.toContain('starter_pack');
  });

  it('of one product that the store takes for another gives and shows the other', async () => {
    const purchase = async () => ({ productId: 'burrowlark.coin_pack_1000', transactionId: 'T1' });
    const game = new PlainGame({}, { store: openStore({ purchase }) });
    game.home.showBaseScreen();
    const fly = vi.spyOn(game.rewards, 'fly');
    await buy(game, 'small_bundle');
    expect(game.saveData).toMatchObject({ totalCurrency: 1000, inGameBoosters: { compass: 0 } });
    expect(fly.mock.calls.map(([{ icon }]) => icon)).toEqual(['coin_currency']);
  });

  it('lets the player go on at once, also with another one, and is counted when all of it has landed', async () => {
    const game = new PlainGame({}, { store: openStore() });
    game.home.showBaseScreen();
    const isFlying = vi.spyOn(game.rewards, 'isFlying', 'get').mockReturnValue(true);
    const fly = vi.spyOn(game.rewards, 'fly');
    await buy(game, 'coin_pack_1000');
    game.rewards.update(100);
    await buy(game, 'coin_pack_5000');
    game.rewards.update(100);
    expect([game.stage.blocksTaps, fly.mock.calls.length, game.saveData.totalCurrency]).toEqual([false, 2, 6000]);
    expect(game.stage.home?.setCurrency).not.toHaveBeenCalled();
    isFlying.mockReturnValue(false);
    game.rewards.update(100);
    expect(game.stage.home?.setCurrency).toHaveBeenLastCalledWith(6000);
  });

  it('of what is sold out is refused before the store is asked', async () => {
    const store = openStore();
    const game = new PlainGame({ purchasedLimitedShopOfferIds: ['starter_pack'], noAds: true }, { store });
    await buy(game, 'starter_pack');
    expect(await game.shop.handleNoAdsOfferPurchase(SOURCE)).toBe(true);
    expect(store.purchase).not.toHaveBeenCalled();
    expect(game.said).toEqual(Array(2).fill('You have bought this already'));
  });

  it.each<[string, Partial<GameStore>, string[]]>([
    ['without a store', { unavailableReason: 'No store here' }, ['No store here']],
    ['that the player broke off', { purchase: async () => null }, []],
    ['that failed', { purchase: () => Promise.reject(new Error('offline')) }, ['The purchase did not work']],
  ])('%s gives nothing, in words where he would wonder', async (_how, change, words) => {
    vi.spyOn(console, 'warn').mockImplementation(() => {});
    const game = new PlainGame({}, { store: openStore(change) });
    await buy(game, 'coin_pack_1000');
    expect(game.saveData.totalCurrency).toBe(0);
    expect(game.said).toEqual(words);
  });

  it('of what is sold only once takes the offer away while the reward still flies', async () => {
    const game = new PlainGame({}, { store: openStore() });
    game.home.showBaseScreen();
    await game.shop.handleNoAdsOfferPurchase(null);
    expect(game.rewards.isShowing).toBe(true);
    expect(game.stage.home?.refreshOffers).toHaveBeenLastCalledWith(true);
  });

  it('is given when the line breaks after the payment', async () => {
    vi.spyOn(console, 'warn').mockImplementation(() => {});
    const paid: CompletedPurchase[] = [];
    const purchase = async (productId: string): Promise<never> => {
      paid.push({ productId, transactionId: 'T1' });
      throw new Error('offline');
    };
    const game = new PlainGame({}, { store: openStore({ purchase, findUnfinished: async () => paid }) });
    await buy(game, 'coin_pack_1000');
    expect(game.saveData.totalCurrency).toBe(1000);
    expect(game.said).toEqual(['Your purchase has arrived!']);
  });

  it('that the device could not keep is not confirmed, so that the store tells of it again', async () => {
    const store = openStore();
    const game = new PlainGame({}, { store });
    const { saveData } = game;
    game.isSaveLasting = async () => false;
    await buy(game, 'coin_pack_1000');
    expect(game.saveData.totalCurrency).toBe(1000);
    game.isSaveLasting = async () => {
      game.saveData = saveData;
      return true;
    };
    await buy(game, 'coin_pack_1000');
    expect(store.confirm).not.toHaveBeenCalled();
  });

  it('is not begun twice, but a store that never answers may be asked again after a while', async () => {
    const answers: ((answer: null) => void)[] = [];
    const purchase = vi.fn(() => new Promise<CompletedPurchase | null>((answer) => answers.push(answer)));
    const game = new PlainGame({}, { store: openStore({ purchase }) });
    await buy(game, 'coin_pack_1000');
    await buy(game, 'coin_pack_5000');
    expect(purchase).toHaveBeenCalledOnce();
    expect(game.said).toEqual(['The store is still busy']);
    vi.spyOn(performance, 'now').mockReturnValue(performance.now() + 61_000);
    await buy(game, 'coin_pack_5000');
    expect(purchase).toHaveBeenCalledTimes(2);
    answers[0]?.(null);
    await buy(game, 'coin_pack_5000');
    expect(purchase).toHaveBeenCalledTimes(2);
  });

  it('of an earlier visit is given when the store tells of it, whatever stands beside it', async () => {
    vi.spyOn(console, 'warn').mockImplementation(() => {});
    vi.stubGlobal('document', { addEventListener: () => {}, visibilityState: 'visible' });
    vi.stubGlobal('window', { addEventListener: () => {} });
    const ids = ['burrowlark.unknown', 'burrowlark.coin_pack_1000', 'burrowlark.coin_pack_1000', 'burrowlark.no_ads'];
    const found = ids.map((productId, index) => ({ productId, transactionId: index === 2 ? 'T1' : `T${index}` }));
    const store = openStore({ findUnfinished: async () => found });
    const game = new PlainGame({}, { store });
    game.purchases.start();
    await settle();
    expect(game.saveData).toMatchObject({ totalCurrency: 1000 + NO_ADS_OFFER_COINS, noAds: true });
    expect(store.confirm).toHaveBeenCalledTimes(3);
    vi.unstubAllGlobals();
  });
});

describe('boosters for coins', () => {
  it('hold the run while they are bought, and lead who lacks coins to the shop', () => {
    const { price, packSize } = BOOSTERS.compass.shop;
    const game = new PlainGame({ totalCurrency: price - 1, hasClaimedTutorialCompasses: true });
    game.run.showRunScreen('level-9');
    const { run } = game.stage;
    run?.options.boosterController?.requestBuy('compass');
    expect(run?.setPaused).toHaveBeenLastCalledWith(true);
    for (const sale of game.dialogs) game.dialog?.onInsufficientCurrency?.(sale);
    expect(game.openedShop).toBe('limited');
    game.saveData = { ...game.saveData, totalCurrency: price };
    game.dialog?.onBuy('compass', SOURCE);
    expect(game.saveData).toMatchObject({ totalCurrency: 0, inGameBoosters: { compass: packSize } });
    expect(run?.setPaused).toHaveBeenLastCalledWith(false);
    expect(game.dialog).toBeNull();
  });

  it('are counted from the start, and what was spent is gone, also while rewards are on their way', () => {
    const game = new PlainGame(ownedBoosters({ backpack: 2 }));
    const { backpack } = game.boosters.stocks;
    game.home.showBaseScreen();
    game.rewards.show({ icon: 'coin_currency', count: 1, target: 'currency' });
    expect([game.rewards.isShowing, backpack.count, backpack.shownCount]).toEqual([true, 2, 2]);
    game.saveData = { ...game.saveData, ...ownedBoosters({ backpack: 0 }) };
    expect([backpack.count, backpack.shownCount]).toEqual([0, 0]);
    game.saveData = { ...game.saveData, ...ownedBoosters({ backpack: 3 }) };
    expect([backpack.count, backpack.shownCount]).toEqual([3, 0]);
  });

  it('that are infinite for a while fly to the player too', () => {
    const game = new PlainGame({ totalCurrency: 100_000 });
    game.home.showBaseScreen();
    game.boosters.openInfiniteBoosterBuyDialog('infinite_backpack_15m');
    game.dialog?.onAction('backpack', SOURCE);
    expect(game.saveData.totalCurrency).toBeLessThan(100_000);
    expect(game.infiniteBoosters.isKindActive('backpack')).toBe(true);
    expect(game.rewards.isShowing).toBe(true);
  });

  it('come along into a run once each, unless they are infinite', () => {
    const game = new PlainGame({
      currentLevelUnlocked: 9,
      energy: 0,
      hasClaimedTutorialBackpacks: true,
      hasClaimedTutorialTimeBoosters: true,
      ...ownedBoosters({ backpack: 2, time: 1 }),
    });
    game.infiniteBoosters.claim('infinite_time_1h');
    const { backpack, time } = game.boosters.stocks;
    expect([backpack.infiniteMs, time.infiniteMs > 0]).toEqual([0, true]);
    game.preLevel.showPreLevelBoosterDialog({ levelId: 'level-9', levelNumber: 9 });
    const choice = { backpackActive: true, timeActive: true };
    game.dialog?.onPlay(choice);
    expect([game.stage.run, game.saveData.outerBoosters.backpack]).toEqual([null, 2]);
    game.infiniteBoosters.claim('infinite_energy_15m');
    game.dialog?.onPlay(choice);
    expect(game.stage.run?.options).toMatchObject({ level: { id: 'level-9' }, outerBoosters: choice });
    expect(game.saveData.outerBoosters).toMatchObject({ backpack: 1, time: 1 });
  });
});

describe('an ad after a level', () => {
  const ESCAPE: Partial<RunResult> = {
    levelId: 'level-3',
    escaped: true,
    goalMet: true,
    carriedValue: 0,
    storedValue: 0,
    awakeningRewardValue: 0,
  };
  const finishLevel = async (game: PlainGame) => {
    game.play(ESCAPE);
    game.buttons.onContinue();
    game.buttons.onContinue();
    await settle();
  };
  const createAds = (change: Partial<GameAds> = {}): GameAds => ({
    ...NO_SERVICES.ads,
    isInterstitialReady: async () => true,
    showInterstitial: vi.fn(async () => ({ shown: true })),
    ...change,
  });

  const KEEPS_ADS: Partial<SaveData> = {
    currentLevelUnlocked: 9,
    levelFinishInterstitialOptOut: { promptCompleted: true, choice: 'play-with-ads' },
  };

  it('comes before the third home screen, and holds nobody when it does not end', async () => {
    const ads = createAds({ showInterstitial: vi.fn(() => new Promise<never>(() => {})) });
    const game = new PlainGame(KEEPS_ADS, { ads });
    for (const _level of [1, 2]) {
      await finishLevel(game);
      expect(game.stage.home).not.toBeNull();
    }
    await finishLevel(game);
    expect(ads.showInterstitial).toHaveBeenCalledExactlyOnceWith('level_complete');
    expect(game.stage.home).toBeNull();
    for (let ms = 0; ms < 4100; ms += 100) game.interstitials.update(100);
    await settle();
    expect(game.stage.home).not.toBeNull();
  });

  it('comes seldom, is loaded in time, and holds nobody when it fails', async () => {
    vi.spyOn(console, 'warn').mockImplementation(() => {});
    const ads = createAds({ loadInterstitial: vi.fn(async () => true) });
    const game = new PlainGame(KEEPS_ADS, { ads });
    for (const _level of [1, 2, 3, 4, 5, 6]) await finishLevel(game);
    expect(ads.showInterstitial).toHaveBeenCalledOnce();
    expect(ads.loadInterstitial, 'for the next time').toHaveBeenCalledOnce();
    vi.spyOn(Date, 'now').mockReturnValue(Date.now() + DEFAULT_INTERSTITIAL_POLICY.cooldownMs);
    vi.mocked(ads.showInterstitial).mockRejectedValue(new Error('No ad.'));
    await finishLevel(game);
    expect(ads.showInterstitial).toHaveBeenCalledTimes(2);
    expect(game.stage.home).not.toBeNull();
  });

  it('is gone when the player has bought it off, and so is that offer', async () => {
    const ads = createAds();
    const game = new PlainGame(KEEPS_ADS, { ads });
    game.home.showBaseScreen();
    expect(game.buttons.noAdsOfferUnlocked).toBe(true);
    game.saveData = { ...game.saveData, noAds: true };
    for (const _level of [1, 2, 3]) await finishLevel(game);
    expect(ads.showInterstitial).not.toHaveBeenCalled();
    expect(game.buttons.noAdsOfferUnlocked).toBe(false);
  });

  it('is preceded by a question, which comes again until it is answered', async () => {
    const ads = createAds();
    const game = new PlainGame({ currentLevelUnlocked: 3 }, { ads });
    for (const _level of [1, 2, 3]) await finishLevel(game);
    expect(game.dialog).toHaveProperty('onCheckOffer');
    // Another screen closes the question without an answer.
    game.home.showBaseScreen();
    await settle();
    expect(game.saveData.levelFinishInterstitialOptOut.promptCompleted).toBe(false);
    await finishLevel(game);
    game.dialog?.onCheckOffer();
    await settle();
    game.dialog?.onClose();
    await settle();
    expect(game.saveData.levelFinishInterstitialOptOut).toEqual({ promptCompleted: true, choice: 'offer-dismissed' });
    expect(ads.showInterstitial).not.toHaveBeenCalled();
    expect(game.stage.home).not.toBeNull();
  });

  it('can be bought off at its place, for coins that fly in before the counter shows them', async () => {
    const game = new PlainGame({ currentLevelUnlocked: 3 }, { ads: createAds(), store: openStore() });
    for (const _level of [1, 2, 3]) await finishLevel(game);
    game.dialog?.onCheckOffer();
    await settle();
    const fly = vi.spyOn(game.rewards, 'fly');
    await game.dialog?.onPurchase();
    await vi.waitUntil(() => game.stage.home !== null);
    for (let frame = 0; frame < 5; frame++) game.rewards.update(100);
    expect(game.buttons.totalCurrency).toBe(0);
    const counted = vi.mocked(game.stage.home?.setCurrency)?.mock;
    expect(counted?.lastCall).toEqual([NO_ADS_OFFER_COINS]);
    expect(counted?.invocationCallOrder[0]).toBeGreaterThan(fly.mock.invocationCallOrder.at(-1) ?? 0);
  });

  it('can be bought off in one dialog at a time, which takes the price as soon as the store tells it', async () => {
    let price: string | null = null;
    const loadPriceLabels = async () => {
      price = '4,99 €';
    };
    const game = new PlainGame({}, { store: openStore({ loadPriceLabels, getPriceLabel: () => price }) });
    const { noAds } = game;
    game.home.showBaseScreen();
    game.buttons.onOpenNoAds();
    game.buttons.onOpenNoAds();
    expect(game.dialogs).toHaveLength(1);
    await settle();
    expect(Reflect.get(game.dialogs[0] ?? {}, 'setPriceLabel')).toHaveBeenLastCalledWith('4,99 €');
    const answer = noAds.openAdsOptOutFlow();
    game.dialog?.onCheckOffer();
    await settle();
    expect(game.dialogs.filter(({ destroyed }) => !destroyed)).toHaveLength(1);
    await game.dialog?.onPurchase();
    expect([await answer, noAds.isIdle, game.saveData.noAds]).toEqual(['no-ads-purchased', true, true]);
  });

  it('pays for a heart when it is watched to its end, or was bought off', async () => {
    const showRewarded = vi.fn(async () => ({ rewarded: false }));
    const game = new PlainGame({ energy: 1 }, { ads: createAds({ showRewarded }) });
    expect(await game.buttons.onAdReward({ sourceGlobal: SOURCE })).toBe(false);
    showRewarded.mockResolvedValue({ rewarded: true });
    expect(await game.buttons.onAdReward({ sourceGlobal: SOURCE })).toBe(true);
    expect(game.saveData).toMatchObject({ energy: 2, adsWatchedCount: 1 });
    game.saveData = { ...game.saveData, noAds: true };
    expect(await game.buttons.isAdRewardAvailable()).toBe(true);
    expect(await game.buttons.onAdReward({ sourceGlobal: SOURCE })).toBe(true);
    expect([game.saveData.energy, showRewarded.mock.calls.length]).toEqual([3, 2]);
  });
});
