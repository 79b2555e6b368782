/*
 * Gathers what the backend is told about this installation, device and build. The factory keeps
 * its two sources, and the function it returns assembles a new object from them and the browser
 * globals. Facts the browser cannot supply end up undefined or absent instead of failing the call.
 */
import { phoneBridge } from '../../engine/page/PhoneBridge.ts';
import type { RuntimeConfig } from '../RuntimeConfig.ts';
import type { InstallationIdStore } from './InstallationIdStore.ts';

export interface ClientInfo {
  analyticsUserId: string;
  platform: string;
  clientVersion: string;
  locale?: string;
  timezone?: string;
  screenWidth?: number;
  screenHeight?: number;
  devicePixelRatio?: number;
  debugEnabled: boolean;
}

export interface ClientInfoSources {
  identity: InstallationIdStore;
  runtime: Pick<RuntimeConfig, 'clientVersion' | 'debug'>;
}

/** The returned function reads the device on each call, because the window may have changed. */
export function createBackendClientInfoProvider({ identity, runtime }: ClientInfoSources): () => ClientInfo {
  // The first call may also create and store the installation id, through `identity.load()`.
  return () => ({
    analyticsUserId: identity.load().id,
    platform: phoneBridge.platform,
    clientVersion: runtime.clientVersion,
    locale: globalThis.navigator?.language || undefined,
    timezone: readTimeZone(),
    ...readScreen(),
    debugEnabled: runtime.debug.enabled,
  });
}

/** Browsers may throw if they have no name for the device's time zone. */
function readTimeZone(): string | undefined {
  try {
    return Intl.DateTimeFormat().resolvedOptions().timeZone;
  } catch {
    return undefined;
  }
}

function readScreen(): Pick<ClientInfo, 'screenWidth' | 'screenHeight' | 'devicePixelRatio'> {
  // The empty object leaves all three fields out when there is no window, as outside a browser.
  // Rounding applies to the sizes only, so a pixel ratio such as 2.625 keeps its fraction.
  if (typeof window === 'undefined') return {};
  const { innerWidth, innerHeight, devicePixelRatio } = window;
  return { screenWidth: Math.round(innerWidth), screenHeight: Math.round(innerHeight), devicePixelRatio };
}
