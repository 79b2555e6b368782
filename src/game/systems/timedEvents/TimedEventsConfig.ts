/*
 * Defines the shape of timed events, a built-in default, and a validator that accepts an unknown
 * value as a config or throws at the first fault. The check goes from the root to each event, then
 * to its tint and milestones, and each level extends a path string so that the error names the
 * exact entry. Rewards are checked by validateDailyReward, which gets the wording table from here.
 */
import { requireNonEmptyString, requireObject } from '../../core/FieldChecks.ts';
import type { Reward, RewardWording } from '../Reward.ts';
import { isPositiveInteger, validateDailyReward } from '../Reward.ts';

export interface TimedEventMilestone {
  /** Pickups needed since the previous milestone was claimed. */
  count: number;
  reward: Reward;
}

/** Kinds of pickup for which the field, the HUD and the home screen have pictures. */
const SPAWNABLE_IDS = ['gnome'] as const;
export type SpawnableId = (typeof SPAWNABLE_IDS)[number];

export interface TimedEventDefinition {
  id: string;
  /** Only "treasure-hunt" events place pickups in levels. */
  subtype: string;
  displayName: string;
  spawnableId: SpawnableId;
  spawnableTint: { color: number; alpha: number };
  durationSeconds: number;
  spawnPerLevel: number;
  milestones: TimedEventMilestone[];
}

export interface TimedEventsConfig {
  version: 1;
  events: TimedEventDefinition[];
}

export const DEFAULT_TIMED_EVENTS_CONFIG: TimedEventsConfig = {
  version: 1,
  events: [
    {
      id: 'treasure-hunt-gnome',
      subtype: 'treasure-hunt',
      displayName: 'Gnome Hunt',
      spawnableId: 'gnome',
      spawnableTint: { color: 0xff4d5f, alpha: 0.62 },
      durationSeconds: 72 * 3600,
      spawnPerLevel: 3,
      milestones: [
        { count: 3, reward: { type: 'inGameBooster', boosterId: 'freeze', amount: 1 } },
        { count: 6, reward: { type: 'inGameBooster', boosterId: 'speed', amount: 1 } },
        { count: 10, reward: { type: 'outerBooster', boosterId: 'backpack', amount: 1 } },
        { count: 20, reward: { type: 'infiniteBooster', boosterType: 'infinite_backpack_15m' } },
      ],
    },
  ],
};

/**
 * Handed to validateDailyReward so that reward faults read like the ones thrown here, for example
 * "timed events config events[0].milestones[1].reward must be an object".
 */
export const TIMED_EVENT_REWARD_WORDING: RewardWording = {
  source: 'Timed event reward',
  notAnObject: (path) => `${path} must be an object`,
  badField: (path, field, fault) => `${path}.${field} ${fault}`,
  duplicateBooster: (path, id) => `${path}.boosterId ${id} is duplicated`,
  unknownType: (path, type) => `${path}.type is unknown: ${type}`,
};

export function validateTimedEventsConfig(config: unknown): asserts config is TimedEventsConfig {
  const root = 'timed events config';
  requireObject(config, `${root} root`);
  if (config.version !== 1) throw new Error(`${root} unsupported version ${config.version}`);
  // Shared by the whole list, with one set per field, so an id may equal a spawnableId but neither
  // may repeat among events. While 'gnome' is the sole pickup kind, a second event always fails,
  // as a duplicate or for lack of pictures.
  const seen = { id: new Set<string>(), spawnableId: new Set<string>() };
  requireFilledList(config.events, `${root} events`).forEach((event, index) => {
    const path = `${root} events[${index}]`;
    requireObject(event, path);
    for (const field of ['id', 'spawnableId'] as const) {
      const id = event[field];
      requireNonEmptyString(id, `${path}.${field}`);
      if (seen[field].has(id)) throw new Error(`${path}.${field} ${id} is duplicated`);
      seen[field].add(id);
    }
    // Compared with some() because includes() would not accept an argument of unknown type.
    if (!SPAWNABLE_IDS.some((id) => id === event.spawnableId)) {
      throw new Error(`${path}.spawnableId ${event.spawnableId} has no pictures`);
    }
    requireNonEmptyString(event.displayName, `${path}.displayName`);
    requireNonEmptyString(event.subtype, `${path}.subtype`);
    requirePositiveInteger(event.durationSeconds, `${path}.durationSeconds`);
    if (!isSlotNumber(event.spawnPerLevel)) throw new Error(`${path}.spawnPerLevel must be a non-negative integer`);
    validateTint(event.spawnableTint, `${path}.spawnableTint`);
    validateMilestones(event.milestones, `${path}.milestones`);
  });
}

/**
 * Zero passes, so an event may place no pickups. Numeric strings such as '3' fail, because
 * Number.isInteger does not convert its argument.
 */
export function isSlotNumber(value: unknown): value is number {
  return Number.isInteger(value) && Number(value) >= 0;
}

function validateTint(tint: unknown, path: string): void {
  requireObject(tint, path);
  const { color, alpha } = tint;
  // Keeps the color within 24 bits: 0xffffff passes and 0x1000000 fails.
  if (!isSlotNumber(color) || color > 0xffffff) throw new Error(`${path}.color must be an RGB integer`);
  // The range is tested positively and then negated so that NaN, which fails both comparisons, is
  // rejected too.
  if (typeof alpha !== 'number' || !(alpha >= 0 && alpha <= 1)) {
    throw new Error(`${path}.alpha must be a number from 0 to 1`);
  }
}

/**
 * Requires at least one milestone, with counts that rise strictly: 3, 6, 10, 20 passes, while 3, 3
 * throws at index 1.
 */
export function validateMilestones(milestones: unknown, path: string): void {
  let previous = 0;
  requireFilledList(milestones, path).forEach((milestone, index) => {
    const at = `${path}[${index}]`;
    requireObject(milestone, at);
    const { count, reward } = milestone;
    requirePositiveInteger(count, `${at}.count`);
    if (count <= previous) throw new Error(`${at}.count must be strictly ascending`);
    previous = count;
    validateDailyReward(reward, `${at}.reward`, TIMED_EVENT_REWARD_WORDING);
  });
}

/**
 * Returns the entries as unknown, so callers must still check each one.
 */
function requireFilledList(value: unknown, path: string): unknown[] {
  if (!Array.isArray(value) || value.length === 0) throw new Error(`${path} must be a non-empty array`);
  return value;
}

function requirePositiveInteger(value: unknown, path: string): asserts value is number {
  if (!isPositiveInteger(value)) throw new Error(`${path} must be a positive integer`);
}
