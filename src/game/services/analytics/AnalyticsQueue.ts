import type { Logger } from '../../core/Logger.ts';
import { StoredRecord } from '../../core/StoredRecord.ts';
import { isPlainObject, requireObject } from '../../levels/FieldChecks.ts';
import type { EventParams } from './EventNames.ts';

/** One thing that happened, until the service has taken it. */
export interface QueuedAnalyticsEvent {
  eventClientId: string;
  name: string;
  params: EventParams;
  time: number;
  /** Attempts to send it, whatever came of them. */
  retryCount: number;
  lastAttemptTime?: number;
  /** How often the service was there and would not have it. */
  refusals?: number;
}

interface StoredQueue {
  schemaVersion: 1;
  events: readonly QueuedAnalyticsEvent[];
}

export interface AnalyticsQueueOptions {
  storageKey: string;
  batchSize: number;
  maxEvents: number;
  logger: Logger;
}

const MAX_REFUSALS = 5;

/** What is still to be sent, kept on the device. It never grows beyond its limit: the newest stay. */
export class AnalyticsQueue {
  private readonly stored: StoredRecord<StoredQueue>;

  constructor(private readonly options: AnalyticsQueueOptions) {
    const { storageKey, logger } = options;
    this.stored = new StoredRecord({ key: storageKey, parse: parseQueue, logger });
  }

  /** Gives the number of events that now wait. */
  add(event: QueuedAnalyticsEvent): number {
    return this.write([...this.read(), event]);
  }

  /**
   * The next to be sent. One that was refused waits for all others and then goes alone, so that it takes none of them
   * down with it.
   */
  startBatch(now: number): QueuedAnalyticsEvent[] {
    const events = this.read();
    const fresh = events.filter((event) => !event.refusals);
    const batch = fresh.length > 0 ? fresh.slice(0, this.options.batchSize) : events.slice(0, 1);
    this.replace(batch, (event) => ({ ...event, retryCount: event.retryCount + 1, lastAttemptTime: now }));
    return batch;
  }

  /** Takes out what the service has got. What it refused stays, but not for ever. */
  endBatch(batch: readonly QueuedAnalyticsEvent[], isRefused: (event: QueuedAnalyticsEvent) => boolean): void {
    this.replace(batch, (event) => {
      const refusals = (event.refusals ?? 0) + 1;
      if (!isRefused(event)) return null;
      if (refusals < MAX_REFUSALS) return { ...event, refusals };
      this.options.logger.warn(`Vantorel analytics keeps refusing the event "${event.name}", which is given up.`);
      return null;
    });
  }

  /** Changes the events of a batch where they stand now, for the queue may have moved on. Null takes one out. */
  private replace(
    batch: readonly QueuedAnalyticsEvent[],
    change: (event: QueuedAnalyticsEvent) => QueuedAnalyticsEvent | null,
  ): void {
    const ids = new Set(batch.map((event) => event.eventClientId));
    this.write(this.read().flatMap((event) => (ids.has(event.eventClientId) ? (change(event) ?? []) : event)));
  }

  private read(): readonly QueuedAnalyticsEvent[] {
    return this.stored.read()?.events ?? [];
  }

  private write(events: readonly QueuedAnalyticsEvent[]): number {
    const kept = events.slice(-this.options.maxEvents);
    this.stored.write({ schemaVersion: 1, events: kept });
    return kept.length;
  }
}

function parseQueue(stored: unknown): StoredQueue {
  requireObject(stored, 'analytics queue');
  if (stored.schemaVersion !== 1 || !Array.isArray(stored.events)) throw new Error('analytics queue holds no events');
  return { schemaVersion: 1, events: stored.events.filter(isQueuedAnalyticsEvent) };
}

function isQueuedAnalyticsEvent(value: unknown): value is QueuedAnalyticsEvent {
  if (!isPlainObject(value) || !isPlainObject(value.params)) return false;
  const { eventClientId, name, time, retryCount } = value;
  const isNamed = typeof eventClientId === 'string' && typeof name === 'string';
  return isNamed && typeof time === 'number' && typeof retryCount === 'number';
}
