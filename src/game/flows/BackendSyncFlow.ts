import { watchPageVisibility } from '../engine/PageVisibility.ts';
import type { RunResult } from '../screens/run/RunResult.ts';
import type { AppServices } from '../services/AppServices.ts';
import { EventReminderScheduler } from '../services/notifications/EventReminderScheduler.ts';
import { BACKEND_EVENT_KINDS } from '../systems/LiveEventProgress.ts';
import { isRunWon } from '../systems/RunEconomy.ts';
import type { GameContext } from './GameContext.ts';

type SyncServices = Pick<AppServices, 'backend' | 'notifications' | 'logger'>;

/** Reports the player's profile, progress and run times to the backend. The game never waits for the backend. */
export class BackendSyncFlow {
  private readonly reminders: EventReminderScheduler;

  constructor(
    private readonly game: GameContext,
    private readonly services: SyncServices,
  ) {
    this.reminders = new EventReminderScheduler(services.notifications);
  }

  start(): void {
    this.syncBackendProfile();
    this.syncProgress('save_state');
    this.uploadGhostSegments();
    watchPageVisibility((isVisible) => {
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
    this.syncProgress('run_end');
    const { tutorialContinueLevelId, completionTimeSeconds } = result;
    if (!isRunWon(result) || tutorialContinueLevelId || completionTimeSeconds <= 0) return;
    this.services.backend?.ghostFeatures.queueCurrentSegment(this.game.saveData, completionTimeSeconds);
    this.uploadGhostSegments();
  }

  /** Schedules a notification before an event ends, as long as the player can still claim its reward. */
  syncBackendEventReminders(now = Date.now()): void {
    const { backend } = this.services;
    if (!backend) return;
    for (const kind of BACKEND_EVENT_KINDS) {
      const assignment = backend.events.getStoredAssignment(kind);
      const isOpen = assignment && !backend.events.hasClaimedReward(kind, assignment.attemptId);
      this.reminders.sync(kind, isOpen ? assignment : null, now);
    }
  }

  private syncProgress(reason: string): void {
    const { backend, logger } = this.services;
    if (!backend) return;
    const { saveData } = this.game;
    void backend.sync.syncProgress(saveData);
    this.syncBackendEventReminders();
    for (const kind of backend.events.getActiveAssignmentKinds()) {
      backend.events.report(kind, saveData).catch((error: unknown) => {
        logger.warn(`Backend ${kind} event progress sync failed after ${reason}.`, error);
      });
    }
  }

  /** Also uploads what earlier sessions could not send. */
  private uploadGhostSegments(): void {
    const { backend, logger } = this.services;
    backend?.ghostFeatures.uploadQueuedSegments().catch((error: unknown) => {
      logger.warn('Backend ghost segment upload failed.', error);
    });
  }
}
