/*
 * Builds level 12 from a 16 by 16 letter grid and then replaces parts of what gridLevel returns.
 * The order of the spreads matters, since a later key wins: the grid comes first, the level's own
 * time, gate, enemies, decor and goal follow, and the terrain comes last.
 */
import type { LevelDefinition } from '../../../src/game/levels/LevelDefinition.ts';
import type { GrassPatch } from '../Grass.ts';
import { drawGrass } from '../Grass.ts';
import { gridLevel } from '../GridLevel.ts';
import { placeDecor, placeEnemies, placeLanterns } from '../PlacedThings.ts';
import { gridDecor } from '../SharedDecor.ts';
import { readTerrain } from '../TerrainMap.ts';

/** A lightning bolt of Mushrooms in a hedge, between a canal and a stepped pool. */
export function level12(): LevelDefinition {
  // Fields not named below stay as gridLevel made them. The empty pickupPlacements is deliberate
  // data: it leaves the level without pickups whatever the grid result holds.
  return {
    ...gridLevel({ number: 12, picture: PICTURE, firstRows: FIRST_ROWS }),
    durationSeconds: 115,
    gate: { x: 447, y: 942, width: 132, height: 54 },
    enemies: placeEnemies('level-12', [
      ['mqovfz2p-1', 'chomp', 75, 443, 474],
      ['mqovg0u0-2', 'chomp', 75, 880, 197],
      ['mqovgcbh-3', 'furrball', 75, 275, 130],
    ]),
    groundDecor: [
      ...gridDecor('level-12', [7, 10, 13, 14]),
      ...placeDecor('level-12', [
        ['mqovpg8f-3', 'rock1', 134, 968],
        ['mqovpgjm-4', 'flower2', 134, 729],
        ['mqovplnc-5', 'flower2', 672, 771],
        ['mqovpmbd-6', 'flower1', 817, 658],
      ]),
    ],
    goal: [{ cropType: 'Mushroom', count: 28 }],
    pickupPlacements: [],
    grassStrokes: drawGrass('level-12', GRASS),
    lanterns: placeLanterns('level-12', [['mqovoz2g-1', 299, 661, 2.43]]),
    ...readTerrain(TERRAIN, { column: 2, row: 4 }),
  };
}

/**
 * The goal follows this picture, not FIRST_ROWS. The m cells here number 5, 4, 3, 3, 4, 6, 2 and 1
 * from the third line down, which makes the 28 Mushrooms asked for, while FIRST_ROWS has 37 m.
 */
const PICTURE = `
  ......BBBBBBBBBB
  .....BBccccccccB
  .....BcmmmmmcBBB
  .....BcmmmmcBB..
  ....BBcmmmcBB...
  ....BcmmmcBBBB..
  ...BBcmmmmcccB..
  ...BcmmmmmmcBB..
  ...BcccmmccBB...
  ...BBBcmcBBB....
  ....BBccBB......
  ..BBBccBB.......
  ..BBcccB........
  ..BccBBB........
  ..BcBB..........
  ..BBB...........
`;

/**
 * Keys are line numbers of PICTURE, counted from 1. All 16 lines appear because each has B cells
 * in the picture that stand as T here. Both grids must keep the same outline, column for column.
 */
const FIRST_ROWS = {
  1: '......TTTTTTTTTT',
  2: '.....TTcmmmmmtpT',
  3: '.....TpmmmmmcTTT',
  4: '.....TpmmmmtTT..',
  5: '....TTtmmmcTT...',
  6: '....TpmmmcTTTT..',
  7: '...TTcmmmmmmpT..',
  8: '...TcmmmmmmtTT..',
  9: '...TrrpmmcrTT...',
  10: '...TTTcmcTTT....',
  11: '....TTmcTT......',
  12: '..TTTctTT.......',
  13: '..TTpmcT........',
  14: '..TccTTT........',
  15: '..TpTT..........',
  16: '..TTT...........',
};

/**
 * The left column is the canal, four cells long. The pool at the lower right widens by one cell a
 * line: 1, 2, 3.
 */
const TERRAIN = `
  ~......
  ~......
  ~......
  ~......
  ......~
  .....~~
  ....~~~
`;

/**
 * A patch's ground comes in three forms, all used here: x and y ranges, one string of points, or a
 * list of strings.
 */
const GRASS: readonly GrassPatch[] = [
  { made: 'mqovq0nm-9', count: 146, length: 3756, ground: { x: [73, 202], y: [656, 1020] } },
  { made: 'mqovq90i-10', count: 26, length: 542, ground: '191,1012 385,1016 191,1022 350,1028' },
  { made: 'mqovqc89-11', count: 89, length: 2174, ground: { x: [904, 1027], y: [261, 520] } },
  {
    made: 'mqovqiv5-12',
    count: 42,
    length: 908,
    ground: ['700,648 837,650', '676,692 837,696', '640,712 800,734', '632,752 730,750', '640,791 730,791'],
  },
];
