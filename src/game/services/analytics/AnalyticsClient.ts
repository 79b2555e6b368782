/*
 * Queues analytics events per player and sends them in batches over HTTP with a bearer token.
 * `identify` must come first, because `track` drops events while there is no user. `track` adds
 * the common parameters and stores the event; a full batch, the timer or a caller then starts
 * `flush`, which runs one send at a time. `sendBatch` obtains a token if there is none, and
 * `settle` decides from the answer whether the queue may finish the batch. Queue, token and
 * session number belong to the `user` object, so a change of player replaces them together.
 */
import { isPlainObject, requireFiniteNumber, requireNonEmptyString, requireObject } from '../../core/FieldChecks.ts';
import type { Logger } from '../../core/Logger.ts';
import { StoredRecord } from '../../core/StoredRecord.ts';
import { phoneBridge } from '../../engine/page/PhoneBridge.ts';
import { createRandomId } from '../backend/InstallationIdStore.ts';
import type { HttpResponse } from '../platform/HttpRequest.ts';
import { sendHttpRequest } from '../platform/HttpRequest.ts';
import type { RuntimeConfig } from '../RuntimeConfig.ts';
import { isConfiguredValue, stripTrailingSlashes, trimToNull } from '../RuntimeConfig.ts';
import type { QueuedAnalyticsEvent } from './AnalyticsQueue.ts';
import { AnalyticsQueue } from './AnalyticsQueue.ts';
import { CountryLookup } from './CountryLookup.ts';
import { detectDeviceModel, detectOsVersion, readLocale } from './DeviceInfo.ts';
import type { EventParams } from './EventNames.ts';
import { toEventName, toEventParams } from './EventNames.ts';

interface AnalyticsIdentityProfile {
  schemaVersion: 1;
  firstOpenMs: number;
  installClientVersion: string;
  sessionNumber: number;
}

interface AnalyticsUser extends AnalyticsIdentityProfile {
  id: string;
  queue: AnalyticsQueue;
  /** Kept in memory only, never stored. */
  token: string | null;
}

/** Longer than a slow server takes, because giving up too early would send events twice. */
const SEND_TIMEOUT_MS = 20_000;
const TOKEN_REFUSED = [401, 403];
/** Statuses with which the service rejects the events themselves, or their number. */
const EVENTS_REFUSED = [400, 413, 422];

/** Sends events to the analytics service and stores them on the device until they are accepted. Never rejects. */
export class AnalyticsClient {
  private appsFlyerId: string | null = null;
  private firebaseId: string | null = null;
  private gameplayTimeMinutes = 0;
  private readonly sessionId = createRandomId();
  private readonly baseUrl: string;
  private readonly countryLookup: CountryLookup;
  private user: AnalyticsUser | null = null;
  private flushTimer: ReturnType<typeof setInterval> | undefined;
  private flushing: Promise<void> | null = null;
  private hasToldWhyOff = false;

  constructor(
    private readonly config: RuntimeConfig['integrations']['analytics'],
    private readonly logger: Logger,
  ) {
    this.baseUrl = stripTrailingSlashes(config.baseUrl);
    this.countryLookup = new CountryLookup(config, logger);
  }

  /**
   * Opens the player's queue, which stores events from now on. Another id changes the player: each has a queue and a
   * session number of their own. Returns false if analytics is off or already has this player.
   */
  identify(userId: string): boolean {
    if (!this.canRun() || this.user?.id === userId) return false;
    const { queueStorageKeyPrefix, batchSize, maxQueuedEvents: maxEvents, flushIntervalMs } = this.config;
    const storageKey = `${queueStorageKeyPrefix}:${encodeURIComponent(userId)}`;
    const queue = new AnalyticsQueue({ storageKey, batchSize, maxEvents, logger: this.logger });
    this.user = { id: userId, queue, token: null, ...this.countSession(userId) };
    // A change of player keeps the running timer, since `flush` looks up the current user on each
    // tick.
    this.flushTimer ??= setInterval(() => void this.flush(), flushIntervalMs);
    return true;
  }

