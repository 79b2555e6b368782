import { readFileSync } from 'node:fs';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { tableOf } from '../../../src/game/core/Tables.ts';
import { BOOSTERS } from '../../../src/game/systems/Boosters.ts';
import {
  applyEnergyRegen,
  claimAdEnergy,
  createInitialEnergyState,
  setEnergyState,
  spendRunEnergy,
  toEnergyView,
} from '../../../src/game/systems/Energy.ts';
import { InfiniteBoosterService } from '../../../src/game/systems/InfiniteBoosterService.ts';
import {
  addInfiniteBoosterWindow,
  formatDurationLabel,
  formatRemainingTime,
  parseInfiniteBoosterType,
} from '../../../src/game/systems/InfiniteBoosters.ts';
import { getCurrentLevelSelection } from '../../../src/game/systems/LevelSelection.ts';
import type { ChoosableBoosterId } from '../../../src/game/systems/OuterBoosterChoice.ts';
import { featureUnlockLevelLabel, featureUnlockMessage } from '../../../src/game/systems/PreLevelFeatureUnlocks.ts';
import type { PreLevelLesson } from '../../../src/game/systems/PreLevelIntroductions.ts';
import {
  completePreLevelLesson,
  findPreLevelGifts,
  findPreLevelLessons,
  givePreLevelGift,
} from '../../../src/game/systems/PreLevelIntroductions.ts';
import {
  BOOSTER_HUD_ORDER,
  BOOSTER_UNLOCK_LEVELS,
  isBoosterButtonVisible,
} from '../../../src/game/systems/RunBoosters.ts';
import { applyRunToSave, computeRunCoinReward } from '../../../src/game/systems/RunEconomy.ts';
import type { SaveData } from '../../../src/game/systems/SaveData.ts';
import { createDefaultSaveData } from '../../../src/game/systems/SaveData.ts';
import { readSaveText } from '../../../src/game/systems/SaveStore.ts';
import {
  NO_ADS_OFFER_BOOSTER_COUNT,
  NO_ADS_OFFER_COINS,
  NO_ADS_OFFER_IN_GAME_BOOSTERS,
  NO_ADS_OFFER_INFINITE_DURATION,
  NO_ADS_OFFER_INFINITE_KINDS,
  NO_ADS_PRODUCT_ID,
} from '../../../src/game/systems/shop/NoAdsOffer.ts';
import { grantNoAdsOfferReward, grantShopOfferPurchase, isSoldOut } from '../../../src/game/systems/shop/ShopGrants.ts';
import type { BundleOffer } from '../../../src/game/systems/shop/ShopOffers.ts';
import {
  findShopOfferByProductId,
  listAvailableBundles,
  listFeaturedBundles,
  SHOP_OFFERS,
} from '../../../src/game/systems/shop/ShopOffers.ts';
import { getRunModifiers, purchaseUpgrade, UPGRADES } from '../../../src/game/systems/Upgrades.ts';
import { parseWinStreak, winStreakAfterRun } from '../../../src/game/systems/WinStreak.ts';
import { ownedBoosters } from '../../OwnedBoosters.ts';

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const NOW = new Date(2026, 5, 20, 12).getTime();
const fresh = createDefaultSaveData(NOW);

