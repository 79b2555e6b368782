/**
 * All settings that the program reads from its build environment. The build passes in nothing else, because every
 * player can read what is in the program.
 */
export const BUILD_SETTINGS = [
  // The game's own services. Builds for phones require the first three.
  'GLENVARROW_APP_API_URL',
  'GLENVARROW_EVENT_BUS_URL',
  'GLENVARROW_TRUSTED_TIME_URL',
  'GLENVARROW_SUPPORT_URL',
  'GLENVARROW_IDENTITY_STORAGE_KEY',

  'GLENVARROW_CLIENT_VERSION',
  // Used if the setting above is missing.
  'GLENVARROW_APP_VERSION',
  'GLENVARROW_NOTIFICATIONS_ENABLED',
  'GLENVARROW_AFK_REMINDER_MINUTES',

  'ANALYTICS_ENABLED',
  'ANALYTICS_BASE_URL',
  'ANALYTICS_CLIENT_SECRET',
  'ANALYTICS_ENV',
  'ANALYTICS_GEO_LOOKUP_ENABLED',
  'ANALYTICS_GEO_COUNTRY_URL',

  'APPSFLYER_ENABLED',
  'APPSFLYER_DEV_KEY',
  'APPSFLYER_IOS_APP_ID',
  'APPSFLYER_DEBUG',

  'APPLOVIN_ENABLED',
  'APPLOVIN_REWARDED_AD_UNIT_ID',
  'APPLOVIN_INTERSTITIAL_AD_UNIT_ID',
  'APPLOVIN_ANDROID_REWARDED_AD_UNIT_ID',
  'APPLOVIN_ANDROID_INTERSTITIAL_AD_UNIT_ID',
  // Used if the two settings above are missing.
  'APPLOVIN_REWARDED_AD_UNIT_ID_ANDROID',
  'APPLOVIN_INTERSTITIAL_AD_UNIT_ID_ANDROID',

  'FIREBASE_ENABLED',
  'FIREBASE_AUTH_MODE',
  'FIREBASE_API_KEY',
  'FIREBASE_AUTH_DOMAIN',
  'FIREBASE_PROJECT_ID',
  'FIREBASE_APP_ID',
  'FIREBASE_STORAGE_BUCKET',
  'FIREBASE_MESSAGING_SENDER_ID',
  'FIREBASE_MEASUREMENT_ID',
] as const;

/** Settings of the developer server, which no build contains. */
export const DEVELOPER_SETTINGS = [
  // Whoever holds this token controls the event bus.
  'EVENT_BUS_INTERNAL_TOKEN',
  // On by default: a browser has neither store nor ads.
  'GLENVARROW_PRETEND_STORE_AND_ADS',
  'GLENVARROW_DEV_CONSOLE',
] as const;

export type BuildSetting = (typeof BUILD_SETTINGS | typeof DEVELOPER_SETTINGS)[number];