  /** Stops the periodic sending. Events are still stored, and sent by `flush`. */
  dispose(): void {
    clearInterval(this.flushTimer);
    this.flushTimer = undefined;
  }

  setAppsFlyerId(id: string | null): void {
    this.appsFlyerId = trimToNull(id);
  }

  setFirebaseId(id: string | null): void {
    this.firebaseId = trimToNull(id);
  }

  setGameplayTimeMinutes(minutes: number): void {
    // Ignores NaN and infinity, raises negative values to 0 and cuts fractions: 7.9 becomes 7.
    if (Number.isFinite(minutes)) this.gameplayTimeMinutes = Math.floor(Math.max(0, minutes));
  }

  async start(): Promise<void> {
    if (!this.user) return;
    // The country comes first so that events tracked afterwards can carry it; those already queued
    // keep the value they were created with.
    await this.countryLookup.resolveGeoCountry();
    await this.flush();
  }

  track(name: string, params: Readonly<Record<string, unknown>>): void {
    if (!this.canRun()) return;
    if (!this.user) {
      this.logger.warn(`Skipped Vantorel analytics event "${name}" because identity is not ready.`);
      return;
    }
    // One reading serves both the event's `time` and the ISO text in its parameters, so the two
    // agree. In the merge below, an event's own parameter replaces a common one of the same name.
    const time = Date.now();
    const waiting = this.user.queue.add({
      eventClientId: createRandomId(),
      name: toEventName(name),
      params: { ...this.createGlobalParams(this.user, time), ...toEventParams(params) },
      time,
      retryCount: 0,
    });
    if (waiting >= this.config.batchSize) void this.flush();
  }

  /** Sends one batch. Calls made meanwhile wait for the same batch. */
  flush(): Promise<void> {
    // `finally` runs asynchronously, even if `sendNext` returns at once, so the field is cleared
    // only after this assignment. It is cleared after a failure too, which lets the next call
    // start a new batch.
    this.flushing ??= this.sendNext().finally(() => {
      this.flushing = null;
    });
    return this.flushing;
  }

  private async sendNext(): Promise<void> {
    // Held for the whole send: if `identify` changes the player during a request, the answer is
    // still settled in the queue that the batch came from.
    const { user } = this;
    if (!user) return;
    try {
      const batch = user.queue.startBatch(Date.now());
      if (batch.length > 0) this.settle(user, batch, await this.sendBatch(user, batch));
    } catch (error) {
      // A token or request error ends here without `settle`, so the queue is not told to finish
      // the batch.
      this.logger.warn('Vantorel analytics flush failed.', error);
    }
  }

  private async sendBatch(user: AnalyticsUser, batch: readonly QueuedAnalyticsEvent[]): Promise<HttpResponse> {
    user.token ??= await this.fetchToken(user.id);
    const { env, appId } = this.config;
    return sendHttpRequest({
      url: `${this.baseUrl}/logEventsBatch`,
      method: 'POST',
      headers: { authorization: `Bearer ${user.token}`, 'content-type': 'application/json' },
      data: {
        events: batch.map(({ eventClientId, name, params, time }) => ({ eventClientId, name, params, time })),
        batchSendTime: Date.now(),
        env,
        appId,
      },
      timeoutMs: SEND_TIMEOUT_MS,
    });
  }

  /**
   * Removes events only if the service itself has judged them: a hotspot that answers in its place has received
   * nothing.
   */
  private settle(user: AnalyticsUser, batch: readonly QueuedAnalyticsEvent[], answer: HttpResponse): void {
    const { queue } = user;
    const { ok, status, data } = answer;
    if (ok && isPlainObject(data)) {
      // A missing list counts as no failures. If `a`, `b` and `c` were sent and the list is
      // `['b']`, only `b` is reported to the queue as failed.
      const failed = Array.isArray(data.failedEvents) ? data.failedEvents : [];
      queue.endBatch(batch, ({ eventClientId }) => failed.includes(eventClientId));
      return;
    }
    this.logger.warn('Vantorel analytics batch request failed.', { status });
    // The batch is not ended here, and the next send requests a new token. A status such as 500
    // changes neither token nor queue.
    if (TOKEN_REFUSED.includes(status)) user.token = null;
    // Reports each event of the batch as failed, since the status does not tell which one was at
    // fault.
    if (EVENTS_REFUSED.includes(status)) queue.endBatch(batch, () => true);
  }

