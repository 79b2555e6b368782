/*
 * Turns an untrusted leaderboard answer into the view that the game shows. Faults are treated at
 * two levels: a broken frame, meaning the object, its dates or its list of entries, throws, while
 * a broken row becomes null and is left out. Rows pass through helpers that read the score for the
 * period, shorten the name and choose avatar colours from the player id.
 */
import { isPlainObject, requireObject } from '../../core/FieldChecks.ts';
import { stringHash31 } from '../../core/Hashing.ts';
import { finiteOrNull } from '../../core/Numbers.ts';
import type { LeaderboardEntry, LeaderboardPeriod, LeaderboardView } from '../../systems/LeaderboardSource.ts';
import { stageToLevelsPassed } from '../../systems/Stages.ts';
import { toLocalAvatarId } from './BackendValues.ts';

type AvatarColors = Omit<LeaderboardEntry['avatar'], 'profileAvatarId'>;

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

/** Maximum length of the names that players can give themselves. */
const MAX_NAME_LENGTH = 18;

interface LeaderboardReader {
  period: LeaderboardPeriod;
  currentPlayerId: string;
}

/**
 * Converts the backend's answer for the rank tab, without rows that cannot be shown. Throws if it is no leaderboard.
 */
export function mapLeaderboardResponse(response: unknown, reader: LeaderboardReader): LeaderboardView {
  requireObject(response, 'Backend leaderboard');
  const { periodKey, limit, entries, currentPlayer } = response;
  const generatedAtMs = parseBackendDate(response.generatedAt, 'leaderboard generatedAt');
  if (!Array.isArray(entries)) throw new Error('Backend leaderboard entries must be an array.');
  // Adds the board's creation time to the reader, because rows take their `updatedAtMs` from it.
  // The player's own row goes through the same checks as the list and is null if it fails them.
  const readEntry = (entry: unknown) => mapLeaderboardEntry(entry, { ...reader, generatedAtMs });
  const board = {
    period: reader.period,
    generatedAtMs,
    limit: typeof limit === 'number' ? limit : entries.length,
    entries: entries.flatMap((entry) => readEntry(entry) ?? []),
    currentPlayer: readEntry(currentPlayer),
  };
  // The total board has no time window, so `startsAt` and `endsAt` are not read here and may be
  // missing. For a weekly board, a missing or invalid one throws.
  if (reader.period === 'total') return { ...board, periodKey: 'total', startsAtMs: 0, endsAtMs: null };
  return {
    ...board,
    periodKey: typeof periodKey === 'string' ? periodKey : 'weekly',
    startsAtMs: parseBackendDate(response.startsAt, 'leaderboard startsAt'),
    endsAtMs: parseBackendDate(response.endsAt, 'leaderboard endsAt'),
  };
}

/**
 * Returns null for a row without id, rank, score or name. The player's own row needs no name: the device fills it in.
 */
export function mapLeaderboardEntry(
  entry: unknown,
  { period, currentPlayerId, generatedAtMs }: LeaderboardReader & { generatedAtMs: number },
): LeaderboardEntry | null {
  if (!isPlainObject(entry)) return null;
  const { playerId, profile } = entry;
  const rank = finiteOrNull(entry.rank);
  const levelsPassed = leaderboardLevelsPassed(entry, period);
  // Compares with null because 0 is a valid number of levels passed; a truthiness test would drop
  // players who have just begun.
  if (typeof playerId !== 'string' || !playerId || rank === null || levelsPassed === null) return null;
  const isCurrentPlayer = playerId === currentPlayerId;
  const { username, avatarId } = isPlainObject(profile) ? profile : {};
  const displayName = typeof username === 'string' ? fitIntoLine(username) : '';
  // A name of nothing but white space is empty by now, so it counts as missing too.
  if (!displayName && !isCurrentPlayer) return null;
  return {
    rank,
    playerId,
    displayName,
    avatar: leaderboardAvatar(playerId, String(avatarId)),
    levelsPassed,
    updatedAtMs: generatedAtMs,
    isCurrentPlayer,
  };
}

/** Each player always has the same colours. */
export function leaderboardAvatar(playerId: string, avatarKey: string): LeaderboardEntry['avatar'] {
  const palette = LEADERBOARD_AVATAR_PALETTE;
  // The remainder selects the slot: with eight palettes, a hash of 13 gives index 5. Adding,
  // removing or reordering palettes therefore changes the colours of existing players. The
  // fallback covers an index without an entry.
  const avatarColors = palette[stringHash31(playerId) % palette.length] ?? colors(0xffffff, 0xffffff, 0);
  return { ...avatarColors, profileAvatarId: toLocalAvatarId(avatarKey) };
}

export function leaderboardLevelsPassed(
  entry: Readonly<Record<string, unknown>>,
  period: LeaderboardPeriod,
): number | null {
  // Beyond the weekly board, the first field that is neither null nor undefined decides. A
  // `maxStage` of 0 is therefore used, and `score` counts only if both others are absent.
  const score = finiteOrNull(
    period === 'weekly' ? entry.weeklyDelta : (entry.maxStage ?? entry.progressionValue ?? entry.score),
  );
  if (score === null) return null;
  // A weekly gain of 7.9 counts as 7, and a negative one as 0. The other scores are stages, which
  // have to be converted into levels passed.
  return period === 'weekly' ? Math.max(0, Math.floor(score)) : stageToLevelsPassed(score);
}

/** Other versions of the game may allow longer names and line breaks. */
function fitIntoLine(name: string): string {
  // Spreading splits the name by code points, so the cut cannot halve a surrogate pair, as `slice`
  // on the string could.
  const letters = [...name.replace(/\s+/g, ' ').trim()];
  // Trims again because the cut may fall just after a space: 17 letters, a space and another word
  // leave 17 letters.
  return letters.slice(0, MAX_NAME_LENGTH).join('').trim();
}

/**
 * Returns milliseconds since the epoch. It throws instead of returning NaN, which would slip
 * unnoticed through later comparisons of times.
 */
export function parseBackendDate(text: unknown, field: string): number {
  if (typeof text !== 'string' || !text) throw new Error(`Backend ${field} is missing.`);
  const time = Date.parse(text);
  if (Number.isNaN(time)) throw new Error(`Backend ${field} is invalid.`);
  return time;
}
