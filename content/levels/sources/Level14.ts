/*
 * Builds level 14 from a letter grid and adjusts the result in two places: one Tomato is added by
 * hand, and the bed ids are numbered anew. Grass, decor, enemies and frame are the level's own,
 * and the terrain is spread last so that its cells win over earlier keys.
 */
import type { LevelDefinition } from '../../../src/game/levels/LevelDefinition.ts';
import { closedFrame } from '../Frames.ts';
import { drawGrass } from '../Grass.ts';
import { gridLevel } from '../GridLevel.ts';
import { placeEnemies } from '../PlacedThings.ts';
import { gridDecor, twoDigits } from '../SharedDecor.ts';
import { readTerrain } from '../TerrainMap.ts';

/** A Corn field and a Tomato patch with no hedge at all, pools in three corners and tall grass in the fourth. */
export function level14(): LevelDefinition {
  // Both the crops and the ground regions of this garden are rebuilt below. The bed ids depend on
  // the order of groundRegions: index 8 gets number 9 and index 9 gets number 11, so a bed
  // inserted early shifts the ids of those after it.
  const garden = gridLevel({ number: 14, picture: PICTURE, firstRows: FIRST_ROWS });
  return {
    ...garden,
    cropPlacements: [
      ...garden.cropPlacements,
      {
        id: 'level-14-crop-mqj772ny-1',
        cropType: 'Tomato',
        x: 634,
        y: 328,
        awakeningTier: 0,
        gardenBedStyle: true,
      },
    ],
    enemies: placeEnemies('level-14', [
      ['mqq9lx2l-1', 'chomp', 50, 661, 153],
      ['mqq9ly4i-2', 'furrball', 100, 582, 441],
    ]),
    // There is no bed number 10.
    groundRegions: garden.groundRegions.map((bed, index) => ({
      ...bed,
      id: `level-14-bed-${twoDigits(index < 9 ? index + 1 : index + 2)}`,
    })),
    groundDecor: gridDecor('level-14', [2, 3, 4, 10, 11, 13, 14]),
    boundaryStrokes: closedFrame('level-14', 1100, 1100),
    goal: [{ cropType: 'Tomato', count: 18 }],
    grassStrokes: drawGrass('level-14', [
      {
        made: 'mqq9o3pj-1',
        count: 164,
        length: 3460,
        ground: ['778,104 778,222', '900,96 884,222', '1000,140 890,256', '1011,262 908,296', '1004,383 908,383'],
      },
      {
        made: 'mqq9q8zx-1',
        density: 3,
        count: 156,
        length: 3323,
        ground: [
          '702,90 702,218',
          '860,82 850,218',
          '1000,110 888,248',
          '1025,262 910,300',
          '1020,400 910,400',
          '1000,463 866,463',
        ],
      },
    ]),
    lanterns: [],
    pickupPlacements: [],
    ...readTerrain(TERRAIN, { column: 2, row: 4 }),
  };
}

const PICTURE = `
  ................
  ......ccc.......
  .....cccc.......
  ...cccccc.ttt...
  ...ccccc.ttttt..
  ..cccccc.ttttt..
  ..cccccc..ttt...
  .ccccccc...tt...
  ..ccccccc.......
  ..cccccccccccc..
  ..cccccccccccc..
  ...ccccccccccc..
  ....ccccccccc...
  .....ccccccc....
  ......cccc......
  ................
`;

/**
 * The * in row 5 is the tenth cell, at x 130 + 9 * 56 = 634 and y 328, exactly where level14()
 * adds its Tomato. A crop letter in its place would put two crops on one spot.
 */
const FIRST_ROWS = {
  3: '.....ctpt.......',
  4: '...ctmmmr.ctc...',
  5: '...rmmmr.*pmpr..',
  6: '..cpmmpc.cpmmr..',
  7: '..rmpmpc..tpt...',
  8: '.ctmppmc...cc...',
  9: '..tmmmmtc.......',
  10: '..rmmpmmtcccrr..',
  11: '..cpmppmmmppmt..',
  12: '...rmpmmppmmpc..',
  13: '....tmmmmmmtc...',
  14: '.....ctppprc....',
};

/**
 * The upper right corner stays free of water, and both grass patches lie there.
 */
const TERRAIN = `
  ~~.....
  ~......
  .......
  .......
  .......
  ~.....~
  ~~...~~
`;
