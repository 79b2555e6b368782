import { isPlainObject } from '../core/FieldChecks.ts';
import { finiteOr, finiteOrNull, wholeCount } from '../core/Numbers.ts';

// An infinite booster is a window of real time in which one kind of thing is free. Its type names kind and duration,
// such as "infinite_backpack_15m" or "infinite_energy_1h30m".
//
// The device's clock may be wrong and be corrected at any time, even while the game is closed. So a window has two
// limits: its end by the clock, and `unwatchedMs`, the part of its duration that has not yet passed in the running game.
// It ends at the limit that comes first, so setting the clock back never extends it.
//
// A window that the clock has ended is kept, and continues if the clock was ahead and is corrected. The next window of
// its kind stores it as `endedWindow`. The two are not added up: while the clock is behind, an old window seems to have
// time left, and this time must be gone again once the clock is right.

export const INFINITE_BOOSTER_KINDS = ['backpack', 'time', 'energy'] as const;
export type InfiniteBoosterKind = (typeof INFINITE_BOOSTER_KINDS)[number];

const INFINITE_BOOSTER_TYPE_PATTERN = /^infinite_(backpack|time|energy)_(.*)$/;
const DURATION_LABEL_PATTERN = /^(?:(\d+)h)?(?:(\d+)m)?$/;
const MINUTE_MS = 60_000;
/** Longest gap that counts as watched time. After a longer one, the game was closed or the clock was set. */
const LONGEST_WATCH_MS = MINUTE_MS;

export interface ParsedInfiniteBoosterType {
  kind: InfiniteBoosterKind;
  durationMs: number;
  /** Duration as written in the type, such as "1h30m". */
  durationLabel: string;
}

export interface InfiniteBoosterWindow {
  type: string;
  endsAtTimestamp: number;
  /** Part of the duration that the game had not yet watched pass at `watchedAtTimestamp`. */
  unwatchedMs: number;
  watchedAtTimestamp: number;
  /** Window that had already ended by the clock when this one was opened. */
  endedWindow?: InfiniteBoosterWindow;
}

