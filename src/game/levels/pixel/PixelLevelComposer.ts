import type { Point, Rect } from '../../core/Geometry.ts';
import type { CropType } from '../CropCatalog.ts';
import type {
  AwakeningTier,
  CropPlacement,
  EnemyPlacement,
  GateRect,
  GoalEntry,
  LevelDefinition,
  ObstacleKind,
  ObstaclePlacement,
} from '../LevelDefinition.ts';
import { DEFAULT_STAR_THRESHOLDS } from '../StarThresholds.ts';
import type { DarkTreeSkin } from '../TreeCrops.ts';
import { capCropGoals } from './PixelGoals.ts';
import type { PixelEnemyPlacement } from './PixelPresets.ts';
import { getPixelComposition, PIXEL_GARDEN_BED_MODE } from './PixelPresets.ts';

/** Trees and obstacles must cover less than this share of a picture, so that the worker has room to move. */
const PIXEL_BLOCKER_MAX_SHARE = 0.2;

/** What the pixels of one colour become in the level. */
export type PixelColorRule =
  | { kind: 'empty' }
  | { kind: 'choppableTree'; awakeningTier?: AwakeningTier; treeSkin?: DarkTreeSkin }
  | { kind: 'crop'; cropType: CropType; awakeningTier?: AwakeningTier }
  | { kind: 'obstacle'; obstacleKind: ObstacleKind; awakeningTier?: AwakeningTier };

/** A colour of the picture as "#rrggbbaa", the number of its pixels, and what they become. */
export interface PixelColor {
  color: string;
  count: number;
  rule: PixelColorRule;
}

/** A level drawn as a picture: each pixel is one square cell of the world. */
export interface PixelLevelConfig {
  id: string;
  /** The id unless given. */
  name?: string;
  /** The picture from which the rows were read, for information only. */
  sourcePath: string;
  /** One string per row, one symbol per pixel. */
  sourceRows: readonly string[];
  sourceWidth: number;
  sourceHeight: number;
  /** The picture's colours by symbol. */
  palette: Readonly<Record<string, PixelColor>>;
  /** The rarest colour, which must be a crop. */
  goalColor: string;
  /** Replaces the enemies of the level's composition. */
  enemyPlacements?: readonly PixelEnemyPlacement[];
  worldWidth: number;
  worldHeight: number;
  cellSize: number;
  /** World y of the picture's top edge; the picture is centred horizontally. */
  gridOriginY: number;
  /** Obstacles are this much smaller than their cell on each side. */
  obstacleInset: number;
  groundColor: number;
  durationSeconds: number;
  gate: Readonly<GateRect>;
}

export function composePixelLevel(config: PixelLevelConfig): LevelDefinition {
  validatePixelLevelSource(config);
  const { roadCells, groundDecor, enemyPlacements } = getPixelComposition(config.id);
  return {
    id: config.id,
    name: config.name ?? config.id,
    isTutorial: false,
    durationSeconds: config.durationSeconds,
    starThresholds: { ...DEFAULT_STAR_THRESHOLDS },
    groundColor: config.groundColor,
    worldWidth: config.worldWidth,
    worldHeight: config.worldHeight,
    gate: { ...config.gate },
    ...composePixelCells(config),
    enemies: placePixelLevelEnemies(config, config.enemyPlacements ?? enemyPlacements),
    groundDecor,
    roadCells,
    gardenBedMode: { ...PIXEL_GARDEN_BED_MODE },
    goal: pixelLevelGoal(config),
  };
}

/** Checks the picture against its palette, to catch typing errors. */
export function validatePixelLevelSource(config: PixelLevelConfig): void {
  const { id, sourceRows, sourceWidth, sourceHeight } = config;
  if (sourceRows.length !== sourceHeight) {
    throw new Error(`${id} has ${sourceRows.length} source rows; expected ${sourceHeight}.`);
  }
  sourceRows.forEach((row, index) => {
    if (row.length === sourceWidth) return;
    throw new Error(`${id} source row ${index + 1} has ${row.length} pixels; expected ${sourceWidth}.`);
  });

  const counted = countPixelSourceColors(config);
  for (const { color, count } of Object.values(config.palette)) {
    const found = counted.get(color) ?? 0;
    if (found === count) continue;
    throw new Error(`${id} palette color "${color}" has count ${count}; source has ${found}.`);
  }

  const area = pixelSourceArea(config);
  const blockers = countBlockerPixels(config);
  if (blockers === 0) throw new Error(`${id} must assign at least one source color to blockers.`);
  if (blockers >= area * PIXEL_BLOCKER_MAX_SHARE) {
    throw new Error(`${id} blocking source pixels (${blockers}) must stay below 20% of ${area}.`);
  }

  const { color: rarest, rule } = leastUsedPaletteColor(config);
  if (config.goalColor !== rarest) {
    throw new Error(`${id} goal color "${config.goalColor}" must be the least-used color "${rarest}".`);
  }
  if (rule.kind !== 'crop') throw new Error(`${id} least-used goal color must map to a crop rule.`);
}

