import { isPlainObject, requireFiniteNumber, requireNonEmptyString, requireObject } from '../levels/FieldChecks.ts';
import type { SaveData } from './SaveData.ts';
import { eventValueForSave } from './Stages.ts';

export const BACKEND_EVENT_KINDS = ['race', 'challenge'] as const;
/** A race has many opponents and lasts until the end of the day; a challenge has one opponent and lasts a few hours. */
export type BackendEventKind = (typeof BACKEND_EVENT_KINDS)[number];

export interface EventOpponent {
  profile: { username: string };
  bot: boolean;
  /** Stages reached over time. The backend sends the opponent's whole course at the start. */
  samples: readonly { offsetSeconds: number; value: number }[];
}

/** The player's attempt at an event. Times are ISO 8601. */
export interface EventAssignment {
  attemptId: string;
  event: { eventKind: BackendEventKind };
  startedAt: string;
  endsAt: string;
  startStage: number;
  goalStage: number;
  opponents: readonly EventOpponent[];
}

export interface EventProgress {
  /** Stages passed since the start. */
  progress: number;
  /** Stages from the start to the goal. */
  goal: number;
  /** Share of the way to the goal, from 0 to 1. */
  percent: number;
}

export interface EventStandingRow extends EventProgress {
  name: string;
  self: boolean;
  /** Current stage. */
  value: number;
  rank: number;
}

type EventCourse = Pick<EventAssignment, 'startStage' | 'goalStage'>;

export function assertStoredEventAssignment(kind: BackendEventKind, value: unknown): EventAssignment {
  requireObject(value, `${kind} assignment`);
  const { attemptId, event, startedAt, endsAt, startStage, goalStage, opponents } = value;
  requireNonEmptyString(attemptId, 'attemptId');
  if (!isPlainObject(event) || event.eventKind !== kind) throw new Error(`event must be a ${kind}`);
  requireTime(startedAt, 'startedAt');
  requireTime(endsAt, 'endsAt');
  requireFiniteNumber(startStage, 'startStage');
  requireFiniteNumber(goalStage, 'goalStage');
  if (!Array.isArray(opponents) || !opponents.every(isOpponent)) throw new Error('opponents must be a list of rivals');
  return { attemptId, event: { ...event, eventKind: kind }, startedAt, endsAt, startStage, goalStage, opponents };
}

/** Returns all participants, the leader first. At equal stages, the player ranks before the opponents. */
export function buildEventStandings(
  assignment: EventAssignment,
  save: SaveData,
  now: number = Date.now(),
): EventStandingRow[] {
  const seconds = secondsSinceEventStart(assignment.startedAt, now);
  const racers = [
    { name: 'You', self: true, value: eventValueForSave(save) },
    ...assignment.opponents.map((opponent) => ({
      name: opponentDisplayName(opponent),
      self: false,
      value: opponentValueAt(opponent.samples, seconds),
    })),
  ];
  return racers
    .sort((a, b) => b.value - a.value)
    .map((racer, index) => ({ ...racer, ...measureEventProgress(racer.value, assignment), rank: index + 1 }));
}

/** `value` is the participant's current stage. */
export function measureEventProgress(value: number, { startStage, goalStage }: EventCourse): EventProgress {
  const progress = Math.max(0, Math.floor(value) - Math.floor(startStage));
  const goal = Math.max(1, Math.floor(goalStage) - Math.floor(startStage));
  return { progress, goal, percent: Math.min(1, progress / goal) };
}

export function secondsSinceEventStart(startedAt: string, now: number): number {
  return Math.max(0, Math.floor((now - Date.parse(startedAt)) / 1000));
}

/** Returns the remaining time in the format "01:02:05". */
export function formatEventCountdown(endsAt: string, now: number = Date.now()): string {
  const seconds = Math.max(0, Math.floor((Date.parse(endsAt) - now) / 1000));
  const parts = [Math.floor(seconds / 3600), Math.floor(seconds / 60) % 60, seconds % 60];
  return parts.map((part) => String(part).padStart(2, '0')).join(':');
}

export function opponentValueAt(samples: EventOpponent['samples'], seconds: number): number {
  return samples.reduce(
    (best, { offsetSeconds, value }) => (offsetSeconds <= seconds ? Math.max(best, value) : best),
    0,
  );
}

function opponentDisplayName({ profile, bot }: EventOpponent): string {
  return profile.username.trim() || (bot ? 'Bot' : 'Player');
}

function requireTime(value: unknown, path: string): asserts value is string {
  if (typeof value !== 'string' || Number.isNaN(Date.parse(value))) throw new Error(`${path} must be a time`);
}

function isOpponent(value: unknown): value is EventOpponent {
  if (!isPlainObject(value) || !isPlainObject(value.profile) || !Array.isArray(value.samples)) return false;
  const { profile, samples, bot } = value;
  const isSample = (sample: unknown): boolean =>
    isPlainObject(sample) && Number.isFinite(sample.offsetSeconds) && Number.isFinite(sample.value);
  return typeof profile.username === 'string' && typeof bot === 'boolean' && samples.every(isSample);
}
