import { loadOnce } from '../../core/LoadOnce.ts';
import type { Logger } from '../../core/Logger.ts';
import { StoredRecord } from '../../core/StoredRecord.ts';
import { requireNonEmptyString, requireObject } from '../../levels/FieldChecks.ts';
import type { BackendApiClient } from './BackendApiClient.ts';
import type { ClientInfo } from './ClientInfo.ts';

interface BackendIdentity {
  schemaVersion: 1;
  playerId: string;
  sessionToken: string;
  sessionTokenHash: string;
  createdAt: string;
}

export interface BackendIdentityNeeds {
  api: BackendApiClient;
  clientInfo: () => ClientInfo;
  storageKey: string;
  logger: Logger;
}

/** Stores the player's account, and registers one on the first request that needs it. */
export class BackendIdentityStore {
  private readonly stored: StoredRecord<BackendIdentity>;

  constructor(private readonly needs: BackendIdentityNeeds) {
    const { storageKey, logger } = needs;
    this.stored = new StoredRecord({ key: storageKey, parse: parseBackendIdentity, logger });
  }

  /** Concurrent calls share one registration. Rejects if it fails; the next call tries again. */
  readonly getOrCreate = loadOnce(async () => this.stored.read() ?? (await this.register()));

  private async register(): Promise<BackendIdentity> {
    const { api, clientInfo } = this.needs;
    const answer = await api.send({ method: 'POST', path: '/players', body: { clientInfo: clientInfo() } });
    requireObject(answer, "The backend's new player");
    const identity = parseBackendIdentity({ ...answer, schemaVersion: 1, createdAt: new Date().toISOString() });
    this.stored.write(identity);
    return identity;
  }
}

function parseBackendIdentity(value: unknown): BackendIdentity {
  requireObject(value, 'backend identity');
  const { schemaVersion, playerId, sessionToken, sessionTokenHash, createdAt } = value;
  if (schemaVersion !== 1) throw new Error('backend identity has an unknown schemaVersion');
  requireNonEmptyString(playerId, 'playerId');
  requireNonEmptyString(sessionToken, 'sessionToken');
  requireNonEmptyString(sessionTokenHash, 'sessionTokenHash');
  requireNonEmptyString(createdAt, 'createdAt');
  return { schemaVersion, playerId, sessionToken, sessionTokenHash, createdAt };
}
