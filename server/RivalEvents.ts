import { randomUUID } from 'node:crypto';
import { hashString32, hashToUnit } from '../src/game/core/Hashing.ts';
import type { BackendEventKind, EventAssignment, EventOpponent } from '../src/game/systems/LiveEventProgress.ts';
import { opponentValueAt, secondsSinceEventStart } from '../src/game/systems/LiveEventProgress.ts';
import type { Player } from './PlayerBook.ts';
import type { Rival } from './Rivals.ts';
import { RIVALS } from './Rivals.ts';

interface EventRules {
  rivals: number;
  /** Stages from the start to the goal. */
  distance: number;
  /** Gems for the first ranks, best rank first. */
  rewards: readonly number[];
}

const HOUR_MS = 3_600_000;
const DAY_MS = 24 * HOUR_MS;
const CHALLENGE_HOURS = 4;

const RULES: Readonly<Record<BackendEventKind, EventRules>> = {
  race: { rivals: 9, distance: 5, rewards: [300, 200, 100] },
  challenge: { rivals: 1, distance: 3, rewards: [150] },
};

/** Returns today's race, which is open to all players until the day ends in UTC. */
export function describeRace(now = Date.now()): { dailyKey: string; opponentCount: number; endsAt: string } {
  const endsAt = new Date((Math.floor(now / DAY_MS) + 1) * DAY_MS).toISOString();
  return { dailyKey: new Date(now).toISOString().slice(0, 10), opponentCount: RULES.race.rivals, endsAt };
}

export function createAssignment(kind: BackendEventKind, startStage: number, now = Date.now()): EventAssignment {
  const { rivals, distance } = RULES[kind];
  const attemptId = randomUUID();
  const first = hashString32(attemptId) % RIVALS.length;
  const field = [...RIVALS.slice(first), ...RIVALS].slice(0, rivals);
  const endsAt = kind === 'race' ? describeRace(now).endsAt : new Date(now + CHALLENGE_HOURS * HOUR_MS).toISOString();
  const seconds = (Date.parse(endsAt) - now) / 1000;
  // Some opponents reach the goal early, some never. Their first stages come fast, so that developers see progress.
  const createOpponent = ({ profile }: Rival): EventOpponent => {
    const pace = 0.5 + hashToUnit(hashString32(`${attemptId}:${profile.username}`), 0);
    const samples = Array.from({ length: distance + 1 }, (_, step) => ({
      offsetSeconds: Math.round(seconds * (step / distance) ** 2 * pace),
      value: startStage + step,
    }));
    return { profile, bot: true, samples };
  };
  return {
    attemptId,
    event: { eventKind: kind },
    startedAt: new Date(now).toISOString(),
    endsAt,
    startStage,
    goalStage: startStage + distance,
    opponents: field.map(createOpponent),
  };
}

/** Returns the current standings of an attempt. It finishes at the goal stage or when its time is up. */
export function readResult(kind: BackendEventKind, player: Player, now = Date.now()) {
  const attempt = player.attempts[kind];
  if (!attempt) throw new Error(`There is no ${kind} of this player.`);
  const { assignment, value } = attempt;
  const { attemptId, startStage, goalStage, startedAt, endsAt } = assignment;
  const seconds = secondsSinceEventStart(startedAt, now);
  const entries = [
    { self: true, value, profile: player.profile },
    ...assignment.opponents.map(({ samples, profile }) => {
      return { self: false, value: opponentValueAt(samples, seconds), profile };
    }),
  ]
    .sort((a, b) => b.value - a.value)
    .map((entry, index) => ({ ...entry, rank: index + 1 }));
  const playerRank = entries.find((entry) => entry.self)?.rank ?? entries.length;
  const isFinished = value >= goalStage || now >= Date.parse(endsAt);
  const amount = isFinished ? RULES[kind].rewards[playerRank - 1] : undefined;
  return {
    eventKind: kind,
    attemptId,
    status: isFinished ? 'finished' : 'running',
    ...(amount ? { reward: { type: 'gems', amount } } : {}),
    playerRank,
    playerValue: value,
    entries,
    startStage,
    goalStage,
  };
}
