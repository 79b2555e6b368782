export type PhonePlatform = 'ios' | 'android';

export interface NativeHttpRequest {
  url: string;
  method: string;
  headers?: Record<string, string>;
  data?: unknown;
  connectTimeoutMs: number;
  readTimeoutMs: number;
}

export interface NativeHttpResponse {
  status: number;
  /** The body, parsed where it is JSON. */
  data: unknown;
}

/** What the phone app puts on the page as `vantorelShell` before the game's scripts run. A browser has none. */
export interface NativeShell {
  platform: PhonePlatform;
  /** Plugins by name; every method of a plugin answers with a promise. */
  plugins: Readonly<Record<string, object | undefined>>;
  request(request: NativeHttpRequest): Promise<NativeHttpResponse>;
}

declare global {
  var vantorelShell: NativeShell | undefined;
}

/** The one way from the page to the phone around it. */
class PhoneBridge {
  get platform(): PhonePlatform | 'web' {
    return globalThis.vantorelShell?.platform ?? 'web';
  }

  get isNative(): boolean {
    return globalThis.vantorelShell !== undefined;
  }

  isPluginAvailable(name: string): boolean {
    return globalThis.vantorelShell?.plugins[name] !== undefined;
  }

  /**
   * A handle on the plugin `name`. It can be made before the plugin exists and where it never will: each call looks
   * the plugin up and rejects when it, or the called method, is missing.
   */
  registerPlugin<Plugin extends object>(name: string): Plugin {
    return new Proxy({} as Plugin, {
      get(_, method) {
        // A handle must not pass for a promise, or returning it from an async function would call the plugin.
        if (typeof method !== 'string' || method === 'then') return undefined;
        return async (...args: unknown[]): Promise<unknown> => {
          const plugin = globalThis.vantorelShell?.plugins[name];
          const call: unknown = plugin && Reflect.get(plugin, method);
          if (typeof call !== 'function') throw new Error(`Phone plugin "${name}" offers no "${method}" here.`);
          return call.apply(plugin, args);
        };
      },
    });
  }

  async request(request: NativeHttpRequest): Promise<NativeHttpResponse> {
    const shell = globalThis.vantorelShell;
    if (!shell) throw new Error('Native requests need the phone app.');
    return shell.request(request);
  }
}

export const phoneBridge = new PhoneBridge();
