import { finiteOr, finiteOrNull, wholeCount } from '../core/Numbers.ts';
import { isPlainObject } from '../levels/FieldChecks.ts';

// An infinite booster is a window of real time in which one kind of thing is free. Its type names kind and length:
// "infinite_backpack_15m", "infinite_energy_1h30m".
//
// The device's clock tells the time, but it may be wrong and be set right, whether the game is open or not. So a window
// also knows how much of its length the game has not watched go by yet. It ends when the clock says so, or earlier when
// nothing of that is left: a clock that goes back never makes it longer. It is kept after its end, and goes on if the
// clock was ahead only for a while.

export const INFINITE_BOOSTER_KINDS = ['backpack', 'time', 'energy'] as const;
export type InfiniteBoosterKind = (typeof INFINITE_BOOSTER_KINDS)[number];

const INFINITE_BOOSTER_TYPE_PATTERN = /^infinite_(backpack|time|energy)_(.*)$/;
const DURATION_LABEL_PATTERN = /^(?:(\d+)h)?(?:(\d+)m)?$/;
const MINUTE_MS = 60_000;
/** An open game looks at the clock all the time. If it finds a longer gap, it was closed, or the clock was set. */
const LONGEST_WATCH_MS = MINUTE_MS;

export interface ParsedInfiniteBoosterType {
  kind: InfiniteBoosterKind;
  durationMs: number;
  /** As written, such as "1h30m". */
  durationLabel: string;
}

export interface InfiniteBoosterWindow {
  type: string;
  endsAtTimestamp: number;
  /** What the game had not watched go by when it last looked. */
  unwatchedMs: number;
  watchedAtTimestamp: number;
}

export interface InfiniteBoostersState {
  /** At most one window a kind. One that has ended stays: the clock that ended it may be wrong. */
  activeWindows: InfiniteBoosterWindow[];
}

export function parseInfiniteBoosterType(type: string): ParsedInfiniteBoosterType | null {
  const [, kindText, durationLabel = ''] = INFINITE_BOOSTER_TYPE_PATTERN.exec(type) ?? [];
  const kind = INFINITE_BOOSTER_KINDS.find((known) => known === kindText);
  const parts = DURATION_LABEL_PATTERN.exec(durationLabel);
  if (!kind || !parts) return null;
  const [, hours = 0, minutes = 0] = parts;
  const durationMs = (Number(hours) * 60 + Number(minutes)) * MINUTE_MS;
  if (durationMs <= 0 || !Number.isSafeInteger(durationMs)) return null;
  return { kind, durationMs, durationLabel };
}

export function isInfiniteBoosterType(type: unknown): type is string {
  return typeof type === 'string' && parseInfiniteBoosterType(type) !== null;
}

export function formatInfiniteBoosterType(kind: InfiniteBoosterKind, durationLabel: string): string {
  return `infinite_${kind}_${durationLabel}`;
}

/** "1h30m" reads "1h 30m", "2h0m" reads "2h"; what is no duration stays as it is. */
export function formatDurationLabel(label: string): string {
  const [, hours, minutes] = DURATION_LABEL_PATTERN.exec(label) ?? [];
  const parts = [Number(hours) > 0 ? `${Number(hours)}h` : '', Number(minutes) > 0 ? `${Number(minutes)}m` : ''];
  return parts.filter(Boolean).join(' ') || label;
}

/** "1:00:00" from an hour on, "59:59" below; a begun second counts whole. */
export function formatRemainingTime(milliseconds: number): string {
  const total = wholeCount(Math.ceil(milliseconds / 1000));
  const hours = Math.floor(total / 3600);
  const twoDigits = [Math.floor(total / 60) % 60, total % 60].map((part) => String(part).padStart(2, '0'));
  return (hours > 0 ? [String(hours), ...twoDigits] : twoDigits).join(':');
}

/** 0 or less once the window has ended. */
export function getRemainingMs(window: Readonly<InfiniteBoosterWindow>, now: number): number {
  return Math.min(window.endsAtTimestamp - now, getUnwatchedMs(window, now));
}

/** The open window of this kind; null while there is none. */
export function findOpenWindow(
  { activeWindows }: InfiniteBoostersState,
  kind: InfiniteBoosterKind,
  now: number,
): InfiniteBoosterWindow | null {
  return activeWindows.find((window) => getRemainingMs(window, now) > 0 && isOfKind(window, kind)) ?? null;
}

/** Notes what the game has watched go by until now. */
export function watchWindow(window: InfiniteBoosterWindow, now: number): InfiniteBoosterWindow {
  return { ...window, unwatchedMs: getUnwatchedMs(window, now), watchedAtTimestamp: now };
}

/** Opens a window, or lengthens the one of the same kind, which keeps its type. Null when the type is none. */
export function addInfiniteBoosterWindow<Save extends { infiniteBoosters: InfiniteBoostersState }>(
  save: Save,
  type: string,
  now: number,
): Save | null {
  const parsed = parseInfiniteBoosterType(type);
  if (!parsed) return null;
  const { kind, durationMs } = parsed;
  const fresh = { type, endsAtTimestamp: now, unwatchedMs: 0, watchedAtTimestamp: now };
  const open = watchWindow(findOpenWindow(save.infiniteBoosters, kind, now) ?? fresh, now);
  const lengthened = {
    ...open,
    endsAtTimestamp: open.endsAtTimestamp + durationMs,
    unwatchedMs: open.unwatchedMs + durationMs,
  };
  const others = save.infiniteBoosters.activeWindows.filter((window) => !isOfKind(window, kind));
  return { ...save, infiniteBoosters: { activeWindows: [...others, lengthened] } };
}

/** Reads the stored windows: of each kind the one that ends last. */
export function normalizeInfiniteBoosterWindows(stored: unknown, now: number): InfiniteBoostersState {
  const entries = isPlainObject(stored) && Array.isArray(stored.activeWindows) ? stored.activeWindows : [];
  const byKind = new Map<InfiniteBoosterKind, InfiniteBoosterWindow>();
  for (const entry of entries) {
    if (!isPlainObject(entry) || typeof entry.type !== 'string') continue;
    const kind = parseInfiniteBoosterType(entry.type)?.kind;
    const endsAtTimestamp = finiteOrNull(entry.endsAtTimestamp);
    if (!kind || endsAtTimestamp === null) continue;
    if (endsAtTimestamp <= (byKind.get(kind)?.endsAtTimestamp ?? Number.NEGATIVE_INFINITY)) continue;
    byKind.set(kind, {
      type: entry.type,
      endsAtTimestamp,
      // Older saves know only the end.
      unwatchedMs: wholeCount(finiteOr(entry.unwatchedMs, endsAtTimestamp - now)),
      watchedAtTimestamp: finiteOr(entry.watchedAtTimestamp, now),
    });
  }
  return { activeWindows: [...byKind.values()] };
}

function getUnwatchedMs({ unwatchedMs, watchedAtTimestamp }: Readonly<InfiniteBoosterWindow>, now: number): number {
  const elapsedMs = now - watchedAtTimestamp;
  const isWatched = elapsedMs > 0 && elapsedMs <= LONGEST_WATCH_MS;
  return isWatched ? Math.max(0, unwatchedMs - elapsedMs) : unwatchedMs;
}

function isOfKind({ type }: InfiniteBoosterWindow, kind: InfiniteBoosterKind): boolean {
  return parseInfiniteBoosterType(type)?.kind === kind;
}
