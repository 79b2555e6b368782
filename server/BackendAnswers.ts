import {
  requireFiniteNumber,
  requireNonEmptyString,
  requireObject,
  requireObjectArray,
} from '../src/game/core/FieldChecks.ts';
import type { BackendEventKind } from '../src/game/systems/LiveEventProgress.ts';
import type { JsonAnswer, JsonRequest } from './JsonServer.ts';
import type { Player, PlayerBook } from './PlayerBook.ts';
import { currentWeek } from './PlayerBook.ts';
import { createAssignment, describeRace, readResult } from './RivalEvents.ts';
import { RIVALS, rivalWeekLevels } from './Rivals.ts';

interface Route {
  /** Matches "METHOD /path"; its capture groups are passed to `answer`. */
  pattern: RegExp;
  answer: (request: JsonRequest, ...parts: string[]) => unknown;
}

interface Ranked {
  playerId: string;
  profile: Player['profile'];
  maxStage: number;
  weeklyDelta: number;
}

const LEADERBOARD_LIMIT = 50;

/** Creates the request handler of the local backend, where this machine's players compete with invented rivals. */
export function createBackendAnswers(book: PlayerBook): (request: JsonRequest) => JsonAnswer {
  const findPlayer = (playerId: unknown, { headers }: JsonRequest): Player => {
    requireNonEmptyString(playerId, 'playerId');
    const tokenHash = headers['x-player-token-hash'];
    requireNonEmptyString(tokenHash, 'x-player-token-hash');
    return book.require(playerId, tokenHash);
  };

  const reportEvent = (kind: BackendEventKind, request: JsonRequest, attemptId: unknown) => {
    const { playerId, value } = readBody(request);
    requireFiniteNumber(value, 'value');
    const attempt = findPlayer(playerId, request).attempts[kind];
    if (!attempt || attempt.assignment.attemptId !== attemptId) throw new Error(`There is no such ${kind}.`);
    attempt.sampleCount++;
    attempt.value = Math.max(attempt.value, value);
    return { report: { sampleCount: attempt.sampleCount } };
  };

  const routes: readonly Route[] = [
    { pattern: /^GET \/time$/, answer: () => ({ nowMs: Date.now() }) },
    { pattern: /^POST \/players$/, answer: () => book.register() },
    {
      pattern: /^PATCH \/players\/([^/]+)\/profile$/,
      answer(request, playerId) {
        const { username, avatarId, frameId } = readBody(request);
        requireNonEmptyString(username, 'username');
        requireNonEmptyString(avatarId, 'avatarId');
        requireNonEmptyString(frameId, 'frameId');
        findPlayer(playerId, request).profile = { username, avatarId, frameId };
        return {};
      },
    },
    {
      pattern: /^POST \/players\/([^/]+)\/progress$/,
      answer(request, playerId) {
        const { maxStage } = readBody(request);
        requireFiniteNumber(maxStage, 'maxStage');
        const player = findPlayer(playerId, request);
        // Stages that the player had passed before their first report don't count for this week.
        if (player.maxStage === 0) player.week.startStage = maxStage;
        player.maxStage = Math.max(player.maxStage, maxStage);
        return {};
      },
    },
    {
      pattern: /^POST \/players\/([^/]+)\/ghost-segments$/,
      answer(request, playerId) {
        const { segments } = readBody(request);
        requireObjectArray(segments, 'segments');
        findPlayer(playerId, request);
        return { accepted: segments.length };
      },
    },
    {
      pattern: /^GET \/leaderboards\/main$/,
      answer(request) {
        const player = findPlayer(request.query.get('playerId'), request);
        return createLeaderboard(book, player, request.query.get('period') === 'weekly');
      },
    },
    { pattern: /^GET \/events\/race\/current$/, answer: () => ({ event: describeRace() }) },
    {
      pattern: /^POST \/events\/(race|challenge)(?:\/current)?\/start$/,
      answer(request, name) {
        const kind = readKind(name);
        const { playerId, maxStage } = readBody(request);
        requireFiniteNumber(maxStage, 'maxStage');
        const assignment = createAssignment(kind, maxStage);
        findPlayer(playerId, request).attempts[kind] = { assignment, sampleCount: 0, value: maxStage };
        return { assignment };
      },
    },
    {
      pattern: /^POST \/events\/race\/current\/report$/,
      answer: (request) => reportEvent('race', request, readBody(request).attemptId),
    },
    {
      pattern: /^POST \/events\/challenge\/([^/]+)\/report$/,
      answer: (request, attemptId) => reportEvent('challenge', request, attemptId),
    },
    {
      pattern: /^GET \/events\/(race|challenge)\/[^/]+\/result$/,
      answer: (request, name) => ({
        result: readResult(readKind(name), findPlayer(request.query.get('playerId'), request)),
      }),
    },
  ];

  return (request) => {
    const wanted = `${request.method} ${request.path}`;
    for (const { pattern, answer } of routes) {
      const match = pattern.exec(wanted);
      if (!match) continue;
      const body = answer(request, ...match.slice(1).map(decodeURIComponent));
      if (request.method !== 'GET') book.save();
      return { status: 200, body };
    }
    return { status: 404, body: { message: `Nobody answers to ${wanted}.` } };
  };
}

function createLeaderboard(book: PlayerBook, { playerId }: Player, isWeekly: boolean) {
  const { key, startsAt, endsAt, part } = currentWeek();
  const rivals = RIVALS.map((rival): Ranked => ({ ...rival, weeklyDelta: rivalWeekLevels(rival, key, part) }));
  const players = book.getAll().map(({ playerId, profile, maxStage, week }): Ranked => {
    return { playerId, profile, maxStage, weeklyDelta: week.key === key ? maxStage - week.startStage : 0 };
  });
  const score = (entry: Ranked): number => (isWeekly ? entry.weeklyDelta : entry.maxStage);
  // The sort is stable: players come first, so they rank above rivals with the same score.
  const ranked = [...players, ...rivals]
    .sort((a, b) => score(b) - score(a))
    .map((entry, index) => ({ rank: index + 1, ...entry }));
  return {
    generatedAt: new Date().toISOString(),
    periodKey: isWeekly ? key : 'top',
    startsAt,
    endsAt,
    limit: LEADERBOARD_LIMIT,
    entries: ranked.slice(0, LEADERBOARD_LIMIT),
    currentPlayer: ranked.find((entry) => entry.playerId === playerId) ?? null,
  };
}

function readBody({ body }: JsonRequest): Record<string, unknown> {
  requireObject(body, 'The request');
  return body;
}

function readKind(name: string | undefined): BackendEventKind {
  return name === 'race' ? 'race' : 'challenge';
}
