/** Maximum delay of `setTimeout`; a longer one would fire at once. */
const MAX_DELAY_MS = 2 ** 31 - 1;

/** Keeps one timer per name. Delays above the maximum are ignored and left to a later session. */
export class PageTimers<Name> {
  private readonly timers = new Map<Name, ReturnType<typeof setTimeout>>();

  /** Returns false if the delay is above the maximum. */
  start(name: Name, delayMs: number, run: () => void): boolean {
    this.stop(name);
    if (delayMs > MAX_DELAY_MS) return false;
    this.timers.set(name, setTimeout(run, delayMs));
    return true;
  }

  stop(name: Name): void {
    clearTimeout(this.timers.get(name));
    this.timers.delete(name);
  }
}
