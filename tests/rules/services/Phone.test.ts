import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { createAppServices, offerGameServices } from '../../../src/game/services/AppServices.ts';
import { startNativeIntegrations } from '../../../src/game/services/NativeStartup.ts';
import { EventReminderScheduler } from '../../../src/game/services/notifications/EventReminderScheduler.ts';
import { parseTrustedTime } from '../../../src/game/services/platform/TrustedTimeSource.ts';
import { createDefaultSaveData } from '../../../src/game/systems/SaveData.ts';
import { openPhone } from '../engine/PhoneStandIn.ts';
import { Page } from './Page.ts';

const SETTINGS = {
  GLENVARROW_APP_API_URL: 'http://127.0.0.1:9',
  GLENVARROW_EVENT_BUS_URL: 'http://127.0.0.1:9',
  GLENVARROW_TRUSTED_TIME_URL: 'http://127.0.0.1:9/time',
  APPLOVIN_ANDROID_REWARDED_AD_UNIT_ID: 'rewarded',
  APPLOVIN_ANDROID_INTERSTITIAL_AD_UNIT_ID: 'interstitial',
  APPLOVIN_REWARDED_AD_UNIT_ID: 'rewarded-ios',
  APPLOVIN_INTERSTITIAL_AD_UNIT_ID: 'interstitial-ios',
  APPSFLYER_DEV_KEY: 'key',
  APPSFLYER_IOS_APP_ID: '4711',
};
const NOON = new Date(2026, 5, 1, 12).getTime();
const MINUTE = 60_000;

const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
vi.spyOn(console, 'info').mockImplementation(() => {});

/** Time of each scheduled notification, by its id. */
const scheduled = new Map<number, number>();
const LocalNotifications = {
  checkPermissions: async () => ({ display: 'prompt' }),
  requestPermissions: async () => ({ display: 'granted' }),
  schedule: async ({
    notifications: [{ id, schedule }],
  }: {
    notifications: [{ id: number; schedule: { at: Date } }];
  }) => {
    scheduled.set(id, schedule.at.getTime());
  },
  cancel: async ({ notifications: [{ id }] }: { notifications: [{ id: number }] }) => {
    scheduled.delete(id);
  },
  removeDeliveredNotificationsById: async () => {},
};

/** Creates an ad network whose ads are ready this long after they were requested. */
function createAdNetwork(readyAfterMs: number) {
  let readyAt = Number.POSITIVE_INFINITY;
  const load = vi.fn(async () => {
    readyAt = Math.min(readyAt, Date.now() + readyAfterMs);
  });
  const isReady = async () => ({ ready: Date.now() >= readyAt });
  return {
    initialize: vi.fn(async () => {}),
    loadRewarded: load,
    loadInterstitial: async () => {},
    isRewardedReady: isReady,
    isInterstitialReady: async () => ({ ready: false }),
    showRewarded: vi.fn(async () => {
      readyAt = Number.POSITIVE_INFINITY;
      return { rewarded: true, ad: { revenue: 0.02, networkName: 'net' } };
    }),
    showInterstitial: vi.fn(async () => ({ shown: true })),
  };
}

let page: Page;
beforeEach(() => {
  vi.useFakeTimers({ now: NOON });
  page = new Page();
  page.open(SETTINGS);
  scheduled.clear();
  warn.mockClear();
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.unstubAllEnvs();
});

