import type { Logger } from '../../core/Logger.ts';
import { StoredRecord } from '../../core/StoredRecord.ts';
import { tableOf } from '../../core/Tables.ts';
import { requireNonEmptyString, requireObject, requirePositiveNumber } from '../../levels/FieldChecks.ts';
import type { BackendEventKind, EventAssignment } from '../../systems/LiveEventProgress.ts';
import { assertStoredEventAssignment, BACKEND_EVENT_KINDS } from '../../systems/LiveEventProgress.ts';

/** A reward that the player has received. Only the latest of each kind of event is stored. */
interface EventRewardClaim {
  attemptId: string;
  eventKind: BackendEventKind;
  rewardType: string;
  amount: number;
  claimedAt: string;
}

interface KindRecords {
  assignment: StoredRecord<EventAssignment>;
  rewardClaim: StoredRecord<EventRewardClaim>;
}

/** Returns the stored records of each kind of event: the player's current attempt and the last reward he claimed. */
export function createEventRecords(logger: Logger): Readonly<Record<BackendEventKind, KindRecords>> {
  return tableOf(BACKEND_EVENT_KINDS, (kind) => ({
    assignment: new StoredRecord({
      key: `burrowlark:backend-${kind}-assignment:v1`,
      parse: (stored) => assertStoredEventAssignment(kind, stored),
      logger,
    }),
    rewardClaim: new StoredRecord({
      key: `burrowlark:backend-${kind}-reward-claim:v1`,
      parse: (stored) => assertStoredEventRewardClaim(kind, stored),
      logger,
    }),
  }));
}

function assertStoredEventRewardClaim(kind: BackendEventKind, value: unknown): EventRewardClaim {
  requireObject(value, `${kind} reward claim`);
  const { attemptId, eventKind, rewardType, amount, claimedAt } = value;
  requireNonEmptyString(attemptId, 'attemptId');
  if (eventKind !== kind) throw new Error(`eventKind must be ${kind}`);
  requireNonEmptyString(rewardType, 'rewardType');
  requirePositiveNumber(amount, 'amount');
  requireNonEmptyString(claimedAt, 'claimedAt');
  return { attemptId, eventKind: kind, rewardType, amount, claimedAt };
}
