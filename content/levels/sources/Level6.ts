import type { LevelDefinition } from '../../../src/game/levels/LevelDefinition.ts';
import { drawnFrame } from '../Frames.ts';
import { drawnLine } from '../FreehandLines.ts';
import type { GrassPatch } from '../Grass.ts';
import { drawGrass } from '../Grass.ts';
import { levelHead } from '../LevelHead.ts';
import { placeEnemies, placeLanterns, plantCrops, stamp, stamped } from '../PlacedThings.ts';
import { readTerrain } from '../TerrainMap.ts';

/** A forest with walls. The gate's strip is shut off until a tree of its west or east line is cut. */
export function level6(): LevelDefinition {
  const { roadCells } = readTerrain(TERRAIN, { column: 0, row: 3 });
  const tree = { cropType: 'Tree', blocksMovementUntilCut: true } as const;
  return {
    ...levelHead(6, 110),
    groundColor: 0x94a862,
    gate: { x: 304.84727656507414, y: 1498.3617203839758, width: 132, height: 54 },
    obstacles: [],
    cropPlacements: plantCrops('level-6', [
      // The garden: three beds, fenced by trees on all sides but the north.
      { cropType: 'Carrot', gardenBedStyle: true, at: '626,578 624,649 628,714 621,771' },
      { cropType: 'Carrot', gardenBedStyle: true, at: '699,576 701,648 699,711 699,763' },
      { cropType: 'Carrot', gardenBedStyle: true, at: '775,578 773,645 775,709 773,764' },
      { ...tree, treeSkin: 'dark-tree-1', at: '492,488' },
      { ...tree, at: '478,541 481,614 485,687 484,813 491,876' },
      { ...tree, at: '559,919 634,935 708,938 767,939 855,930 868,881 877,807 868,748' },
      { ...tree, at: '891,488 954,502 1026,502 1102,543' },
      // The west line, from the frame to the long wall, with two trees behind it.
      { ...tree, at: '75,1097 122,1118 155,1138 253,1163 285,1172 140,1193 103,1249' },
      { ...tree, treeSkin: 'dark-tree-2', at: '208,1150' },
      // The east line, from the standing wall's foot to the frame.
      { ...tree, at: '1088,1269 1090,1228 1156,1240 1196,1244 1255,1194 1315,1243 1352,1291 1418,1241' },
      // Along the edges.
      { ...tree, at: '210,1682 291,1741 786,1743 878,1743 947,1677 1235,1745 1277,1655 1381,1574' },
      { ...tree, treeSkin: 'dark-tree-3', at: '125,1454 1202,106' },
      { ...tree, treeSkin: 'dark-tree-1', at: '1394,158' },
      { ...tree, at: '1433,883 1317,118 71,266 152,334 176,709 133,772' },
      { cropType: 'Potato', at: '503,1150 1076,226' },
      { cropType: 'Potato', gardenBedStyle: true, at: '129,851' },
      { cropType: 'Tomato', gardenBedStyle: true, at: '105,575' },
      { cropType: 'Mushroom', at: '619,1308 1346,973 1358,620' },
    ]),
    enemies: placeEnemies(
      'level-6',
      stamped([
        ['chomp', 50, 1064, 1079],
        ['furrball', 50, 935, 1101],
        ['furrball', 50, 1402, 1137],
        ['chomp', 50, 1358, 1190],
        ['cactus', 0, 1144, 564],
        ['spiderling', 50, 99, 97],
        ['spiderling', 50, 1408, 97],
      ]),
    ),
    groundRegions: [749.6911037891268, 675, 600].map((x, index) => ({
      id: `level-6-region-${stamp(index + 1)}`,
      x,
      y: 529,
      width: 50,
      height: 265,
      cornerRadius: 16,
      color: 0xa97d51,
    })),
    groundDecor: [],
    grassClumps: [],
    grassStrokes: drawGrass('level-6', GRASS),
    lanterns: placeLanterns(
      'level-6',
      stamped([
        [435, 951, 0.66],
        [857, 1100, 5.56],
        [1187, 717, 2.93],
        [861, 315, 2.19],
        [1247, 312, 2.62],
        [345, 317, 3],
        [301, 717, 2.52],
        [1152, 1331, 3.55],
        [618, 1485, 5.69],
      ]),
    ),
    roadCells,
    boundaryStrokes: [
      ...drawnFrame('level-6', 1500),
      ...WALLS.map(([made, density, count, course]) =>
        drawnLine({ id: `level-6-boundary-${made}`, density, count, course }),
      ),
    ],
    worldWidth: 1500,
    worldHeight: 1800,
    goal: [
      { cropType: 'Carrot', count: 10 },
      { cropType: 'Mushroom', count: 3 },
      { cropType: 'Tree', count: 3 },
    ],
  };
}

/** The long wall, the standing wall, the east pocket, and the piece that closes the long wall's west end. */
const WALLS: readonly (readonly [made: string, density: number, count: number, course: string])[] = [
  ['mqaroive-2', 4, 40, '343,1179 520,1182 730,1184 940,1180 1117,1166'],
  ['mqaromdc-3', 4, 24, '1123,618 1129,800 1125,980 1131,1146'],
  ['mqaroths-4', 4, 5, '1354,1044 1450,1044'],
  ['mqas6ovb-9', 5, 6, '317,1146 285,1050'],
];

const TERRAIN = `
  ..========
  =.=......=
  =.=...==.=
  ..=....=.=
  ..=....=.=
  ..======.=
  .........=
  ....=....=
  ..========
  ..=.......
`;

/** Along the edges, where one can creep past the enemies, and at the foot of the long wall. */
const GRASS: readonly GrassPatch[] = [
  {
    count: 312,
    ground: [
      '34,1600 34,1760',
      '190,1640 200,1791',
      '400,1650 400,1780',
      '700,1640 700,1780',
      '900,1600 920,1760',
      '1100,1640 1100,1780',
      '1260,1590 1290,1740',
      '1390,1543 1400,1700',
      '1486,1580 1486,1740',
    ],
  },
  {
    count: 227,
    ground: [
      '15,30 15,130',
      '200,50 200,170',
      '420,110 400,229',
      '640,90 660,200',
      '860,40 880,150',
      '1060,19 1070,130',
      '1240,50 1240,160',
      '1341,60 1341,190',
    ],
  },
  { count: 70, ground: ['1420,428 1490,428', '1412,640 1480,640', '1430,860 1497,860', '1420,1073 1490,1073'] },
  {
    count: 187,
    ground: [
      '60,272 190,272',
      '70,420 200,420',
      '178,500 262,500',
      '180,660 262,660',
      '178,740 262,740',
      '190,851 265,851',
      '180,930 260,930',
      '90,1000 200,990',
      '20,1080 120,1060',
      '6,1210 70,1200',
    ],
  },
  { count: 46, ground: ['150,1191 217,1200', '110,1300 190,1310', '95,1400 180,1410', '150,1525 217,1500'] },
  { count: 154, ground: ['285,1131 285,1212', '360,1176 360,1212', '1060,1176 1060,1212', '1137,1140 1137,1212'] },
];
