/*
 * Turns the build settings and the page's address into one nested configuration object.
 * `createRuntimeConfig` reads texts through `readSetting`, which treats blank as missing, and
 * hands them to small parsers that replace unusable values with a fallback. Missing keys become
 * placeholders or empty texts, both of which `isConfiguredValue` recognises. The version and, in
 * phone builds, the service addresses are strict: they throw instead of falling back.
 */
import { version as PACKAGE_VERSION } from '../../../package.json';
import { phoneBridge } from '../engine/page/PhoneBridge.ts';
import type { BuildSetting } from './BuildSettings.ts';

/** All settings from the build and the page's address, fixed while the page is open. */
export type RuntimeConfig = Readonly<ReturnType<typeof createRuntimeConfig>>;

/**
 * Default for `GLENVARROW_IDENTITY_STORAGE_KEY`. A changed key leaves whatever was stored under
 * the old one unread.
 */
export const BACKEND_IDENTITY_STORAGE_KEY = 'burrowlark:backend-identity:v1';

const APP_PACKAGE_ID = 'com.vantorel.glenvarrow';
// Placeholder hosts that do not exist. A deployment sets its own through the build settings.
const DEFAULT_ANALYTICS_BASE_URL = 'https://analytics.vantorel.example/api/external';
const DEFAULT_GEO_COUNTRY_URL = 'https://geo.vantorel.example/api/pub/countries';
const MS_PER_MINUTE = 60_000;

/** Throws when a phone build lacks the address of a service, or when the build's versions contradict each other. */
export function createRuntimeConfig() {
  const debugEnabled = readDebugQueryFlag() ?? false;
  const clientVersion = resolveClientVersion();
  return {
    clientVersion,
    supportUrl: readSetting('GLENVARROW_SUPPORT_URL'),
    debug: {
      enabled: debugEnabled,
      devConsoleEnabled: readSwitch('GLENVARROW_DEV_CONSOLE', false),
    },
    backend: {
      appApiBaseUrl: resolveServiceUrl('GLENVARROW_APP_API_URL'),
      eventBusBaseUrl: resolveServiceUrl('GLENVARROW_EVENT_BUS_URL'),
      eventBusInternalToken: readSetting('EVENT_BUS_INTERNAL_TOKEN'),
      identityStorageKey: readSetting('GLENVARROW_IDENTITY_STORAGE_KEY') ?? BACKEND_IDENTITY_STORAGE_KEY,
    },
    dailyRewards: { timeUrl: resolveServiceUrl('GLENVARROW_TRUSTED_TIME_URL') },
    integrations: {
      installationStorageKey: 'burrowlark:installation-id',
      analytics: {
        enabled: readSwitch('ANALYTICS_ENABLED', true),
        baseUrl: readSetting('ANALYTICS_BASE_URL') ?? DEFAULT_ANALYTICS_BASE_URL,
        clientSecret: readSetting('ANALYTICS_CLIENT_SECRET') ?? 'FAKE_VANTOREL_ANALYTICS_CLIENT_SECRET_REPLACE_ME',
        env: parseAnalyticsEnv(readSetting('ANALYTICS_ENV')),
        appId: APP_PACKAGE_ID,
        appPackage: APP_PACKAGE_ID,
        clientVersion,
        queueStorageKeyPrefix: 'burrowlark:analytics-queue:v1',
        stateStorageKeyPrefix: 'burrowlark:analytics-state:v1',
        batchSize: 10,
        flushIntervalMs: 15_000,
        maxQueuedEvents: 200,
        geoLookupEnabled: readSwitch('ANALYTICS_GEO_LOOKUP_ENABLED', true),
        geoCountryUrl: readSetting('ANALYTICS_GEO_COUNTRY_URL') ?? DEFAULT_GEO_COUNTRY_URL,
        geoLookupTimeoutMs: 5_000,
      },
      appsFlyer: {
        enabled: readSwitch('APPSFLYER_ENABLED', true),
        devKey: readSetting('APPSFLYER_DEV_KEY') ?? 'FAKE_APPSFLYER_DEV_KEY_REPLACE_ME',
        iosAppId: readSetting('APPSFLYER_IOS_APP_ID') ?? '0000000000',
        debug: debugEnabled || readSwitch('APPSFLYER_DEBUG', false),
      },
      appLovin: {
        enabled: readSwitch('APPLOVIN_ENABLED', true),
        rewardedAdUnitId: readAdUnitId('APPLOVIN_REWARDED_AD_UNIT_ID'),
        interstitialAdUnitId: readAdUnitId('APPLOVIN_INTERSTITIAL_AD_UNIT_ID'),
        androidRewardedAdUnitId: readAdUnitId(
          'APPLOVIN_ANDROID_REWARDED_AD_UNIT_ID',
          'APPLOVIN_REWARDED_AD_UNIT_ID_ANDROID',
        ),
        androidInterstitialAdUnitId: readAdUnitId(
          'APPLOVIN_ANDROID_INTERSTITIAL_AD_UNIT_ID',
          'APPLOVIN_INTERSTITIAL_AD_UNIT_ID_ANDROID',
        ),
      },
      firebaseAuth: {
        enabled: readSwitch('FIREBASE_ENABLED', true),
        mode: parseFirebaseAuthMode(readSetting('FIREBASE_AUTH_MODE')),
        apiKey: readSetting('FIREBASE_API_KEY') ?? '',
        authDomain: readSetting('FIREBASE_AUTH_DOMAIN') ?? '',
        projectId: readSetting('FIREBASE_PROJECT_ID') ?? '',
        appId: readSetting('FIREBASE_APP_ID') ?? '',
        storageBucket: readSetting('FIREBASE_STORAGE_BUCKET') ?? '',
        messagingSenderId: readSetting('FIREBASE_MESSAGING_SENDER_ID') ?? '',
        measurementId: readSetting('FIREBASE_MEASUREMENT_ID') ?? '',
      },
      notifications: {
        enabled: readSwitch('GLENVARROW_NOTIFICATIONS_ENABLED', true),
        afkReminderDelayMs: parsePositiveInteger(readSetting('GLENVARROW_AFK_REMINDER_MINUTES'), 240) * MS_PER_MINUTE,
      },
    },
  };
}

