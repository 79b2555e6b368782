/*
 * Connects the game's leaderboard to the backend. Progress goes out through the sync service,
 * while ranks are fetched as the current player and turned into a view by
 * `mapLeaderboardResponse`. Both paths run inside one wrapper that logs a failure and passes it
 * on, so callers still have to handle rejections.
 */
import { errorMessage } from '../../core/ErrorMessages.ts';
import type { Logger } from '../../core/Logger.ts';
import type {
  GameLeaderboard,
  LeaderboardPeriod,
  LeaderboardProgress,
  LeaderboardRequest,
  LeaderboardView,
} from '../../systems/LeaderboardSource.ts';
import type { BackendApiClient } from './BackendApiClient.ts';
import { BackendError } from './BackendError.ts';
import type { BackendIdentityStore } from './BackendIdentityStore.ts';
import type { BackendSyncService } from './BackendSyncService.ts';
import { mapLeaderboardResponse } from './LeaderboardMapping.ts';

export interface LeaderboardClientNeeds {
  api: BackendApiClient;
  identity: BackendIdentityStore;
  sync: BackendSyncService;
  logger: Logger;
}

/** Loads leaderboards from the backend. Answers are not cached. */
export class LeaderboardClient implements GameLeaderboard {
  constructor(private readonly needs: LeaderboardClientNeeds) {}

  reportProgress(progress: Pick<LeaderboardProgress, 'levelsPassed'>): Promise<void> {
    return this.warnOnFailure('progress sync', () => this.needs.sync.reportProgress(progress));
  }

  getMainLeaderboard({ period }: Pick<LeaderboardRequest, 'period'>): Promise<LeaderboardView> {
    return this.warnOnFailure('fetch', async () => {
      const { api, identity } = this.needs;
      const player = await identity.getOrCreate();
      // The same player id goes into the query and into the mapping below, which uses it to
      // recognise the player's own row.
      const query = new URLSearchParams({ period: toBackendLeaderboardPeriod(period), playerId: player.playerId });
      const response = await api.sendAs(player, { method: 'GET', path: `/leaderboards/main?${query}` });
      return mapLeaderboardResponse(response, { period, currentPlayerId: player.playerId });
    });
  }

  /** Logs the reason, because the leaderboard only shows that there are no ranks. */
  private async warnOnFailure<T>(what: string, ask: () => Promise<T>): Promise<T> {
    try {
      // The `await` is needed: returning the bare promise would leave the `try` before a rejection
      // arrives, and nothing would be logged.
      return await ask();
    } catch (error) {
      // Stays null for failures that are no `BackendError`, such as an answer that the mapping
      // refuses.
      const status = error instanceof BackendError ? error.status : null;
      this.needs.logger.warn(`Backend leaderboard ${what} failed.`, { status, message: errorMessage(error) });
      throw error;
    }
  }
}

/**
 * The backend has its own words for periods: 'total' becomes 'top', and anything else becomes
 * 'weekly'.
 */
export function toBackendLeaderboardPeriod(period: LeaderboardPeriod): string {
  return period === 'total' ? 'top' : 'weekly';
}
