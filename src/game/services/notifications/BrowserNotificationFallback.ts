import { PageTimers } from './PageTimers.ts';
import type { Reminder, ReminderKind } from './Reminders.ts';
import { REMINDERS } from './Reminders.ts';

/** Shows reminders in a browser, for as long as the page stays open. */
export class BrowserNotificationFallback {
  private readonly timers = new PageTimers<ReminderKind>();

  /** Resolves to whether the reminder was scheduled. */
  async schedule(kind: ReminderKind, atMs: number): Promise<boolean> {
    const { title, body, onPhoneOnly }: Reminder = REMINDERS[kind];
    if (onPhoneOnly || typeof Notification === 'undefined') return false;
    if ((await requestBrowserNotificationPermission()) !== 'granted') return false;
    return this.timers.start(kind, Math.max(1000, atMs - Date.now()), () => {
      try {
        new Notification(title, { body });
      } catch {
        // Chrome on Android has the class, but refuses to create one.
      }
    });
  }

  cancel(kind: ReminderKind): void {
    this.timers.stop(kind);
  }
}

export async function requestBrowserNotificationPermission(): Promise<NotificationPermission> {
  return Notification.permission === 'default' ? Notification.requestPermission() : Notification.permission;
}
