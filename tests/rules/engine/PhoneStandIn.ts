import { vi } from 'vitest';

type Plugins = Readonly<Record<string, object>>;

let plugins: Plugins = {};

/** What the phone app puts on the page. The library keeps the first it has seen, so it is the same for all tests. */
const bridge = {
  Plugins: {},
  getPlatform: () => ('webkit' in globalThis ? 'ios' : 'android'),
  isPluginAvailable: (name: string) => name in plugins,
  get PluginHeaders() {
    // Methods are looked up with each call, for a test may bring others than the one before.
    const methods = { find: () => ({ rtype: 'promise' }) };
    return [...Object.keys(plugins), 'CapacitorHttp'].map((name) => ({ name, methods }));
  },
  nativePromise: async (name: string, method: string, options: unknown): Promise<unknown> => {
    const call: unknown = Reflect.get(plugins[name] ?? {}, method);
    if (typeof call !== 'function') throw new Error(`"${name}" was switched off.`);
    return call(options);
  },
};

/** Puts the page into a phone with these plugins, which may change while the game runs. */
export function openPhone(platform: 'ios' | 'android', installed: Plugins = {}): void {
  plugins = installed;
  vi.stubGlobal('Capacitor', bridge);
  if (platform === 'ios') vi.stubGlobal('webkit', { messageHandlers: { bridge: {} } });
  else vi.stubGlobal('androidBridge', {});
}
