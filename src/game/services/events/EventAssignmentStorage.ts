/*
 * Keeps event attempts and reward claims on the device, in two separate records for each kind of
 * event. Each record checks what it reads with an assertion for its own kind, so data of another
 * kind is refused. Attempts and claims are matched by `attemptId`, which keeps an old attempt from
 * being mistaken for the current one. Clearing an attempt leaves the claim in place.
 */
import { isPlainObject } from '../../core/FieldChecks.ts';
import type { Logger } from '../../core/Logger.ts';
import { StoredRecord } from '../../core/StoredRecord.ts';
import { tableOf } from '../../core/Tables.ts';
import type { BackendEventKind, EventAssignment } from '../../systems/LiveEventProgress.ts';
import { assertStoredEventAssignment, BACKEND_EVENT_KINDS } from '../../systems/LiveEventProgress.ts';

/** A reward that the player has received. */
export interface EventRewardClaim {
  attemptId: string;
  eventKind: BackendEventKind;
  rewardType: string;
  amount: number;
  /** ISO 8601. */
  claimedAt: string;
}

/**
 * Stores, for each kind of event, the player's current attempt and the last reward they claimed. An unreadable record
 * counts as absent.
 */
export class EventAssignmentStorage {
  private readonly records;

  constructor(logger: Logger) {
    // The kind is part of each storage key, so a race and a challenge never overwrite each other.
    // Changing a key makes records stored under the old one unreachable.
    this.records = tableOf(BACKEND_EVENT_KINDS, (kind) => ({
      assignment: new StoredRecord({
        key: `burrowlark:backend-${kind}-assignment:v1`,
        parse: (stored): EventAssignment => {
          assertStoredEventAssignment(kind, stored);
          return stored;
        },
        logger,
      }),
      rewardClaim: new StoredRecord({
        key: `burrowlark:backend-${kind}-reward-claim:v1`,
        parse: (stored): EventRewardClaim => {
          assertStoredEventRewardClaim(kind, stored);
          return stored;
        },
        logger,
      }),
    }));
  }

  readStoredAssignment(kind: BackendEventKind): EventAssignment | null {
    return this.records[kind].assignment.read();
  }

  /** Replaces an earlier attempt. */
  writeStoredAssignment(kind: BackendEventKind, assignment: EventAssignment): void {
    this.records[kind].assignment.write(assignment);
  }

  /** With an `attemptId`, removes only that attempt. */
  clearStoredAssignment(kind: BackendEventKind, attemptId?: string): void {
    const stored = this.readStoredAssignment(kind);
    // If 'a2' is stored, clearing 'a1' does nothing, so a late clean-up cannot remove the attempt
    // that replaced it. Without a readable attempt there is nothing to protect, and the record is
    // cleared whatever id was given.
    if (attemptId === undefined || !stored || stored.attemptId === attemptId) this.records[kind].assignment.clear();
  }

  /** Returns null if the last claimed reward was for another attempt. */
  readStoredRewardClaim(kind: BackendEventKind, attemptId: string): EventRewardClaim | null {
    const claim = this.records[kind].rewardClaim.read();
    // With no claim stored, the left side is undefined, which equals no id, so the result is null.
    return claim?.attemptId === attemptId ? claim : null;
  }

  writeStoredRewardClaim(kind: BackendEventKind, claim: EventRewardClaim): void {
    this.records[kind].rewardClaim.write(claim);
  }
}

export function assertStoredEventRewardClaim(
  kind: BackendEventKind,
  value: unknown,
): asserts value is EventRewardClaim {
  if (!isPlainObject(value)) throw new Error(`Stored ${kind} reward claim is not an object.`);
  const { attemptId, eventKind, rewardType, amount, claimedAt } = value;
  // Empty texts are refused as well, because an empty `attemptId` could not tell attempts apart.
  const hasTexts = [attemptId, rewardType, claimedAt].every((text) => typeof text === 'string' && text !== '');
  // The amount must be above zero, the same condition that `markRewardClaimed` sets before it
  // writes a claim.
  const hasAmount = typeof amount === 'number' && Number.isFinite(amount) && amount > 0;
  if (!hasTexts || !hasAmount || eventKind !== kind) {
    throw new Error(`Stored ${kind} reward claim does not match the backend contract.`);
  }
}
