import { isPlainObject } from '../../levels/FieldChecks.ts';
import { sendHttpRequest } from './HttpRequest.ts';

/** Tells the time by a clock that the player cannot turn. */
export class TrustedTimeSource {
  constructor(private readonly url: string | null) {}

  /** Rejects when nobody answers, or with no time. */
  async getNowMs(): Promise<number> {
    if (!this.url) throw new Error('Daily rewards trusted time URL is not configured.');
    const { ok, status, data } = await sendHttpRequest({ url: this.url, method: 'GET' });
    if (!ok) throw new Error(`Daily rewards trusted time HTTP ${status}.`);
    return parseTrustedTime(data);
  }
}

/** Reads `nowMs`, or what public time services say: a `dateTime` in the `timeZone` "UTC", often without its "Z". */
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