describe('energy', () => {
  const energyAt = (energy: number, minutesAgo = 0) => ({
    ...createInitialEnergyState(NOW),
    energy,
    lastRegenTimestamp: NOW - minutesAgo * MINUTE,
  });

  test.each([
    ['two intervals, the begun third carries over', 2, 45, 4, 5],
    ['up to the cap, where the clock stands still', 4, 50, 5, 0],
    ['nothing at the cap', 5, 50, 5, 0],
    ['nothing above it', 12, 50, 12, 0],
    ['nothing, but from now on, after the clock was set back', 2, -24 * 60, 2, 0],
  ])('regenerates %s', (_what, energy, minutesAgo, expected, expectedMinutesAgo) => {
    expect(applyEnergyRegen(energyAt(energy, minutesAgo), NOW)).toEqual(energyAt(expected, expectedMinutesAgo));
  });

  test.each([
    [5, 7, 4, 0],
    [3, 7, 2, 7],
    [7, 7, 6, 0],
    [0, 7, 0, 7],
  ])('a lost run at %i energy', (energy, minutesAgo, expected, expectedMinutesAgo) => {
    expect(spendRunEnergy(energyAt(energy, minutesAgo), NOW)).toEqual(energyAt(expected, expectedMinutesAgo));
  });

  test('ads give one energy each, three a day, and the limit is told before the cap', () => {
    let state = energyAt(0, 7);
    const clocks: number[] = [];
    for (let ad = 0; ad < 3; ad++) {
      const claim = claimAdEnergy(state, NOW);
      expect(claim.ok).toBe(true);
      state = claim.state;
      clocks.push((NOW - state.lastRegenTimestamp) / MINUTE);
    }
    // Ads do not delay the next energy that regenerates.
    expect([state.energy, clocks]).toEqual([3, [7, 7, 7]]);
    expect(claimAdEnergy({ ...state, energy: 5 }, NOW)).toMatchObject({ ok: false, reason: 'ads-exhausted' });
    const tomorrow = NOW + 24 * HOUR;
    expect(toEnergyView(state, tomorrow).adsRemainingToday).toBe(3);
    expect(claimAdEnergy({ ...state, energy: 5 }, tomorrow)).toMatchObject({ ok: false, reason: 'cap-reached' });
  });

  test('a save without an energy change stays the same record', () => {
    expect(setEnergyState(fresh, { ...fresh })).toBe(fresh);
    expect(setEnergyState(fresh, { ...fresh, energy: 4 })).toEqual({ ...fresh, energy: 4 });
  });
});

