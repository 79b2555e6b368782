/*
 * Describes a test level whose carrot bed is derived from one layout object. That object feeds the
 * crops, the ground patch under the bed, the stripe under each row and the goal of 6 * 6 = 36
 * carrots, so a change to it moves them together. The gate, spiderlings and grass have fixed
 * coordinates and must be adjusted by hand if the bed grows.
 */
import { GAME_COLORS } from '../../core/GameConstants.ts';
import { gridCropPlacements } from '../CropPlacements.ts';
import type { GroundRegion, LevelDefinition } from '../LevelDefinition.ts';
import { DEFAULT_STAR_THRESHOLDS } from '../StarThresholds.ts';

/** Garden-bed rows are vertical and side by side. */
const TEST_GARDEN_BED_ROWS_LAYOUT = {
  rows: 6,
  cropsPerRow: 6,
  startX: 400,
  startY: 316,
  rowSpacingX: 76,
  cropSpacingY: 56,
};
/**
 * Measured between the centres of the outer rows, hence one gap fewer than rows: 5 * 76 = 380. The
 * base patch adds 84 and starts 42 further left, which leaves an equal margin on both sides.
 */
const BED_WIDTH = (TEST_GARDEN_BED_ROWS_LAYOUT.rows - 1) * TEST_GARDEN_BED_ROWS_LAYOUT.rowSpacingX;
/**
 * Runs from the first to the last crop of a row: 5 * 56 = 280. It must be set before the level
 * below, whose initialiser calls `testGardenBedRowRegions`, which reads it.
 */
const BED_HEIGHT = (TEST_GARDEN_BED_ROWS_LAYOUT.cropsPerRow - 1) * TEST_GARDEN_BED_ROWS_LAYOUT.cropSpacingY;

/** A level to try out the chase through garden beds: six rows of carrots, with spiderlings behind the worker. */
export const GARDEN_BED_TEST_LEVEL: LevelDefinition = {
  id: 'test-level-4',
  name: 'Test Level 4 - Garden Bed Rows',
  isTutorial: false,
  durationSeconds: 120,
  starThresholds: { ...DEFAULT_STAR_THRESHOLDS },
  groundColor: 0x94a862,
  gate: { x: 534, y: 873, width: 132, height: 54 },
  obstacles: [],
  cropPlacements: gridCropPlacements({
    ...TEST_GARDEN_BED_ROWS_LAYOUT,
    cropType: 'Carrot',
    idPrefix: 'test-l4-crop',
    cropStyle: { poolCount: 1, cropScale: 1.12, harvestSpeedMultiplier: 2, progressColor: 0xd0e63c },
  }),
  enemies: [
    { id: 'test-l4-spider-1', kind: 'spiderling', x: 600, y: 930, awakeningTier: 0 },
    { id: 'test-l4-spider-2', kind: 'spiderling', x: 584, y: 960, awakeningTier: 0 },
    { id: 'test-l4-spider-3', kind: 'spiderling', x: 616, y: 990, awakeningTier: 0 },
    { id: 'test-l4-spider-4', kind: 'spiderling', x: 592, y: 1020, awakeningTier: 0 },
    { id: 'test-l4-spider-5', kind: 'spiderling', x: 608, y: 1048, awakeningTier: 0 },
  ],
  groundRegions: [
    {
      id: 'test-l4-bed-base',
      x: TEST_GARDEN_BED_ROWS_LAYOUT.startX - 42,
      y: TEST_GARDEN_BED_ROWS_LAYOUT.startY - 40,
      width: BED_WIDTH + 84,
      height: BED_HEIGHT + 80,
      cornerRadius: 28,
      color: GAME_COLORS.fieldPatch,
      alpha: 0.28,
    },
    ...testGardenBedRowRegions(),
  ],
  grassClumps: [
    { id: 'test-l4-grass-1', x: 132, y: 1410 },
    { id: 'test-l4-grass-2', x: 1046, y: 1444 },
    { id: 'test-l4-grass-3', x: 160, y: 186 },
    { id: 'test-l4-grass-4', x: 1020, y: 220 },
  ],
  roadCells: [],
  gardenBedMode: {
    enabled: true,
    cropStyleEnabled: true,
    harvestSpeedMultiplier: 2,
    spiderChaseEnabled: true,
    reinforcementEnabled: true,
    dynamicSpawnSideEnabled: true,
    pauseResistantTrailEnabled: true,
    dangerFeedbackEnabled: true,
    spiderSpeedMultiplier: 1.12,
    spiderSpawnDelaySeconds: 0.8,
    spiderTrailDelaySeconds: 2.05,
    spiderTrailStaggerSeconds: 0.26,
    reinforcementSpidersPerRow: 2,
    reinforcementSpeedMultiplier: 2.65,
    biteRadius: 18,
  },
  goal: [{ cropType: 'Carrot', count: TEST_GARDEN_BED_ROWS_LAYOUT.rows * TEST_GARDEN_BED_ROWS_LAYOUT.cropsPerRow }],
};

export function testGardenBedRowRegions(): GroundRegion[] {
  const { rows, startX, startY, rowSpacingX } = TEST_GARDEN_BED_ROWS_LAYOUT;
  // Each stripe is 56 wide and starts 28 left of its row's x, so it is centred there: row 0 covers
  // 372 to 428 and row 1 starts at 448, leaving a gap of 20. Vertically it reaches 32 past the
  // first and last crop, from 284 to 628, which stays inside the base patch at 276 to 636.
  return Array.from({ length: rows }, (_, row) => ({
    id: `test-l4-row-region-${row + 1}`,
    x: startX + row * rowSpacingX - 28,
    y: startY - 32,
    width: 56,
    height: BED_HEIGHT + 64,
    cornerRadius: 22,
    color: 0x5b7e3f,
    alpha: 0.42,
  }));
}