describe('reminders', () => {
  const settle = () => vi.advanceTimersByTimeAsync(10);

  it('call the player back while they are away, and not when they are there', async () => {
    openPhone('android', { LocalNotifications });
    const save = { ...createDefaultSaveData(), energy: 1, lastRegenTimestamp: NOON - 30 * MINUTE };
    page.stored.set('burrowlark-save-v1', JSON.stringify(save));
    await startNativeIntegrations(createAppServices());
    page.show(false);
    // Just before its time, a reminder is withdrawn, but only from a player who is in the game.
    await vi.advanceTimersByTimeAsync(240 * MINUTE);
    expect([...scheduled]).toEqual([
      [1620000001, NOON + 240 * MINUTE],
      [1620000002, NOON + 50 * MINUTE],
    ]);
    page.show(true);
    await settle();
    expect(scheduled.size).toBe(0);
  });

  it.each([
    ['in two hours', 120, 90],
    ['too soon', 20, null],
  ])('tell of an event that ends %s', async (_when, endsIn, remindedIn) => {
    openPhone('android', { LocalNotifications });
    const reminders = new EventReminderScheduler(createAppServices().notifications);
    const endsAt = new Date(NOON + endsIn * MINUTE).toISOString();
    const assignment = {
      attemptId: 'a',
      event: { eventKind: 'race' as const },
      startedAt: '',
      endsAt,
      startStage: 1,
      goalStage: 2,
      opponents: [],
    };
    reminders.sync('race', assignment, NOON);
    await settle();
    expect(scheduled.get(1620000099) ?? null).toBe(remindedIn && NOON + remindedIn * MINUTE);
    reminders.sync('race', null, NOON);
    await settle();
    expect(scheduled.size).toBe(0);
    // A player who is in the game when the reminder is due needs none.
    reminders.sync('race', assignment, NOON);
    await vi.advanceTimersByTimeAsync(endsIn * MINUTE);
    expect(scheduled.size).toBe(0);
  });

  it('in a browser last as long as the page, and never come before their time', async () => {
    const shown: string[] = [];
    const Notification = class {
      static permission = 'granted';
      constructor(title: string) {
        shown.push(title);
      }
    };
    vi.stubGlobal('Notification', Notification);
    const { notifications } = createAppServices();
    await notifications.schedule('challenge', NOON + 30 * 24 * 60 * MINUTE);
    await notifications.schedule('energyFull', NOON + MINUTE);
    await notifications.schedule('afk', NOON + MINUTE);
    await vi.advanceTimersByTimeAsync(MINUTE - 1);
    expect(shown).toEqual([]);
    await vi.advanceTimersByTimeAsync(24 * 60 * MINUTE);
    expect(shown).toEqual(['Your run is waiting']);
  });
});

describe('ads', () => {
  it('wait for the one that is being fetched, and tell what it brought', async () => {
    const network = createAdNetwork(1100);
    const AppsFlyerPlugin = {
      initSDK: async () => {},
      setCustomerUserId: async () => {},
      logAdRevenue: vi.fn(async () => {}),
    };
    openPhone('android', { VantorelAppLovinMax: network, AppsFlyerPlugin });
    const services = createAppServices();
    await services.appsFlyer.initialize('player');
    const { ads } = offerGameServices(services);
    const questions = Promise.all([ads.isRewardedReady(), ads.isRewardedReady()]);
    const shown = ads.showRewarded('energy_refill');
    await vi.advanceTimersByTimeAsync(2000);
    expect(await questions).toEqual([false, false]);
    expect(await shown).toMatchObject({ rewarded: true });
    expect(
      [network.initialize, network.loadRewarded, network.showRewarded].map((call) => call.mock.calls.length),
    ).toEqual([1, 1, 1]);
    expect(AppsFlyerPlugin.logAdRevenue).toHaveBeenCalledWith(
      expect.objectContaining({ revenue: 0.02, monetizationNetwork: 'net' }),
    );
    // Asking for the next ad has it fetched.
    expect(await ads.isRewardedReady()).toBe(false);
    await vi.advanceTimersByTimeAsync(2000);
    expect(await ads.isRewardedReady()).toBe(true);
  });

  it.each([
    ['android', 'rewarded', 'interstitial'],
    ['ios', 'rewarded-ios', 'interstitial-ios'],
  ] as const)('on %s come at once, from its own units', async (platform, rewarded, interstitial) => {
    const network = { ...createAdNetwork(500), isInterstitialReady: async () => ({ ready: true }) };
    openPhone(platform, { VantorelAppLovinMax: network });
    const services = createAppServices();
    const { ads } = services;
    await startNativeIntegrations(services);
    await vi.advanceTimersByTimeAsync(1000);
    expect(await ads.isRewardedReady()).toBe(true);
    await Promise.all([ads.showRewarded('energy'), ads.showInterstitial('level')]);
    const units = { rewardedAdUnitId: rewarded, interstitialAdUnitId: interstitial };
    expect(network.initialize).toHaveBeenCalledWith(units);
    expect(network.showRewarded).toHaveBeenCalledWith({ adUnitId: rewarded, placement: 'energy' });
    expect(network.showInterstitial).toHaveBeenCalledWith({ adUnitId: interstitial, placement: 'level' });
  });

  it.each([
    [new Error('Ad NOT ready'), 1, 'is not ready yet'],
    [{ code: 'Fullscreen ad is already up' }, 0, 'another fullscreen ad is active'],
    ['out of memory', 0, 'Failed to show'],
  ])('that cannot be shown for "%s" are fetched anew %d times', async (error, fetches, message) => {
    const network = createAdNetwork(0);
    network.showRewarded.mockRejectedValue(error);
    openPhone('android', { VantorelAppLovinMax: network });
    const { ads } = createAppServices();
    await ads.isRewardedReady();
    await vi.advanceTimersByTimeAsync(2000);
    const before = network.loadRewarded.mock.calls.length;
    expect(await ads.showRewarded('energy_refill')).toEqual({ rewarded: false });
    expect(network.loadRewarded.mock.calls.length - before).toBe(fetches);
    expect(warn.mock.calls.map((call) => call[1])).toEqual([expect.stringContaining(message)]);
  });

  it('that never come hold nobody', async () => {
    openPhone('android', { VantorelAppLovinMax: createAdNetwork(Number.POSITIVE_INFINITY) });
    const shown = createAppServices().ads.showRewarded('energy_refill');
    await vi.advanceTimersByTimeAsync(9000);
    expect(await shown).toEqual({ rewarded: false });
  });
});

