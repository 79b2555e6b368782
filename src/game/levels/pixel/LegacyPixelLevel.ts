/*
 * Builds the level "level_pixel" from a 16 by 16 picture of which only the top nine rows fit the
 * field. The whole picture is still validated and sets the goal, while crops and trees are placed
 * from the top rows alone. The sixteen crops of the lower rows move to empty cells higher up, so
 * that the number of crops in the level still matches the palette counts behind the goal. The
 * remaining functions look up cells and colours in the same config.
 */
import type { Point } from '../../core/Geometry.ts';
import type { AwakeningTier, CropPlacement, LevelDefinition } from '../LevelDefinition.ts';
import type { PixelColor, PixelColorRule, PixelLevelConfig } from './PixelLevelComposer.ts';
import {
  composePixelCells,
  composePixelLevel,
  countPixelSourceColors,
  levelIdSegment,
  pixelCellCenter,
  pixelSourceCell,
} from './PixelLevelComposer.ts';
import { PIXEL_LEVEL_DEFAULTS } from './PixelLevelConfigs.ts';

export const LEVEL_PIXEL_SOURCE_WIDTH = 16;
export const LEVEL_PIXEL_SOURCE_HEIGHT = 16;
/** @public */
export const LEVEL_PIXEL_TOTAL_PIXELS = LEVEL_PIXEL_SOURCE_WIDTH * LEVEL_PIXEL_SOURCE_HEIGHT;
/**
 * Nine rows take 432 pixels, from y 110 to 542. All sixteen would reach y 878, past the gate's
 * upper edge at 820.
 */
export const LEVEL_PIXEL_CELL_SIZE = 48;
/** The field is too low for the whole picture: only this many of its rows are used. */
export const LEVEL_PIXEL_PLAYABLE_SOURCE_ROW_COUNT = 9;
/**
 * Must equal the number of entries in the relocation table, or composing the level throws.
 */
export const LEVEL_PIXEL_RELOCATED_TAIL_CROP_COUNT = 16;
export const LEVEL_PIXEL_SOURCE_PATH = 'images/05-colors/148-gen-umbrella.png';
/**
 * Every row needs exactly 16 symbols, each of them a key of the palette; validation throws
 * otherwise.
 */
export const LEVEL_PIXEL_SOURCE_ROWS: readonly string[] = [
  '................',
  '.......PP.......',
  '.....PPCCPP.....',
  '....CBBBBDBC....',
  '...DBBBBBBBBD...',
  '..PBBBBBBBBBBC..',
  '..BBBBBBBBBBBB..',
  '.PDBBBBBBBBBBBP.',
  '.PP.PP.CC.PP.PP.',
  '.......CD.......',
  '.......CC.......',
  '.......CC.......',
  '.....CPCC.......',
  '.....CDDP.......',
  '......PP........',
  '................',
];
export const LEVEL_PIXEL_COLORS = {
  empty: '#002255ff',
  bush: '#aa0033ff',
  potato: '#002244ff',
  coal: '#111133ff',
  diamond: '#332233ff',
} as const;
/**
 * Pixels per colour in all sixteen rows, including the omitted ones; together they make 256.
 * Changing one pixel means adjusting two counts here, or validation throws. Diamond must stay the
 * rarest, because it is the goal colour.
 */
export const LEVEL_PIXEL_PALETTE_COUNTS: Readonly<Record<keyof typeof LEVEL_PIXEL_COLORS, number>> = {
  empty: 166,
  bush: 46,
  potato: 21,
  coal: 16,
  diamond: 7,
};

/** The first picture level. Its world ends below the ninth row, and the crops of the omitted rows are relocated. */
const LEVEL_PIXEL_CONFIG: PixelLevelConfig = {
  ...PIXEL_LEVEL_DEFAULTS,
  id: 'level_pixel',
  sourcePath: LEVEL_PIXEL_SOURCE_PATH,
  sourceWidth: LEVEL_PIXEL_SOURCE_WIDTH,
  sourceHeight: LEVEL_PIXEL_SOURCE_HEIGHT,
  sourceRows: LEVEL_PIXEL_SOURCE_ROWS,
  cellSize: LEVEL_PIXEL_CELL_SIZE,
  worldHeight: 960,
  gridOriginY: 110,
  gate: { x: 484, y: 820, width: 132, height: 54 },
  goalColor: LEVEL_PIXEL_COLORS.diamond,
  palette: {
    '.': paint('empty', { kind: 'empty' }),
    B: paint('bush', { kind: 'choppableTree' }),
    P: paint('potato', { kind: 'crop', cropType: 'Potato' }),
    C: paint('coal', { kind: 'crop', cropType: 'Coal' }),
    D: paint('diamond', { kind: 'crop', cropType: 'Diamond' }),
  },
};

/**
 * `from` lies in the omitted rows and `to` in the playable ones. The palette's crop rules have no
 * awakening tier, so the tier given here applies to the relocated crop only.
 */
interface Relocation {
  from: readonly [row: number, column: number];
  to: readonly [row: number, column: number];
  awakeningTier: AwakeningTier;
}

