import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { JsonAnswer, JsonRequest } from '../../../server/JsonServer.ts';
import { createAppServices } from '../../../src/game/services/AppServices.ts';
import type { AnalyticsService } from '../../../src/game/services/analytics/AnalyticsService.ts';
import {
  countryFromLocales,
  detectDeviceModel,
  detectOsVersion,
} from '../../../src/game/services/analytics/DeviceInfo.ts';
import { toEventName, toEventParams } from '../../../src/game/services/analytics/EventNames.ts';
import { GameAnalyticsTracker } from '../../../src/game/services/analytics/GameAnalyticsTracker.ts';
import { openPhone } from '../engine/PhoneStandIn.ts';
import type { ServerFault } from './LocalServer.ts';
import { LocalServer, SERVER_FAULTS } from './LocalServer.ts';
import { Page } from './Page.ts';

interface Batch {
  events: { eventClientId: string; name: string; params: Record<string, unknown> }[];
}

vi.spyOn(console, 'warn').mockImplementation(() => {});

let server: LocalServer;
let page: Page;
/** Decides how the service answers a batch. */
let judge: (batch: Batch) => JsonAnswer;
const accept = (): JsonAnswer => ({ status: 200, body: {} });

/** Simulates one visit of the same player, whose events go to the server. */
async function visit(): Promise<{ analytics: AnalyticsService; tracker: GameAnalyticsTracker }> {
  page.open({
    ANALYTICS_CLIENT_SECRET: 'secret-0815',
    ANALYTICS_BASE_URL: `${server.url}//`,
    ANALYTICS_GEO_COUNTRY_URL: `${server.url}/countries`,
  });
  const { analytics, identity } = createAppServices();
  analytics.identify(identity.load().id);
  await analytics.startSession(null);
  return { analytics, tracker: new GameAnalyticsTracker(analytics) };
}

const names = () => server.bodiesOf<Batch>('/logEventsBatch').flatMap(({ events }) => events.map(({ name }) => name));

beforeEach(async () => {
  vi.useFakeTimers({ toFake: ['Date', 'setInterval'] });
  judge = accept;
  page = new Page();
  server = await LocalServer.open(({ path, headers, body }: JsonRequest) => {
    if (path === '/token') return { status: 200, body: { token: 'bearer-4711' } };
    if (path === '/countries') return { status: 200, body: { data: { countryCode: 'de' } } };
    return headers.authorization === 'Bearer bearer-4711' ? judge(body as Batch) : { status: 401, body: {} };
  });
});
afterEach(() => {
  server.close();
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.unstubAllEnvs();
});

it('tells who plays where, and counts their visits', async () => {
  await visit();
  const { tracker } = await visit();
  for (let level = 1; level < 10; level++) tracker.trackRunStart(`level-${level}`);
  await expect.poll(names).toHaveLength(11);
  const events = server.bodiesOf<Batch>('/logEventsBatch').flatMap((batch) => batch.events);
  expect(events[0]).toMatchObject({ name: 'session_start', params: { geo: 'DE', session_number: 1, platform: 'web' } });
  const params = { geo: 'DE', session_number: 2, status: 'start', level_name: 'level-9', level_number: 9 };
  expect(events.at(-1)).toMatchObject({ name: 'progression', params });
  expect([...page.stored.values()].join()).not.toMatch(/4711|0815/);
});

it.each(Object.keys(SERVER_FAULTS) as ServerFault[])(
  'loses nothing while the service %s, and sends it once',
  async (fault) => {
    server.fault = fault;
    const { analytics, tracker } = await visit();
    tracker.trackTutorialStep(2, 'compass');
    await analytics.flush();
    server.fault = null;
    await analytics.flush();
    await analytics.flush();
    expect(names()).toEqual(['session_start', 'tutorial']);
  },
);

it('keeps the events of two players apart, each with a token of their own', async () => {
  const { analytics, tracker } = await visit();
  await analytics.flush();
  server.fault = 'is away';
  tracker.trackRunStart('level-1');
  await analytics.flush();
  const first = analytics.currentUserId ?? '';
  analytics.identify('another');
  server.fault = null;
  tracker.trackRunStart('level-2');
  await analytics.flush();
  analytics.identify(first);
  await analytics.flush();
  const sent = server.bodiesOf<Batch>('/logEventsBatch').flatMap(({ events }) => events.slice(0, 1));
  expect(sent.map(({ params }) => [params.user_id, params.level_number ?? null, params.session_number])).toEqual([
    [first, null, 1],
    ['another', 2, 1],
    [first, 1, 1],
  ]);
  expect(server.bodiesOf('/token')).toEqual([first, 'another', first].map((userId) => ({ userId })));
});

it('waits for a slow service, and tells nothing twice', async () => {
  const { analytics, tracker } = await visit();
  await analytics.flush();
  server.delayMs = 12_000;
  tracker.trackRunStart('level-1');
  await analytics.flush();
  await analytics.flush();
  expect(names()).toEqual(['session_start', 'progression']);
});

it('stays within its bounds over a week offline', async () => {
  server.fault = 'is away';
  const { analytics, tracker } = await visit();
  for (let step = 1; step <= 500; step++) tracker.trackTutorialStep(step, 'offline');
  await analytics.flush();
  server.fault = null;
  for (let batch = 0; batch < 25; batch++) await analytics.flush();
  const batches = server.bodiesOf<Batch>('/logEventsBatch');
  expect(batches.map(({ events }) => events.length)).toEqual(Array(20).fill(10));
  expect(batches.at(-1)?.events.at(-1)?.params.step_number).toBe(500);
});

