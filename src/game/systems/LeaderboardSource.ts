import type { PlayerProfile, SaveData } from './SaveData.ts';

export type LeaderboardPeriod = 'total' | 'weekly';

export interface LeaderboardEntry {
  rank: number;
  playerId: string;
  displayName: string;
  avatar: { backgroundColor: number; faceColor: number; accentColor: number; profileAvatarId: string };
  levelsPassed: number;
  updatedAtMs: number;
  isCurrentPlayer: boolean;
}

export interface LeaderboardView {
  period: LeaderboardPeriod;
  periodKey: string;
  startsAtMs: number;
  endsAtMs: number | null;
  generatedAtMs: number;
  limit: number;
  entries: LeaderboardEntry[];
  currentPlayer: LeaderboardEntry | null;
}

/** Only `levelsPassed` is sent. The backend knows the rest by itself. */
export interface LeaderboardProgress {
  playerId: string;
  displayName: string;
  levelsPassed: number;
  updatedAtMs: number;
}

/** Only `period` is sent. The backend knows the rest by itself. */
export interface LeaderboardRequest {
  period: LeaderboardPeriod;
  playerId?: string;
  nowMs?: number;
}

/** Both calls reject if the backend does not answer. */
export interface GameLeaderboard {
  reportProgress(progress: LeaderboardProgress): Promise<void>;
  getMainLeaderboard(request: LeaderboardRequest): Promise<LeaderboardView>;
}

export interface LeaderboardSourceOptions {
  service: GameLeaderboard;
  getSaveData: () => SaveData;
  getPlayerId: () => Promise<string>;
}

export interface RankSource {
  getMainLeaderboard(period: LeaderboardPeriod): Promise<LeaderboardView>;
}

/** Provides the leaderboard of the rank tab. Reports the player's progress first, so that the latest level counts. */
export class LeaderboardSource implements RankSource {
  constructor(private readonly options: LeaderboardSourceOptions) {}

  async getMainLeaderboard(period: LeaderboardPeriod): Promise<LeaderboardView> {
    const { service, getSaveData, getPlayerId } = this.options;
    const displayName = requireLeaderboardDisplayName(getSaveData());
    const playerId = await getPlayerId();
    const levelsPassed = countLevelsPassed(getSaveData());
    const nowMs = Date.now();
    await service.reportProgress({ playerId, displayName, levelsPassed, updatedAtMs: nowMs });
    const view = await service.getMainLeaderboard({ period, playerId, nowMs });
    return applyCurrentPlayerAvatar(view, getSaveData().profile);
  }
}

export function countLevelsPassed(save: Pick<SaveData, 'currentLevelUnlocked'>): number {
  return Math.max(0, Math.floor(save.currentLevelUnlocked) - 1);
}

export function requireLeaderboardDisplayName({ profile }: SaveData): string {
  const name = profile.username.trim();
  if (!name) throw new Error('Leaderboard display name requires a non-empty profile username.');
  return name;
}

/** Shows the name and portrait chosen on this device in the player's own rows, even before the backend knows them. */
export function applyCurrentPlayerAvatar(
  view: LeaderboardView,
  { username, avatarId }: PlayerProfile,
): LeaderboardView {
  const withProfile = (entry: LeaderboardEntry): LeaderboardEntry =>
    entry.isCurrentPlayer
      ? { ...entry, displayName: username, avatar: { ...entry.avatar, profileAvatarId: avatarId } }
      : entry;
  return {
    ...view,
    entries: view.entries.map(withProfile),
    currentPlayer: view.currentPlayer && withProfile(view.currentPlayer),
  };
}
