import type { GardenBedMode } from '../../src/game/levels/GardenBeds.ts';
import { PIXEL_GARDEN_BED_MODE } from '../../src/game/levels/pixel/PixelPresets.ts';

/**
 * The garden-bed settings of levels 18 to 23: every key written out. They play like `PIXEL_GARDEN_BED_MODE`,
 * because the spiders that the further keys tune stay away in both.
 */
export const WRITTEN_OUT_GARDEN_BED_MODE: GardenBedMode = {
  enabled: true,
  cropStyleEnabled: true,
  poolCount: 1,
  cropScale: 1.12,
  harvestSpeedMultiplier: 2,
  progressColor: 0xd0e63c,
  spiderChaseEnabled: false,
  hideInitialSpidersUntilSpawnDelay: false,
  reinforcementEnabled: false,
  dynamicSpawnSideEnabled: false,
  pauseResistantTrailEnabled: false,
  dangerFeedbackEnabled: false,
  spiderSpeedMultiplier: 0.72,
  spiderSpawnDelaySeconds: 0,
  spiderTrailDelaySeconds: 2.05,
  spiderTrailStaggerSeconds: 0.26,
  reinforcementSpidersPerRow: 1,
  reinforcementSpeedMultiplier: 1,
  reinforcementJoinDistance: 48,
  reinforcementSpawnPadding: 72,
  biteRadius: 18,
  biteDamage: 1,
  maxTrailHistorySeconds: 8,
  trailRecordMinDistance: 4,
  trailPauseCollapseSeconds: 0.45,
  trailTimeJitterSeconds: 0.16,
  personalSpeedJitter: 0.035,
  rubberBandDistance: 120,
  rubberBandMaxBoost: 0.12,
  backtrackCatchupBoost: 0.08,
  dangerHintNearDistance: 70,
  dangerHintFarDistance: 260,
  stepSfxDistance: 230,
  stepSfxIntervalSeconds: 0.34,
  rowGroupingTolerancePx: 28,
};

/** Level 7's beds hold ripe wheat: a little smaller, harvested a little faster than plain crops, ringed in gold. */
export const WHEAT_GARDEN_BED_MODE = {
  ...PIXEL_GARDEN_BED_MODE,
  cropScale: 1.1,
  harvestSpeedMultiplier: 1.2,
  progressColor: 0xf0bb46,
};
