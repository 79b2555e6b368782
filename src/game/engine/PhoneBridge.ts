import type { CapacitorGlobal } from '@capacitor/core';
import { loadOnce } from '../core/LoadOnce.ts';

declare global {
  /** Put on the page by the phone app before the game's scripts run. A browser has none. */
  var Capacitor: CapacitorGlobal | undefined;
}

type PluginCalls = Readonly<Record<string, (...args: unknown[]) => Promise<unknown>>>;

/** The one way from the page to the phone around it. */
class PhoneBridge {
  get platform(): 'ios' | 'android' | 'web' {
    const platform = globalThis.Capacitor?.getPlatform();
    return platform === 'ios' || platform === 'android' ? platform : 'web';
  }

  get isNative(): boolean {
    return this.platform !== 'web';
  }

  isPluginAvailable(name: string): boolean {
    return this.isNative && globalThis.Capacitor?.isPluginAvailable(name) === true;
  }

  /**
   * A handle on the plugin `name`. It can be made before the plugin exists and where it never will: each call looks
   * for the plugin and rejects without it. What speaks to plugins is loaded with the first call, so never in a browser.
   */
  registerPlugin<Plugin extends object>(name: string): Plugin {
    const load = loadOnce(async () => {
      const { registerPlugin } = await import('@capacitor/core');
      // In a record of its own: a plugin passes for a promise, and awaiting it would call it.
      return { calls: registerPlugin<PluginCalls>(name) };
    });
    return new Proxy({} as Plugin, {
      get: (_, method) => {
        if (typeof method !== 'string' || method === 'then') return undefined;
        return async (...args: unknown[]): Promise<unknown> => {
          if (!this.isPluginAvailable(name)) throw new Error(`The phone plugin "${name}" is not on this device.`);
          const { calls } = await load();
          return calls[method]?.(...args);
        };
      },
    });
  }
}

export const phoneBridge = new PhoneBridge();