describe('a plugin', () => {
  type Services = ReturnType<typeof createAppServices>;
  it.each<[plugin: string, method: string, work: (services: Services) => Promise<unknown>, answer: unknown]>([
    ['VantorelAppLovinMax', 'initialize', ({ ads }) => ads.showRewarded('energy_refill'), { rewarded: false }],
    ['VantorelAppLovinMax', 'isInterstitialReady', ({ ads }) => ads.isInterstitialReady(), false],
    ['VantorelAppLovinMax', 'showRewarded', ({ ads }) => ads.showRewarded('energy_refill'), { rewarded: false }],
    ['AppsFlyerPlugin', 'initSDK', ({ appsFlyer }) => appsFlyer.initialize('a').then(() => appsFlyer.getUid()), null],
    ['LocalNotifications', 'checkPermissions', ({ notifications }) => notifications.schedule('afk', NOON), false],
    ['VantorelStore', 'getProducts', ({ purchases }) => purchases.loadPriceLabels(['coins']), undefined],
  ])('%s that is switched off while it works on "%s" harms nobody', async (name, method, work, answer) => {
    const switchOff = async () => {
      openPhone('android');
      throw new Error('The plugin is gone.');
    };
    const others = name === 'VantorelAppLovinMax' ? createAdNetwork(0) : {};
    openPhone('android', { [name]: { ...others, [method]: switchOff } });
    const result = work(createAppServices());
    await vi.advanceTimersByTimeAsync(20_000);
    expect(await result).toEqual(answer);
    expect(warn).toHaveBeenCalled();
  });

  it('that never answers does not keep the player from the game', async () => {
    const never = () => new Promise(() => {});
    openPhone('android', {
      VantorelAppLovinMax: { ...createAdNetwork(0), initialize: never },
      AppsFlyerPlugin: { initSDK: never },
    });
    vi.stubEnv('ANALYTICS_CLIENT_SECRET', 'secret');
    const services = createAppServices();
    const started = vi.fn();
    void startNativeIntegrations(services).then(started);
    await vi.advanceTimersByTimeAsync(2900);
    expect(started).not.toHaveBeenCalled();
    await vi.advanceTimersByTimeAsync(200);
    expect(started).toHaveBeenCalled();
    const shown = services.ads.showInterstitial('level_complete');
    await vi.advanceTimersByTimeAsync(5000);
    expect(await shown).toEqual({ shown: false });
    await vi.advanceTimersByTimeAsync(5000);
    expect([...page.stored.values()].join()).toContain('session_start');
  });
});