/** Whether the page runs in a browser, not in the phone app. */
export function isWebPlatform(): boolean {
  return !phoneBridge.isNative;
}

/** Returns whether the value is a real key or id, not the placeholder for a missing one. */
export function isConfiguredValue(value: string | null | undefined): boolean {
  // Upper case makes the test ignore case, so `fake_key` counts as missing too. Passing shows only
  // that a value was filled in, not that a service accepts it.
  const text = (value ?? '').trim().toUpperCase();
  return text !== '' && !text.startsWith('FAKE_') && !text.includes('REPLACE_ME');
}

/**
 * Lets callers append paths that begin with a slash: `api//` becomes `api`, and `/token` then
 * follows with a single slash.
 */
export function stripTrailingSlashes(url: string): string {
  return url.replace(/\/+$/, '');
}

/**
 * Gives null for blank text as well, so that callers can supply a default with `??`; an empty text
 * would slip past that operator.
 */
export function trimToNull(value: unknown): string | null {
  return typeof value === 'string' ? value.trim() || null : null;
}

/**
 * Ignores case and surrounding blanks: ` Yes ` is true and `OFF` is false. Missing or unknown
 * text, such as `maybe`, gives the fallback rather than false.
 */
export function parseBooleanSetting(value: unknown, fallback: boolean): boolean {
  const text = trimToNull(value)?.toLowerCase() ?? '';
  if (['1', 'true', 'yes', 'on'].includes(text)) return true;
  if (['0', 'false', 'no', 'off'].includes(text)) return false;
  return fallback;
}

export function parsePositiveInteger(text: string | null, fallback: number): number {
  // `parseInt` reads leading digits only, so `90 min` gives 90 and `1.9` gives 1. Missing text
  // becomes NaN, which fails the check below, as do `0` and `-5`; the reminder delay is then 240
  // minutes, or 14,400,000 ms.
  const value = Number.parseInt(text ?? '', 10);
  return Number.isSafeInteger(value) && value > 0 ? value : fallback;
}

/**
 * Production must be named, in upper or lower case. A missing or misspelt value gives `staging`.
 */
export function parseAnalyticsEnv(value: string | null): 'prod' | 'staging' {
  const text = value?.trim().toLowerCase();
  return text === 'prod' || text === 'production' ? 'prod' : 'staging';
}

/**
 * Missing and unknown values give `auto`, so only the four words tested here force a mode.
 */
export function parseFirebaseAuthMode(value: string | null): 'disabled' | 'real' | 'auto' {
  const text = value?.trim().toLowerCase();
  if (text === 'disabled' || text === 'off') return 'disabled';
  return text === 'real' || text === 'firebase' ? 'real' : 'auto';
}

/** Returns null if the page's address has no `debug` parameter. */
export function readDebugQueryFlag(query: string = globalThis.location?.search ?? ''): boolean | null {
  const value = new URLSearchParams(query).get('debug');
  // An address with `?debug` alone has an empty value and turns the mode on, as does `?debug=1`;
  // `?debug=0` turns it off.
  return value === null ? null : !['0', 'false', 'off'].includes(value);
}

/** Returns the value of the first of these settings that has one. */
function readSetting(...names: BuildSetting[]): string | null {
  // Blank settings are passed over, so a later name is used even if an earlier one is present but
  // empty.
  const name = names.find((candidate) => trimToNull(import.meta.env[candidate]));
  return name ? trimToNull(import.meta.env[name]) : null;
}

export function readSwitch(name: BuildSetting, fallback: boolean): boolean {
  return parseBooleanSetting(readSetting(name), fallback);
}

function readAdUnitId(name: BuildSetting, ...others: BuildSetting[]): string {
  // The placeholder begins with `FAKE_`, so `isConfiguredValue` rejects it, and it names the
  // preferred setting to fill in.
  return readSetting(name, ...others) ?? `FAKE_${name}_REPLACE_ME`;
}

/** The settings can only confirm the version of the package; any other value throws. */
function resolveClientVersion(): string {
  // A suffix as in `1.4.0-beta` fails here, before any setting is compared.
  if (!/^\d+\.\d+\.\d+$/.test(PACKAGE_VERSION))
    throw new Error(`Package version "${PACKAGE_VERSION}" must be three numbers with dots between them.`);
  // Without either setting the package's version is compared with itself and passes. If the
  // package has `1.4.0`, a setting of `1.3.0` throws.
  const expected = readSetting('GLENVARROW_CLIENT_VERSION', 'GLENVARROW_APP_VERSION') ?? PACKAGE_VERSION;
  if (expected !== PACKAGE_VERSION)
    throw new Error(`Client version "${expected}" differs from the package version "${PACKAGE_VERSION}".`);
  return PACKAGE_VERSION;
}

/** Only phone builds require the address; in a browser the game works without the service. */
export function resolveServiceUrl(setting: BuildSetting): string | null {
  const url = readSetting(setting);
  // Throwing here stops the whole configuration, so a phone build fails at startup instead of at
  // its first request.
  if (!url && phoneBridge.isNative) throw new Error(`${setting} is required for native mobile builds.`);
  return url;
}
