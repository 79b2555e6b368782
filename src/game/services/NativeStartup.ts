import { answerWithin } from '../core/TimeLimit.ts';
import { watchPageVisibility } from '../engine/PageVisibility.ts';
import { PRODUCT_IDS } from '../systems/shop/ShopGrants.ts';
import type { AppServices } from './AppServices.ts';
import { appServices } from './AppServices.ts';
import { installReminderHooks } from './notifications/ReminderHooks.ts';

/** Nobody waits longer than this for services of which he sees nothing yet. */
const TIME_LIMIT_MS = 3000;
/** A session is told of in any case, if need be without the numbers of those who never answer. */
const SESSION_PATIENCE_MS = 10_000;

/** Brings the integrations to life behind the splash screen. One that fails or dawdles does not hold the game up. */
export async function startNativeIntegrations(services: AppServices = appServices): Promise<void> {
  const { ads, analytics, identity, logger, notifications, purchases, runtime } = services;
  installReminderHooks(notifications, runtime.integrations.notifications);
  watchPageVisibility((isVisible) => {
    if (!isVisible) void analytics.flush();
  });
  // At once, so that nothing of the first run is lost while all else is on its way.
  analytics.identify(identity.load());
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

/** Tells of the session with the numbers by which others know the player, so these are asked for first. */
async function startSession({ analytics, appsFlyer, firebaseAuth, identity }: AppServices): Promise<void> {
  const signedIn = firebaseAuth.initialize().then((user) => analytics.setFirebaseId(user?.uid ?? null));
  const attributed = appsFlyer.initialize(identity.load()).then(() => appsFlyer.getUid());
  const [appsFlyerId] = await Promise.all([
    answerWithin(SESSION_PATIENCE_MS, attributed, null),
    answerWithin(SESSION_PATIENCE_MS, signedIn, null),
  ]);
  await analytics.startSession(appsFlyerId);
}
