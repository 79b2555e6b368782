import type { Point } from '../../core/Geometry.ts';
import type { GardenBedMode } from '../GardenBeds.ts';
import type { AwakeningTier, EnemyKind, GridCell, GroundDecorItem } from '../LevelDefinition.ts';

export const PIXEL_GARDEN_BED_MODE: Readonly<Partial<GardenBedMode>> = {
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
  reinforcementSpidersPerRow: 0,
  biteDamage: 0,
};

/** Garden-bed settings of ripe wheat: faster to harvest than plain crops, with a golden progress ring. */
export const WHEAT_GARDEN_BED_MODE: Readonly<Partial<GardenBedMode>> = {
  ...PIXEL_GARDEN_BED_MODE,
  cropScale: 1.1,
  harvestSpeedMultiplier: 1.2,
  progressColor: 0xf0bb46,
};

const PIXEL_BUSH_DECOR_SCALE = 0.76;

export interface BushPosition extends Point {
  scale?: number;
  /** In radians. */
  rotation?: number;
}

/** An enemy on a cell of the source picture; row and column count from 0. */
export interface PixelEnemyPlacement {
  id: string;
  kind: EnemyKind;
  sourceRow: number;
  sourceColumn: number;
  awakeningTier: AwakeningTier;
}

type Pair = readonly [number, number];
type BushLayout = keyof typeof PIXEL_BUSH_LAYOUTS;
type RoadLayout = keyof typeof PIXEL_ROAD_LAYOUTS;

/** The parts of a picture level that its picture does not contain. */
export interface PixelComposition {
  roadCells: GridCell[];
  groundDecor: GroundDecorItem[];
  enemyPlacements: PixelEnemyPlacement[];
}

/** Ten bushes around the picture, as [x, y, rotation]. Layout A is tighter, for the lower world of "level_pixel". */
const PIXEL_BUSH_LAYOUTS = {
  A: bushes(
    [340, 82, -0.08],
    [550, 78, 0.04],
    [760, 82, 0.08],
    [118, 230, 0.16],
    [124, 420, -0.1],
    [986, 230, -0.14],
    [978, 420, 0.12],
    [280, 650, 0.06],
    [820, 650, -0.06],
    [970, 560, 0.18],
  ),
  B: bushes(
    [340, 96, -0.08],
    [550, 92, 0.04],
    [760, 96, 0.08],
    [116, 280, 0.16],
    [124, 520, -0.1],
    [984, 280, -0.14],
    [976, 520, 0.12],
    [280, 930, 0.06],
    [820, 930, -0.06],
    [962, 760, 0.18],
  ),
  C: bushes(
    [330, 104, 0.08],
    [548, 96, -0.04],
    [768, 104, 0.11],
    [130, 300, -0.12],
    [120, 570, 0.08],
    [968, 300, 0.16],
    [982, 570, -0.1],
    [310, 918, -0.08],
    [790, 918, 0.07],
    [138, 760, 0.18],
  ),
  D: bushes(
    [320, 104, -0.08],
    [520, 94, 0.02],
    [730, 102, 0.12],
    [108, 330, 0.12],
    [118, 610, -0.08],
    [990, 330, -0.16],
    [980, 610, 0.1],
    [310, 930, 0.06],
    [820, 930, -0.06],
    [968, 790, 0.18],
  ),
};

/** Short roads, cell by cell as [column, row]. Layout V is W moved up one row, for the lower world of "level_pixel". */
const PIXEL_ROAD_LAYOUTS = {
  V: road([5, 9], [4, 9], [3, 9], [2, 9], [2, 8], [2, 7], [2, 6]),
  W: road([5, 10], [4, 10], [3, 10], [2, 10], [2, 9], [2, 8], [2, 7]),
  X: road([5, 9], [6, 9], [7, 9], [8, 9], [8, 8], [8, 7], [8, 6]),
  Y: road([2, 4], [3, 4], [4, 4], [5, 4], [2, 5], [2, 6], [2, 7]),
  Z: road([5, 10], [6, 10], [7, 10], [8, 10], [8, 9], [8, 8], [8, 7]),
};

/** Each level's road and bushes, and the cells of its two enemies as [row, column], counted from 0. */
const PIXEL_LEVEL_COMPOSITIONS: Record<string, { road: RoadLayout; bushes: BushLayout; cactus: Pair; furrball: Pair }> =
  {
    level_pixel: { road: 'V', bushes: 'A', cactus: [2, 12], furrball: [4, 2] },
    level_pixel_1: { road: 'W', bushes: 'B', cactus: [2, 5], furrball: [10, 8] },
    level_pixel_2: { road: 'X', bushes: 'C', cactus: [2, 8], furrball: [13, 8] },
    level_pixel_3: { road: 'Y', bushes: 'D', cactus: [3, 5], furrball: [13, 5] },
    level_pixel_4: { road: 'Z', bushes: 'C', cactus: [3, 9], furrball: [7, 10] },
    level_pixel_5: { road: 'Y', bushes: 'D', cactus: [3, 5], furrball: [9, 5] },
    level_pixel_6: { road: 'Z', bushes: 'C', cactus: [2, 7], furrball: [14, 7] },
    level_pixel_7: { road: 'W', bushes: 'B', cactus: [1, 5], furrball: [11, 6] },
  };

/** Returns a new copy of the level's composition, which the caller may change. */
export function getPixelComposition(levelId: string): PixelComposition {
  const choice = PIXEL_LEVEL_COMPOSITIONS[levelId];
  if (!choice) throw new Error(`${levelId} is missing pixel level composition metadata.`);
  return buildPixelComposition(levelId, {
    roadCells: PIXEL_ROAD_LAYOUTS[choice.road],
    bushes: PIXEL_BUSH_LAYOUTS[choice.bushes],
    enemyPlacements: [
      enemy('cactus-25', 'cactus', choice.cactus, 25),
      enemy('furrball-50', 'furrball', choice.furrball, 50),
    ],
  });
}

/** Copies the parts, so that levels can share a layout. */
export function buildPixelComposition(
  levelId: string,
  parts: {
    roadCells: readonly GridCell[];
    bushes: readonly BushPosition[];
    enemyPlacements: readonly PixelEnemyPlacement[];
  },
): PixelComposition {
  return {
    roadCells: parts.roadCells.map((cell) => ({ ...cell })),
    groundDecor: bushDecorItems(levelId, parts.bushes),
    enemyPlacements: parts.enemyPlacements.map((placement) => ({ ...placement })),
  };
}

export function bushDecorItems(levelId: string, bushes: readonly BushPosition[]): GroundDecorItem[] {
  return bushes.map((bush, index) => ({
    id: `${levelId}-decor-bush-${index + 1}`,
    kind: 'bush',
    scale: PIXEL_BUSH_DECOR_SCALE,
    ...bush,
  }));
}

function enemy(id: string, kind: EnemyKind, [sourceRow, sourceColumn]: Pair, tier: AwakeningTier): PixelEnemyPlacement {
  return { id, kind, sourceRow, sourceColumn, awakeningTier: tier };
}

function bushes(...positions: [x: number, y: number, rotation: number][]): BushPosition[] {
  return positions.map(([x, y, rotation]) => ({ x, y, rotation }));
}

function road(...cells: [column: number, row: number][]): GridCell[] {
  return cells.map(([column, row]) => ({ column, row }));
}
