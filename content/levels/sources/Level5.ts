/*
 * Builds level 5, a field of 2500 by 2500, from groups and rows that carry no made values. Crops
 * go to plantCrops as strings of points, while enemies, decor and lanterns pass through stamped
 * before they are placed. The decor takes one step more: TUFTS is a bare string of points, which
 * is parsed and turned into rows of kind grass3. Only the road is taken from the terrain. Trees,
 * grass and tufts are tuned to each other by coordinates, so a group that moves leaves its tufts
 * behind.
 */
import type { LevelDefinition } from '../../../src/game/levels/LevelDefinition.ts';
import { drawnFrame, parsePoints } from '../Frames.ts';
import type { GrassPatch } from '../Grass.ts';
import { drawGrass } from '../Grass.ts';
import { levelHead } from '../LevelHead.ts';
import { placeDecor, placeEnemies, placeLanterns, plantCrops, stamped } from '../PlacedThings.ts';
import { readTerrain } from '../TerrainMap.ts';

/** The largest field: the gate in the middle, groups of trees at the edges, long ways in between. */
export function level5(): LevelDefinition {
  // The 24 trees are plain crops here, without the blocksMovementUntilCut that level 4 sets on its
  // trees. The goal needs only three of them and three of the five Carrots, and the Mushrooms do
  // not count towards it. In the decor step the first point of TUFTS, 194,1092, becomes ['grass3',
  // 194, 1092]. The written return type keeps that row a tuple with fixed slots instead of a loose
  // array of mixed values. The 2500 given to drawnFrame equals worldWidth, so a resized field
  // needs both numbers changed.
  const { roadCells } = readTerrain(TERRAIN, { column: -2, row: -1 });
  return {
    ...levelHead(5, 120),
    groundColor: 0x94a862,
    gate: { x: 1190.2573287992495, y: 1230.1323874296436, width: 132, height: 54 },
    obstacles: [
      { id: 'level-5-obs-mqf0c8xr-1', kind: 'rock', x: 2262, y: 1500, width: 94, height: 56, awakeningTier: 100 },
      { id: 'level-5-obs-mqf0ca2k-2', kind: 'rock', x: 103, y: 1455, width: 94, height: 56, awakeningTier: 100 },
    ],
    cropPlacements: plantCrops('level-5', [
      // Six trees round the gate, then three at each edge and corner.
      { cropType: 'Tree', at: '829,1026 1255,871 1678,1062 811,1646 1246,1879 1649,1632' },
      { cropType: 'Tree', at: '205,1020 211,1179 221,1355' },
      { cropType: 'Tree', at: '2326,1088 2357,1236 2327,1387' },
      { cropType: 'Tree', at: '271,446 361,308 542,275' },
      { cropType: 'Tree', at: '1986,257 2167,338 2226,476' },
      { cropType: 'Tree', at: '215,2069 300,2301 597,2381' },
      { cropType: 'Tree', at: '2213,2084 2173,2278 1979,2381' },
      { cropType: 'Carrot', at: '1308,271 1930,2209 539,2214 2143,871 353,887' },
      { cropType: 'Mushroom', at: '1722,1158 852,976 1104,1879' },
    ]),
    enemies: placeEnemies(
      'level-5',
      stamped([
        ['furrball', 100, 125, 1026],
        ['chomp', 50, 1816, 170],
        ['chomp', 50, 2281, 2182],
        ['furrball', 50, 125, 1194],
        ['chomp', 75, 1960, 377],
        ['chomp', 75, 983, 2382],
        ['spiderling', 75, 322, 2090],
        ['spiderling', 75, 322, 2145],
        ['spiderling', 75, 355, 2167],
        ['spiderling', 75, 788, 858],
        ['spiderling', 75, 829, 818],
        ['furrball', 100, 869, 174],
      ]),
    ),
    groundRegions: [],
    groundDecor: placeDecor(
      'level-5',
      stamped(parsePoints(TUFTS).map(({ x, y }): ['grass3', number, number] => ['grass3', x, y])),
    ),
    grassClumps: [],
    grassStrokes: drawGrass('level-5', GRASS),
    lanterns: placeLanterns('level-5', stamped([[1043, 1382, 2]])),
    roadCells,
    boundaryStrokes: drawnFrame('level-5', 2500),
    worldWidth: 2500,
    worldHeight: 2500,
    goal: [
      { cropType: 'Carrot', count: 3 },
      { cropType: 'Tree', count: 3 },
    ],
  };
}

