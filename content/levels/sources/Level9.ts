import type { LevelDefinition } from '../../../src/game/levels/LevelDefinition.ts';
import { drawGrass } from '../Grass.ts';
import { gridLevel } from '../GridLevel.ts';
import { placeDecor, placeEnemies, placeLanterns } from '../PlacedThings.ts';
import { gridDecor } from '../SharedDecor.ts';
import { readTerrain } from '../TerrainMap.ts';

/** A mushroom of crops with a pond at its foot. Thick grass in the other corner hides the worker from eight enemies. */
export function level9(): LevelDefinition {
  const garden = gridLevel({ number: 9, picture: PICTURE, firstRows: FIRST_ROWS, idPrefix: 'level-10' });
  return {
    ...garden,
    durationSeconds: 85,
    gate: { x: 483.4090341294037, y: 961.0444686600187, width: 132, height: 54 },
    enemies: [
      ...placeEnemies('level-10', [['mqjipujr-3', 'cactus', 50, 206.6591817113024, 797.1453488661724]]),
      ...placeEnemies('level-9', [
        ['mqmax8iq-1', 'furrball', 50, 220.76439950980392, 193.96446078431373],
        ['mqmax9nf-2', 'furrball', 50, 893.3746936274509, 192.40196078431373],
        ['mqmaxap9-3', 'furrball', 50, 207.4984681372549, 986.1060049019608],
        ['mqmaxc02-4', 'spiderling', 50, 822.4724264705882, 795.2129289215686],
        ['mqmaxfrr-5', 'furrball', 50, 1017.1492034313725, 499.3566176470588],
        ['mqmszdk8-1', 'chomp', 50, 312.82169117647055, 739.3382352941176],
        ['mqmszfun-2', 'chomp', 50, 723.5830269607843, 832.4142156862745],
      ]),
    ],
    groundDecor: [
      ...gridDecor('level-10', [1, 2, 3, 4, 6, 7, 9, 10, 11]).map((item) => ({ ...item, ...MOVED_DECOR[item.id] })),
      ...placeDecor('level-10', [
        ['mqjinze4-4', 'grass4', 348.53576825563175, 998.6428030784214],
        ['mqjio2q1-5', 'flower2', 469.67076247300554, 995.4362491928141],
        ['mqjio3ek-6', 'flower2', 661.0943057672764, 986.4128298875761],
        ['mqjio9ik-7', 'grass4', 664.9848917312415, 634.4882872046494],
      ]),
    ],
    goal: [
      { cropType: 'Carrot', count: 4 },
      { cropType: 'Corn', count: 6 },
    ],
    pickupPlacements: [],
    grassStrokes: drawGrass('level-10', [
      {
        made: 'mqjine0o-1',
        density: 3,
        count: 117,
        ground: ['112,733 190,746', '80,790 262,786', '77,870 284,860', '80,950 262,946', '90,1023 262,1012'],
      },
    ]),
    lanterns: placeLanterns('level-10', [['mqjins5h-3', 760.5489673976329, 759.6506919964219, 3.51]]),
    ...readTerrain(TERRAIN, { column: 7, row: 9 }),
  };
}

const PICTURE = `
  WWWWWWWWWWWWWWWW
  WWWWWWWttWWWWWWW
  WWWWWttttttWWWWW
  WWWWtmmmmmmtWWWW
  WWWtmmmccmmmtWWW
  WWtmmmccccmmmtWW
  WWmmmmmrrmmmmmWW
  WtmmmmmmmmmmmmtW
  WttWttWttWttWttW
  WWWWWWWttWWWWWWW
  WWWWWWWttWWWWWWW
  WWWWWWWttWWWWWWW
  ...WWttttWW.....
  ...WWtrrtWW.....
  ...WWWttWWW.....
  ...WWWWWWWW.....
`;

const FIRST_ROWS = {
  4: 'WWWWtmmmmrmtWWWW',
  5: 'WWWrmmmmmmmmrWWW',
  6: 'WWtmmmmmmmmmmtWW',
  7: 'WWmmmmmmmmmmmmWW',
  8: 'WtrmmmmmmmmmmmtW',
  10: 'WWWWWWWtrWWWWWWW',
};

const TERRAIN = `
  .~
  ~~
`;

const MOVED_DECOR: Readonly<Record<string, { x: number; y: number }>> = {
  'level-10-decor-6': { x: 806, y: 790 },
  'level-10-decor-11': { x: 90.95833333333333, y: 617.703431372549 },
};