  private async fetchToken(userId: string): Promise<string> {
    const { ok, status, data } = await sendHttpRequest({
      url: `${this.baseUrl}/token`,
      method: 'POST',
      headers: { 'content-type': 'application/json', 'x-client-secret': this.config.clientSecret },
      data: { userId },
    });
    if (!ok) throw new Error(`Vantorel analytics token request failed with ${status}.`);
    const token = isPlainObject(data) ? data.token : null;
    // An empty text would pass the `??=` in `sendBatch` as an existing token, so no new one would
    // be requested.
    if (typeof token !== 'string' || !token.trim()) {
      throw new Error('Vantorel analytics token response is missing token.');
    }
    return token;
  }

  private countSession(userId: string): AnalyticsIdentityProfile {
    const { stateStorageKeyPrefix, clientVersion } = this.config;
    const stored = new StoredRecord({
      key: `${stateStorageKeyPrefix}:profile:${encodeURIComponent(userId)}`,
      parse: parseIdentityProfile,
      logger: this.logger,
      name: 'Vantorel analytics profile',
    });
    // A new player starts at 0 and becomes session 1 below; the next start of the program reads 1
    // and makes it 2. The first-open time and install version stay as first stored.
    const known = stored.read() ?? { firstOpenMs: Date.now(), installClientVersion: clientVersion, sessionNumber: 0 };
    const profile = { ...known, schemaVersion: 1 as const, sessionNumber: known.sessionNumber + 1 };
    stored.write(profile);
    return profile;
  }

  /**
   * Evaluated when the event is tracked, not when it is sent, so a delayed event still shows the
   * session and ids of its own moment. An unknown Firebase id is sent as null, while an unknown
   * AppsFlyer id is left out.
   */
  private createGlobalParams(user: AnalyticsUser, time: number): EventParams {
    const { appId, appPackage, clientVersion, env } = this.config;
    return {
      app_id: appId,
      app_package: appPackage,
      platform: phoneBridge.platform,
      session_id: this.sessionId,
      session_number: user.sessionNumber,
      user_id: user.id,
      firebase_id: this.firebaseId,
      time: new Date(time).toISOString(),
      first_open: new Date(user.firstOpenMs).toISOString(),
      client_version: clientVersion,
      install_client_version: user.installClientVersion,
      env,
      gameplay_time: this.gameplayTimeMinutes,
      locale: readLocale(),
      geo: this.countryLookup.country,
      device_model: detectDeviceModel(),
      os_version: detectOsVersion(),
      ...(this.appsFlyerId ? { appsflyer_id: this.appsFlyerId } : {}),
    };
  }

  /**
   * Analytics that is switched off stays silent, whereas a missing secret is logged, but once per
   * client, because `track` runs this check for each event.
   */
  private canRun(): boolean {
    const { enabled, clientSecret } = this.config;
    if (enabled && isConfiguredValue(clientSecret)) return true;
    if (enabled && !this.hasToldWhyOff) {
      this.hasToldWhyOff = true;
      this.logger.info('Vantorel analytics is disabled until ANALYTICS_CLIENT_SECRET is configured.');
    }
    return false;
  }
}

function parseIdentityProfile(stored: unknown): AnalyticsIdentityProfile {
  requireObject(stored, 'analytics profile');
  const { schemaVersion, firstOpenMs, installClientVersion, sessionNumber } = stored;
  if (schemaVersion !== 1) throw new Error('analytics profile has an unknown schemaVersion');
  // `createGlobalParams` turns this value into a date, and `toISOString` would throw on one that
  // is not a finite number.
  requireFiniteNumber(firstOpenMs, 'firstOpenMs');
  requireNonEmptyString(installClientVersion, 'installClientVersion');
  requireFiniteNumber(sessionNumber, 'sessionNumber');
  return { schemaVersion, firstOpenMs, installClientVersion, sessionNumber };
}
