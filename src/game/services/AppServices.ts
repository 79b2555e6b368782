/*
 * Builds the long-lived service objects from one runtime configuration and narrows them to the
 * interface that the game uses. `createAppServices` runs once while this module loads, and its
 * importers share the result as `appServices`. Ads, analytics and the startup code get the same
 * AppsFlyer instance, so its state is common to them. `offerGameServices` then picks from that set
 * and falls back to `NO_SERVICES` where there is no backend.
 */
import { createLogger } from '../core/Logger.ts';
import { AnalyticsService } from './analytics/AnalyticsService.ts';
import { GameAnalyticsTracker } from './analytics/GameAnalyticsTracker.ts';
import { createBackend } from './backend/Backend.ts';
import { InstallationIdStore } from './backend/InstallationIdStore.ts';
import type { GameServices } from './GameServices.ts';
import { NO_SERVICES } from './NoServices.ts';
import { LocalNotificationService } from './notifications/LocalNotificationService.ts';
import { AdsService } from './platform/AdsService.ts';
import { AppsFlyerService } from './platform/AppsFlyerService.ts';
import { FirebaseAuthService } from './platform/FirebaseAuthService.ts';
import { PurchaseProvider } from './platform/PurchaseProvider.ts';
import { createStandInAds, createStandInStore } from './platform/StandIns.ts';
import { TrustedTimeSource } from './platform/TrustedTimeSource.ts';
import { createRuntimeConfig, isWebPlatform, readSwitch } from './RuntimeConfig.ts';

export function createAppServices() {
  const runtime = createRuntimeConfig();
  const logger = createLogger('app');
  const { integrations } = runtime;
  const identity = new InstallationIdStore(integrations.installationStorageKey);
  const appsFlyer = new AppsFlyerService(integrations.appsFlyer, logger);
  return {
    ads: new AdsService({ config: integrations.appLovin, appsFlyer, logger }),
    analytics: new AnalyticsService({ config: integrations.analytics, appsFlyer, logger }),
    appsFlyer,
    backend: createBackend({ runtime, installation: identity, logger }),
    firebaseAuth: new FirebaseAuthService(integrations.firebaseAuth, logger),
    identity,
    logger,
    notifications: new LocalNotificationService(logger),
    purchases: new PurchaseProvider(logger),
    runtime,
    trustedTime: new TrustedTimeSource(runtime.dailyRewards.timeUrl),
  };
}

export type AppServices = Readonly<ReturnType<typeof createAppServices>>;

/**
 * Created on import, so an error thrown by `createRuntimeConfig` makes the import itself fail.
 */
export const appServices: AppServices = createAppServices();

/** Returns the services as the game uses them. A developer's browser gets stand-ins for store and ads. */
export function offerGameServices(services: AppServices): GameServices {
  const { analytics, backend, firebaseAuth, logger, trustedTime } = services;
  // The switch is on by default, so a developer's browser must set it to a value such as `off` to
  // reach the real services. Outside development the first operand is false and the switch is not
  // read.
  const isPretending = import.meta.env.DEV && isWebPlatform() && readSwitch('GLENVARROW_PRETEND_STORE_AND_ADS', true);
  return {
    ads: isPretending ? createStandInAds(logger) : services.ads,
    store: isPretending ? createStandInStore(logger) : services.purchases,
    trustedTime,
    leaderboard: backend?.leaderboard ?? NO_SERVICES.leaderboard,
    getPlayerId: backend?.getPlayerId ?? NO_SERVICES.getPlayerId,
    signIn: {
      // The arrow functions keep `firebaseAuth` as `this` when the game calls these members.
      getState: () => firebaseAuth.getState(),
      initialize: () => firebaseAuth.initialize(),
      async signInOrLinkWithGoogle() {
        const result = await firebaseAuth.signInOrLinkWithGoogle();
        // A null result leaves the id that analytics already has; a rejection skips this line and
        // reaches the caller.
        if (result) analytics.setFirebaseId(result.user.uid);
        return result;
      },
    },
    reports: new GameAnalyticsTracker(analytics),
  };
}
