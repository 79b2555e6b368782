import { finiteOrNull, wholeCount } from '../core/Numbers.ts';
import { isPlainObject } from '../levels/FieldChecks.ts';

// An infinite booster is a window of real time in which one kind of thing is free. Its type names kind and length:
// "infinite_backpack_15m", "infinite_energy_1h30m".

export const INFINITE_BOOSTER_KINDS = ['backpack', 'time', 'energy'] as const;
export type InfiniteBoosterKind = (typeof INFINITE_BOOSTER_KINDS)[number];

const INFINITE_BOOSTER_TYPE_PATTERN = /^infinite_(backpack|time|energy)_(.*)$/;
const DURATION_LABEL_PATTERN = /^(?:(\d+)h)?(?:(\d+)m)?$/;
const MINUTE_MS = 60_000;

export interface ParsedInfiniteBoosterType {
  kind: InfiniteBoosterKind;
  durationMs: number;
  /** As written, such as "1h30m". */
  durationLabel: string;
}

export interface InfiniteBoosterWindow {
  type: string;
  endsAtTimestamp: number;
}

export interface InfiniteBoostersState {
  /** At most one window a kind; one that has ended stays for a while. */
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

/** Opens a window, or lengthens the one of the same kind, which keeps its type. Null when the type is none. */
export function addInfiniteBoosterWindow<Save extends { infiniteBoosters: InfiniteBoostersState }>(
  save: Save,
  type: string,
  now: number,
): Save | null {
  const parsed = parseInfiniteBoosterType(type);
  if (!parsed) return null;
  const windows = save.infiniteBoosters.activeWindows;
  const known = windows.find((window) => parseInfiniteBoosterType(window.type)?.kind === parsed.kind);
  const open = known && known.endsAtTimestamp > now ? known : { type, endsAtTimestamp: now };
  const lengthened = { ...open, endsAtTimestamp: open.endsAtTimestamp + parsed.durationMs };
  const activeWindows = known
    ? windows.map((window) => (window === known ? lengthened : window))
    : [...windows, lengthened];
  return { ...save, infiniteBoosters: { activeWindows } };
}

/** Reads the stored windows: of each kind the one that ends last. */
export function normalizeInfiniteBoosterWindows(stored: unknown): InfiniteBoostersState {
  const entries = isPlainObject(stored) && Array.isArray(stored.activeWindows) ? stored.activeWindows : [];
  const byKind = new Map<InfiniteBoosterKind, InfiniteBoosterWindow>();
  for (const entry of entries) {
    if (!isPlainObject(entry) || typeof entry.type !== 'string') continue;
    const kind = parseInfiniteBoosterType(entry.type)?.kind;
    const endsAtTimestamp = finiteOrNull(entry.endsAtTimestamp);
    if (!kind || endsAtTimestamp === null) continue;
    if (endsAtTimestamp > (byKind.get(kind)?.endsAtTimestamp ?? Number.NEGATIVE_INFINITY)) {
      byKind.set(kind, { type: entry.type, endsAtTimestamp });
    }
  }
  return { activeWindows: [...byKind.values()] };
}
