/*
 * Builds level 3, where a short road links the gate at the lower left with a fenced bed near the
 * top. Carrots and Mushrooms have a table each and share cropAt, and only the Carrots gain the
 * garden bed style. Fences, soil strips, Carrots and road agree by coordinates alone, so moving
 * the bed means changing all of them.
 */
import type { CropType } from '../../../src/game/levels/CropCatalog.ts';
import type { CropPlacement, LevelDefinition } from '../../../src/game/levels/LevelDefinition.ts';
import { DEFAULT_STAR_THRESHOLDS } from '../../../src/game/levels/StarThresholds.ts';
import { openFrame } from '../Frames.ts';
import type { GrassPatch } from '../Grass.ts';
import { drawGrass } from '../Grass.ts';
import { fieldDecor, fieldLanterns, vineBlockers } from '../SharedDecor.ts';
import { readTerrain } from '../TerrainMap.ts';

/** A fenced Carrot bed at the top of a road, four Mushrooms in the meadow round it. */
export function level3(): LevelDefinition {
  // The four fences below are placed by their left and top edges and form a box with one gap. The
  // lower fence runs from x 276 to 276 + 244 = 520 and the right one starts at 644, which leaves
  // an opening 124 wide where the road arrives. Lengthening the lower fence would close it.
  const { roadCells } = readTerrain(TERRAIN, { column: 3, row: 5 });
  return {
    id: 'level-3',
    name: 'Level 3 Field Run',
    isTutorial: false,
    durationSeconds: 180,
    starThresholds: { ...DEFAULT_STAR_THRESHOLDS },
    groundColor: 0x94aa62,
    gate: { x: 273, y: 1532, width: 132, height: 54 },
    obstacles: [
      { id: 'level-3-obs-mq82i4km-1', kind: 'fence', x: 274, y: 257, width: 8, height: 302, awakeningTier: 0 },
      { id: 'level-3-obs-mq82iwun-2', kind: 'fence', x: 274, y: 259, width: 386, height: 20, awakeningTier: 0 },
      { id: 'level-3-obs-mq82jap9-4', kind: 'fence', x: 276, y: 537, width: 244, height: 21, awakeningTier: 0 },
      { id: 'level-3-obs-mq82jr25-5', kind: 'fence', x: 644, y: 262, width: 8, height: 293, awakeningTier: 0 },
      ...vineBlockers('level-3'),
    ],
    cropPlacements: [
      ...CARROTS.map((row): CropPlacement => ({ ...cropAt('Carrot', row), gardenBedStyle: true })),
      ...MUSHROOMS.map((row) => cropAt('Mushroom', row)),
    ],
    enemies: [],
    groundRegions: [
      { id: 'level-3-region-mq82lmou-9', x: 351, y: 295, width: 41, height: 224, cornerRadius: 16, color: 0x5d5538 },
      { id: 'level-3-region-mq82lv7s-10', x: 407, y: 298, width: 41, height: 224, cornerRadius: 16, color: 0x5d5538 },
    ],
    groundDecor: fieldDecor('level-3'),
    grassClumps: [],
    grassStrokes: drawGrass('level-3', GRASS),
    lanterns: fieldLanterns('level-3'),
    roadCells,
    boundaryStrokes: openFrame('level-3'),
    worldWidth: 1200,
    worldHeight: 1800,
    goal: [
      { cropType: 'Carrot', count: 5 },
      { cropType: 'Mushroom', count: 4 },
    ],
  };
}

const TERRAIN = `
  ..=
  .==
  .=.
  .=.
  .=.
  ==.
  =..
  =..
`;

/**
 * There is no crop type in the row, because each table holds a single kind.
 */
type CropRow = readonly [made: string, x: number, y: number];

/**
 * The caller names the crop type for a whole table. The made value must be unique across both
 * tables, as the id does not include the type.
 */
function cropAt(cropType: CropType, [made, x, y]: CropRow): CropPlacement {
  return { id: `level-3-crop-${made}`, cropType, x, y, awakeningTier: 0 };
}

/**
 * Two columns of four, near x 371 and x 430. They stand on the two soil strips, which cover x 351
 * to 392 and 407 to 448. The goal needs five of the eight Carrots, but all four Mushrooms.
 */
const CARROTS: readonly CropRow[] = [
  ['mq82move-11', 430.72221565674323, 490.24062165623536],
  ['mq82mxt5-12', 430.9551374719669, 389.0542207470978],
  ['mq82n1iy-13', 369.90705114111074, 331.84039203579385],
  ['mq82n705-14', 371.87802317400286, 488.7343816417243],
  ['mq82nfky-15', 427.016594476936, 435.96656326952393],
  ['mq82nj9t-16', 430.73489237500553, 328.9610671281368],
  ['mq82nn10-17', 371.04280264720114, 387.79202974759613],
  ['mq82nql8-18', 370.9419042148542, 441.5955105149949],
];

/** A Mushroom's place decides how many grow there. */
const MUSHROOMS: readonly CropRow[] = [
  ['mq837i12-1', 175.58594608856254, 632.0869488742966],
  ['mq837mdy-4', 296.9526406050746, 875.9248944652909],
  ['mq837mxe-5', 240.2005188865925, 1152.610518292683],
  ['mq837ow8-6', 847.1922958533046, 1053.9355651969981],
];

/**
 * The strings of a ground follow the course of the patch, so their order is part of its shape. The
 * first patch goes from y 302 down to 1660 and then from 1674 back up to 90. Near y 1000 its
 * strings start at x 940 or beyond, which keeps the Mushroom at 847,1054 clear.
 */
const GRASS: readonly GrassPatch[] = [
  // Down the east side, round a glade with a Mushroom, and back up along the trees.
  {
    made: 'mqexgtna-1',
    count: 547,
    length: 21_678,
    ground: [
      '716,302 880,302',
      '712,560 890,560',
      '706,830 890,830',
      '800,950 930,900',
      '940,1030 1010,1010',
      '930,1120 1010,1140',
      '690,1230 890,1270',
      '600,1330 840,1380',
      '576,1560 830,1540',
      '600,1660 830,1640',
      '850,1674 850,1560',
      '1060,1640 870,1520',
      '1073,1400 880,1380',
      '1060,1200 930,1240',
      '1073,1000 1030,1000',
      '1073,800 910,830',
      '1073,560 910,560',
      '1070,300 900,300',
      '1060,90 887,143',
    ],
  },
  // The corner behind the gate.
  { made: 'mqexh9s3-2', count: 91, length: 2713, ground: { x: [65, 203], y: [1205, 1680] } },
  // Up the west side, round two Mushrooms, and along the top.
  {
    made: 'mqexhdfr-3',
    count: 359,
    length: 9360,
    ground: [
      '68,1022 180,1022',
      '60,700 120,700',
      '60,620 120,620',
      '60,300 220,300',
      '53,61 240,220',
      '500,61 500,200',
      '792,61 792,200',
      '320,111 320,200',
    ],
  },
];
