import type { CapacitorGlobal } from '@capacitor/core';
import { loadOnce } from '../../core/LoadOnce.ts';

declare global {
  /** Defined by the phone app before the game's scripts run; undefined in a browser. */
  var Capacitor: CapacitorGlobal | undefined;
}

type PluginCalls = Readonly<Record<string, (...args: unknown[]) => Promise<unknown>>>;

/** The only access from the page to the plugins of the phone app. */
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
   * Returns a proxy for the plugin `name`, even where the plugin does not exist: each call then rejects. The plugin
   * code is imported on the first call, so never in a browser.
   */
  registerPlugin<Plugin extends object>(name: string): Plugin {
    const load = loadOnce(async () => {
      const { registerPlugin } = await import('@capacitor/core');
      // Wrapped in a record, because a plugin looks like a promise, and awaiting it would call it.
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
