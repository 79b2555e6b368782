/*
 * Builds level 11 as one plain object. The tables below the function supply trees, bed crops, bed
 * strips and grass, while the shorter lists stand in the function itself. The terrain picture is
 * read first, because its road and water cells go into two separate fields of the result. Crops
 * take three routes: the dark trees are written out in full, the bed crops go through cropAt and
 * gain the garden bed style, and the Diamond and one loose Potato go through cropAt alone. Bed
 * strips and bed crops are linked by position only, so moving one means moving the other.
 */
import type { CropType } from '../../../src/game/levels/CropCatalog.ts';
import type { CropPlacement, GroundRegion, LevelDefinition } from '../../../src/game/levels/LevelDefinition.ts';
import { drawnFrame } from '../Frames.ts';
import type { GrassPatch } from '../Grass.ts';
import { drawGrass } from '../Grass.ts';
import { levelHead } from '../LevelHead.ts';
import { placeDecor, placeEnemies, placeLanterns } from '../PlacedThings.ts';
import { readTerrain } from '../TerrainMap.ts';

/** A band of dark trees parts the field. Round its open east end, or through it, lie five beds and a Diamond. */
export function level11(): LevelDefinition {
  // TERRAIN and the other tables are constants declared after this function, which works because
  // they are read when level11() runs and not when it is defined. A call made while the module is
  // still loading would throw a ReferenceError.
  const { roadCells, waterCells } = readTerrain(TERRAIN, { column: -1, row: 0 });
  return {
    ...levelHead(11, 105),
    groundColor: 0x94a862,
    gate: { x: 609.348396054472, y: 1636.1876762927477, width: 132, height: 54 },
    obstacles: [],
    cropPlacements: [
      ...DARK_TREES.map(
        ([made, x, y, skin]): CropPlacement => ({
          id: `level-11-crop-${made}`,
          cropType: 'Tree',
          x,
          y,
          awakeningTier: 0,
          // One tree gives way twice as fast, at the band's east end.
          ...(made === 'mqazap0o-47' && { gardenBedStyle: true }),
          blocksMovementUntilCut: true,
          treeSkin: `dark-tree-${skin}`,
        }),
      ),
      ...BED_CROPS.map((row): CropPlacement => ({ ...cropAt(row), gardenBedStyle: true })),
      cropAt(['mqazjmua-43', 'Diamond', 754.961343730694, 410.22967836649326]),
      cropAt(['mqevwrfz-1', 'Potato', 1199.2605796952223, 1618.4555156325412]),
    ],
    enemies: placeEnemies('level-11', [
      ['mqevxzcx-2', 'chomp', 50, 1332, 1048],
      ['mqevy3y6-3', 'furrball', 75, 91, 1068],
      ['mqevy7ym-4', 'chomp', 75, 99, 940],
      ['mqevyf7q-5', 'chomp', 100, 1036, 1172],
    ]),
    groundRegions: BEDS.map(
      ([made, x, y, width, height, color]): GroundRegion => ({
        id: `level-11-region-${made}`,
        x,
        y,
        width,
        height,
        cornerRadius: 16,
        color,
      }),
    ),
    groundDecor: placeDecor('level-11', [
      ['mqew1pqd-18', 'flower2', 1224, 1348],
      ['mqew1s4d-19', 'flower2', 341, 1404],
      ['mqew1w9g-21', 'flower1', 225, 1199],
      ['mqew1xfl-22', 'flower1', 415, 1439],
      ['mqew1zdh-23', 'flower1', 931, 1170],
      ['mqew21en-24', 'grass3', 890, 1157],
      ['mqew21rl-25', 'grass3', 813, 1135],
      ['mqew2243-26', 'grass3', 706, 1142],
      ['mqew22o0-27', 'grass3', 402, 1182],
      ['mqew236z-28', 'grass3', 492, 1179],
      ['mqew23n6-29', 'grass3', 153, 1174],
      ['mqew29y0-30', 'grass3', 354, 853],
      ['mqew2aa2-31', 'grass3', 458, 813],
      ['mqew2dbr-32', 'grass2', 420, 877],
      ['mqew2dtd-33', 'grass2', 1020, 788],
      ['mqew2fvg-34', 'grass1', 947, 854],
      ['mqew2grd-35', 'grass1', 1108, 896],
      ['mqj6ofz1-1', 'flower1', 223, 916],
    ]),
    grassClumps: [],
    grassStrokes: drawGrass('level-11', GRASS),
    lanterns: placeLanterns('level-11', [
      ['mqazicfi-38', 916, 428, 1.15],
      ['mqazif3t-39', 658, 1268, 4.71],
      ['mqazigfg-40', 970, 1517, 1.18],
    ]),
    roadCells,
    boundaryStrokes: drawnFrame('level-11', 1500),
    worldWidth: 1500,
    worldHeight: 1800,
    goal: [
      { cropType: 'Diamond', count: 1 },
      { cropType: 'Tomato', count: 12 },
    ],
    waterCells,
  };
}

