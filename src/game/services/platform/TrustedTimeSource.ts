import { isPlainObject } from '../../core/FieldChecks.ts';
import { sendHttpRequest } from './HttpRequest.ts';

/** Reads the current time from a server, because the player can change the device's clock. */
export class TrustedTimeSource {
  constructor(private readonly url: string | null) {}

  /** Rejects if the server does not answer or returns no valid time. */
  async getNowMs(): Promise<number> {
    if (!this.url) throw new Error('Daily rewards trusted time URL is not configured.');
    const { ok, status, data } = await sendHttpRequest({ url: this.url, method: 'GET' });
    if (!ok) throw new Error(`Daily rewards trusted time HTTP ${status}.`);
    return parseTrustedTime(data);
  }
}

/**
 * Accepts `nowMs`, or the format of public time services: a `dateTime` in the `timeZone` "UTC", often without its "Z".
 */
export function parseTrustedTime(answer: unknown): number {
  if (!isPlainObject(answer)) throw new Error('Daily rewards trusted time response must be an object.');
  const { nowMs, dateTime, timeZone } = answer;
  if (typeof nowMs === 'number' && Number.isFinite(nowMs)) return nowMs;
  const time =
    typeof dateTime === 'string' && timeZone === 'UTC' ? Date.parse(dateTime.replace(/Z?$/, 'Z')) : Number.NaN;
  if (Number.isNaN(time)) {
    throw new Error('Daily rewards trusted time response must contain numeric nowMs or UTC dateTime.');
  }
  return time;
}
