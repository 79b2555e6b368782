const LOCK_PREFIX = 'burrowlark-page:';

/**
 * Tells which pages of the game are open. Each holds a lock of its own, which the browser frees when the page is gone,
 * however it ended.
 */
export class OpenPages {
  constructor(readonly ownId: string) {
    const hold = () => new Promise<never>(() => {});
    navigator.locks?.request(`${LOCK_PREFIX}${ownId}`, hold).catch(() => {});
  }

  /** The ids of all open pages. Where the browser has no locks, this page is taken for the only one. */
  async list(): Promise<ReadonlySet<string>> {
    const { held = [] } = (await navigator.locks?.query().catch(() => null)) ?? {};
    const names = held.flatMap(({ name = '' }) => (name.startsWith(LOCK_PREFIX) ? name.slice(LOCK_PREFIX.length) : []));
    return new Set([this.ownId, ...names]);
  }
}