/**
 * A = is road, a ~ is water and a dot is neither. The dots still count, as they hold the other
 * marks in place, so keep all 15 lines at 13 characters. Counted from the origin at column -1, row
 * 0, the three = in the fourth line are columns 4 to 6 of row 3. A new first column would need an
 * origin of -2.
 */
const TERRAIN = `
  .............
  .............
  .............
  .....===.....
  ...=======...
  ......=......
  .............
  .....==......
  .....=.......
  .....=...~...
  .~~~.=~~~..~.
  .~~....~~~.~.
  ...~.=..===..
  ..~~.==..===.
  .............
`;

/**
 * The 43 trees span x 139 to 1191 and y 945 to 1118 in a field 1500 wide, which leaves the open
 * way at the east. The made value becomes the end of the crop id, and level11() also compares it
 * with 'mqazap0o-47' to pick out one tree. Because made is typed as a plain string, changing that
 * row's value still compiles, but the tree quietly loses its gardenBedStyle. The skin number
 * completes the name dark-tree-1, dark-tree-2 or dark-tree-3.
 */
const DARK_TREES: readonly (readonly [made: string, x: number, y: number, skin: 1 | 2 | 3])[] = [
  ['mqazab48-1', 169, 983, 1],
  ['mqazabh6-2', 211, 1033, 1],
  ['mqazabrc-3', 387, 1023, 1],
  ['mqazac4s-4', 328, 989, 2],
  ['mqazacdk-5', 325, 1100, 1],
  ['mqazacna-6', 484, 1100, 1],
  ['mqazacvm-7', 510, 1032, 2],
  ['mqazad5c-8', 420, 956, 2],
  ['mqazadp9-10', 415, 1051, 1],
  ['mqazadxl-11', 384, 1099, 2],
  ['mqazae8p-12', 330, 1039, 1],
  ['mqazaehy-13', 261, 1050, 1],
  ['mqazaeqr-14', 240, 1118, 1],
  ['mqazaezj-15', 139, 1101, 2],
  ['mqazaf9a-16', 139, 1020, 1],
  ['mqazafww-17', 558, 1003, 2],
  ['mqazag72-18', 516, 957, 1],
  ['mqazagex-19', 600, 1049, 1],
  ['mqazagnq-20', 546, 1080, 3],
  ['mqazah69-22', 698, 1088, 2],
  ['mqazahrk-24', 620, 1007, 2],
  ['mqazahyh-25', 815, 1074, 2],
  ['mqazai87-26', 760, 1067, 2],
  ['mqazaihh-27', 732, 1016, 1],
  ['mqazaipt-28', 690, 1007, 2],
  ['mqazaj8s-30', 879, 1046, 2],
  ['mqazajla-31', 951, 1089, 2],
  ['mqazak5o-32', 843, 1013, 2],
  ['mqazakeg-33', 792, 986, 1],
  ['mqazalkl-35', 944, 982, 2],
  ['mqazalte-36', 914, 949, 2],
  ['mqazam0s-37', 865, 969, 1],
  ['mqazam79-38', 964, 1012, 2],
  ['mqazanc0-41', 1103, 1051, 1],
  ['mqazankc-42', 1054, 983, 2],
  ['mqazanso-43', 1019, 970, 1],
  ['mqazao64-44', 1185, 1010, 2],
  ['mqazaoga-45', 1185, 1054, 3],
  ['mqazap0o-47', 1191, 945, 1],
  ['mqazap8z-48', 1107, 963, 2],
  ['mqazaye5-49', 633, 1100, 2],
  ['mqazb3l7-50', 451, 1006, 1],
  ['mqazbb1r-51', 1029, 1043, 2],
];

