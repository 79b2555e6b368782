import type { Logger } from './Logger.ts';
import type { SafeStorage } from './SafeStorage.ts';
import { createSafeLocalStorage } from './SafeStorage.ts';

export interface StoredRecordOptions<T> {
  key: string;
  /** Returns the valid record, or throws with the reason why it is invalid. */
  parse: (stored: unknown) => T;
  logger: Logger;
  storage?: SafeStorage;
}

/** One JSON record on this device. An unreadable record counts as absent and is logged once. */
export class StoredRecord<T> {
  private readonly storage: SafeStorage;
  private hasWarned = false;
  /** Holds the record while storage is unavailable. */
  private memory: T | null = null;

  constructor(private readonly options: StoredRecordOptions<T>) {
    this.storage = options.storage ?? createSafeLocalStorage();
  }

  /** Reads the storage on every call, because another window of the game may have written to it. */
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
