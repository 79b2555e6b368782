import { isPlainObject, requireObject } from '../../core/FieldChecks.ts';
import type { Logger } from '../../core/Logger.ts';
import { StoredRecord } from '../../core/StoredRecord.ts';
import type { EventParams } from './EventNames.ts';

export interface QueuedAnalyticsEvent {
  eventClientId: string;
  name: string;
  params: EventParams;
  time: number;
  /** Number of attempts to send the event, whatever their result. */
  retryCount: number;
  lastAttemptTime?: number;
  /** How often the service has rejected the event itself. */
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

/** Stores unsent events on the device. Above the limit, the oldest are dropped. */
export class AnalyticsQueue {
  private readonly stored: StoredRecord<StoredQueue>;

  constructor(private readonly options: AnalyticsQueueOptions) {
    const { storageKey, logger } = options;
    this.stored = new StoredRecord({ key: storageKey, parse: parseQueue, logger, name: 'Vantorel analytics queue' });
  }

  /** Returns the number of waiting events. */
  add(event: QueuedAnalyticsEvent): number {
    return this.writeQueue([...this.readQueue(), event]);
  }

  /**
   * Returns the next events to send. A rejected event waits for all others and is then sent alone, so that it cannot
   * make their batch fail.
   */
  startBatch(now: number): QueuedAnalyticsEvent[] {
    const events = this.readQueue();
    const fresh = events.filter((event) => !event.refusals);
    const batch = fresh.length > 0 ? fresh.slice(0, this.options.batchSize) : events.slice(0, 1);
    this.replace(batch, (event) => ({ ...event, retryCount: event.retryCount + 1, lastAttemptTime: now }));
    return batch;
  }

  /** Removes the events that the service accepted. Rejected ones stay until they reach `MAX_REFUSALS`. */
  endBatch(batch: readonly QueuedAnalyticsEvent[], isRefused: (event: QueuedAnalyticsEvent) => boolean): void {
    this.replace(batch, (event) => {
      const refusals = (event.refusals ?? 0) + 1;
      if (!isRefused(event)) return null;
      if (refusals < MAX_REFUSALS) return { ...event, refusals };
      this.options.logger.warn(`Vantorel analytics keeps refusing the event "${event.name}", which is given up.`);
      return null;
    });
  }

  /**
   * Changes the events of a batch in the stored queue, which may have changed meanwhile. Returning null removes an
   * event.
   */
  private replace(
    batch: readonly QueuedAnalyticsEvent[],
    change: (event: QueuedAnalyticsEvent) => QueuedAnalyticsEvent | null,
  ): void {
    const ids = new Set(batch.map((event) => event.eventClientId));
    this.writeQueue(
      this.readQueue().flatMap((event) => (ids.has(event.eventClientId) ? (change(event) ?? []) : event)),
    );
  }

  private readQueue(): readonly QueuedAnalyticsEvent[] {
    return this.stored.read()?.events ?? [];
  }

  private writeQueue(events: readonly QueuedAnalyticsEvent[]): number {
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
