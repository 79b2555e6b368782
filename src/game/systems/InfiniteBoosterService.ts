import type { InfiniteBoosterKind, InfiniteBoosterWindow } from './InfiniteBoosters.ts';
import { addInfiniteBoosterWindow, parseInfiniteBoosterType } from './InfiniteBoosters.ts';
import type { SaveAccess } from './SaveData.ts';

/** So long an ended window is kept: the clock that ended it may have been wrong, and is set right again. */
const KEPT_AFTER_END_MS = 7 * 24 * 3_600_000;

/** Grants the infinite booster windows of the live save and tells which of them run. */
export class InfiniteBoosterService {
  private readonly save: SaveAccess;
  private readonly now: () => number;
  /** What the clock showed when it was last followed. */
  private lastNow = Number.NEGATIVE_INFINITY;

  constructor({ now = Date.now, ...save }: SaveAccess & { now?: () => number }) {
    this.save = save;
    this.now = now;
  }

  /** Grants or lengthens a window; what is no infinite booster type changes nothing. */
  claim(type: string): void {
    const next = addInfiniteBoosterWindow(this.save.getSaveData(), type, this.now());
    if (next) this.save.setSaveData(next);
  }

  isKindActive(kind: InfiniteBoosterKind, at = this.now()): boolean {
    return this.getEndsAtTimestampForKind(kind, at) !== null;
  }

  /** 0 when no window of the kind runs. */
  getRemainingMsForKind(kind: InfiniteBoosterKind): number {
    const now = this.now();
    return (this.getEndsAtTimestampForKind(kind, now) ?? now) - now;
  }

  getEndsAtTimestampForKind(kind: InfiniteBoosterKind, at = this.now()): number | null {
    let latest: number | null = null;
    for (const { type, endsAtTimestamp } of this.save.getSaveData().infiniteBoosters.activeWindows) {
      if (endsAtTimestamp <= (latest ?? at)) continue;
      if (parseInfiniteBoosterType(type)?.kind === kind) latest = endsAtTimestamp;
    }
    return latest;
  }

  /**
   * To be called all the time. The device's clock may be set back: a window that is open then keeps the time that it had
   * left, or else one that was opened in the future would last until that date.
   */
  followClock(): void {
    const now = this.now();
    const setBackMs = this.lastNow - now;
    const isOpen = ({ endsAtTimestamp }: InfiniteBoosterWindow) => endsAtTimestamp > this.lastNow;
    const save = this.save.getSaveData();
    const { activeWindows } = save.infiniteBoosters;
    if (setBackMs > 0 && activeWindows.some(isOpen)) {
      const kept = activeWindows.map((window) =>
        isOpen(window) ? { ...window, endsAtTimestamp: window.endsAtTimestamp - setBackMs } : window,
      );
      this.save.setSaveData({ ...save, infiniteBoosters: { activeWindows: kept } });
    }
    this.lastNow = now;
  }

  /** Drops the windows that ended long ago; true when there were any. */
  purgeExpired(): boolean {
    const oldest = this.now() - KEPT_AFTER_END_MS;
    const save = this.save.getSaveData();
    const { activeWindows } = save.infiniteBoosters;
    if (!activeWindows.some((window) => window.endsAtTimestamp <= oldest)) return false;
    const kept = activeWindows.filter((window) => window.endsAtTimestamp > oldest);
    this.save.setSaveData({ ...save, infiniteBoosters: { activeWindows: kept } });
    return true;
  }
}
