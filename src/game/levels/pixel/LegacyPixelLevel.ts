import type { AwakeningTier, CropPlacement, LevelDefinition } from '../LevelDefinition.ts';
import type { PixelLevelConfig } from './PixelLevelComposer.ts';
import {
  composePixelCells,
  composePixelLevel,
  levelIdSegment,
  pixelCellCenter,
  pixelSourceCell,
} from './PixelLevelComposer.ts';
import { PIXEL_LEVEL_DEFAULTS } from './PixelLevelConfigs.ts';

/** The field is too low for the whole picture: only this many of its rows are used. */
const LEVEL_PIXEL_PLAYABLE_SOURCE_ROW_COUNT = 9;

/** The first picture level. Its world ends below the ninth row, and the crops of the omitted rows are relocated. */
const LEVEL_PIXEL_CONFIG: PixelLevelConfig = {
  ...PIXEL_LEVEL_DEFAULTS,
  id: 'level_pixel',
  sourcePath: 'images/05-colors/148-gen-umbrella.png',
  worldHeight: 960,
  gridOriginY: 110,
  gate: { x: 484, y: 820, width: 132, height: 54 },
  goalColor: '#332233ff',
  palette: {
    '.': { color: '#002255ff', count: 166, rule: { kind: 'empty' } },
    B: { color: '#aa0033ff', count: 46, rule: { kind: 'choppableTree', awakeningTier: 0 } },
    P: { color: '#002244ff', count: 21, rule: { kind: 'crop', cropType: 'Potato', awakeningTier: 0 } },
    C: { color: '#111133ff', count: 16, rule: { kind: 'crop', cropType: 'Coal', awakeningTier: 0 } },
    D: { color: '#332233ff', count: 7, rule: { kind: 'crop', cropType: 'Diamond', awakeningTier: 0 } },
  },
  sourceRows: [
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
  ],
};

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
  const playable = {
    ...LEVEL_PIXEL_CONFIG,
    sourceRows: LEVEL_PIXEL_CONFIG.sourceRows.slice(0, LEVEL_PIXEL_PLAYABLE_SOURCE_ROW_COUNT),
  };
  return {
    ...composePixelLevel(LEVEL_PIXEL_CONFIG),
    cropPlacements: [...composePixelCells(playable).cropPlacements, ...relocateLevelPixelTailCrops()],
  };
}

function relocateLevelPixelTailCrops(): CropPlacement[] {
  const taken = new Set<string>();
  return LEVEL_PIXEL_TAIL_RELOCATIONS.map(({ from, to, awakeningTier }) => {
    const { rule } = pixelSourceCell(LEVEL_PIXEL_CONFIG, ...from);
    const cell = `${from[0] + 1}-${from[1] + 1}`;
    const move = `level_pixel relocation from ${from.join(':')} to ${to.join(':')}`;
    if (from[0] < LEVEL_PIXEL_PLAYABLE_SOURCE_ROW_COUNT || rule.kind !== 'crop')
      throw new Error(`${move} does not start on a cut crop.`);
    if (
      to[0] >= LEVEL_PIXEL_PLAYABLE_SOURCE_ROW_COUNT ||
      pixelSourceCell(LEVEL_PIXEL_CONFIG, ...to).rule.kind !== 'empty' ||
      taken.has(to.join())
    ) {
      throw new Error(`${move} does not end on a free playable cell.`);
    }
    taken.add(to.join());
    return {
      id: `level-pixel-relocated-${levelIdSegment(rule.cropType)}-${cell}`,
      cropType: rule.cropType,
      ...pixelCellCenter(LEVEL_PIXEL_CONFIG, ...to),
      awakeningTier,
      gardenBedStyle: true,
    };
  });
}
