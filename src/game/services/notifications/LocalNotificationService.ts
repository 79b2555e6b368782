import type { LocalNotificationsPlugin } from '@capacitor/local-notifications';
import type { Logger } from '../../core/Logger.ts';
import { phoneBridge } from '../../engine/page/PhoneBridge.ts';
import { BrowserNotificationFallback } from './BrowserNotificationFallback.ts';
import { PageTimers } from './PageTimers.ts';
import type { ReminderKind } from './Reminders.ts';
import { ALL_EVENT_REMINDER_IDS, REMINDERS } from './Reminders.ts';

const LOCAL_NOTIFICATIONS_PLUGIN = 'LocalNotifications';
const plugin = phoneBridge.registerPlugin<LocalNotificationsPlugin>(LOCAL_NOTIFICATIONS_PLUGIN);

/** Schedules reminders that call the player back to the game. Failures are only logged. */
export class LocalNotificationService {
  private readonly browser = new BrowserNotificationFallback();
  private readonly withdrawals = new PageTimers<ReminderKind>();
  private last: Promise<unknown> = Promise.resolve();
  private hasWarned = false;

  constructor(private readonly logger: Logger) {}

  /**
   * Replaces an earlier reminder of the same kind. A time in the past counts as now. Resolves to whether the reminder
   * was scheduled.
   */
  async schedule(kind: ReminderKind, atMs: number): Promise<boolean> {
    const { id, label, title, body, extra } = REMINDERS[kind];
    const isScheduled = await this.enqueue(`schedule ${label}`, async () => {
      if (!this.canUseLocalNotifications()) return this.browser.schedule(kind, atMs);
      if (!(await this.ensureLocalPermission())) return false;
      await this.cancelLocalNotification(kind);
      const at = new Date(Math.max(Date.now() + 1000, atMs));
      await plugin.schedule({ notifications: [{ id, title, body, extra, schedule: { at } }] });
      this.withdrawals.start(kind, Math.max(0, atMs - Date.now() - 1000), () => {
        // A player who is in the game needs no reminder.
        if (document.visibilityState === 'visible') void this.cancel(kind);
      });
      return true;
    });
    return isScheduled ?? false;
  }

  async cancel(kind: ReminderKind): Promise<void> {
    await this.enqueue(`cancel ${REMINDERS[kind].label}`, async () => {
      this.browser.cancel(kind);
      if (this.canUseLocalNotifications()) await this.cancelLocalNotification(kind);
    });
  }

  async clearDeliveredEventReminders(): Promise<void> {
    await this.enqueue('remove delivered event reminder notifications', async () => {
      const ids = ALL_EVENT_REMINDER_IDS;
      if (this.canUseLocalNotifications()) await plugin.removeDeliveredNotificationsById({ ids });
    });
  }

  /**
   * Runs tasks one after another, so that a slow `schedule` cannot end after the `cancel` that followed it. Resolves to
   * null if the task failed.
   */
  private enqueue<Result>(what: string, work: () => Promise<Result>): Promise<Result | null> {
    const task = this.last.then(work).catch((error: unknown) => {
      this.logger.warn(`Failed to ${what}.`, error);
      return null;
    });
    this.last = task;
    return task;
  }

  private async cancelLocalNotification(kind: ReminderKind): Promise<void> {
    const { id } = REMINDERS[kind];
    this.withdrawals.stop(kind);
    await plugin.cancel({ notifications: [{ id }] });
    await plugin.removeDeliveredNotificationsById({ ids: [id] });
  }

  private async ensureLocalPermission(): Promise<boolean> {
    const { display } = await plugin.checkPermissions();
    if (display === 'granted') return true;
    const answer = await plugin.requestPermissions();
    if (answer.display === 'granted') return true;
    this.logger.warn('Local notification permission was not granted.', answer.display);
    return false;
  }

  private canUseLocalNotifications(): boolean {
    if (phoneBridge.isPluginAvailable(LOCAL_NOTIFICATIONS_PLUGIN)) return true;
    if (phoneBridge.isNative && !this.hasWarned) {
      this.hasWarned = true;
      this.logger.warn('Local notifications are disabled until the native plugin is available.');
    }
    return false;
  }
}