it('tells AppsFlyer the number that an iPhone app has in the App Store', async () => {
  const initSDK = vi.fn(async () => {});
  openPhone('ios', { AppsFlyerPlugin: { initSDK, setCustomerUserId: async () => {} } });
  await createAppServices().appsFlyer.initialize('player');
  expect(initSDK).toHaveBeenCalledWith(expect.objectContaining({ appID: '4711' }));
});

it('sells through the store of the phone, and says so where there is none', async () => {
  const purchase = { productId: 'coins', transactionId: 't1', price: 1200, currency: 'JPY' };
  let unfinished = [purchase];
  openPhone('android', {
    VantorelStore: {
      getProducts: async () => ({ products: [{ productId: 'coins', priceLabel: '¥1200' }] }),
      purchase: async ({ productId }: { productId: string }) => (productId === 'coins' ? { purchase } : {}),
      getUnfinishedPurchases: async () => ({ purchases: unfinished }),
      finishPurchase: async ({ transactionId }: { transactionId: string }) => {
        unfinished = unfinished.filter((one) => one.transactionId !== transactionId);
      },
    },
  });
  const services = createAppServices();
  const { purchases } = services;
  await startNativeIntegrations(services);
  expect([purchases.getPriceLabel('coins'), purchases.getPriceLabel('gems')]).toEqual(['¥1200', null]);
  expect([await purchases.purchase('coins'), await purchases.purchase('gems')]).toEqual([purchase, null]);
  expect(await purchases.findUnfinished(['coins'])).toEqual([purchase]);
  await purchases.confirm(purchase);
  expect(await purchases.findUnfinished(['coins'])).toEqual([]);

  vi.stubGlobal('Capacitor', undefined);
  expect(purchases.unavailableReason).toBe('There is no store on this device');
  await expect(purchases.purchase('coins')).rejects.toThrow();
});

it('pretends to sell in development only, and a setting turns that off', async () => {
  const openStore = () => offerGameServices(createAppServices()).store;
  const purchase = await openStore().purchase('coins');
  // The purchase was paid, but the page was closed before the player received it.
  const store = openStore();
  expect(await store.findUnfinished(['coins'])).toEqual([purchase]);
  if (purchase) await store.confirm(purchase);
  expect(await openStore().findUnfinished(['coins'])).toEqual([]);

  vi.stubEnv('GLENVARROW_PRETEND_STORE_AND_ADS', 'off');
  expect(openStore().unavailableReason).toBe('There is no store on this device');
  vi.stubEnv('GLENVARROW_PRETEND_STORE_AND_ADS', 'on');
  vi.stubEnv('DEV', false);
  expect(openStore().unavailableReason).toBe('There is no store on this device');
});

it('asks others through the phone, for they answer no page', async () => {
  const request = vi.fn(async () => ({ status: 200, data: '{"nowMs":5}' }));
  openPhone('android', { CapacitorHttp: { request } });
  const { trustedTime } = createAppServices();
  expect(await trustedTime.getNowMs()).toBe(5);
  request.mockResolvedValueOnce({ status: 503, data: '' });
  await expect(trustedTime.getNowMs()).rejects.toThrow('Daily rewards trusted time HTTP 503.');
});

it.each([
  [{ nowMs: 5 }, 5],
  [{ dateTime: '2026-06-01T12:00:00.5', timeZone: 'UTC' }, Date.UTC(2026, 5, 1, 12, 0, 0, 500)],
  [{ dateTime: '2026-06-01T12:00:00', timeZone: 'Asia/Tokyo' }, 'numeric nowMs or UTC dateTime'],
  ['<html>', 'must be an object'],
])('reads the trusted time from %j', (answer, expected) => {
  if (typeof expected === 'number') expect(parseTrustedTime(answer)).toBe(expected);
  else expect(() => parseTrustedTime(answer)).toThrow(expected);
});
