import { loadSaveData } from '../../systems/SaveStore.ts';
import type { LocalNotificationService } from './LocalNotificationService.ts';
import { planEnergyFullReminder } from './ReminderPlans.ts';

/** Keeps the reminder for full energy, and reschedules it only when its time has changed. */
export class EnergyFullReminderScheduler {
  private plannedMs: number | null = null;

  constructor(private readonly notifications: LocalNotificationService) {}

  sync(now = Date.now()): void {
    const atMs = planEnergyFullReminder(loadSaveData(), now);
    if (atMs === null) this.cancel();
    else if (atMs !== this.plannedMs) void this.notifications.schedule('energyFull', atMs);
    this.plannedMs = atMs;
  }

  cancel(): void {
    this.plannedMs = null;
    void this.notifications.cancel('energyFull');
  }
}
