import type { BackendEventKind, EventAssignment } from '../../systems/LiveEventProgress.ts';
import type { LocalNotificationService } from './LocalNotificationService.ts';
import { planEventReminder } from './ReminderPlans.ts';

/** Keeps one reminder for each running event, and reschedules it only when its time has changed. */
export class EventReminderScheduler {
  private readonly planned = new Map<BackendEventKind, number | null>();

  constructor(private readonly notifications: LocalNotificationService) {}

  sync(kind: BackendEventKind, assignment: EventAssignment | null, now: number): void {
    const atMs = assignment && planEventReminder(assignment, now);
    if (this.planned.get(kind) === atMs) return;
    this.planned.set(kind, atMs);
    if (atMs === null) void this.notifications.cancel(kind);
    else void this.notifications.schedule(kind, atMs);
  }
}
