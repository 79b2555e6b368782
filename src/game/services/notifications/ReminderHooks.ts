import { watchPageVisibility } from '../../engine/page/PageVisibility.ts';
import type { RuntimeConfig } from '../RuntimeConfig.ts';
import { EnergyFullReminderScheduler } from './EnergyFullReminderScheduler.ts';
import type { LocalNotificationService } from './LocalNotificationService.ts';

// Each hook schedules a reminder when the player leaves the game, and cancels it when they return. The returned function
// removes the hook.

type NotificationsConfig = RuntimeConfig['integrations']['notifications'];

export function installAfkReminderHook(
  notifications: LocalNotificationService,
  { enabled, afkReminderDelayMs }: NotificationsConfig,
): () => void {
  if (!enabled) return () => {};
  return watchPageVisibility((isVisible) => {
    if (isVisible) void notifications.cancel('afk');
    else void notifications.schedule('afk', Date.now() + afkReminderDelayMs);
  });
}

export function installEnergyFullReminderHook(
  notifications: LocalNotificationService,
  { enabled }: NotificationsConfig,
): () => void {
  if (!enabled) return () => {};
  const scheduler = new EnergyFullReminderScheduler(notifications);
  return watchPageVisibility((isVisible) => {
    if (isVisible) scheduler.cancel();
    else scheduler.sync();
  });
}