describe('infinite boosters', () => {
  const openService = (clock: { now: number; save: SaveData }) =>
    new InfiniteBoosterService({
      now: () => clock.now,
      getSaveData: () => clock.save,
      setSaveData: (save) => {
        clock.save = save;
      },
    });

  test('types name a kind and a length above zero', () => {
    expect(parseInfiniteBoosterType('infinite_energy_1h30m')).toEqual({
      kind: 'energy',
      durationMs: 90 * MINUTE,
      durationLabel: '1h30m',
    });
    const noTypes = ['infinite_energy_', 'infinite_energy_0h0m', 'infinite_gold_1h', 'infinite_time_1m1h', 'time_1h'];
    const endless = `infinite_time_${'9'.repeat(400)}h`;
    expect([...noTypes, endless].map(parseInfiniteBoosterType)).toEqual(Array(6).fill(null));
  });

  test('texts for lengths and what is left of them', () => {
    expect(['1h30m', '15m', '2h0m', '0h', 'soon'].map(formatDurationLabel)).toEqual([
      '1h 30m',
      '15m',
      '2h',
      '0h',
      'soon',
    ]);
    expect([59_001, HOUR, -5].map(formatRemainingTime)).toEqual(['01:00', '1:00:00', '00:00']);
  });

  test('a window of the same kind is lengthened, an ended one starts again, other kinds open beside it', () => {
    const clock = { now: NOW, save: fresh };
    const service = openService(clock);
    service.claim('infinite_backpack_15m');
    clock.now += 5 * MINUTE;
    service.claim('infinite_backpack_1h');
    service.claim('infinite_time_1h');
    service.claim('infinite_wings_1h');
    expect(clock.save.infiniteBoosters.activeWindows).toMatchObject([
      { type: 'infinite_backpack_15m', endsAtTimestamp: NOW + 75 * MINUTE },
      { type: 'infinite_time_1h', endsAtTimestamp: NOW + 65 * MINUTE },
    ]);
    const end = NOW + 75 * MINUTE;
    expect([service.isKindActive('backpack', end - 1), service.isKindActive('backpack', end)]).toEqual([true, false]);
    clock.now = NOW + 2 * HOUR;
    expect(
      addInfiniteBoosterWindow(clock.save, 'infinite_time_1h', clock.now)?.infiniteBoosters.activeWindows[1],
    ).toMatchObject({
      type: 'infinite_time_1h',
      endsAtTimestamp: clock.now + HOUR,
    });
    expect(service.getRemainingMsForKind('backpack')).toBe(0);
  });

  describe('whose clock is set', () => {
    const MONTH = 30 * 24 * HOUR;
    const play = (service: InfiniteBoosterService, clock: { now: number }, minutes: number) => {
      for (let second = 0; second < minutes * 60; second++) {
        clock.now += 1000;
        service.watch();
      }
    };

    test.each<[what: string, aheadMs: number, isOpen: boolean, minutesLeft: number]>([
      ['right again while the game is open', MONTH, true, 50],
      ['right again while it is closed', MONTH, false, 50],
      ['back, to have the time twice', HOUR, true, 50],
    ])('lasts no longer after it was opened by a clock that is %s', (_what, aheadMs, isOpen, minutesLeft) => {
      const clock = { now: NOW + aheadMs, save: fresh };
      let service = openService(clock);
      service.claim('infinite_energy_1h');
      play(service, clock, 10);
      clock.now -= aheadMs;
      if (!isOpen) service = openService(clock);
      expect(service.getRemainingMsForKind('energy')).toBe(minutesLeft * MINUTE);
      play(service, clock, minutesLeft - 1);
      expect(service.isKindActive('energy')).toBe(true);
      play(service, clock, 2);
      expect(service.isKindActive('energy')).toBe(false);
    });

    test.each([
      ['ahead', MONTH],
      ['behind', -MONTH],
    ])('goes on after the clock was %s for a while', (_what, offMs) => {
      const clock = { now: NOW, save: fresh };
      const service = openService(clock);
      service.claim('infinite_energy_1h');
      clock.now += offMs;
      play(service, clock, 5);
      clock.now -= offMs;
      play(service, clock, 5);
      expect(service.getRemainingMsForKind('energy')).toBe(50 * MINUTE);
    });

    test('goes on after the clock was ahead, also if another one was opened and the game restarted meanwhile', () => {
      const clock = { now: NOW, save: fresh };
      const service = openService(clock);
      service.claim('infinite_energy_24h');
      play(service, clock, 60);
      clock.now += MONTH;
      service.claim('infinite_energy_15m');
      play(service, clock, 5);
      expect(service.getRemainingMsForKind('energy')).toBe(10 * MINUTE);
      clock.save = readSaveText(JSON.stringify(clock.save), clock.now);
      clock.now -= MONTH;
      expect(service.getRemainingMsForKind('energy')).toBe(23 * HOUR + 5 * MINUTE);
      play(service, clock, 5);
      service.claim('infinite_energy_1h');
      expect(service.getRemainingMsForKind('energy')).toBe(24 * HOUR);
    });

    test('goes on after the clock was behind, though an older one looked open again meanwhile', () => {
      const clock = { now: NOW, save: fresh };
      const service = openService(clock);
      service.claim('infinite_energy_15m');
      clock.now += HOUR;
      service.claim('infinite_energy_15m');
      clock.now -= MONTH;
      play(service, clock, 5);
      clock.now += MONTH;
      expect(service.getRemainingMsForKind('energy')).toBe(10 * MINUTE);
    });

    test('writes into the save now and then, and only while a window is open', () => {
      const clock = { now: NOW, save: fresh };
      const service = openService(clock);
      service.claim('infinite_energy_15m');
      const saves = new Set<SaveData>();
      for (let minute = 0; minute < 60; minute++) {
        play(service, clock, 1);
        saves.add(clock.save);
      }
      expect(saves.size).toBe(15);
    });
  });
});

test.each<[id: string, owned: string[], spareCoins: number, isSold: boolean]>([
  ['betterBoots1', [], 0, true],
  ['betterBoots1', [], -1, false],
  ['betterBoots1', ['betterBoots1'], 50, false],
  ['backpackExpansion2', [], 50, false],
  ['backpackExpansion2', ['backpackExpansion1'], 50, true],
  ['jetPack', [], 50, false],
])(
  'the upgrade %s for who owns %j and has its price and %d more coins is sold: %j',
  (id, purchasedUpgrades, spareCoins, isSold) => {
    const totalCurrency = (UPGRADES.find((upgrade) => upgrade.id === id)?.cost ?? 0) + spareCoins;
    const bought = purchaseUpgrade({ ...fresh, purchasedUpgrades, totalCurrency }, id);
    expect(bought?.totalCurrency).toBe(isSold ? spareCoins : undefined);
    expect(bought?.purchasedUpgrades ?? [...purchasedUpgrades, id]).toEqual([...purchasedUpgrades, id]);
  },
);

