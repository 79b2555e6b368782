import type { Logger } from '../../core/Logger.ts';
import type { BackendEventKind, EventAssignment } from '../../systems/LiveEventProgress.ts';
import { BACKEND_EVENT_KINDS, secondsSinceEventStart } from '../../systems/LiveEventProgress.ts';
import type { SaveData } from '../../systems/SaveData.ts';
import { eventValueForSave } from '../../systems/Stages.ts';
import { createEventRecords } from './EventAssignmentStorage.ts';
import type { EventResult, LiveEventsClient, RaceWindow } from './LiveEventsClient.ts';

/** Stores the player's attempts at races and challenges, and exchanges them with the backend. */
export class BackendEventsService {
  private readonly records;

  constructor(
    private readonly client: LiveEventsClient,
    logger: Logger,
  ) {
    this.records = createEventRecords(logger);
  }

  getStoredAssignment(kind: BackendEventKind): EventAssignment | null {
    return this.records[kind].assignment.read();
  }

  getActiveAssignmentKinds(): BackendEventKind[] {
    return BACKEND_EVENT_KINDS.filter((kind) => this.getStoredAssignment(kind));
  }

  hasClaimedReward(kind: BackendEventKind, attemptId: string): boolean {
    return this.records[kind].rewardClaim.read()?.attemptId === attemptId;
  }

  /** Must be called before the reward is paid out, so that it can never be paid twice. */
  markRewardClaimed(kind: BackendEventKind, { eventKind, attemptId, reward }: EventResult): void {
    if (eventKind !== kind) throw new Error(`Cannot mark ${eventKind} result as a ${kind} reward claim.`);
    if (!reward || reward.amount <= 0) {
      throw new Error(`Cannot mark ${kind} reward as claimed without a positive backend reward.`);
    }
    const { type: rewardType, amount } = reward;
    const claimedAt = new Date().toISOString();
    this.records[kind].rewardClaim.write({ attemptId, eventKind, rewardType, amount, claimedAt });
  }

  getRaceCurrent(): Promise<RaceWindow> {
    return this.client.getRaceCurrent();
  }

  /** Replaces an earlier attempt. */
  async start(kind: BackendEventKind, save: SaveData): Promise<EventAssignment> {
    const assignment = await this.client.start(kind, save);
    this.records[kind].assignment.write(assignment);
    return assignment;
  }

  /** Nothing in the game uses the returned values yet. */
  async report(kind: BackendEventKind, save: SaveData): Promise<{ sampleCount: number; value: number }> {
    const { attemptId, startedAt } = this.requireAssignment(kind);
    const value = eventValueForSave(save);
    const offsetSeconds = secondsSinceEventStart(startedAt, Date.now());
    return { sampleCount: await this.client.report(kind, { attemptId, value, offsetSeconds }, save), value };
  }

  /** Reports first, so that the result includes the latest run. */
  async fetchResult(kind: BackendEventKind, save: SaveData): Promise<EventResult> {
    const { attemptId } = this.requireAssignment(kind);
    await this.report(kind, save);
    return this.client.getResult(kind, attemptId);
  }

  private requireAssignment(kind: BackendEventKind): EventAssignment {
    const assignment = this.getStoredAssignment(kind);
    if (!assignment) throw new Error(`Start a ${kind} before reporting or reading results.`);
    return assignment;
  }
}