const isBad = ({ params }: Batch['events'][number]): boolean => params.step_name === 'bad';
it.each<[string, (batch: Batch) => JsonAnswer]>([
  [
    'by name',
    ({ events }) => ({ status: 200, body: { failedEvents: events.filter(isBad).map((event) => event.eventClientId) } }),
  ],
  ['with all beside it', ({ events }) => (events.some(isBad) ? { status: 400, body: {} } : accept())],
])('gets past an event that is refused %s, and gives it up in the end', async (_how, judgeBatch) => {
  const { analytics, tracker } = await visit();
  await analytics.flush();
  const taken: unknown[] = [];
  judge = (batch) => {
    const answer = judgeBatch(batch);
    if (answer.status === 200)
      taken.push(...batch.events.filter((event) => !isBad(event)).map(({ params }) => params.step_number));
    return answer;
  };
  for (const [step, name] of ['good', 'bad', 'good'].entries()) tracker.trackTutorialStep(step + 1, name);
  for (let batch = 0; batch < 12; batch++) await analytics.flush();
  expect(taken).toEqual([1, 3]);
  const sent = server.received.length;
  await analytics.flush();
  expect(server.received).toHaveLength(sent);
});

it('asks for a new token when its own is refused', async () => {
  const { analytics, tracker } = await visit();
  await analytics.flush();
  judge = () => ({ status: 401, body: {} });
  tracker.trackRunStart('menu');
  await analytics.flush();
  judge = accept;
  await analytics.flush();
  expect(server.bodiesOf('/token')).toHaveLength(2);
  expect(names().filter((name) => name === 'progression')).toHaveLength(2);
});

it('tells from a phone what was paid, as dollars only if it was dollars', async () => {
  const { analytics, tracker } = await visit();
  await analytics.flush();
  const request = async ({ url, data, ...options }: { url: string; data: unknown }) => {
    const answer = await fetch(url, { ...options, body: JSON.stringify(data) });
    return { status: answer.status, data: await answer.text() };
  };
  openPhone('android', { CapacitorHttp: { request } });
  const paid: unknown[] = [];
  judge = ({ events }) => {
    paid.push(...events.map(({ params }) => [params.order_id, params.value_usd]));
    return accept();
  };
  for (const currency of ['USD', 'JPY'])
    tracker.trackPurchase('coins', { productId: 'coins', transactionId: currency, price: 5, currency });
  await analytics.flush();
  expect(paid).toEqual([
    ['USD', 5],
    ['JPY', 0],
  ]);
});

it('counts the time played, by the day', async () => {
  vi.setSystemTime(new Date(2026, 5, 1, 23, 58));
  const { analytics } = await visit();
  const play = (seconds: number) => {
    for (let second = 0; second < seconds; second++) {
      vi.setSystemTime(Date.now() + 1000);
      analytics.updateActiveTime(1, Date.now());
    }
  };
  // A frame that lasts half a minute does not count as time played, and neither does a hidden page.
  analytics.updateActiveTime(30, Date.now());
  page.show(false);
  play(60);
  page.show(true);
  play(54);
  const told = async () => {
    await analytics.flush();
    return names().filter((name) => name === 'active_time_reached').length;
  };
  expect(await told()).toBe(0);
  play(1);
  expect(await told()).toBe(1);
  play(180);
  expect(await told()).toBe(2);
});

describe('what the service is told', () => {
  it('names events and parameters in one way', () => {
    expect(['runStart', ' Active Time ', '--', 'a.b9C'].map(toEventName)).toEqual([
      'run_start',
      'active_time',
      'event',
      'a_b9_c',
    ]);
    expect(toEventParams({ levelName: 'a', '?': 1, list: [1], none: undefined, nothing: null })).toEqual({
      level_name: 'a',
      nothing: null,
    });
  });

  it.each([
    ['Mozilla/5.0 (Linux; Android 14; Pixel 8 Build/AP1A) AppleWebKit', 'Pixel 8', 'Android 14'],
    ['Mozilla/5.0 (Linux; U; Android 9; en-us; SM-G960F Build/PPR1)', 'SM-G960F', 'Android 9'],
    ['Mozilla/5.0 (iPhone; CPU iPhone OS 17_4 like Mac OS X)', 'iPhone', 'iOS 17.4'],
    ['Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7)', 'MacIntel', 'macOS 10.15.7'],
    ['Mozilla/5.0 (Windows NT 10.0; Win64; x64)', 'MacIntel', 'Windows NT 10.0'],
    ['', 'MacIntel', 'unknown'],
  ])('reads the device from "%s"', (userAgent, model, system) => {
    expect([detectDeviceModel({ userAgent, platform: 'MacIntel' }), detectOsVersion(userAgent)]).toEqual([
      model,
      system,
    ]);
  });

  it('guesses the country from the languages', () => {
    const locales = [['en-US'], ['es-419'], ['zh-Hant-TW'], ['en-x-US'], ['de', 'pt_BR'], []];
    expect(locales.map(countryFromLocales)).toEqual(['US', '419', 'TW', 'unknown', 'BR', 'unknown']);
  });
});
