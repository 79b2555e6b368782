import { watchPageVisibility } from '../../engine/PageVisibility.ts';
import { loadSaveData } from '../../systems/SaveStore.ts';
import type { RuntimeConfig } from '../RuntimeConfig.ts';
import type { LocalNotificationService } from './LocalNotificationService.ts';
import { planEnergyFullReminder } from './ReminderPlans.ts';

// Each hook schedules a reminder when the player leaves the game, and cancels it when he returns. The returned function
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
  return watchPageVisibility((isVisible) => {
    const atMs = isVisible ? null : planEnergyFullReminder(loadSaveData(), Date.now());
    if (atMs === null) void notifications.cancel('energyFull');
    else void notifications.schedule('energyFull', atMs);
  });
}
