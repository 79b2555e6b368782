import { createHash, randomUUID } from 'node:crypto';
import { mkdirSync, readFileSync } from 'node:fs';
import { dirname } from 'node:path';
import { replaceFile } from '../scripts/ReplaceFile.ts';
import type { BackendEventKind, EventAssignment } from '../src/game/systems/LiveEventProgress.ts';

export interface Player {
  playerId: string;
  tokenHash: string;
  profile: { username: string; avatarId: string; frameId: string };
  /** The highest stage that the player has reported; 0 before the first report. */
  maxStage: number;
  /** `startStage` is the player's `maxStage` at the start of the week. */
  week: { key: string; startStage: number };
  attempts: Partial<Record<BackendEventKind, { assignment: EventAssignment; sampleCount: number; value: number }>>;
}

const DAY_MS = 86_400_000;
/** 5 January 1970, the first Monday after the Unix epoch. */
const FIRST_MONDAY_MS = 4 * DAY_MS;

/** The players of this machine, kept in a JSON file. */
export class PlayerBook {
  private loaded: Map<string, Player> | null = null;

  /** `findFile` is called as late as the first player's request, because the path contains the server's port. */
  constructor(private readonly findFile: () => string) {}

  register(): { playerId: string; sessionToken: string; sessionTokenHash: string } {
    const sessionToken = randomUUID();
    const sessionTokenHash = hashToken(sessionToken);
    const { playerId } = this.add(randomUUID(), sessionTokenHash);
    return { playerId, sessionToken, sessionTokenHash };
  }

  /** Returns the player. An unknown id is registered again: that player was here before the file was deleted. */
  require(playerId: string, tokenHash: string): Player {
    const player = this.players.get(playerId) ?? this.add(playerId, tokenHash);
    if (player.tokenHash !== tokenHash) throw new Error('This is another player.');
    const week = currentWeek();
    if (player.week.key !== week.key) player.week = { key: week.key, startStage: player.maxStage };
    return player;
  }

  getAll(): readonly Player[] {
    return [...this.players.values()];
  }

  /** Must be called after each change. */
  save(): void {
    const file = this.findFile();
    mkdirSync(dirname(file), { recursive: true });
    replaceFile(file, JSON.stringify(this.getAll(), null, 2));
  }

  private get players(): Map<string, Player> {
    this.loaded ??= new Map(readPlayers(this.findFile()).map((player) => [player.playerId, player]));
    return this.loaded;
  }

  private add(playerId: string, tokenHash: string): Player {
    const player: Player = {
      playerId,
      tokenHash,
      profile: { username: 'Username', avatarId: '', frameId: 'classic' },
      maxStage: 0,
      week: { key: currentWeek().key, startStage: 0 },
      attempts: {},
    };
    this.players.set(playerId, player);
    this.save();
    return player;
  }
}

export function hashToken(token: string): string {
  return createHash('sha256').update(token).digest('hex');
}

/** Returns the current week, which runs from Monday to Monday in UTC. `part` is its elapsed fraction, from 0 to 1. */
export function currentWeek(): { key: string; startsAt: string; endsAt: string; part: number } {
  const weeks = (Date.now() - FIRST_MONDAY_MS) / (7 * DAY_MS);
  const dateOf = (week: number): string => new Date(FIRST_MONDAY_MS + week * 7 * DAY_MS).toISOString();
  const startsAt = dateOf(Math.floor(weeks));
  return { key: startsAt.slice(0, 10), startsAt, endsAt: dateOf(Math.floor(weeks) + 1), part: weeks % 1 };
}

/** An unreadable file counts as empty: only ranks among invented rivals are lost. */
function readPlayers(file: string): Player[] {
  try {
    const players: unknown = JSON.parse(readFileSync(file, 'utf8'));
    return Array.isArray(players) ? players : [];
  } catch {
    return [];
  }
}
