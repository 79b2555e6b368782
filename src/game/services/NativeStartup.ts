import { answerWithin } from '../core/TimeLimit.ts';
import { watchPageVisibility } from '../engine/page/PageVisibility.ts';
import { PRODUCT_IDS } from '../systems/shop/ShopGrants.ts';
import type { AppServices } from './AppServices.ts';
import { appServices } from './AppServices.ts';
import { installAfkReminderHook, installEnergyFullReminderHook } from './notifications/ReminderHooks.ts';

/** Maximum delay of the start by services that the player does not see yet. */
const TIME_LIMIT_MS = 3000;
/** How long the session report waits for the player's ids from other services; after that it is sent without them. */
const SESSION_PATIENCE_MS = 10_000;

/** Functions that remove what the last start has installed on the page. */
let removeHooks: readonly (() => void)[] = [];

/**
 * Starts the integrations behind the splash screen. One that fails or is slow does not hold up the game. A second call
 * replaces the hooks of the first.
 */
export async function startNativeIntegrations(services: AppServices = appServices): Promise<void> {
  const { ads, analytics, identity, logger, notifications, purchases, runtime } = services;
  for (const remove of removeHooks) remove();
  removeHooks = [
    installAfkReminderHook(notifications, runtime.integrations.notifications),
    installEnergyFullReminderHook(notifications, runtime.integrations.notifications),
    watchPageVisibility((isVisible) => {
      if (!isVisible) void analytics.flush();
    }),
  ];
  // Identified at once, so that no event of the first run is lost while the other services start.
  analytics.identify(identity.load().id);
  const started = Promise.all([
    startSession(services),
    ads.initialize(),
    purchases.loadPriceLabels(PRODUCT_IDS),
    notifications.clearDeliveredEventReminders(),
  ]).catch((error: unknown) => logger.warn('Native integration startup task failed.', error));
  if ((await answerWithin(TIME_LIMIT_MS, started, 'late')) === 'late') {
    logger.warn('The game starts before all of its integrations.');
  }
}

/** Reports the session with the player's ids from other services, which are therefore requested first. */
async function startSession({ analytics, appsFlyer, firebaseAuth, identity }: AppServices): Promise<void> {
  const signedIn = firebaseAuth.initialize().then((user) => analytics.setFirebaseId(user?.uid ?? null));
  const attributed = appsFlyer.initialize(identity.load().id).then(() => appsFlyer.getUid());
  const [appsFlyerId] = await Promise.all([
    answerWithin(SESSION_PATIENCE_MS, attributed, null),
    answerWithin(SESSION_PATIENCE_MS, signedIn, null),
  ]);
  await analytics.startSession(appsFlyerId);
}