describe('shop', () => {
  const purchase = (transactionId: string) => ({ transactionId, now: NOW });
  const starter: BundleOffer = {
    kind: 'bundle',
    id: 'starter_pack',
    productId: 'burrowlark.starter_pack',
    name: 'Starter Pack',
    coins: 5000,
    boosterQuantity: 1,
    priceLabel: '$4.99',
  };

  test('a bundle is granted once a transaction, also a limited one that was sold twice', () => {
    const { saveData, granted } = grantShopOfferPurchase(fresh, starter, purchase(' T1 '));
    expect(granted).toBe(true);
    expect(saveData).toEqual({
      ...fresh,
      totalCurrency: 5000,
      ...ownedBoosters({ compass: 1, scarecrow: 1, freeze: 1, speed: 1, backpack: 1, time: 1 }),
      validatedPurchaseTransactions: ['T1'],
      purchasedLimitedShopOfferIds: ['starter_pack'],
    });
    expect(grantShopOfferPurchase(saveData, starter, purchase('T1'))).toEqual({
      saveData,
      granted: false,
      alreadyGranted: true,
    });
    expect([isSoldOut(fresh, starter.productId), isSoldOut(saveData, starter.productId)]).toEqual([false, true]);
    expect(grantShopOfferPurchase(saveData, starter, purchase('T2')).saveData).toMatchObject({
      totalCurrency: 10_000,
      purchasedLimitedShopOfferIds: ['starter_pack'],
    });
    expect(() => grantShopOfferPurchase(fresh, starter, purchase('  '))).toThrow('requires a transaction id');
    const isOffered = (save: SaveData) =>
      [...listFeaturedBundles(save), ...listAvailableBundles(save)].some(({ id }) => id === starter.id);
    expect([isOffered(fresh), isOffered(saveData)]).toEqual([true, false]);
  });

  test('every offer gives as much as it says, and some bring infinite energy', () => {
    for (const offer of SHOP_OFFERS) {
      const { saveData } = grantShopOfferPurchase(fresh, offer, purchase('T'));
      const quantity = offer.kind === 'bundle' ? offer.boosterQuantity : 0;
      const given = [saveData.totalCurrency, saveData.inGameBoosters.speed, saveData.outerBoosters.time];
      expect(given).toEqual([offer.coins, quantity, quantity]);
    }
    const { saveData } = grantShopOfferPurchase(fresh, { ...starter, energyDurationLabel: '24h' }, purchase('T'));
    expect(saveData.infiniteBoosters.activeWindows).toMatchObject([
      { type: 'infinite_energy_24h', endsAtTimestamp: NOW + 24 * HOUR },
    ]);
    expect(findShopOfferByProductId(' burrowlark.coin_pack_1000 ')?.coins).toBe(1000);
    expect(findShopOfferByProductId('burrowlark.no_ads')).toBeNull();
  });

  test('the no-ads offer gives what comes with it as often as it was paid for', () => {
    const { saveData } = grantNoAdsOfferReward(fresh, purchase('T1'));
    expect(saveData).toMatchObject({
      noAds: true,
      totalCurrency: NO_ADS_OFFER_COINS,
      ...ownedBoosters(tableOf(NO_ADS_OFFER_IN_GAME_BOOSTERS, () => NO_ADS_OFFER_BOOSTER_COUNT)),
      levelFinishInterstitialOptOut: { promptCompleted: true, choice: 'no-ads-purchased' },
    });
    const infiniteTypes = saveData.infiniteBoosters.activeWindows.map(({ type }) => type);
    expect(infiniteTypes).toEqual(
      NO_ADS_OFFER_INFINITE_KINDS.map((kind) => `infinite_${kind}_${NO_ADS_OFFER_INFINITE_DURATION}`),
    );
    expect([isSoldOut(fresh, NO_ADS_PRODUCT_ID), isSoldOut(saveData, NO_ADS_PRODUCT_ID)]).toEqual([false, true]);
    expect(grantNoAdsOfferReward(saveData, purchase('T1')).granted).toBe(false);
    expect(grantNoAdsOfferReward(saveData, purchase('T2')).saveData.totalCurrency).toBe(2 * NO_ADS_OFFER_COINS);
  });
});

