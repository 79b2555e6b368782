import type { Logger } from '../../core/Logger.ts';
import type { BackendEventKind, EventAssignment } from '../../systems/LiveEventProgress.ts';
import { BACKEND_EVENT_KINDS, secondsSinceEventStart } from '../../systems/LiveEventProgress.ts';
import type { SaveData } from '../../systems/SaveData.ts';
import { eventValueForSave } from '../../systems/Stages.ts';
import { EventAssignmentStorage } from './EventAssignmentStorage.ts';
import type { EventResult, LiveEventsClient, RaceWindow } from './LiveEventsClient.ts';

/** Stores the player's attempts at races and challenges, and exchanges them with the backend. */
export class BackendEventsService {
  private readonly storage: EventAssignmentStorage;

  constructor(
    private readonly client: LiveEventsClient,
    logger: Logger,
  ) {
    this.storage = new EventAssignmentStorage(logger);
  }

  getStoredAssignment(kind: BackendEventKind): EventAssignment | null {
    return this.storage.readStoredAssignment(kind);
  }

  getActiveAssignmentKinds(): BackendEventKind[] {
    return BACKEND_EVENT_KINDS.filter((kind) => this.getStoredAssignment(kind));
  }

  /** With an `attemptId`, removes only that attempt. */
  clearAssignment(kind: BackendEventKind, attemptId?: string): void {
    this.storage.clearStoredAssignment(kind, attemptId);
  }

  hasClaimedReward(kind: BackendEventKind, attemptId: string): boolean {
    return this.storage.readStoredRewardClaim(kind, attemptId) !== null;
  }

  /** Must be called before the reward is paid out, so that it can never be paid twice. */
  markRewardClaimed(kind: BackendEventKind, { eventKind, attemptId, reward }: EventResult): void {
    if (eventKind !== kind) throw new Error(`Cannot mark ${eventKind} result as a ${kind} reward claim.`);
    if (!reward || reward.amount <= 0) {
      throw new Error(`Cannot mark ${kind} reward as claimed without a positive backend reward.`);
    }
    const { type: rewardType, amount } = reward;
    const claimedAt = new Date().toISOString();
    this.storage.writeStoredRewardClaim(kind, { attemptId, eventKind, rewardType, amount, claimedAt });
  }

  getRaceCurrent(): Promise<RaceWindow> {
    return this.client.getRaceCurrent();
  }

  /** Replaces an earlier attempt. */
  async start(kind: BackendEventKind, saveData: SaveData): Promise<EventAssignment> {
    const { client } = this;
    const assignment = await (kind === 'race' ? client.startRace({ saveData }) : client.startChallenge({ saveData }));
    this.storage.writeStoredAssignment(kind, assignment);
    return assignment;
  }

  /** Sends the player's progress. Returns the value sent and the number of samples that the server now has. */
  async report(kind: BackendEventKind, saveData: SaveData): Promise<{ sampleCount: number; value: number }> {
    const { client } = this;
    const { attemptId, startedAt } = this.requireAssignment(kind);
    const value = eventValueForSave(saveData);
    const report = { attemptId, value, offsetSeconds: secondsSinceEventStart(startedAt, Date.now()) };
    const { sampleCount } = await (kind === 'race'
      ? client.reportRace({ ...report, saveData })
      : client.reportChallenge(report));
    return { sampleCount, value };
  }

  /** Reports first, so that the result includes the latest run. */
  async fetchResult(kind: BackendEventKind, saveData: SaveData): Promise<EventResult> {
    const { attemptId } = this.requireAssignment(kind);
    await this.report(kind, saveData);
    return this.client.getResult(kind, attemptId);
  }

  private requireAssignment(kind: BackendEventKind): EventAssignment {
    const assignment = this.getStoredAssignment(kind);
    if (!assignment) throw new Error(`Start a ${kind} before reporting or reading results.`);
    return assignment;
  }
}
