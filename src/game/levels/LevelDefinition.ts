import type { Point, Rect } from '../core/Geometry.ts';
import { keysOf } from '../core/Tables.ts';
import type { CropType, ItemType } from './CropCatalog.ts';
import { ENEMY_DEFINITIONS } from './EnemyCatalog.ts';
import type { GardenBedMode } from './GardenBeds.ts';
import type { StarThresholds } from './StarThresholds.ts';
import type { DarkTreeSkin } from './TreeCrops.ts';

// Positions and sizes are in world pixels, from the world's top left; y grows downwards. Colours are 0xRRGGBB.

/** Pattern of every placed record's `id`. Ids seed the scatter of trees and grass, so a new id changes their look. */
export const RECORD_ID_PATTERN = /^[A-Za-z0-9_-]+$/;

/** Awakening points at which the records of a tier appear in the run. */
export const AWAKENING_TIERS = [0, 25, 50, 75, 100] as const;
export const FTUE_VERSIONS = ['v1', 'v2'] as const;
export const OBSTACLE_KINDS = ['tree', 'bush', 'rock', 'fence'] as const;
export const PICKUP_KINDS = ['gnome', 'backpack', 'time'] as const;
export const ENEMY_KINDS = keysOf(ENEMY_DEFINITIONS);
export const GROUND_DECOR_KINDS = [
  'flower1',
  'flower2',
  'grass1',
  'grass2',
  'grass3',
  'grass4',
  'bush',
  'bush1',
  'bush2',
  'rock1',
  'rock2',
] as const;

export type AwakeningTier = (typeof AWAKENING_TIERS)[number];
export type FtueVersion = (typeof FTUE_VERSIONS)[number];
export type ObstacleKind = (typeof OBSTACLE_KINDS)[number];
export type PickupKind = (typeof PICKUP_KINDS)[number];
export type EnemyKind = (typeof ENEMY_KINDS)[number];
export type GroundDecorKind = (typeof GROUND_DECOR_KINDS)[number];

/** Distance from the gate's top edge up to the point where the worker starts. */
export const START_ABOVE_GATE = 54;

/** The exit burrow's rectangle. */
export type GateRect = Rect;

/** A solid rectangle. */
export interface ObstaclePlacement extends Rect {
  id: string;
  kind: ObstacleKind;
  awakeningTier?: AwakeningTier;
}

/** Overrides how one crop is drawn and harvested. */
export interface CropStyle {
  /** Number of plants in the crop's pool, at least 1; together they yield one item. */
  poolCount?: number;
  cropScale?: number;
  cropVisualOffsetY?: number;
  /** Factor by which the harvest is faster; at least 0.1. */
  harvestSpeedMultiplier?: number;
  progressColor?: number;
}

/** A crop to harvest; `x` and `y` are its centre. */
export interface CropPlacement extends Point {
  id: string;
  cropType: CropType;
  awakeningTier?: AwakeningTier;
  /** Whether the crop blocks the worker's way until it is cut; only for Tree and Bush. */
  blocksMovementUntilCut?: boolean;
  /** Whether the crop takes its style from the level's garden-bed settings. */
  gardenBedStyle?: boolean;
  cropStyle?: CropStyle;
  /** Only for Tree. */
  treeSkin?: DarkTreeSkin;
}

/** How many items of one type must be in the backpack at the exit. */
export interface GoalEntry {
  cropType: ItemType;
  count: number;
}

export interface PickupPlacement extends Point {
  id: string;
  kind: PickupKind;
  awakeningTier?: AwakeningTier;
}

export interface EnemyPlacement extends Point {
  id: string;
  kind: EnemyKind;
  awakeningTier: AwakeningTier;
}

/** A tinted, rounded rectangle on the ground, such as a bed. */
export interface GroundRegion extends Rect {
  id: string;
  cornerRadius?: number;
  color: number;
  alpha?: number;
}

/** A decoration picture; `x` and `y` are its foot point. */
export interface GroundDecorItem extends Point {
  id: string;
  kind: GroundDecorKind;
  scale: number;
  /** In radians. */
  rotation?: number;
}

export interface GrassClump extends Point {
  id: string;
}

export type StrokePoint = Point;

/** A drawn line along which the game plants grass or boundary trees. Density ranges from 1 to 5. */
export interface StrokePath {
  id: string;
  points: StrokePoint[];
  density: number;
}

/** A lantern; `x` and `y` are its foot point. `phase` is where its flicker starts, in radians. */
export interface Lantern extends Point {
  id: string;
  scale: number;
  phase: number;
}

export interface WindmillPlacement extends Point {
  id: string;
}

/** A cell of the level grid; see `LevelGrid`. */
export interface GridCell {
  column: number;
  row: number;
}

/** One level, in the format that level files, levels built in code, the run and the level editor share. */
export interface LevelDefinition {
  id: string;
  name: string;
  isTutorial: boolean;
  ftueVersion?: FtueVersion;
  durationSeconds: number;
  starThresholds: StarThresholds;
  groundColor: number;
  worldWidth?: number;
  worldHeight?: number;
  gate: GateRect;
  obstacles: ObstaclePlacement[];
  cropPlacements: CropPlacement[];
  goal: GoalEntry[];
  pickupPlacements?: PickupPlacement[];
  enemies?: EnemyPlacement[];
  groundRegions?: GroundRegion[];
  groundDecor?: GroundDecorItem[];
  grassClumps?: GrassClump[];
  grassStrokes?: StrokePath[];
  lanterns?: Lantern[];
  windmill?: WindmillPlacement;
  roadCells?: GridCell[];
  waterCells?: GridCell[];
  boundaryStrokes?: StrokePath[];
  gardenBedMode?: Partial<GardenBedMode>;
}

/** A level as written in files and drafts, where goals may use any spelling of "Dark Tree" and "Flour". */
export type WrittenLevel = Omit<LevelDefinition, 'goal'> & { goal: { cropType: string; count: number }[] };

/** A level from the catalogue: checked, and always with a world size and these lists. */
export type CatalogLevel = LevelDefinition &
  Required<
    Pick<
      LevelDefinition,
      | 'worldWidth'
      | 'worldHeight'
      | 'pickupPlacements'
      | 'enemies'
      | 'groundRegions'
      | 'groundDecor'
      | 'grassClumps'
      | 'grassStrokes'
      | 'lanterns'
      | 'boundaryStrokes'
    >
  >;
