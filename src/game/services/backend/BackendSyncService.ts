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

/**
 * Sends the player's profile and progress to the backend. Each request holds the complete state, so a lost one does no
 * harm.
 */
export class BackendSyncService {
  constructor(private readonly needs: BackendSyncNeeds) {}

  /** Never rejects. */
  syncProfile(profile: PlayerProfile): Promise<void> {
    return this.warnOnFailure('profile', async () => {
      const { api, identity } = this.needs;
      const body = toBackendProfile(profile);
      const player = await identity.getOrCreate();
      const path = `/players/${encodeURIComponent(player.playerId)}/profile`;
      await api.sendAs(player, { method: 'PATCH', path, body });
    });
  }

  /** Never rejects. */
  syncProgress(save: SaveData): Promise<void> {
    return this.warnOnFailure('progress', () => this.reportProgress({ levelsPassed: countLevelsPassed(save) }));
  }

  async reportProgress({ levelsPassed }: { levelsPassed: number }): Promise<void> {
    const { api, identity, clientInfo } = this.needs;
    const player = await identity.getOrCreate();
    const path = `/players/${encodeURIComponent(player.playerId)}/progress`;
    const body = { ...backendProgressForLevelsPassed(levelsPassed), clientInfo: clientInfo() };
    await api.sendAs(player, { method: 'POST', path, body });
  }

  private async warnOnFailure(what: string, sync: () => Promise<void>): Promise<void> {
    try {
      await sync();
    } catch (error) {
      this.needs.logger.warn(`Backend ${what} sync failed.`, error);
    }
  }
}
