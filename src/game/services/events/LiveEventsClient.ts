/*
 * Turns calls about races and challenges into backend requests and checks the untyped answers
 * before the game sees them. Starts and reports go through one private `post`, which fetches the
 * player's identity first and adds the player id and metric key to the body; results are also
 * requested as that player, while the current race is read without an identity. Answers are
 * unwrapped with `readPart` and then checked by field, so a malformed one fails here instead of
 * deep inside the game. The class keeps no state between calls.
 */
import { isPlainObject, requireFiniteNumber, requireNonEmptyString, requireObject } from '../../core/FieldChecks.ts';
import type { BackendEventKind, EventAssignment } from '../../systems/LiveEventProgress.ts';
import { assertStoredEventAssignment } from '../../systems/LiveEventProgress.ts';
import type { SaveData } from '../../systems/SaveData.ts';
import type { BackendApiClient } from '../backend/BackendApiClient.ts';
import type { BackendIdentityStore } from '../backend/BackendIdentityStore.ts';
import { toBackendProgress } from '../backend/BackendValues.ts';

export interface RaceWindow {
  dailyKey: string;
  opponentCount: number;
  endsAt: string;
}

export interface EventReport {
  /**
   * Travels in the body of a race report, but in the path of a challenge report.
   */
  attemptId: string;
  /** The stage that the player has reached. */
  value: number;
  offsetSeconds: number;
}

export interface EventStart {
  saveData: SaveData;
  /** "normal" by default. */
  difficulty?: string;
}

interface EventReportAnswer {
  /** Number of reports that the backend holds for this attempt. */
  sampleCount: number;
}

interface EventResultEntry {
  rank: number;
  self: boolean;
  value: number;
  profile: { username: string };
}

/** Current result of an attempt. The attempt is over once `status` is "finished". */
export interface EventResult {
  eventKind: BackendEventKind;
  attemptId: string;
  status: string;
  /**
   * Absent if the backend sent none or sent one that does not have the expected shape.
   */
  reward?: { type: string; amount: number };
  playerRank?: number;
  playerValue: number;
  entries: readonly EventResultEntry[];
  startStage: number;
  goalStage: number;
}

const EVENT_METRIC_KEY = 'event_value';

/** Exchanges races and challenges with the backend. Every call rejects if the answer is incomplete. */
export class LiveEventsClient {
  constructor(private readonly needs: { api: BackendApiClient; identity: BackendIdentityStore }) {}

  async getRaceCurrent(): Promise<RaceWindow> {
    const answer = await this.needs.api.send({ method: 'GET', path: '/events/race/current' });
    // The fields are `unknown` at this point. The checks below narrow them, which is what lets the
    // return statement compile without casts.
    const { dailyKey, opponentCount, endsAt } = readPart(answer, 'event');
    requireNonEmptyString(dailyKey, 'event.dailyKey');
    requireFiniteNumber(opponentCount, 'event.opponentCount');
    requireNonEmptyString(endsAt, 'event.endsAt');
    return { dailyKey, opponentCount, endsAt };
  }

  startRace(start: EventStart): Promise<EventAssignment> {
    return this.start('race', '/events/race/current/start', start);
  }

  startChallenge(start: EventStart): Promise<EventAssignment> {
    return this.start('challenge', '/events/challenge/start', start);
  }

  reportRace({ saveData, difficulty = 'normal', ...report }: EventReport & EventStart): Promise<EventReportAnswer> {
    // `report` is what remains after the save and the difficulty are taken out, so the attempt id
    // stays in the body; the path names only the current race. The save itself is not sent, just
    // the progress derived from it.
    const body = { difficulty, ...report, ...toBackendProgress(saveData) };
    return this.report('/events/race/current/report', body);
  }

  reportChallenge({ attemptId, ...measured }: EventReport): Promise<EventReportAnswer> {
    // Encoding keeps the id within one path segment: "a/b" becomes "a%2Fb" and cannot change the
    // route.
    return this.report(`/events/challenge/${encodeURIComponent(attemptId)}/report`, measured);
  }

