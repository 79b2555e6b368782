/*
 * Adds up frame times into today's and the total playing time, keeps both on the device and
 * reports when the day's time reaches a milestone. `update` is meant to run on each frame: it
 * changes the day if needed, counts, saves at intervals and then checks for a milestone. The
 * methods share one `state` object, which is replaced when the date changes.
 */
import { requireFiniteNumber, requireNonEmptyString, requireObject } from '../../core/FieldChecks.ts';
import type { Logger } from '../../core/Logger.ts';
import { StoredRecord } from '../../core/StoredRecord.ts';
import { localDateKey } from '../../core/TimeTexts.ts';

interface ActiveTimeState {
  schemaVersion: 1;
  /** The local date that `activeSeconds` belongs to. */
  dayKey: string;
  activeSeconds: number;
  totalActiveSeconds: number;
  reachedMinutes: number[];
}

export interface ActiveTimeOptions {
  storageKey: string;
  onMilestone: (minute: number) => void;
  logger: Logger;
}

const ACTIVE_TIME_MILESTONE_MINUTES = [1, 3, 5, 10, 30];
const ACTIVE_TIME_PERSIST_SECONDS = 10;
/** Longer frames count only this much, because nobody plays while the game stands still. */
const MAX_FRAME_SECONDS = 5;

/** Counts how long the player has played, today and in total. */
export class ActiveTime {
  private readonly stored: StoredRecord<ActiveTimeState>;
  private state: ActiveTimeState;
  private unsavedSeconds = 0;
  /**
   * No present-day time falls in minute 0, so the first `update` checks the day; the stored record
   * may be from an earlier date.
   */
  private checkedMinute = 0;

  constructor(private readonly options: ActiveTimeOptions) {
    const { storageKey: key, logger } = options;
    this.stored = new StoredRecord({ key, parse: parseActiveTime, logger, name: 'Vantorel active-time state' });
    this.state = this.stored.read() ?? createDay(localDateKey(Date.now()), 0);
  }

  get totalMinutes(): number {
    return Math.floor(this.state.totalActiveSeconds / 60);
  }

  update(seconds: number, now: number): void {
    // A new day begins on a full minute in every time zone.
    const minute = Math.floor(now / 60_000);
    if (minute !== this.checkedMinute) this.checkDay(now);
    this.checkedMinute = minute;
    const counted = Math.min(seconds, MAX_FRAME_SECONDS);
    this.state.activeSeconds += counted;
    this.state.totalActiveSeconds += counted;
    this.unsavedSeconds += counted;
    // Limits regular writes to one per ten counted seconds; less than that is lost if the page
    // closes without `save`.
    if (this.unsavedSeconds >= ACTIVE_TIME_PERSIST_SECONDS) this.save();
    this.tellMilestone();
  }

  save(): void {
    this.unsavedSeconds = 0;
    this.stored.write(this.state);
  }

  private checkDay(now: number): void {
    const today = localDateKey(now);
    // The total moves to the new day, while today's seconds and milestones start again from
    // nothing.
    if (this.state.dayKey !== today) this.state = createDay(today, this.state.totalActiveSeconds);
  }

  private tellMilestone(): void {
    const { activeSeconds, reachedMinutes } = this.state;
    // The number of reached milestones is the index of the next: after `[1, 3]` it is 5 minutes,
    // due at 300 seconds. Once all are reached, the index is past the end and the day has no more
    // reports.
    const next = ACTIVE_TIME_MILESTONE_MINUTES[reachedMinutes.length];
    if (next === undefined || activeSeconds < next * 60) return;
    // Recorded and saved before the callback, so an error there does not cause a second report.
    reachedMinutes.push(next);
    this.save();
    this.options.onMilestone(next);
  }
}

function createDay(dayKey: string, totalActiveSeconds: number): ActiveTimeState {
  return { schemaVersion: 1, dayKey, activeSeconds: 0, totalActiveSeconds, reachedMinutes: [] };
}

function parseActiveTime(stored: unknown): ActiveTimeState {
  requireObject(stored, 'active time');
  const { schemaVersion, dayKey, activeSeconds, totalActiveSeconds, reachedMinutes } = stored;
  if (schemaVersion !== 1) throw new Error('active time has an unknown schemaVersion');
  requireNonEmptyString(dayKey, 'dayKey');
  requireFiniteNumber(activeSeconds, 'activeSeconds');
  requireFiniteNumber(totalActiveSeconds, 'totalActiveSeconds');
  if (!Array.isArray(reachedMinutes)) throw new Error('reachedMinutes must be a list');
  // Filtering the known list restores its order and drops duplicates and unknown minutes: `[3, 1,
  // 1, 7]` becomes `[1, 3]`. `tellMilestone` uses the length as an index and would miscount
  // otherwise.
  const reached = ACTIVE_TIME_MILESTONE_MINUTES.filter((minute) => reachedMinutes.includes(minute));
  return { schemaVersion, dayKey, activeSeconds, totalActiveSeconds, reachedMinutes: reached };
}
