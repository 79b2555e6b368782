const LOCK_PREFIX = 'burrowlark-page:';

/**
 * Tracks which pages of the game are open. Each page holds a lock, which the browser releases when the page is gone,
 * however it ended.
 */
export class OpenPages {
  private release = (): void => {};

  constructor(readonly ownId: string) {
    this.hold();
    // Browsers keep a page that the player has left in their memory, with its locks. It is open again if they return.
    window.addEventListener('pagehide', () => this.release());
    window.addEventListener('pageshow', ({ persisted }) => {
      if (persisted) this.hold();
    });
  }

  /** Returns the ids of all open pages; without support for locks, only that of this page. */
  async list(): Promise<ReadonlySet<string>> {
    const { held = [] } = (await navigator.locks?.query().catch(() => null)) ?? {};
    const names = held.flatMap(({ name = '' }) => (name.startsWith(LOCK_PREFIX) ? name.slice(LOCK_PREFIX.length) : []));
    return new Set([this.ownId, ...names]);
  }

  private hold(): void {
    const released = new Promise<void>((resolve) => {
      this.release = resolve;
    });
    navigator.locks?.request(`${LOCK_PREFIX}${this.ownId}`, () => released).catch(() => {});
  }
}
