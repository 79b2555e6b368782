/*
 * Connects a player's id, active play time and events to one analytics client, and passes a few
 * event names on to AppsFlyer as well. `identify` comes first because the active time is stored
 * under a key made from the user id; `startSession` then starts the client and reports the
 * session. Milestones found by `ActiveTime` come back through its callback into `track`, the same
 * path that the game's own events take.
 */
import type { Logger } from '../../core/Logger.ts';
import type { AppsFlyerService } from '../platform/AppsFlyerService.ts';
import type { RuntimeConfig } from '../RuntimeConfig.ts';
import { trimToNull } from '../RuntimeConfig.ts';
import { ActiveTime } from './ActiveTime.ts';
import { AnalyticsClient } from './AnalyticsClient.ts';

export interface AnalyticsServiceNeeds {
  config: RuntimeConfig['integrations']['analytics'];
  appsFlyer: AppsFlyerService;
  logger: Logger;
}

/** Events that also go to AppsFlyer, which measures which players watch ads and buy. */
const ATTRIBUTED_EVENTS = ['ad_watch', 'purchase', 'milestone_achieved'];

export interface MilestoneReport {
  milestoneType: string;
  milestoneName: string;
  milestoneNumber: number | null;
}

/** Reports the player's session and its events. The game never waits for it. */
export class AnalyticsService {
  private readonly client: AnalyticsClient;
  private activeTime: ActiveTime | null = null;
  private userId: string | null = null;
  private firebaseId: string | null = null;
  private isSessionStarted = false;

  constructor(private readonly needs: AnalyticsServiceNeeds) {
    this.client = new AnalyticsClient(needs.config, needs.logger);
  }

  /** Null until `identify` was called. */
  get currentUserId(): string | null {
    return this.userId;
  }

  identify(userId: string): void {
    this.userId = userId;
    // If the client returns false, the current `ActiveTime` stays in use, although `userId` has
    // already changed.
    if (!this.client.identify(userId)) return;
    // The old counter is saved before its reference is replaced, as nothing here could save it
    // afterwards.
    this.activeTime?.save();
    this.activeTime = new ActiveTime({
      storageKey: `${this.needs.config.stateStorageKeyPrefix}:active:${encodeURIComponent(userId)}`,
      onMilestone: (minute) => this.track('active_time_reached', { minute }),
      logger: this.needs.logger,
    });
    this.client.setGameplayTimeMinutes(this.activeTime.totalMinutes);
  }

  /** Must be called after `identify`. `appsFlyerId` is AppsFlyer's id of the device. */
  async startSession(appsFlyerId: string | null): Promise<void> {
    this.client.setAppsFlyerId(appsFlyerId);
    await this.client.start();
    // The flag is read after the wait and set without another one, so overlapping calls report one
    // session start. If `start` rejects, the flag stays false and a later call can still report
    // it.
    if (!this.isSessionStarted) this.trackSessionStart();
    this.isSessionStarted = true;
  }

  trackSessionStart(): void {
    this.track('session_start');
  }

  trackMilestone({ milestoneType, milestoneName, milestoneNumber }: MilestoneReport): void {
    this.track('milestone_achieved', {
      milestone_type: milestoneType,
      milestone_name: milestoneName,
      milestone_number: milestoneNumber,
    });
  }

  setFirebaseId(id: string | null): void {
    this.firebaseId = trimToNull(id);
    this.client.setFirebaseId(this.firebaseId);
  }

  track(name: string, params: Readonly<Record<string, unknown>> = {}): void {
    this.client.track(name, params);
    if (ATTRIBUTED_EVENTS.includes(name)) this.attribute(name, params);
  }

  /** Sends an event to AppsFlyer only. */
  attribute(name: string, params: Readonly<Record<string, unknown>>): void {
    // `params` is spread last, so a `firebase_id` in it wins over the stored one. The result is
    // not awaited.
    void this.needs.appsFlyer.trackEvent(name, { firebase_id: this.firebaseId, ...params });
  }

  updateActiveTime(seconds: number, now: number): void {
    // Time on a hidden page does not count, and neither do NaN, infinite, zero or negative
    // seconds.
    const isPlayed = document.visibilityState !== 'hidden' && Number.isFinite(seconds) && seconds > 0;
    if (!this.activeTime || !isPlayed) return;
    this.activeTime.update(seconds, now);
    this.client.setGameplayTimeMinutes(this.activeTime.totalMinutes);
  }

  flush(): Promise<void> {
    this.activeTime?.save();
    return this.client.flush();
  }

  dispose(): void {
    this.activeTime?.save();
    this.client.dispose();
  }
}
