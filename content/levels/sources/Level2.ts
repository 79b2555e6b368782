/*
 * Builds the level 2 tutorial without a letter grid or levelHead, so its name, time and star
 * thresholds are spelled out. Much of the scenery comes from shared field sets, and MOVED_DECOR
 * then shifts single pieces by id. The thresholds are spread into a new object, so a change to
 * this level's copy does not reach the shared defaults.
 */
import type { CropType } from '../../../src/game/levels/CropCatalog.ts';
import type { LevelDefinition } from '../../../src/game/levels/LevelDefinition.ts';
import { DEFAULT_STAR_THRESHOLDS } from '../../../src/game/levels/StarThresholds.ts';
import { parsePoints } from '../Frames.ts';
import { drawnLine } from '../FreehandLines.ts';
import { drawGrass } from '../Grass.ts';
import { fieldDecor, fieldLanterns, vineBlockers } from '../SharedDecor.ts';
import { readTerrain } from '../TerrainMap.ts';

/** The second lesson: nine crops in the squares of a road lattice. Carrying Mushrooms wakes the field. */
export function level2(): LevelDefinition {
  // Only the road cells are taken, and TERRAIN has no water marks. In the decor step below, an id
  // without an entry in MOVED_DECOR spreads undefined, which adds nothing. A key there that
  // matches no id is therefore ignored without an error.
  const { roadCells } = readTerrain(TERRAIN, { column: 0, row: 4 });
  return {
    id: 'level-2',
    name: 'Level 2 Tutorial',
    isTutorial: true,
    ftueVersion: 'v2',
    durationSeconds: 300,
    starThresholds: { ...DEFAULT_STAR_THRESHOLDS },
    groundColor: 0x94aa62,
    gate: { x: 537, y: 1117, width: 132, height: 54 },
    obstacles: vineBlockers('level-2', [155, 1146], [748, 1137]),
    cropPlacements: CROPS.map(([id, cropType, x, y]) => ({ id, cropType, x, y, awakeningTier: 0 })),
    enemies: [],
    groundRegions: [],
    groundDecor: fieldDecor('level-2').map((item) => ({ ...item, ...MOVED_DECOR[item.id] })),
    grassClumps: [],
    grassStrokes: [
      ...PLAIN_GRASS.map(([name, density, points]) => ({
        id: `level-2-default-grass-stroke-${name}`,
        points: parsePoints(points),
        density,
      })),
      ...drawGrass('level-2', [{ made: 'mqamc9x0-1', count: 55, ground: { x: [546, 681], y: [150, 229] } }]),
    ],
    lanterns: fieldLanterns('level-2'),
    roadCells,
    boundaryStrokes: BORDER.map(([made, count, course]) =>
      drawnLine({ id: `level-2-boundary-${made}`, density: 5, count, course }),
    ),
    worldWidth: 1200,
    worldHeight: 1400,
    goal: [{ cropType: 'Mushroom', count: 5 }],
  };
}

const TERRAIN = `
  ..=======..
  ..=.=.=.=..
  ..=======..
  ..=.=.=.=..
  ..=======..
  ..=.=.=.=..
  ..=======..
`;

/**
 * These ids are complete and used as they stand, since 'ft-carrot-1' does not share the prefix of
 * the others. Mushrooms fill the four corners and the middle of the lattice, Carrots the four
 * squares between. The five Mushrooms are exactly the number in the goal.
 */
const CROPS: readonly (readonly [id: string, cropType: CropType, x: number, y: number])[] = [
  ['ft-carrot-1', 'Carrot', 852.141509763563, 705.546435272045],
  ['level-2-crop-mpvins6h-2', 'Mushroom', 335.6597285207138, 956.8650410908224],
  ['level-2-crop-mpvinsvv-3', 'Mushroom', 853.4859890668638, 959.992270697355],
  ['level-2-crop-mpvintvz-4', 'Mushroom', 343.44661615359286, 454.9321270611474],
  ['level-2-crop-mpviuac1-5', 'Mushroom', 861.3481818076609, 440.04135920117335],
  ['level-2-crop-mpviuq6j-7', 'Carrot', 601.0412202677187, 446.4245162579605],
  ['level-2-crop-mpviur6s-8', 'Carrot', 344.2042268768944, 699.4795778363897],
  ['level-2-crop-mpviutk3-9', 'Carrot', 596.5298912094537, 945.5778386607166],
  ['level-2-crop-mq80pmr2-3', 'Mushroom', 601.3998181416977, 698.6529666979362],
];

/** Two tufts of the field set stand elsewhere here. */
const MOVED_DECOR: Readonly<Record<string, { x: number; y: number }>> = {
  'level-2-ground-decor-02': { x: 238, y: 210 },
  'level-2-ground-decor-22': { x: 190, y: 220 },
};

/**
 * These points are parsed and used directly instead of going through drawGrass. The name is text
 * so that 01 keeps its zero in the id. Strokes 01 and 07 lie at y 1400, right on the lower edge of
 * the field.
 */
const PLAIN_GRASS: readonly (readonly [name: string, density: number, points: string])[] = [
  ['01', 4, '453,1400 558,1400 681,1400 779,1400'],
  ['02', 4, '175,1214 280,1143 403,1187 501,1246'],
  ['07', 3, '917,1400 998,1400 1093,1400 1169,1400'],
];

/** One row of trees at the left and the right, two along the top, three along the bottom. */
const BORDER: readonly (readonly [made: string, count: number, course: string])[] = [
  ['mq80qtko-5', 50, '10,15 52,444 57,715 49,935 39,1010 4,1115 6,1147 57,1382'],
  ['mq80qxah-6', 43, '63,1370 430,1370 588,1358 849,1358 1029,1351 1175,1357'],
  ['mq80qz70-7', 32, '1174,27 1174,774 1146,1182 1137,1200 1161,1318'],
  ['mq80r1mh-8', 34, '41,30 794,30 883,20 1175,26'],
  ['mq80r39q-9', 48, '1165,69 749,67 638,60 569,48 456,47 371,53 247,80 130,82 46,74'],
  ['mq80r5qn-10', 32, '66,1322 649,1322 784,1334 981,1331 1078,1343 1173,1343'],
  ['mq80r72t-11', 32, '1131,1393 100,1399 82,1387 45,1386 28,1392'],
];