describe('served prices', () => {
  const answer =
    (body: unknown, status = 200) =>
    async () =>
      new Response(JSON.stringify(body), { status });

  beforeEach(() => {
    vi.resetModules();
    vi.spyOn(console, 'warn').mockImplementation(() => {});
  });
  afterEach(() => vi.restoreAllMocks());

  test('a booster that cannot be sold as served keeps its built-in price', async () => {
    const shop = await import('../../../src/game/systems/BoosterShop.ts');
    await expect(shop.loadBoosterShopConfig(answer({}, 404))).rejects.toThrow('Failed to load booster-shop.json: 404');
    const entry = { displayName: 'A', description: 'B', price: 10, packSize: 2 };
    await shop.loadBoosterShopConfig(
      answer({ compass: entry, freeze: { ...entry, price: -10 }, speed: { ...entry, packSize: '3' }, time: null }),
    );
    const { freeze, speed, time, rope } = shop.DEFAULT_BOOSTER_SHOP_ENTRIES;
    const totalCurrency = Math.min(...[freeze, speed, time, rope].map(({ price }) => price)) - 1;
    const save: SaveData = { ...fresh, totalCurrency };
    expect(shop.purchaseBooster(save, 'compass')).toMatchObject({
      totalCurrency: totalCurrency - 10,
      inGameBoosters: { compass: 2 },
    });
    for (const id of ['freeze', 'speed', 'time', 'rope'] as const) {
      expect(shop.getBoosterShopEntry(id)).toEqual(shop.DEFAULT_BOOSTER_SHOP_ENTRIES[id]);
      expect(shop.purchaseBooster(save, id)).toBeNull();
    }
  });

  test('the served price list says what the code says', () => {
    const served = JSON.parse(readFileSync('public/config/booster-shop.json', 'utf8'));
    for (const [id, { shop }] of Object.entries(BOOSTERS)) {
      expect(served[id], `"${id}" in public/config/booster-shop.json`).toEqual(shop);
    }
  });

  test('of the served infinite offers the valid ones hold, and without any the built-in ones', async () => {
    const offers = await import('../../../src/game/systems/InfiniteBoosterOffers.ts');
    const id = 'infinite_energy_1h30m';
    for (const useless of [answer({ id }), answer([{ id: 'infinite_time_0m', price: 5 }]), answer([], 500)]) {
      expect(await offers.loadInfiniteBoosterOffers(useless)).toEqual(offers.DEFAULT_INFINITE_BOOSTER_OFFERS);
    }
    const entries = [null, { id }, { id, price: null }, { id, price: 'dear' }, { id, price: '99.9', displayName: ' ' }];
    expect(await offers.loadInfiniteBoosterOffers(answer(entries))).toEqual([
      { id, kind: 'energy', durationLabel: '1h30m', displayName: id, description: '', price: 99 },
    ]);
  });
});

