import type { Logger } from '../../core/Logger.ts';
import { countLevelsPassed } from '../../systems/LeaderboardSource.ts';
import type { PlayerProfile, SaveData } from '../../systems/SaveData.ts';
import type { BackendApiClient } from './BackendApiClient.ts';
import type { BackendIdentityStore } from './BackendIdentityStore.ts';
import { backendProgressForLevelsPassed, toBackendProfile } from './BackendValues.ts';
import type { ClientInfo } from './ClientInfo.ts';

export interface BackendSyncNeeds {
  api: BackendApiClient;
  identity: BackendIdentityStore;
  clientInfo: () => ClientInfo;
  logger: Logger;
}

/** State of what is sent to the backend about one subject. */
export interface SyncChannelState {
  status: 'idle' | 'syncing' | 'synced' | 'unsynced';
  lastAttemptAtMs: number | null;
  lastSyncedAtMs: number | null;
  /** Message of the last failure; null once a later attempt has started. */
  error: string | null;
}

export type SyncResult = { ok: true; syncedAtMs: number } | { ok: false; error: string; attemptedAtMs: number };

type SyncChannel = 'profile' | 'progress';

const IDLE: Readonly<SyncChannelState> = { status: 'idle', lastAttemptAtMs: null, lastSyncedAtMs: null, error: null };

/**
 * Sends the player's profile and progress to the backend. Each request holds the complete state, so a lost one does no
 * harm.
 */
export class BackendSyncService {
  private readonly channels: Record<SyncChannel, SyncChannelState> = { profile: { ...IDLE }, progress: { ...IDLE } };

  constructor(private readonly needs: BackendSyncNeeds) {}

  /** Returns how far each channel's last upload has come. */
  getSnapshot(): Readonly<Record<SyncChannel, Readonly<SyncChannelState>>> {
    return { ...this.channels };
  }

  /** Registers the player if necessary. Rejects if that fails. */
  async getPlayerId(): Promise<string> {
    return (await this.needs.identity.getOrCreate()).playerId;
  }

  /** Never rejects. */
  syncProfile(profile: PlayerProfile): Promise<SyncResult> {
    return this.runSync('profile', async () => {
      const { api, identity } = this.needs;
      const body = toBackendProfile(profile);
      const player = await identity.getOrCreate();
      const path = `/players/${encodeURIComponent(player.playerId)}/profile`;
      await api.sendAs(player, { method: 'PATCH', path, body });
    });
  }

  /** Never rejects. */
  syncProgress(save: SaveData): Promise<SyncResult> {
    return this.runSync('progress', () => this.reportProgress({ levelsPassed: countLevelsPassed(save) }));
  }

  async reportProgress({ levelsPassed }: { levelsPassed: number }): Promise<void> {
    const { api, identity, clientInfo } = this.needs;
    const player = await identity.getOrCreate();
    const path = `/players/${encodeURIComponent(player.playerId)}/progress`;
    const body = { ...backendProgressForLevelsPassed(levelsPassed), clientInfo: clientInfo() };
    await api.sendAs(player, { method: 'POST', path, body });
  }

  /** Syncs may overlap. The one that ends last decides the state of its channel. */
  private async runSync(channel: SyncChannel, sync: () => Promise<void>): Promise<SyncResult> {
    const attemptedAtMs = Date.now();
    this.change(channel, { status: 'syncing', lastAttemptAtMs: attemptedAtMs, error: null });
    try {
      await sync();
    } catch (thrown) {
      const error = (thrown instanceof Error && thrown.message) || 'backend sync failed';
      this.change(channel, { status: 'unsynced', error });
      this.needs.logger.warn(`Backend ${channel} sync failed.`, { message: error });
      return { ok: false, error, attemptedAtMs };
    }
    const syncedAtMs = Date.now();
    this.change(channel, { status: 'synced', lastAttemptAtMs: attemptedAtMs, lastSyncedAtMs: syncedAtMs, error: null });
    return { ok: true, syncedAtMs };
  }

  private change(channel: SyncChannel, change: Partial<SyncChannelState>): void {
    this.channels[channel] = { ...this.channels[channel], ...change };
  }
}
