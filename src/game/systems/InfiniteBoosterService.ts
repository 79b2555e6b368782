import type { InfiniteBoosterKind } from './InfiniteBoosters.ts';
import {
  addInfiniteBoosterWindow,
  findOpenWindow,
  getNotedMs,
  getRemainingMs,
  parseInfiniteBoosterType,
  watchWindow,
} from './InfiniteBoosters.ts';
import type { SaveAccess } from './SaveData.ts';

/** How often the watched time of a window is written to the save. */
const WATCH_NOTE_INTERVAL_MS = 30_000;

/** Grants infinite booster windows in the live save and tells which of them are active. */
export class InfiniteBoosterService {
  private readonly save: SaveAccess;
  private readonly now: () => number;

  constructor({ now = Date.now, ...save }: SaveAccess & { now?: () => number }) {
    this.save = save;
    this.now = now;
  }

  /** Does nothing if the type is invalid. */
  claim(type: string): void {
    const next = addInfiniteBoosterWindow(this.save.getSaveData(), type, this.now());
    if (next) this.save.setSaveData(next);
  }

  /** Whether a window of the same kind is active, whatever its duration. */
  isActive(type: string, at = this.now()): boolean {
    const parsed = parseInfiniteBoosterType(type);
    return parsed !== null && this.isKindActive(parsed.kind, at);
  }

  isKindActive(kind: InfiniteBoosterKind, at = this.now()): boolean {
    return this.getEndsAtTimestampForKind(kind, at) !== null;
  }

  /** Returns 0 if no window of this kind is active. */
  getRemainingMsForKind(kind: InfiniteBoosterKind): number {
    const now = this.now();
    return (this.getEndsAtTimestampForKind(kind, now) ?? now) - now;
  }

  getEndsAtTimestampForKind(kind: InfiniteBoosterKind, at = this.now()): number | null {
    const window = findOpenWindow(this.save.getSaveData().infiniteBoosters, kind, at);
    return window && at + getRemainingMs(window, at);
  }

  /** Must be called every second, because time counts as watched only if the gaps between calls are short. */
  watch(): void {
    const now = this.now();
    const save = this.save.getSaveData();
    const { activeWindows } = save.infiniteBoosters;
    const isDue = activeWindows.some((window) => {
      const elapsedMs = now - window.watchedAtTimestamp;
      return (elapsedMs < 0 || elapsedMs >= WATCH_NOTE_INTERVAL_MS) && getNotedMs(window, now) > 0;
    });
    if (!isDue) return;
    const watched = activeWindows.map((window) => watchWindow(window, now));
    this.save.setSaveData({ ...save, infiniteBoosters: { activeWindows: watched } });
  }
}
