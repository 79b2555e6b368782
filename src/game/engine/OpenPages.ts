const LOCK_PREFIX = 'burrowlark-page:';

/**
 * Tracks which pages of the game are open. Each page holds a lock, which the browser releases when the page is gone,
 * however it ended.
 */
export class OpenPages {
  constructor(readonly ownId: string) {
    const hold = () => new Promise<never>(() => {});
    navigator.locks?.request(`${LOCK_PREFIX}${ownId}`, hold).catch(() => {});
  }

  /** Returns the ids of all open pages; without support for locks, only that of this page. */
  async list(): Promise<ReadonlySet<string>> {
    const { held = [] } = (await navigator.locks?.query().catch(() => null)) ?? {};
    const names = held.flatMap(({ name = '' }) => (name.startsWith(LOCK_PREFIX) ? name.slice(LOCK_PREFIX.length) : []));
    return new Set([this.ownId, ...names]);
  }
}
