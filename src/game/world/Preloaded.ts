import { loadOnce } from '../core/LoadOnce.ts';

/** Something that start-up loads once and the game then reads without waiting. */
export class Preloaded<T> {
  /** All callers share one run and its result. */
  readonly load: () => Promise<T>;
  private value: T | null = null;

  constructor(load: () => Promise<T>) {
    this.load = loadOnce(async () => {
      this.value = await load();
      return this.value;
    });
  }

  /** Null before loading. */
  get(): T | null {
    return this.value;
  }

  require(message: string): T {
    if (this.value === null) throw new Error(message);
    return this.value;
  }
}
