import { createSafeLocalStorage } from '../../core/SafeStorage.ts';

/** Names this installation of the game, from its first start until the device forgets it. */
export class InstallationIdStore {
  private readonly storage = createSafeLocalStorage();
  private id: string | null = null;

  constructor(private readonly storageKey: string) {}

  load(): string {
    this.id ??= this.storage.get(this.storageKey)?.trim() || this.create();
    return this.id;
  }

  private create(): string {
    const id = createRandomId('install-');
    this.storage.set(this.storageKey, id);
    return id;
  }
}

/** A page that did not come over a safe connection has no UUIDs, so time and chance stand in, after the prefix. */
export function createRandomId(prefix = ''): string {
  if (typeof globalThis.crypto?.randomUUID === 'function') return crypto.randomUUID();
  return `${prefix}${Date.now().toString(36)}-${Math.random().toString(36).slice(2, 12)}`;
}
