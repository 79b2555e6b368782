/** Timers of the page take no longer time; a longer one would go off at once. */
const MAX_DELAY_MS = 2 ** 31 - 1;

/** One timer a name. What lies too far ahead is left to a later visit. */
export class PageTimers<Name> {
  private readonly timers = new Map<Name, ReturnType<typeof setTimeout>>();

  /** Takes the place of the name's earlier timer. */
  start(name: Name, delayMs: number, run: () => void): void {
    this.stop(name);
    if (delayMs <= MAX_DELAY_MS) this.timers.set(name, setTimeout(run, delayMs));
  }

  stop(name: Name): void {
    clearTimeout(this.timers.get(name));
    this.timers.delete(name);
  }
}
