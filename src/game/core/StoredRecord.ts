import type { Logger } from './Logger.ts';
import type { SafeStorage } from './SafeStorage.ts';
import { createSafeLocalStorage } from './SafeStorage.ts';

export interface StoredRecordOptions<T> {
  key: string;
  /** Gives the sound record, or throws the reason why it is none. */
  parse: (stored: unknown) => T;
  logger: Logger;
  storage?: SafeStorage;
}

/** One JSON record on this device. One that cannot be read is told of once, and counts as absent. */
export class StoredRecord<T> {
  private readonly storage: SafeStorage;
  private hasWarned = false;
  /** Holds the record where nothing can be stored. */
  private memory: T | null = null;

  constructor(private readonly options: StoredRecordOptions<T>) {
    this.storage = options.storage ?? createSafeLocalStorage();
  }

  /** Reads afresh each time: another window of the game may have written. */
  read(): T | null {
    if (this.memory !== null) return this.memory;
    const { key, parse, logger } = this.options;
    const text = this.storage.get(key);
    if (!text) return null;
    try {
      return parse(JSON.parse(text));
    } catch (error) {
      if (!this.hasWarned) logger.warn(`What was stored as "${key}" cannot be read and is left out.`, error);
      this.hasWarned = true;
      return null;
    }
  }

  write(record: T): void {
    this.memory = this.storage.set(this.options.key, JSON.stringify(record)) ? null : record;
  }
}
