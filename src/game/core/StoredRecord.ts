import type { Logger } from './Logger.ts';
import type { SafeStorage } from './SafeStorage.ts';
import { createSafeLocalStorage } from './SafeStorage.ts';

export interface StoredRecordOptions<T> {
  key: string;
  /** Returns the valid record, or throws with the reason why it is invalid. */
  parse: (stored: unknown) => T;
  logger: Logger;
  storage?: SafeStorage;
  /** Name of the record in warnings. Without a name, a record that cannot be stored causes no warning. */
  name?: string;
}

/** One JSON record on this device. An unreadable record counts as absent. Each warning is logged once. */
export class StoredRecord<T> {
  private readonly storage: SafeStorage;
  private readonly knownWarnings = new Set<string>();
  /** Holds the record while storage is unavailable. */
  private memory: T | null = null;

  constructor(private readonly options: StoredRecordOptions<T>) {
    this.storage = options.storage ?? createSafeLocalStorage();
  }

  /** Reads the storage on every call, because another window of the game may have written to it. */
  read(): T | null {
    if (this.memory !== null) return this.memory;
    const { key, parse, name = `what was stored as "${key}"` } = this.options;
    const text = this.storage.get(key);
    if (!text) return null;
    try {
      return parse(JSON.parse(text));
    } catch (error) {
      this.warn(`Failed to read ${name}.`, error);
      return null;
    }
  }

  write(record: T): void {
    const { key, name } = this.options;
    const isStored = this.storage.set(key, JSON.stringify(record));
    this.memory = isStored ? null : record;
    if (!isStored && name) this.warn(`Failed to persist ${name}.`);
  }

  clear(): void {
    this.memory = null;
    this.storage.remove(this.options.key);
  }

  private warn(message: string, error?: unknown): void {
    if (this.knownWarnings.has(message)) return;
    this.knownWarnings.add(message);
    this.options.logger.warn(message, error);
  }
}
