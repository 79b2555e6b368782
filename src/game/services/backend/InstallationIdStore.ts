import { createSafeLocalStorage } from '../../core/SafeStorage.ts';

/** Stores the id of this installation of the game, created on first use. */
export class InstallationIdStore {
  private readonly storage = createSafeLocalStorage();
  private id: string | null = null;

  constructor(private readonly storageKey: string) {}

  /** `created` is true only for the call that has created the id. */
  load(): { id: string; created: boolean } {
    this.id ??= this.storage.get(this.storageKey)?.trim() || null;
    if (this.id) return { id: this.id, created: false };
    this.id = createRandomId('install-');
    this.storage.set(this.storageKey, this.id);
    return { id: this.id, created: true };
  }
}

/** Returns a UUID. Pages without a secure connection have none, and get the prefix with the time and a random part. */
export function createRandomId(prefix = ''): string {
  if (typeof globalThis.crypto?.randomUUID === 'function') return crypto.randomUUID();
  return `${prefix}${Date.now().toString(36)}-${Math.random().toString(36).slice(2, 12)}`;
}
