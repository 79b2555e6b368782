/**
 * Keeps the total time, the longest single time and the number of calls for each label until it is
 * cleared, and lists the labels with the largest totals.
 */
interface SectionTiming {
  totalMs: number;
  maxMs: number;
  calls: number;
}

/** Adds up how long the named steps of the game take. */
export class SectionTimes {
  private readonly timings = new Map<string, SectionTiming>();

  add(label: string, ms: number): void {
    const timing = this.timings.get(label);
    if (!timing) {
      this.timings.set(label, { totalMs: ms, maxMs: ms, calls: 1 });
      return;
    }
    timing.totalMs += ms;
    timing.maxMs = Math.max(timing.maxMs, ms);
    timing.calls++;
  }

  clear(): void {
    this.timings.clear();
  }

  getTotalMs(label: string): number {
    return this.timings.get(label)?.totalMs ?? 0;
  }

  listLongest(limit: number): [label: string, timing: Readonly<SectionTiming>][] {
    // Sorts a copy by total, not by the longest call. Equal totals stay in the order in which
    // their labels were first added.
    return [...this.timings].sort(([, a], [, b]) => b.totalMs - a.totalMs).slice(0, limit);
  }

  /** Formats each section as "<label>:<total>ms:<longest>ms:<calls>". */
  describeLongest(limit: number): string[] {
    return this.listLongest(limit).map(([label, { totalMs, maxMs, calls }]) => {
      return `${label}:${totalMs.toFixed(2)}ms:${maxMs.toFixed(2)}ms:${calls}`;
    });
  }
}
