import { isPlainObject } from '../core/FieldChecks.ts';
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

/** The player's attempt at an event, as the backend has sent it. Times are ISO 8601. */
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

/** Throws unless the value is an attempt at an event of this kind, from the backend or from an earlier session. */
export function assertStoredEventAssignment(kind: BackendEventKind, value: unknown): asserts value is EventAssignment {
  if (!isPlainObject(value)) throw new Error(`Stored ${kind} assignment is not an object.`);
  const { attemptId, event, startedAt, endsAt, startStage, goalStage, opponents } = value;
  const isOfKind = isPlainObject(event) && event.eventKind === kind;
  const isTimed = isTime(startedAt) && isTime(endsAt);
  const isMeasured = Number.isFinite(startStage) && Number.isFinite(goalStage);
  const isRaced = Array.isArray(opponents) && opponents.every(isOpponent);
  if (typeof attemptId !== 'string' || !attemptId || !isOfKind || !isTimed || !isMeasured || !isRaced) {
    throw new Error(`Stored ${kind} assignment does not match the backend contract.`);
  }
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
export function measureEventProgress(value: number, course: EventCourse): EventProgress {
  const progress = eventProgress(value, course);
  return { progress, percent: Math.min(1, progress / eventGoalProgress(course)) };
}

/** Returns the player's own progress, in stages. */
export function getEventProgressView(assignment: EventCourse, save: SaveData) {
  const currentValue = eventValueForSave(save);
  const { progress: currentProgress, percent } = measureEventProgress(currentValue, assignment);
  return { currentValue, currentProgress, goalProgress: eventGoalProgress(assignment), percent };
}

export function eventProgress(value: number, { startStage }: Pick<EventCourse, 'startStage'>): number {
  if (!Number.isFinite(value) || !Number.isFinite(startStage)) {
    throw new Error('Event progress requires finite value and startStage.');
  }
  return Math.max(0, Math.floor(value) - Math.floor(startStage));
}

export function eventGoalProgress({ startStage, goalStage }: EventCourse): number {
  if (!Number.isFinite(startStage) || !Number.isFinite(goalStage)) {
    throw new Error('Event goal progress requires finite startStage and goalStage.');
  }
  return Math.max(1, Math.floor(goalStage) - Math.floor(startStage));
}

export function secondsSinceEventStart(startedAt: string, now: number): number {
  return Math.max(0, Math.floor((now - parseEventTime(startedAt, 'startedAt')) / 1000));
}

/** Returns the remaining time in the format "01:02:05". */
export function formatEventCountdown(endsAt: string, now: number = Date.now()): string {
  const seconds = Math.max(0, Math.floor((parseEventTime(endsAt, 'endsAt') - now) / 1000));
  const parts = [Math.floor(seconds / 3600), Math.floor(seconds / 60) % 60, seconds % 60];
  return parts.map((part) => String(part).padStart(2, '0')).join(':');
}

export function opponentValueAt(samples: EventOpponent['samples'], seconds: number): number {
  return samples.reduce(
    (best, { offsetSeconds, value }) => (offsetSeconds <= seconds ? Math.max(best, value) : best),
    0,
  );
}

export function opponentDisplayName({ profile, bot }: EventOpponent): string {
  return profile.username.trim() || (bot ? 'Bot' : 'Player');
}

function parseEventTime(text: string, field: string): number {
  const time = Date.parse(text);
  if (Number.isNaN(time)) throw new Error(`Event assignment has invalid ${field}: ${text}`);
  return time;
}

function isTime(value: unknown): boolean {
  return typeof value === 'string' && !Number.isNaN(Date.parse(value));
}

function isOpponent(value: unknown): value is EventOpponent {
  if (!isPlainObject(value) || !isPlainObject(value.profile) || !Array.isArray(value.samples)) return false;
  const { profile, samples, bot } = value;
  const isSample = (sample: unknown): boolean =>
    isPlainObject(sample) && Number.isFinite(sample.offsetSeconds) && Number.isFinite(sample.value);
  return typeof profile.username === 'string' && typeof bot === 'boolean' && samples.every(isSample);
}