/** New cells for the crops of the omitted rows; rows and columns count from 0. */
const LEVEL_PIXEL_TAIL_RELOCATIONS: readonly Relocation[] = [
  { from: [9, 7], to: [0, 6], awakeningTier: 25 },
  { from: [9, 8], to: [0, 9], awakeningTier: 50 },
  { from: [10, 7], to: [1, 5], awakeningTier: 25 },
  { from: [10, 8], to: [1, 10], awakeningTier: 25 },
  { from: [11, 7], to: [2, 3], awakeningTier: 25 },
  { from: [11, 8], to: [2, 12], awakeningTier: 25 },
  { from: [12, 5], to: [3, 2], awakeningTier: 25 },
  { from: [12, 6], to: [3, 13], awakeningTier: 25 },
  { from: [12, 7], to: [4, 1], awakeningTier: 50 },
  { from: [12, 8], to: [4, 14], awakeningTier: 50 },
  { from: [13, 5], to: [5, 0], awakeningTier: 50 },
  { from: [13, 6], to: [5, 15], awakeningTier: 50 },
  { from: [13, 7], to: [0, 13], awakeningTier: 50 },
  { from: [13, 8], to: [1, 2], awakeningTier: 25 },
  { from: [14, 6], to: [1, 13], awakeningTier: 50 },
  { from: [14, 7], to: [8, 6], awakeningTier: 50 },
];

export function composeLegacyPixelLevel(): LevelDefinition {
  const sourceRows = LEVEL_PIXEL_SOURCE_ROWS.slice(0, LEVEL_PIXEL_PLAYABLE_SOURCE_ROW_COUNT);
  // Calls the cell step directly, because `composePixelLevel` would reject nine rows where the
  // config announces sixteen.
  const { cropPlacements } = composePixelCells({ ...LEVEL_PIXEL_CONFIG, sourceRows });
  // The spread must come first: it brings crops from all sixteen rows, which the list below
  // replaces. The goal stays based on the full counts: 21 potatoes, 16 coal and 7 diamonds are
  // capped to 7, 6 and 2.
  return {
    ...composePixelLevel(LEVEL_PIXEL_CONFIG),
    cropPlacements: [...cropPlacements, ...relocateLevelPixelTailCrops()],
  };
}

export function relocateLevelPixelTailCrops(): CropPlacement[] {
  if (LEVEL_PIXEL_TAIL_RELOCATIONS.length !== LEVEL_PIXEL_RELOCATED_TAIL_CROP_COUNT) {
    throw new Error('level_pixel tail relocation count does not match exported metadata.');
  }
  // Targets used so far. The picture itself never changes, so its empty cells alone would not
  // reveal two crops sent to the same place.
  const taken = new Set<string>();
  return LEVEL_PIXEL_TAIL_RELOCATIONS.map(({ from, to, awakeningTier }) => {
    // Sources are reported counting from 1, like record ids, but targets counting from 0, as in
    // the table.
    const source = `level_pixel relocation source ${from[0] + 1}:${from[1] + 1}`;
    const target = `level_pixel relocation target ${to.join(':')}`;
    const { rule } = levelPixelSourceCell(...from);
    // Crops of the playable rows are already placed, so moving one would make it appear twice.
    if (from[0] < LEVEL_PIXEL_PLAYABLE_SOURCE_ROW_COUNT) throw new Error(`${source} is not in the cut tail.`);
    if (to[0] >= LEVEL_PIXEL_PLAYABLE_SOURCE_ROW_COUNT) {
      throw new Error(`${target} is outside the compact playable rows.`);
    }
    if (rule.kind !== 'crop') throw new Error(`${source} is not a crop.`);
    if (taken.has(target)) throw new Error(`${target} is duplicated.`);
    if (levelPixelSourceCell(...to).rule.kind !== 'empty') throw new Error(`${target} is not empty.`);
    taken.add(target);
    // The id keeps the original cell, counted from 1: coal from [9, 7] becomes
    // "level-pixel-relocated-coal-10-8".
    return {
      id: `level-pixel-relocated-${levelIdSegment(rule.cropType)}-${from[0] + 1}-${from[1] + 1}`,
      cropType: rule.cropType,
      ...levelPixelCellCenter(...to),
      awakeningTier,
      gardenBedStyle: true,
    };
  });
}

/** The first row and the first column are 0. */
export function levelPixelSourceCell(row: number, column: number): PixelColor {
  return pixelSourceCell(LEVEL_PIXEL_CONFIG, row, column);
}

/**
 * Row 0 has its centre at y 110 + 24 = 134 and row 8 at 518. Columns 7 and 8 lie 24 pixels to
 * either side of the world's middle.
 */
export function levelPixelCellCenter(row: number, column: number): Point {
  return pixelCellCenter(LEVEL_PIXEL_CONFIG, row, column);
}

/** @public */
export function countLevelPixelSourceColors(): Map<string, number> {
  // Includes the omitted rows, so the result is comparable with the palette counts.
  return countPixelSourceColors(LEVEL_PIXEL_CONFIG);
}

/** @public */
export function getLevelPixelSymbolColor(symbol: string): string {
  const entry = LEVEL_PIXEL_CONFIG.palette[symbol];
  if (!entry) throw new Error(`Unmapped level_pixel source symbol "${symbol}".`);
  return entry.color;
}

/** @public */
export function getLevelPixelColorRule(color: string): PixelColorRule {
  // Compares the text exactly, so the colour must be in lower case and include its alpha digits.
  const entry = Object.values(LEVEL_PIXEL_CONFIG.palette).find((known) => known.color === color);
  if (!entry) throw new Error(`Unmapped level_pixel source color "${color}".`);
  return entry.rule;
}

/**
 * Callable from the config above because function declarations are hoisted; the colour and count
 * tables it reads are constants and must stay above the config.
 */
function paint(color: keyof typeof LEVEL_PIXEL_COLORS, rule: PixelColorRule): PixelColor {
  return { color: LEVEL_PIXEL_COLORS[color], count: LEVEL_PIXEL_PALETTE_COUNTS[color], rule };
}
