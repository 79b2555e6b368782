import { vi } from 'vitest';

type Plugins = Readonly<Record<string, object>>;

let plugins: Plugins = {};

/** The phone app's bridge to the page. The library keeps the first one it sees, so all tests share this one. */
const bridge = {
  Plugins: {},
  getPlatform: () => ('webkit' in globalThis ? 'ios' : 'android'),
  isPluginAvailable: (name: string) => name in plugins,
  get PluginHeaders() {
    // Accepts every name here and looks the method up at the call, because each test may install other plugins.
    const methods = {
      find: (isMeant: (method: { name: string }) => boolean) => ({
        rtype: isMeant({ name: 'addListener' }) ? 'callback' : 'promise',
      }),
    };
    return [...Object.keys(plugins), 'CapacitorHttp'].map((name) => ({ name, methods }));
  },
  nativeCallback: (name: string, method: string, options: unknown, callback: unknown): void => {
    Reflect.get(plugins[name] ?? {}, method)(options, callback);
  },
  nativePromise: async (name: string, method: string, options: unknown): Promise<unknown> => {
    const call: unknown = Reflect.get(plugins[name] ?? {}, method);
    if (typeof call !== 'function') throw new Error(`"${name}" was switched off.`);
    return call(options);
  },
};

/** Puts the page into a phone with these plugins. Their methods may be replaced while the game runs. */
export function openPhone(platform: 'ios' | 'android', installed: Plugins = {}): void {
  plugins = installed;
  vi.stubGlobal('Capacitor', bridge);
  if (platform === 'ios') vi.stubGlobal('webkit', { messageHandlers: { bridge: {} } });
  else vi.stubGlobal('androidBridge', {});
}