  async getResult(kind: BackendEventKind, attemptId: string): Promise<EventResult> {
    const { api, identity } = this.needs;
    const player = await identity.getOrCreate();
    // A GET request has no body here, so the player id goes into the query. `URLSearchParams`
    // escapes it when the template below turns it into text.
    const query = new URLSearchParams({ playerId: player.playerId });
    const path = `/events/${kind}/${encodeURIComponent(attemptId)}/result?${query}`;
    return parseResult(kind, readPart(await api.sendAs(player, { method: 'GET', path }), 'result'));
  }

  private async start(
    kind: BackendEventKind,
    path: string,
    { saveData, difficulty = 'normal' }: EventStart,
  ): Promise<EventAssignment> {
    const assignment = readPart(await this.post(path, { difficulty, ...toBackendProgress(saveData) }), 'assignment');
    // This check also narrows the plain record to an `EventAssignment`, so it has to stand before
    // the return.
    assertStoredEventAssignment(kind, assignment);
    return assignment;
  }

  private async report(path: string, body: object): Promise<EventReportAnswer> {
    const { sampleCount } = readPart(await this.post(path, body), 'report');
    requireFiniteNumber(sampleCount, 'report.sampleCount');
    return { sampleCount };
  }

  private async post(path: string, body: object): Promise<unknown> {
    const { api, identity } = this.needs;
    const player = await identity.getOrCreate();
    const { playerId } = player;
    // `body` is spread last, so a field in it called `playerId` or `metricKey` would replace the
    // value set here.
    return api.sendAs(player, { method: 'POST', path, body: { playerId, metricKey: EVENT_METRIC_KEY, ...body } });
  }
}

function readPart(answer: unknown, name: string): Record<string, unknown> {
  // For `{ event: { … } }` and the name "event" this gives the inner object. An answer that is not
  // an object becomes `undefined`, so it fails the same check, with the same message, as a missing
  // part.
  const part = isPlainObject(answer) ? answer[name] : undefined;
  requireObject(part, `The backend's "${name}"`);
  return part;
}

function parseResult(kind: BackendEventKind, result: Record<string, unknown>): EventResult {
  const { attemptId, status, reward, playerRank, playerValue, entries, startStage, goalStage } = result;
  // Keeps the result of a race from being taken for that of a challenge, and justifies returning
  // `kind` below.
  if (result.eventKind !== kind) throw new Error(`result.eventKind must be ${kind}`);
  requireNonEmptyString(attemptId, 'result.attemptId');
  requireNonEmptyString(status, 'result.status');
  requireFiniteNumber(playerValue, 'result.playerValue');
  requireFiniteNumber(startStage, 'result.startStage');
  requireFiniteNumber(goalStage, 'result.goalStage');
  // An empty list passes, because `every` is true for it. A single malformed entry rejects the
  // whole result.
  if (!Array.isArray(entries) || !entries.every(isResultEntry))
    throw new Error('result.entries must be a list of racers');
  // A missing or malformed reward or rank does not fail the result. The conditional spreads leave
  // its key out entirely instead of setting it to `undefined`.
  return {
    eventKind: kind,
    attemptId,
    status,
    ...(isReward(reward) ? { reward } : {}),
    ...(typeof playerRank === 'number' ? { playerRank } : {}),
    playerValue,
    entries,
    startStage,
    goalStage,
  };
}

function isReward(value: unknown): value is NonNullable<EventResult['reward']> {
  return isPlainObject(value) && typeof value.type === 'string' && Number.isFinite(value.amount);
}

function isResultEntry(value: unknown): value is EventResultEntry {
  // The profile is checked first, because reading `username` from a missing one below would throw
  // instead of returning false.
  if (!isPlainObject(value) || !isPlainObject(value.profile)) return false;
  const { rank, value: score, self, profile } = value;
  return (
    Number.isFinite(rank) && Number.isFinite(score) && typeof self === 'boolean' && typeof profile.username === 'string'
  );
}
