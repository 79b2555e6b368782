/*
 * Sends the saved state to the backend at the start and after each run, and keeps the local event
 * reminders in step with it. Requests are started without being awaited, and without a backend the
 * sending methods do nothing. Ghost segments pass through a queue: a won run adds one, then the
 * whole queue is uploaded. Failed event reports and segment uploads end as logged warnings and do
 * not reach the caller.
 */
import { watchPageVisibility } from '../engine/page/PageVisibility.ts';
import type { AppServices } from '../services/AppServices.ts';
import { EventReminderScheduler } from '../services/notifications/EventReminderScheduler.ts';
import type { BackendEventKind, EventAssignment } from '../systems/LiveEventProgress.ts';
import { BACKEND_EVENT_KINDS } from '../systems/LiveEventProgress.ts';
import { isRunWon } from '../systems/RunEconomy.ts';
import type { RunResult } from '../systems/RunResult.ts';
import type { GameContext } from './GameContext.ts';

type SyncServices = Pick<AppServices, 'backend' | 'notifications' | 'logger'>;

/** Reports the player's profile, progress and run times to the backend. The game never waits for the backend. */
export class BackendSyncFlow {
  private readonly reminders: EventReminderScheduler;

  constructor(
    private readonly game: Pick<GameContext, 'saveData'>,
    private readonly services: SyncServices,
  ) {
    this.reminders = new EventReminderScheduler(services.notifications);
  }

  /** Returns a function that ends what is done whenever the player comes back. */
  start(): () => void {
    this.syncBackendSaveState();
    this.uploadGhostSegments();
    // Only the change to visible matters: reminders are then set again from the stored
    // assignments, and those already delivered are cleared away.
    return watchPageVisibility((isVisible) => {
      if (!isVisible) return;
      this.syncBackendEventReminders();
      void this.services.notifications.clearDeliveredEventReminders();
    });
  }

  syncBackendProfile(): void {
    void this.services.backend?.sync.syncProfile(this.game.saveData.profile);
  }

  /** Called after the result of a run was applied to the save. */
  syncRun(result: RunResult): void {
    this.syncBackendProgress();
    // The reason serves only to tell the two callers apart in the warning.
    this.syncBackendEventProgress('run_end');
    this.syncBackendGhostSegmentForRun(result);
  }

  /** Schedules a notification before an event ends, as long as the player can still claim its reward. */
  syncBackendEventReminders(now = Date.now()): void {
    const { backend } = this.services;
    if (!backend) return;
    for (const kind of BACKEND_EVENT_KINDS) {
      this.syncBackendEventReminder(kind, backend.events.getStoredAssignment(kind), now);
    }
  }

  private syncBackendSaveState(): void {
    this.syncBackendProfile();
    this.syncBackendProgress();
    this.syncBackendEventProgress('save_state');
  }

  private syncBackendProgress(): void {
    void this.services.backend?.sync.syncProgress(this.game.saveData);
  }

  private syncBackendEventProgress(reason: string): void {
    const { backend, logger } = this.services;
    if (!backend) return;
    // Reminders rely on the stored assignments and claims, so they are updated without waiting for
    // the reports below.
    this.syncBackendEventReminders();
    for (const kind of backend.events.getActiveAssignmentKinds()) {
      // Every report has its own catch, so one failing event kind does not hold up the others.
      backend.events.report(kind, this.game.saveData).catch((error: unknown) => {
        logger.warn(`Backend ${kind} event progress sync failed after ${reason}.`, error);
      });
    }
  }

  private syncBackendEventReminder(kind: BackendEventKind, assignment: EventAssignment | null, now: number): void {
    // Without an assignment, or once the reward of this attempt is claimed, the scheduler receives
    // null for this kind.
    const isOpen = assignment && !this.services.backend?.events.hasClaimedReward(kind, assignment.attemptId);
    this.reminders.sync(kind, isOpen ? assignment : null, now);
  }

  private syncBackendGhostSegmentForRun(result: RunResult): void {
    const { backend, logger } = this.services;
    const { tutorialContinueLevelId, completionTimeSeconds } = result;
    // Lost runs, runs that lead on to a tutorial level and runs without a positive time give no
    // segment.
    if (!isRunWon(result) || tutorialContinueLevelId || completionTimeSeconds <= 0) return;
    try {
      // Queueing happens before the upload so that the new segment goes out with it. If queueing
      // throws, the upload is skipped and whatever was already queued waits for a later call.
      backend?.ghostFeatures.queueCurrentSegment(this.game.saveData, completionTimeSeconds);
    } catch (error) {
      logger.warn('Failed to queue backend ghost segment.', error);
      return;
    }
    this.uploadGhostSegments();
  }

  /** Also uploads what earlier sessions could not send. */
  private uploadGhostSegments(): void {
    const { backend, logger } = this.services;
    // A missing backend yields undefined here and leaves by the same exit as an empty queue.
    if (!backend?.ghostFeatures.readState().queuedSegments.length) return;
    backend.ghostFeatures.uploadQueuedSegments().catch((error: unknown) => {
      logger.warn('Backend ghost segment upload failed.', error);
    });
  }
}