/**
 * The order of the slots carries the meaning. A misspelt crop type fails to compile, but x and y
 * are both numbers, so swapping them goes unnoticed.
 */
type CropRow = readonly [made: string, cropType: CropType, x: number, y: number];

/**
 * Turns one row into a placement with the fields that bed crops, the Diamond and the loose Potato
 * share. It leaves gardenBedStyle out, so a caller that wants it spreads the result and adds it,
 * as level11() does for BED_CROPS.
 */
function cropAt([made, cropType, x, y]: CropRow): CropPlacement {
  // The row with made 'mqazjmua-43' gets the id level-11-crop-mqazjmua-43. The number at the end
  // is not unique by itself: a dark tree, a bed Potato and the loose Potato all end in -1, so the
  // whole made value has to differ.
  return { id: `level-11-crop-${made}`, cropType, x, y, awakeningTier: 0 };
}

/**
 * Thirty crops, three to each of the ten strips in BEDS. The first Tomato strip covers x 310 to
 * 540 and y 300 to 350, and holds the Tomatoes at x 341, 430 and 510. There are 12 Tomato rows and
 * the goal asks for 12 Tomatoes, so change the two together. The 18 Potatoes are not part of the
 * goal.
 */
const BED_CROPS: readonly CropRow[] = [
  ['mqazc70n-52', 'Potato', 443, 595],
  ['mqazdzy5-1', 'Potato', 505, 595],
  ['mqaze2qm-2', 'Potato', 572, 595],
  ['mqaze6mf-3', 'Potato', 444, 658],
  ['mqaze9kw-4', 'Potato', 507, 657],
  ['mqazebrm-5', 'Potato', 573, 655],
  ['mqazefva-6', 'Potato', 925, 599],
  ['mqazeid4-7', 'Potato', 1000, 600],
  ['mqazekjt-8', 'Potato', 1069, 597],
  ['mqazemcm-9', 'Potato', 923, 658],
  ['mqazeowa-10', 'Potato', 1000, 660],
  ['mqazerfi-11', 'Potato', 1068, 662],
  ['mqazex52-12', 'Potato', 689, 251],
  ['mqazexeb-13', 'Potato', 755, 250],
  ['mqazexoi-14', 'Potato', 825, 249],
  ['mqazey0j-15', 'Potato', 688, 191],
  ['mqazey9s-16', 'Potato', 755, 189],
  ['mqazeylu-17', 'Potato', 823, 187],
  ['mqazf3kj-18', 'Tomato', 341, 324],
  ['mqazf75q-19', 'Tomato', 430, 322],
  ['mqazfavi-20', 'Tomato', 510, 322],
  ['mqazfcsh-21', 'Tomato', 339, 407],
  ['mqazfen5-22', 'Tomato', 426, 407],
  ['mqazfgfh-23', 'Tomato', 510, 408],
  ['mqazfjv3-24', 'Tomato', 993, 316],
  ['mqazflx6-25', 'Tomato', 1079, 320],
  ['mqazfnqx-26', 'Tomato', 1153, 317],
  ['mqazfpng-27', 'Tomato', 991, 409],
  ['mqazfsl1-28', 'Tomato', 1076, 407],
  ['mqazfu6f-29', 'Tomato', 1162, 412],
];

