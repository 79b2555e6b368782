import type { SaveData } from './SaveData.ts';

export type LeaderboardPeriod = 'weekly' | 'total';

interface RankedPlayer {
  playerId: string;
  avatar: { profileAvatarId: string };
}

interface RankedPlayers {
  entries: readonly RankedPlayer[];
  currentPlayer: RankedPlayer | null;
}

export interface LeaderboardSourceOptions<View extends RankedPlayers> {
  service: {
    reportProgress(progress: {
      playerId: string;
      displayName: string;
      levelsPassed: number;
      updatedAtMs: number;
    }): Promise<unknown>;
    getMainLeaderboard(request: { period: LeaderboardPeriod; playerId: string; nowMs: number }): Promise<View>;
  };
  getSaveData: () => SaveData;
  getPlayerId: () => Promise<string>;
}

/** Gives the rank tab its board, on which the player's latest level already counts. */
export class LeaderboardSource<View extends RankedPlayers> {
  constructor(private readonly options: LeaderboardSourceOptions<View>) {}

  /** Rejects with the first error: without a reported progress no board is fetched. */
  async getMainLeaderboard(period: LeaderboardPeriod): Promise<View> {
    const { service, getSaveData, getPlayerId } = this.options;
    const save = getSaveData();
    const displayName = requireLeaderboardDisplayName(save);
    const playerId = await getPlayerId();
    const now = Date.now();
    await service.reportProgress({ playerId, displayName, levelsPassed: countLevelsPassed(save), updatedAtMs: now });
    const view = await service.getMainLeaderboard({ period, playerId, nowMs: now });
    return applyCurrentPlayerAvatar(view, playerId, save.profile.avatarId);
  }
}

export function countLevelsPassed(save: Pick<SaveData, 'currentLevelUnlocked'>): number {
  return Math.max(0, Math.floor(save.currentLevelUnlocked) - 1);
}

export function requireLeaderboardDisplayName(save: SaveData): string {
  const name = save.profile.username.trim();
  if (!name) throw new Error('Leaderboard display name requires a non-empty profile username.');
  return name;
}

/** The player's own rows show the avatar chosen on this device, even before the backend knows it. */
export function applyCurrentPlayerAvatar<View extends RankedPlayers>(
  view: View,
  playerId: string,
  profileAvatarId: string,
): View {
  const withAvatar = <Entry extends RankedPlayer>(entry: Entry): Entry =>
    entry.playerId === playerId ? { ...entry, avatar: { ...entry.avatar, profileAvatarId } } : entry;
  return {
    ...view,
    entries: view.entries.map(withAvatar),
    currentPlayer: view.currentPlayer && withAvatar(view.currentPlayer),
  };
}
