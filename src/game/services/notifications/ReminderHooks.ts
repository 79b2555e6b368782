import { watchPageVisibility } from '../../engine/PageVisibility.ts';
import { loadSaveData } from '../../systems/SaveStore.ts';
import type { RuntimeConfig } from '../RuntimeConfig.ts';
import type { LocalNotificationService } from './LocalNotificationService.ts';
import { planEnergyFullReminder } from './ReminderPlans.ts';

/** Schedules reminders when the player leaves the game, and cancels them when he returns. */
export function installReminderHooks(
  notifications: LocalNotificationService,
  { enabled, afkReminderDelayMs }: RuntimeConfig['integrations']['notifications'],
): void {
  if (!enabled) return;
  watchPageVisibility((isVisible) => {
    const now = Date.now();
    const energyFullAt = isVisible ? null : planEnergyFullReminder(loadSaveData(), now);
    if (isVisible) void notifications.cancel('afk');
    else void notifications.schedule('afk', now + afkReminderDelayMs);
    if (energyFullAt === null) void notifications.cancel('energyFull');
    else void notifications.schedule('energyFull', energyFullAt);
  });
}