/**
 * Five numbers follow each other here, so the compiler cannot tell a width from a height or a y
 * from an x.
 */
type BedRow = readonly [made: string, x: number, y: number, width: number, height: number, color: number];

/**
 * Here x and y are the left and top edges, not the middle: a strip at 412 with width 190 ends at
 * 602 and so takes in the Potatoes at x 443 to 573. Two strips, one above the other, make up one
 * bed. The corner radius is the same for all strips and is added in level11().
 */
const BEDS: readonly BedRow[] = [
  ['mqayyn6r-1', 310, 385, 230, 50, 0xa97d51],
  ['mqayz19p-2', 310, 300, 230, 50, 0xa97d51],
  ['mqayzp5f-3', 960, 385, 230, 50, 0xa97d51],
  ['mqaz00e2-4', 960, 300, 230, 50, 0xa97d51],
  ['mqaz1bk7-6', 412, 590, 190, 39, 0xa97d51],
  ['mqaz1qd3-7', 412, 650, 190, 39, 0xa97d51],
  ['mqaz1se7-8', 900, 590, 190, 39, 0xa97d51],
  ['mqaz1sth-9', 900, 650, 190, 39, 0xa97d51],
  ['mqazg81h-31', 660, 190, 190, 39, 0xaa7d51],
  ['mqazghfw-32', 660, 250, 190, 39, 0xaa7d51],
];

/** Thick along the way round the band's east end and up both sides, thin along the north edge. */
const GRASS: readonly GrassPatch[] = [
  {
    made: 'mqevzdsl-7',
    count: 73,
    length: 1711,
    ground: '77,110 92,300 80,520 100,700 120,887 210,860 239,700 222,500 236,300 225,130',
  },
  {
    made: 'mqevzhhx-8',
    count: 252,
    length: 6336,
    ground: ['97,100 243,100', '97,892 243,892'],
  },
  { made: 'mqevzv0x-9', count: 186, length: 4120, ground: { x: [1159, 1412], y: [626, 889] } },
  // Round the Tomato bed in the corner, not over it.
  {
    made: 'mqew05ip-10',
    count: 209,
    length: 4665,
    ground: ['948,101 948,240', '1240,101 1220,240', '1405,110 1240,262', '1405,424 1250,424'],
  },
  {
    made: 'mqew0hza-11',
    count: 105,
    length: 2286,
    ground: [
      '175,150 175,230',
      '400,130 400,200',
      '640,40 650,110',
      '760,29 760,100',
      '880,40 870,110',
      '1088,90 1060,170',
    ],
  },
  {
    made: 'mqew0o2a-12',
    count: 50,
    length: 1087,
    ground: ['1004,130 1004,173', '860,50 860,90', '640,50 640,90', '440,100 440,150', '266,20 266,60'],
  },
  { made: 'mqew0vyj-13', count: 7, length: 120, ground: '486,1571 452,1620 482,1670' },
  { made: 'mqew0xfb-14', count: 34, length: 660, ground: { x: [452, 530], y: [1510, 1706] } },
  {
    made: 'mqew11oj-15',
    count: 73,
    length: 1529,
    ground: ['83,1505 267,1512', '84,1588 262,1584', '84,1616 162,1612', '92,1733 162,1728'],
  },
  {
    made: 'mqew180s-16',
    count: 122,
    length: 2781,
    ground: [
      '698,1476 920,1478',
      '730,1530 928,1530',
      '780,1590 928,1588',
      '826,1612 934,1610',
      '828,1636 1018,1626',
      '832,1687 1018,1680',
    ],
  },
  { made: 'mqew1k77-17', count: 13, length: 234, ground: '1127,1300 1215,1285 1222,1383 1281,1360' },
];
