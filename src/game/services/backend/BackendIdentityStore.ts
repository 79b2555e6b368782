import { requireNonEmptyString, requireObject } from '../../core/FieldChecks.ts';
import type { Logger } from '../../core/Logger.ts';
import type { SafeStorage } from '../../core/SafeStorage.ts';
import { StoredRecord } from '../../core/StoredRecord.ts';
import { BACKEND_IDENTITY_STORAGE_KEY } from '../RuntimeConfig.ts';
import type { BackendApiClient } from './BackendApiClient.ts';
import type { ClientInfo } from './ClientInfo.ts';

const BACKEND_IDENTITY_SCHEMA_VERSION = 1;

export interface BackendIdentity {
  schemaVersion: typeof BACKEND_IDENTITY_SCHEMA_VERSION;
  playerId: string;
  sessionToken: string;
  sessionTokenHash: string;
  createdAt: string;
}

export interface BackendIdentityNeeds {
  api: BackendApiClient;
  clientInfo: () => ClientInfo;
  storageKey?: string;
  storage?: SafeStorage;
  logger: Logger;
}

/** Stores the player's account, and registers one on the first request that needs it. */
export class BackendIdentityStore {
  private readonly stored: StoredRecord<BackendIdentity>;
  private identity: BackendIdentity | null = null;
  private registration: Promise<BackendIdentity> | null = null;

  constructor(private readonly needs: BackendIdentityNeeds) {
    const { storageKey: key = BACKEND_IDENTITY_STORAGE_KEY, storage, logger } = needs;
    this.stored = new StoredRecord({ key, parse: parseBackendIdentity, logger, storage });
  }

  /** Returns null if this device has no account yet. */
  getStored(): BackendIdentity | null {
    this.identity ??= this.stored.read();
    return this.identity;
  }

  /** Concurrent calls share one registration. Rejects if it fails; the next call tries again. */
  async getOrCreate(): Promise<BackendIdentity> {
    const stored = this.getStored();
    if (stored) return stored;
    this.registration ??= this.createAndStore().finally(() => {
      this.registration = null;
    });
    return this.registration;
  }

  /** Registers a new player even if there is an account already, and replaces that one. */
  async createAndStore(): Promise<BackendIdentity> {
    const { api, clientInfo } = this.needs;
    const answer = await api.createPlayer(clientInfo());
    requireObject(answer, "The backend's new player");
    const account = { schemaVersion: BACKEND_IDENTITY_SCHEMA_VERSION, createdAt: new Date().toISOString() };
    this.identity = parseBackendIdentity({ ...answer, ...account });
    this.stored.write(this.identity);
    return this.identity;
  }

  /** The next request registers a new player. */
  clearStored(): void {
    this.identity = null;
    this.stored.clear();
  }
}

export function parseBackendIdentity(value: unknown): BackendIdentity {
  requireObject(value, 'backend identity');
  const { schemaVersion, playerId, sessionToken, sessionTokenHash, createdAt } = value;
  if (schemaVersion !== BACKEND_IDENTITY_SCHEMA_VERSION) {
    throw new Error('backend identity has an unknown schemaVersion');
  }
  requireNonEmptyString(playerId, 'playerId');
  requireNonEmptyString(sessionToken, 'sessionToken');
  requireNonEmptyString(sessionTokenHash, 'sessionTokenHash');
  requireNonEmptyString(createdAt, 'createdAt');
  return { schemaVersion, playerId, sessionToken, sessionTokenHash, createdAt };
}