export function countPixelSourceColors(config: PixelLevelConfig): Map<string, number> {
  const counts = new Map<string, number>();
  for (const symbol of config.sourceRows.join('')) {
    const { color } = pixelSymbolColor(config, symbol);
    counts.set(color, (counts.get(color) ?? 0) + 1);
  }
  return counts;
}

export function pixelSourceArea({ sourceWidth, sourceHeight }: PixelLevelConfig): number {
  return sourceWidth * sourceHeight;
}

export function countBlockerPixels({ palette }: PixelLevelConfig): number {
  return Object.values(palette)
    .filter(({ rule }) => rule.kind === 'choppableTree' || rule.kind === 'obstacle')
    .reduce((sum, { count }) => sum + count, 0);
}

export function leastUsedPaletteColor({ id, palette }: PixelLevelConfig): PixelColor {
  const [rarest] = Object.values(palette).sort((a, b) => a.count - b.count || (a.color < b.color ? -1 : 1));
  if (!rarest) throw new Error(`${id} has no palette colors.`);
  return rarest;
}

/** Creates the obstacles and crops of the picture. Record ids contain the cell's row and column, counted from 1. */
export function composePixelCells(config: PixelLevelConfig): Pick<LevelDefinition, 'obstacles' | 'cropPlacements'> {
  const obstacles: ObstaclePlacement[] = [];
  const cropPlacements: CropPlacement[] = [];
  const prefix = levelIdSegment(config.id);
  config.sourceRows.forEach((symbols, row) => {
    Array.from(symbols).forEach((symbol, column) => {
      const { rule } = pixelSymbolColor(config, symbol);
      if (rule.kind === 'empty') return;
      const cell = `${row + 1}-${column + 1}`;
      const center = pixelCellCenter(config, row, column);
      const { awakeningTier } = rule;
      if (rule.kind === 'obstacle') {
        const id = `${prefix}-${rule.obstacleKind}-${cell}`;
        obstacles.push({ id, kind: rule.obstacleKind, ...pixelCellObstacleRect(config, center), awakeningTier });
      } else if (rule.kind === 'crop') {
        const id = `${prefix}-${levelIdSegment(rule.cropType)}-${cell}`;
        cropPlacements.push({ id, cropType: rule.cropType, ...center, awakeningTier, gardenBedStyle: true });
      } else {
        const id = `${prefix}-choppable-tree-${cell}`;
        const flags = { blocksMovementUntilCut: true, gardenBedStyle: true };
        cropPlacements.push({ id, cropType: 'Tree', ...center, awakeningTier, ...flags, treeSkin: rule.treeSkin });
      }
    });
  });
  return { obstacles, cropPlacements };
}

export function placePixelLevelEnemies(
  config: PixelLevelConfig,
  placements: readonly PixelEnemyPlacement[],
): EnemyPlacement[] {
  return placements.map(({ id, kind, sourceRow, sourceColumn, awakeningTier }) => {
    if (pixelSourceCell(config, sourceRow, sourceColumn).rule.kind !== 'empty') {
      throw new Error(`${config.id} enemy ${id} must be placed on an empty source cell.`);
    }
    const center = pixelCellCenter(config, sourceRow, sourceColumn);
    return { id: `${levelIdSegment(config.id)}-${id}`, kind, ...center, awakeningTier };
  });
}

/** Asks for a share of every crop in the picture. */
export function pixelLevelGoal(config: PixelLevelConfig): GoalEntry[] {
  const counts = new Map<CropType, number>();
  for (const { rule, count } of Object.values(config.palette)) {
    if (rule.kind === 'crop') counts.set(rule.cropType, (counts.get(rule.cropType) ?? 0) + count);
  }
  const goals = Array.from(counts, ([cropType, count]) => ({ cropType, count }));
  return capCropGoals(goals, config.id);
}

export function pixelSymbolColor(config: PixelLevelConfig, symbol: string): PixelColor {
  const color = config.palette[symbol];
  if (!color) throw new Error(`${config.id} source symbol "${symbol}" is not mapped.`);
  return color;
}

/** Row and column count from 0. */
export function pixelSourceCell(config: PixelLevelConfig, row: number, column: number): PixelColor {
  const symbol = config.sourceRows[row]?.[column];
  if (!symbol) throw new Error(`${config.id} source cell ${row + 1}:${column + 1} is out of bounds.`);
  return pixelSymbolColor(config, symbol);
}

export function pixelCellCenter(config: PixelLevelConfig, row: number, column: number): Point {
  const { worldWidth, sourceWidth, cellSize, gridOriginY } = config;
  return {
    x: (worldWidth - sourceWidth * cellSize) / 2 + (column + 0.5) * cellSize,
    y: gridOriginY + (row + 0.5) * cellSize,
  };
}

export function pixelCellObstacleRect({ cellSize, obstacleInset }: PixelLevelConfig, center: Point): Rect {
  const side = cellSize - 2 * obstacleInset;
  return { x: center.x - side / 2, y: center.y - side / 2, width: side, height: side };
}

/** Returns lower case with single dashes, for record ids: "level_pixel_3" gives "level-pixel-3". */
export function levelIdSegment(text: string): string {
  const segment = text
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, '-')
    .replace(/^-|-$/g, '');
  if (!segment) throw new Error(`Cannot format empty level id segment from "${text}".`);
  return segment;
}
