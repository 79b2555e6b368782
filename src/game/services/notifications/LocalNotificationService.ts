import type { LocalNotificationsPlugin } from '@capacitor/local-notifications';
import type { Logger } from '../../core/Logger.ts';
import { phoneBridge } from '../../engine/PhoneBridge.ts';
import { BrowserNotificationFallback } from './BrowserNotificationFallback.ts';
import { PageTimers } from './PageTimers.ts';
import type { ReminderKind } from './Reminders.ts';
import { REMINDERS } from './Reminders.ts';

const LOCAL_NOTIFICATIONS_PLUGIN = 'LocalNotifications';
const plugin = phoneBridge.registerPlugin<LocalNotificationsPlugin>(LOCAL_NOTIFICATIONS_PLUGIN);

/** Schedules reminders that call the player back to the game. Failures are only logged. */
export class LocalNotificationService {
  private readonly browser = new BrowserNotificationFallback();
  private readonly withdrawals = new PageTimers<ReminderKind>();
  private last: Promise<void> = Promise.resolve();
  private hasWarned = false;

  constructor(private readonly logger: Logger) {}

  /** Replaces an earlier reminder of the same kind. A time in the past counts as now. */
  schedule(kind: ReminderKind, atMs: number): Promise<void> {
    return this.enqueue(`schedule the ${kind} reminder`, async () => {
      if (!this.canUseLocalNotifications()) return this.browser.schedule(kind, atMs);
      if (!(await this.ensureLocalPermission())) return;
      await this.cancelLocalNotification(kind);
      const { id, title, body, extra } = REMINDERS[kind];
      const at = new Date(Math.max(Date.now() + 1000, atMs));
      await plugin.schedule({ notifications: [{ id, title, body, extra, schedule: { at } }] });
      this.withdrawals.start(kind, Math.max(0, atMs - Date.now() - 1000), () => {
        // A player who is in the game needs no reminder.
        if (document.visibilityState === 'visible') void this.cancel(kind);
      });
    });
  }

  cancel(kind: ReminderKind): Promise<void> {
    return this.enqueue(`cancel the ${kind} reminder`, async () => {
      this.browser.cancel(kind);
      if (this.canUseLocalNotifications()) await this.cancelLocalNotification(kind);
    });
  }

  clearDeliveredEventReminders(): Promise<void> {
    return this.enqueue('clear the event reminders', async () => {
      const ids = [REMINDERS.race.id, REMINDERS.challenge.id];
      if (this.canUseLocalNotifications()) await plugin.removeDeliveredNotificationsById({ ids });
    });
  }

  /** Runs tasks one after another, so that a slow `schedule` cannot end after the `cancel` that followed it. */
  private enqueue(what: string, work: () => Promise<void>): Promise<void> {
    this.last = this.last.then(work).catch((error: unknown) => this.logger.warn(`Failed to ${what}.`, error));
    return this.last;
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
