import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { openPhone } from './PhoneStandIn.ts';

const logger = { info: vi.fn(), warn: vi.fn(), error: vi.fn() };

/** A phone whose app contains version `nativeVersion` of the game, and an update store that offers `latest`. */
class Phone {
  running: string | null = null;
  reloads = 0;
  rolledBack = false;
  constructor(
    readonly nativeVersion: string,
    readonly latest: { bundleId: string; clientVersion?: string },
  ) {}

  readonly plugins = {
    LiveUpdate: {
      getConfig: async () => ({ appId: 'farm' }),
      ready: async () => ({ rollback: this.rolledBack, previousBundleId: this.latest.bundleId }),
      getCurrentBundle: async () => ({ bundleId: this.running }),
      getVersionName: async () => ({ versionName: this.nativeVersion }),
      reset: async () => {
        this.running = null;
      },
      reload: async () => {
        this.reloads++;
      },
      fetchLatestBundle: async () => ({
        bundleId: this.latest.bundleId,
        customProperties: { clientVersion: this.latest.clientVersion },
      }),
      sync: async () => {
        if (this.running === this.latest.bundleId) return { nextBundleId: null };
        this.running = this.latest.bundleId;
        return { nextBundleId: this.running };
      },
    },
  };

  /** Simulates one start of the page. As after a reload, the module is new and the storage is kept. */
  async start(clientVersion: string): Promise<{ checked: boolean; reloading: boolean }> {
    vi.resetModules();
    openPhone('android', this.plugins);
    const { checkLiveUpdateOnStartup } = await import('../../../src/game/startup/LiveUpdate.ts');
    return checkLiveUpdateOnStartup(logger, clientVersion);
  }
}

beforeEach(() => {
  // Capacitor is not reloaded between the starts here, so it warns that the plugin is already registered.
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const kept = new Map<string, string>();
  const localStorage = {
    getItem: (key: string) => kept.get(key) ?? null,
    setItem: (key: string, text: string) => kept.set(key, text),
  };
  vi.stubGlobal('window', { localStorage });
});
afterEach(() => vi.unstubAllGlobals());

it('compares versions part by part', async () => {
  const { compareVersions } = await import('../../../src/game/startup/LiveUpdate.ts');
  const pairs = [
    ['1.2', '1.2.0'],
    ['1.10', '1.9'],
    ['1.2.x', '1.2'],
    ['2', '10'],
  ] as const;
  expect(pairs.map(([a, b]) => compareVersions(a, b))).toEqual([0, 1, 0, -8]);
});

it('applies a new bundle once', async () => {
  const phone = new Phone('1.2.0', { bundleId: 'new', clientVersion: '1.3.0' });
  expect(await phone.start('1.2.0')).toEqual({ checked: true, reloading: true });
  expect(await phone.start('1.3.0')).toEqual({ checked: true, reloading: false });
  expect(phone.reloads).toBe(1);
});

it.each([
  { name: 'older than the game', bundle: { clientVersion: '1.1.0' }, client: '1.2.0', native: '1.2.0' },
  { name: 'older than the app', bundle: { clientVersion: '1.3.0' }, client: '1.3.0', native: '1.4.0' },
  { name: 'without a version', bundle: {}, client: '1.2.0', native: '1.2.0' },
])('leaves a bundle $name alone', async ({ bundle, client, native }) => {
  const phone = new Phone(native, { bundleId: 'odd', ...bundle });
  expect(await phone.start(client)).toEqual({ checked: true, reloading: false });
  expect(phone.running).toBeNull();
});

it('takes a bundle back that is older than it claims, and does not fetch it again', async () => {
  const phone = new Phone('1.4.0', { bundleId: 'liar', clientVersion: '1.5.0' });
  await phone.start('1.4.0');
  await phone.start('1.3.0');
  expect(phone).toMatchObject({ running: null, reloads: 2 });
  expect(await phone.start('1.4.0')).toEqual({ checked: true, reloading: false });
});

it('does not fetch a bundle again that was rolled back', async () => {
  const phone = new Phone('1.2.0', { bundleId: 'broken', clientVersion: '1.3.0' });
  phone.rolledBack = true;
  expect(await phone.start('1.2.0')).toEqual({ checked: true, reloading: false });
  phone.rolledBack = false;
  expect(await phone.start('1.2.0')).toEqual({ checked: true, reloading: false });
});

it('starts the game when the plugin fails', async () => {
  const phone = new Phone('1.2.0', { bundleId: 'new', clientVersion: '1.3.0' });
  phone.plugins.LiveUpdate.fetchLatestBundle = () => Promise.reject(new Error('no network'));
  expect(await phone.start('1.2.0')).toEqual({ checked: true, reloading: false });
});

it.each(['getConfig', 'ready', 'getVersionName', 'sync'] as const)(
  'starts the game when the plugin never answers to "%s"',
  async (method) => {
    vi.useFakeTimers();
    const phone = new Phone('1.2.0', { bundleId: 'new', clientVersion: '1.3.0' });
    const call = vi.fn(() => new Promise<never>(() => {}));
    phone.plugins.LiveUpdate[method] = call;
    const started = phone.start('1.2.0');
    await vi.waitFor(() => expect(call).toHaveBeenCalled());
    await vi.advanceTimersByTimeAsync(10_000);
    vi.useRealTimers();
    expect(await started).toMatchObject({ reloading: false });
  },
);

it('starts the game when an update is long in coming, and leaves it to the next start', async () => {
  vi.useFakeTimers();
  const phone = new Phone('1.2.0', { bundleId: 'new', clientVersion: '1.3.0' });
  const { sync } = phone.plugins.LiveUpdate;
  phone.plugins.LiveUpdate.sync = () => new Promise((resolve) => setTimeout(() => resolve(sync()), 60_000));
  const started = phone.start('1.2.0');
  await expect.poll(() => vi.getTimerCount()).toBe(2);
  await vi.advanceTimersByTimeAsync(10_000);
  expect(await started).toEqual({ checked: true, reloading: false });
  await vi.advanceTimersByTimeAsync(60_000);
  vi.useRealTimers();
  expect(phone).toMatchObject({ running: 'new', reloads: 0 });
});

it.each([
  { name: 'applies an update on the home screen', mayReload: [true, true], reloads: 1 },
  { name: 'spares a run that began while the update came', mayReload: [true, false], reloads: 0 },
  { name: 'does not even look during a run', mayReload: [false], reloads: 0 },
])('$name when the player comes back after a while', async ({ mayReload, reloads }) => {
  const phone = new Phone('1.2.0', { bundleId: 'new', clientVersion: '1.2.0' });
  phone.running = 'new';
  await phone.start('1.2.0');
  phone.running = null;
  const page = Object.assign(new EventTarget(), { visibilityState: 'visible' });
  vi.stubGlobal('document', page);
  const { installLiveUpdateRecheck } = await import('../../../src/game/startup/LiveUpdate.ts');
  const answers = [...mayReload];
  installLiveUpdateRecheck(logger, '1.2.0', () => answers.shift() === true);
  vi.setSystemTime(Date.now() + 16 * 60_000);
  page.dispatchEvent(new Event('visibilitychange'));
  await expect.poll(() => answers).toEqual([]);
  await new Promise((resolve) => setTimeout(resolve));
  vi.useRealTimers();
  expect(phone.reloads).toBe(reloads);
});