describe('after a run', () => {
  const levels = ['level-1', 'level-2', 'level-8', 'level-9'].map((id) => ({ id }));
  const escapedRun = {
    levelId: 'level-8',
    isTutorial: false,
    escaped: true,
    goalMet: true,
    carriedValue: 40,
    storedValue: 40,
    awakeningRewardValue: 5,
  };
  const saveAt = (currentLevelUnlocked: number, winStreak = 0) => ({ ...fresh, currentLevelUnlocked, winStreak });

  test.each([
    [
      'the first escape opens the game',
      saveAt(1),
      { levelId: 'level-1', isTutorial: true },
      { currentLevelUnlocked: 2, hasCompletedFTUE: true },
    ],
    [
      'level 8 opens the streak',
      saveAt(8),
      {},
      { totalCurrency: 45, bestExtractedValue: 40, currentLevelUnlocked: 9, winStreak: 1 },
    ],
    ['a missing number is skipped', saveAt(2), { levelId: 'level-2' }, { currentLevelUnlocked: 8 }],
    ['a level still to come unlocks none', saveAt(2), { levelId: 'level-8' }, { currentLevelUnlocked: 2 }],
    [
      'the last level unlocks none',
      saveAt(9, 3),
      { levelId: 'level-9' },
      { currentLevelUnlocked: 9, hasFailedCurrentLevel: false, winStreak: 3 },
    ],
    ['an old level unlocks none', saveAt(9, 1), { levelId: 'level-1' }, { currentLevelUnlocked: 9, winStreak: 2 }],
    [
      'an escape without the goal is a win',
      saveAt(9, 1),
      { goalMet: false },
      { currentLevelUnlocked: 9, winStreak: 2 },
    ],
    ['a level without a number', saveAt(8), { levelId: 'menu' }, { currentLevelUnlocked: 8, winStreak: 0 }],
    [
      'a loss',
      saveAt(9, 3),
      { escaped: false, storedValue: 10, awakeningRewardValue: 0 },
      { totalCurrency: 10, bestExtractedValue: 0, totalFailedRuns: 1, totalSuccessfulExtractions: 0, winStreak: 0 },
    ],
  ])('%s', (_what, save, change, expected) => {
    expect(applyRunToSave(save, { ...escapedRun, ...change }, levels)).toMatchObject(expected);
  });

  test('only a level that was never failed is won at the first try', () => {
    const runs = [{ levelId: 'level-1' }, { levelId: 'level-2', goalMet: false }, { levelId: 'level-2' }, {}];
    const save = runs.reduce((next, run) => applyRunToSave(next, { ...escapedRun, ...run }, levels), saveAt(1));
    expect(save).toMatchObject({ currentLevelUnlocked: 9, firstTryWins: 2, totalSuccessfulExtractions: 4 });
  });

  test('impossible coins are refused', () => {
    for (const change of [{ storedValue: -1 }, { awakeningRewardValue: Number.NaN }, { escaped: false }]) {
      expect(() => computeRunCoinReward({ ...escapedRun, ...change })).toThrow();
    }
  });

  test('Start plays the unlocked level, or the next that exists, and at the end the last', () => {
    const picked = [0, 1, 5, 60].map((unlocked) => getCurrentLevelSelection(levels, unlocked).levelId);
    expect(picked).toEqual(['level-1', 'level-1', 'level-8', 'level-9']);
    expect(getCurrentLevelSelection([], 3)).toEqual({ levelId: 'level-2', levelNumber: 1 });
  });

  test('the streak gives bonus pickups from its level on', () => {
    const bonuses = [saveAt(8, 2), saveAt(9, 2), saveAt(9, 7)].map((save) => getRunModifiers(save).streakBonusCount);
    expect(bonuses).toEqual([0, 2, 3]);
    expect(['2', 2.9, 'two', null, -1].map(parseWinStreak)).toEqual([2, 2, 0, 0, 0]);
    const run = { current: 1, escaped: true, goalMet: true };
    expect(winStreakAfterRun({ ...run, currentLevelUnlockedBefore: 7, currentLevelUnlockedAfter: 8 })).toBe(0);
  });
});

describe('unlocks', () => {
  test('texts of locked features', () => {
    expect(['winStreak', 'team', 'wings'].map(featureUnlockLevelLabel)).toEqual([
      'Level 9',
      'Coming Soon',
      'Unavailable',
    ]);
    expect(['leaderboard', 'packs', 'wings'].map(featureUnlockMessage)).toEqual([
      'Unlocks at level 10',
      'Packs coming soon',
      'Unavailable',
    ]);
  });

  test.each<[number, ChoosableBoosterId[], PreLevelLesson[]]>([
    [6, [], []],
    [7, ['backpack'], ['backpack']],
    [8, ['backpack', 'time'], ['backpack', 'time']],
    [40, ['backpack', 'time'], ['backpack', 'time', 'streak']],
  ])('before level %i, who has had none yet gets the gifts %j and the lessons %j', (level, gifts, lessons) => {
    expect(findPreLevelGifts(fresh, level)).toEqual(gifts);
    expect(findPreLevelLessons(fresh, level)).toEqual(lessons);
    const given = [...gifts, ...gifts].reduce((save, id) => givePreLevelGift(save, id), fresh);
    for (const id of gifts) expect(given.outerBoosters[id]).toBe(3);
    const taught = lessons.reduce((save, lesson) => completePreLevelLesson(save, lesson), given);
    expect([findPreLevelGifts(taught, level), findPreLevelLessons(taught, level)]).toEqual([[], []]);
  });

  test('locked boosters show from level 2 on, in the order in which they unlock', () => {
    const locked = { active: false, locked: true };
    expect([1, 2, null].map((levelNumber) => isBoosterButtonVisible(locked, levelNumber))).toEqual([
      false,
      true,
      false,
    ]);
    const unlockLevels = BOOSTER_HUD_ORDER.map((id) => BOOSTER_UNLOCK_LEVELS[id]);
    expect(unlockLevels).toEqual([...unlockLevels].sort((a, b) => a - b));
  });
});
