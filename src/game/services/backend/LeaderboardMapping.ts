import { stringHash31 } from '../../core/Hashing.ts';
import { isPlainObject, requireNonEmptyString, requireObject, requireObjectArray } from '../../levels/FieldChecks.ts';
import { stageToLevelsPassed } from '../../systems/Stages.ts';
import type { LeaderboardEntry, LeaderboardPeriod, LeaderboardView } from '../GameServices.ts';
import { toLocalAvatarId } from './BackendValues.ts';

interface AvatarColors {
  backgroundColor: number;
  faceColor: number;
  accentColor: number;
}

const colors = (backgroundColor: number, faceColor: number, accentColor: number): AvatarColors => {
  return { backgroundColor, faceColor, accentColor };
};

const LEADERBOARD_AVATAR_PALETTE: readonly AvatarColors[] = [
  colors(0x8ccf5f, 0xffdfac, 0x345f25),
  colors(0x74b7de, 0xffc58c, 0x255d7c),
  colors(0xe8a75d, 0xffe0b9, 0x7a3f22),
  colors(0xd98ac5, 0xffd5b7, 0x7a2f66),
  colors(0xb59bea, 0xf1c99c, 0x4d377c),
  colors(0xf0cf61, 0xffd2a4, 0x76531a),
  colors(0x76d0bb, 0xffcfa8, 0x23695b),
  colors(0xe8796d, 0xffe2be, 0x74312e),
];

interface LeaderboardReader {
  period: LeaderboardPeriod;
  /** Whose row is marked. */
  currentPlayerId: string;
}

/** Makes the backend's answer a board for the rank tab. Throws at the first thing that is missing or makes no sense. */
export function mapLeaderboardResponse(response: unknown, reader: LeaderboardReader): LeaderboardView {
  requireObject(response, 'Backend leaderboard');
  const { periodKey, limit, entries, currentPlayer } = response;
  const generatedAtMs = parseBackendDate(response.generatedAt, 'leaderboard generatedAt');
  requireObjectArray(entries, 'Backend leaderboard entries');
  const mapEntry = (entry: unknown) => mapLeaderboardEntry(entry, { ...reader, generatedAtMs });
  const board = {
    period: reader.period,
    generatedAtMs,
    limit: typeof limit === 'number' ? limit : entries.length,
    entries: entries.map(mapEntry),
    currentPlayer: currentPlayer ? mapEntry(currentPlayer) : null,
  };
  if (reader.period === 'total') return { ...board, periodKey: 'total', startsAtMs: 0, endsAtMs: null };
  return {
    ...board,
    periodKey: typeof periodKey === 'string' ? periodKey : 'weekly',
    startsAtMs: parseBackendDate(response.startsAt, 'leaderboard startsAt'),
    endsAtMs: parseBackendDate(response.endsAt, 'leaderboard endsAt'),
  };
}

function mapLeaderboardEntry(
  entry: unknown,
  { period, currentPlayerId, generatedAtMs }: LeaderboardReader & { generatedAtMs: number },
): LeaderboardEntry {
  requireObject(entry, 'Backend leaderboard entry');
  const { rank, playerId, profile } = entry;
  requireNonEmptyString(playerId, 'Leaderboard entry playerId');
  const { username, avatarId } = isPlainObject(profile) ? profile : {};
  const displayName = typeof username === 'string' ? username.trim() : '';
  if (!displayName) throw new Error(`Leaderboard entry "${playerId}" has no username.`);
  const palette = LEADERBOARD_AVATAR_PALETTE;
  const avatarColors = palette[stringHash31(playerId) % palette.length] ?? colors(0xffffff, 0xffffff, 0);
  return {
    rank: requireFiniteScore(rank),
    playerId,
    displayName,
    avatar: { ...avatarColors, profileAvatarId: toLocalAvatarId(String(avatarId)) },
    levelsPassed: readLevelsPassed(entry, period),
    updatedAtMs: generatedAtMs,
    isCurrentPlayer: playerId === currentPlayerId,
  };
}

/** Of this week, or ever. */
function readLevelsPassed(entry: Readonly<Record<string, unknown>>, period: LeaderboardPeriod): number {
  if (period === 'weekly') return Math.max(0, Math.floor(requireFiniteScore(entry.weeklyDelta)));
  return stageToLevelsPassed(requireFiniteScore(entry.maxStage ?? entry.progressionValue ?? entry.score));
}

function requireFiniteScore(value: unknown): number {
  if (typeof value !== 'number' || !Number.isFinite(value)) {
    throw new Error('Leaderboard entry is missing a finite score.');
  }
  return value;
}

function parseBackendDate(text: unknown, field: string): number {
  if (typeof text !== 'string' || !text) throw new Error(`Backend ${field} is missing.`);
  const time = Date.parse(text);
  if (Number.isNaN(time)) throw new Error(`Backend ${field} is invalid.`);
  return time;
}