export interface InfiniteBoostersState {
  /** At most one window per kind. Ended windows stay, because the clock that ended them may have been wrong. */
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

/** Formats "1h30m" as "1h 30m" and "2h0m" as "2h". Returns an invalid label unchanged. */
export function formatDurationLabel(label: string): string {
  const [, hours, minutes] = DURATION_LABEL_PATTERN.exec(label) ?? [];
  const parts = [Number(hours) > 0 ? `${Number(hours)}h` : '', Number(minutes) > 0 ? `${Number(minutes)}m` : ''];
  return parts.filter(Boolean).join(' ') || label;
}

/** Returns "1:00:00" from one hour on and "59:59" below. Rounds up to whole seconds. */
export function formatRemainingTime(milliseconds: number): string {
  const total = wholeCount(Math.ceil(milliseconds / 1000));
  const hours = Math.floor(total / 3600);
  const twoDigits = [Math.floor(total / 60) % 60, total % 60].map((part) => String(part).padStart(2, '0'));
  return (hours > 0 ? [String(hours), ...twoDigits] : twoDigits).join(':');
}

/** Returns 0 once the window has ended. Includes what is left of the ended window that it keeps. */
export function getRemainingMs(window: Readonly<InfiniteBoosterWindow>, now: number): number {
  return getNotedMs(watchWindow(window, now), now);
}

/** Like `getRemainingMs`, but without subtracting the time since `watchedAtTimestamp`. */
export function getNotedMs(window: Readonly<InfiniteBoosterWindow>, now: number): number {
  const { endedWindow } = window;
  return getOwnMs(window, now) + (endedWindow ? getOwnMs(endedWindow, now) : 0);
}

export function findOpenWindow(
  { activeWindows }: InfiniteBoostersState,
  kind: InfiniteBoosterKind,
  now: number,
): InfiniteBoosterWindow | null {
  const window = activeWindows.find((stored) => isOfKind(stored, kind));
  return window && getRemainingMs(window, now) > 0 ? window : null;
}

/**
 * Subtracts the time since `watchedAtTimestamp` from the unwatched time, unless the gap was too long. An ended window
 * that continues is used up first.
 */
export function watchWindow(window: InfiniteBoosterWindow, now: number): InfiniteBoosterWindow {
  const { endedWindow, unwatchedMs, watchedAtTimestamp } = window;
  const elapsedMs = now - watchedAtTimestamp;
  const watchedMs = elapsedMs > 0 && elapsedMs <= LONGEST_WATCH_MS ? elapsedMs : 0;
  const endedMs = endedWindow ? Math.min(watchedMs, getOwnMs(endedWindow, watchedAtTimestamp)) : 0;
  return {
    ...window,
    unwatchedMs: Math.max(0, unwatchedMs - (watchedMs - endedMs)),
    watchedAtTimestamp: now,
    ...(endedWindow ? { endedWindow: { ...endedWindow, unwatchedMs: endedWindow.unwatchedMs - endedMs } } : {}),
  };
}

/** Opens a window, or extends the open one of that kind, which keeps its type. Returns null for an invalid type. */
export function addInfiniteBoosterWindow<Save extends { infiniteBoosters: InfiniteBoostersState }>(
  save: Save,
  type: string,
  now: number,
): Save | null {
  const parsed = parseInfiniteBoosterType(type);
  if (!parsed) return null;
  const { kind, durationMs } = parsed;
  const endedWindow = findEndedWindow(save.infiniteBoosters, kind);
  const fresh = { type, endsAtTimestamp: now, unwatchedMs: 0, watchedAtTimestamp: now, endedWindow };
  const open = watchWindow(findOpenWindow(save.infiniteBoosters, kind, now) ?? fresh, now);
  const lengthened = {
    ...open,
    endsAtTimestamp: open.endsAtTimestamp + durationMs,
    unwatchedMs: open.unwatchedMs + durationMs,
  };
  const others = save.infiniteBoosters.activeWindows.filter((window) => !isOfKind(window, kind));
  return { ...save, infiniteBoosters: { activeWindows: [...others, lengthened] } };
}

/** Keeps, for each kind, the stored window that ends last. */
export function normalizeInfiniteBoosterWindows(stored: unknown, now: number): InfiniteBoostersState {
  const entries = isPlainObject(stored) && Array.isArray(stored.activeWindows) ? stored.activeWindows : [];
  const byKind = new Map<InfiniteBoosterKind, InfiniteBoosterWindow>();
  for (const entry of entries) {
    const window = readWindow(entry, now);
    const kind = window && parseInfiniteBoosterType(window.type)?.kind;
    if (!kind || window.endsAtTimestamp <= (byKind.get(kind)?.endsAtTimestamp ?? Number.NEGATIVE_INFINITY)) continue;
    byKind.set(kind, window);
  }
  return { activeWindows: [...byKind.values()] };
}

function readWindow(stored: unknown, now: number): InfiniteBoosterWindow | null {
  if (!isPlainObject(stored) || !isInfiniteBoosterType(stored.type)) return null;
  const endsAtTimestamp = finiteOrNull(stored.endsAtTimestamp);
  if (endsAtTimestamp === null) return null;
  const endedWindow = readWindow(stored.endedWindow, now);
  return {
    type: stored.type,
    endsAtTimestamp,
    // Older saves store only the end of a window.
    unwatchedMs: wholeCount(finiteOr(stored.unwatchedMs, endsAtTimestamp - now)),
    watchedAtTimestamp: finiteOr(stored.watchedAtTimestamp, now),
    ...(endedWindow ? { endedWindow } : {}),
  };
}

/**
 * Returns the window that the next one of this kind stores as its `endedWindow`: the one with the most unwatched time,
 * because the player would miss it most if a wrong clock had ended it.
 */
function findEndedWindow(
  { activeWindows }: InfiniteBoostersState,
  kind: InfiniteBoosterKind,
): InfiniteBoosterWindow | undefined {
  const stored = activeWindows.find((window) => isOfKind(window, kind));
  if (!stored) return undefined;
  const { endedWindow, ...latest } = stored;
  const [longest] = [latest, ...(endedWindow ? [endedWindow] : [])].sort((a, b) => b.unwatchedMs - a.unwatchedMs);
  return longest && longest.unwatchedMs > 0 ? longest : undefined;
}

function getOwnMs({ endsAtTimestamp, unwatchedMs }: Readonly<InfiniteBoosterWindow>, now: number): number {
  return Math.max(0, Math.min(endsAtTimestamp - now, unwatchedMs));
}

function isOfKind({ type }: InfiniteBoosterWindow, kind: InfiniteBoosterKind): boolean {
  return parseInfiniteBoosterType(type)?.kind === kind;
}
