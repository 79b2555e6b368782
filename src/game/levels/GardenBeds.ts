import { clamp } from '../core/Numbers.ts';
import { keysOf, tableOf } from '../core/Tables.ts';
import type { TuningField } from '../core/TuningStore.ts';

/**
 * Switches of the garden beds, with their defaults. The chase needs `enabled` and `spiderChaseEnabled`; the switches
 * below them only affect the chase.
 */
const FLAGS = {
  enabled: false,
  cropStyleEnabled: true,
  /** Spiderlings chase the worker along his trail. */
  spiderChaseEnabled: true,
  /** Spiderlings that are placed in the level stay hidden until `spiderSpawnDelaySeconds` have passed. */
  hideInitialSpidersUntilSpawnDelay: true,
  /** More spiderlings join after each bed row that is harvested completely. */
  reinforcementEnabled: true,
  /** Reinforcements come from the side of the nearest spiderling, not always from the bottom. */
  dynamicSpawnSideEnabled: true,
  /** Long pauses in the trail are shortened to `trailPauseCollapseSeconds`. */
  pauseResistantTrailEnabled: true,
  /** Near spiderlings cause step sounds and the danger hint. */
  dangerFeedbackEnabled: true,
};

const NUMBERS = {
  // Style of the crops in garden beds
  poolCount: { default: 1, min: 1, max: 8, whole: true },
  cropScale: { default: 1.12, min: 0.6, max: 2.4 },
  harvestSpeedMultiplier: { default: 2, min: 0.25, max: 5 },
  progressColor: { default: 0xd0e63c, min: 0, max: 0xffffff, whole: true },

  // Chase; speeds are relative to the worker's speed
  spiderSpeedMultiplier: { default: 1.12, min: 0.2, max: 3.5 },
  spiderSpawnDelaySeconds: { default: 0.8, min: 0, max: 8 },
  spiderTrailDelaySeconds: { default: 2.05, min: 0.1, max: 8 },
  spiderTrailStaggerSeconds: { default: 0.26, min: 0, max: 3 },
  reinforcementSpidersPerRow: { default: 2, min: 0, max: 8, whole: true },
  reinforcementSpeedMultiplier: { default: 2.65, min: 0.5, max: 6 },
  reinforcementJoinDistance: { default: 48, min: 8, max: 200 },
  reinforcementSpawnPadding: { default: 72, min: 0, max: 300 },
  biteRadius: { default: 18, min: 4, max: 100 },
  biteDamage: { default: 1, min: 0, max: 5, whole: true },

  // Trail that the spiderlings follow
  maxTrailHistorySeconds: { default: 8, min: 1, max: 20 },
  trailRecordMinDistance: { default: 4, min: 0.2, max: 48 },
  trailPauseCollapseSeconds: { default: 0.45, min: 0.05, max: 3 },
  trailTimeJitterSeconds: { default: 0.16, min: 0, max: 1.5 },
  personalSpeedJitter: { default: 0.035, min: 0, max: 0.5 },
  rubberBandDistance: { default: 120, min: 0, max: 500 },
  rubberBandMaxBoost: { default: 0.12, min: 0, max: 1.2 },
  backtrackCatchupBoost: { default: 0.08, min: 0, max: 1.2 },

  // Danger hint and step sounds
  dangerHintNearDistance: { default: 70, min: 5, max: 500 },
  dangerHintFarDistance: { default: 260, min: 10, max: 1000 },
  stepSfxDistance: { default: 230, min: 10, max: 1200 },
  stepSfxIntervalSeconds: { default: 0.34, min: 0.05, max: 2 },

  /** Crops whose x differs by at most this much belong to the same bed row. */
  rowGroupingTolerancePx: { default: 28, min: 2, max: 160 },
} satisfies Record<string, TuningField>;

export type GardenBedFlag = keyof typeof FLAGS;
export type GardenBedNumber = keyof typeof NUMBERS;

/** All garden-bed settings. A level may store only some of them. */
export type GardenBedMode = Record<GardenBedFlag, boolean> & Record<GardenBedNumber, number>;

export const GARDEN_BED_FLAG_FIELDS = keysOf(FLAGS);
export const GARDEN_BED_NUMBER_FIELDS = keysOf(NUMBERS);
export const GARDEN_BED_NUMBERS: Readonly<Record<GardenBedNumber, TuningField>> = NUMBERS;

export const DEFAULT_GARDEN_BED_MODE: Readonly<GardenBedMode> = {
  ...FLAGS,
  ...tableOf(GARDEN_BED_NUMBER_FIELDS, (field) => NUMBERS[field].default),
};

/** Returns the level's settings. Values of a wrong type get their default, and numbers out of range are clamped. */
export function resolveGardenBedMode(level: { gardenBedMode?: Partial<GardenBedMode> }): GardenBedMode {
  const given = level.gardenBedMode ?? {};
  return {
    ...tableOf(GARDEN_BED_FLAG_FIELDS, (field) => resolveFlag(given[field], DEFAULT_GARDEN_BED_MODE[field])),
    ...tableOf(GARDEN_BED_NUMBER_FIELDS, (field) => {
      const rule: TuningField = GARDEN_BED_NUMBERS[field];
      return rule.whole ? clampIntOrDefault(given[field], rule) : clampOrDefault(given[field], rule);
    }),
  };
}

export function resolveFlag(value: unknown, byDefault: boolean): boolean {
  return typeof value === 'boolean' ? value : byDefault;
}

export function clampOrDefault(value: unknown, rule: TuningField): number {
  return typeof value === 'number' && Number.isFinite(value) ? clamp(value, rule.min, rule.max) : rule.default;
}

export function clampIntOrDefault(value: unknown, rule: TuningField): number {
  return Math.round(clampOrDefault(value, rule));
}