/**
 * The origin is negative because this field reaches further out than the smaller ones. The eighth
 * character of the ninth line is column -2 + 7 = 5 and row -1 + 8 = 7, the middle of the field, as
 * in level 2. It is the centre of a paved block of three by three cells around the gate. Keep all
 * 17 lines at 16 characters, and move the origin along with any line or column added at the top or
 * left, or the block drifts away from the gate.
 */
const TERRAIN = `
  .......==.......
  .......==.......
  .......=........
  .......=........
  ......==.==.....
  ..........==....
  =......=......=.
  =..=..===.....=.
  ====.=====.=====
  =..=..===..=..=.
  .......=..==....
  ................
  ...==.....=.....
  ....===.====....
  ....=.....=.....
  .==.=.......==..
  .==.........==..
`;

/** Ways to creep along: they bend from the middle to the Carrots, past the places where enemies wake. */
const GRASS: readonly GrassPatch[] = [
  {
    count: 219,
    ground: [
      '482,400 640,329',
      '482,560 650,540',
      '560,700 690,620',
      '690,760 770,660',
      '800,790 900,720',
      '912,900 958,860',
      '918,1047 958,1040',
    ],
  },
  { count: 21, ground: ['150,372 203,372', '140,480 200,480', '121,613 160,613'] },
  {
    count: 149,
    ground: [
      '1428,520 1440,640',
      '1560,440 1580,560',
      '1740,405 1750,530',
      '1920,440 1890,560',
      '2060,540 1980,640',
      '2140,680 2040,758',
    ],
  },
  { count: 78, ground: ['2103,58 2110,130', '2260,70 2240,160', '2360,130 2290,220', '2391,368 2310,350'] },
  { count: 40, ground: ['1786,1050 1800,1156', '1900,1010 1920,1110', '2050,972 2050,1060'] },
  { count: 42, ground: ['1215,860 1230,925', '1340,854 1325,925', '1469,940 1380,1009'] },
  {
    count: 153,
    ground: [
      '333,1500 420,1500',
      '410,1620 520,1560',
      '520,1740 650,1690',
      '540,1860 675,1850',
      '520,1960 650,1990',
      '440,2010 540,2050',
    ],
  },
  {
    count: 90,
    ground: ['918,994 988,994', '850,1180 925,1180', '839,1320 925,1320', '850,1480 950,1450', '900,1608 988,1590'],
  },
  { count: 18, ground: { x: [1889, 2007], y: [1378, 1478] } },
  {
    count: 279,
    ground: [
      '1850,1590 1930,1530',
      '1960,1690 2070,1620',
      '2060,1800 2200,1760',
      '2080,1910 2212,1950',
      '1980,1960 2040,2075',
      '1820,1970 1820,2080',
      '1690,2100 1800,2170',
      '1600,2190 1720,2270',
      '1501,2260 1560,2328',
    ],
  },
  {
    count: 141,
    ground: [
      '973,2110 1080,2099',
      '980,2260 1090,2230',
      '1060,2390 1130,2310',
      '1180,2423 1180,2330',
      '1300,2390 1230,2310',
      '1375,2260 1270,2230',
      '1382,2110 1280,2099',
    ],
  },
  { count: 19, ground: { x: [2337, 2412], y: [2135, 2264] } },
  {
    count: 114,
    ground: ['60,2037 150,2050', '60,2200 170,2190', '70,2370 190,2290', '200,2450 250,2350', '396,2463 396,2370'],
  },
  { count: 5, ground: '601,187 645,170 688,184' },
  { count: 6, ground: '1447,70 1510,88 1572,66' },
  { count: 62, ground: ['1440,1485 1515,1500', '1350,1620 1470,1640', '1250,1700 1400,1776'] },
  { count: 29, ground: { x: [436, 503], y: [917, 1124] } },
];

/** In pairs: one at each group of trees, one at the north road, one in the horseshoe of grass. */
const TUFTS =
  '194,1092 232,1110 2214,1216 2251,1198 388,408 424,426 2010,108 2048,126 700,2330 738,2348 2100,2365 2138,2350 1484,236 1522,252 1160,2206 1198,2222';
