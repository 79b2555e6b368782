/*
 * Builds level 13 from a letter grid, then reorders part of its crops and adds two trees by hand.
 * The added trees fill the cells marked * in FIRST_ROWS, so the marks and the treeAt calls belong
 * together.
 */
import type { CropPlacement, LevelDefinition } from '../../../src/game/levels/LevelDefinition.ts';
import { closedFrame } from '../Frames.ts';
import { gridLevel } from '../GridLevel.ts';
import { placeEnemies } from '../PlacedThings.ts';
import { readTerrain } from '../TerrainMap.ts';

/** A star behind a closed hedge: somewhere a tree must fall. */
export function level13(): LevelDefinition {
  // Kept in a variable because its crops are read again below. toSorted returns a new array, so
  // the garden's own list stays as it was.
  const garden = gridLevel({ number: 13, picture: PICTURE, firstRows: FIRST_ROWS });
  return {
    ...garden,
    cropPlacements: [
      ...garden.cropPlacements.toSorted(treesFirstInRow4),
      treeAt('mqoz71mw-1', 858, 666),
      treeAt('mqoz7n5r-2', 130, 385),
    ],
    enemies: placeEnemies('level-13', [
      ['mqozrbkj-1', 'furrball', 50, 357, 979],
      ['mqozrccb-2', 'furrball', 50, 799, 975],
      ['mqozrl8p-3', 'chomp', 50, 548, 572],
    ]),
    boundaryStrokes: closedFrame('level-13', 1100, 1100),
    goal: [
      { cropType: 'Carrot', count: 14 },
      { cropType: 'Corn', count: 8 },
      { cropType: 'Potato', count: 2 },
    ],
    pickupPlacements: [],
    grassStrokes: [],
    lanterns: [],
    ...readTerrain(TERRAIN, { column: 2, row: 4 }),
  };
}

/**
 * Moves the trees of row 4, the crops at y 272, ahead of that row's other crops. The row's crops
 * must lie next to each other in the list, since pairs with another row compare as equal.
 */
function treesFirstInRow4(a: CropPlacement, b: CropPlacement): number {
  // With a Tree as a and a Carrot as b this gives 0 - 1 = -1, so the Tree goes first. Two trees
  // give 0, and the stable sort keeps their order.
  return a.y === 272 && b.y === 272 ? Number(b.cropType === 'Tree') - Number(a.cropType === 'Tree') : 0;
}

/** Two trees that close gaps in the hedge. */
function treeAt(made: string, x: number, y: number): CropPlacement {
  // Grid cells are 56 apart, so the trees at x 130 and x 858 stand 13 columns from each other, at
  // the * of row 6 and the * of row 11.
  return {
    id: `level-13-crop-${made}`,
    cropType: 'Tree',
    x,
    y,
    awakeningTier: 0,
    gardenBedStyle: true,
    blocksMovementUntilCut: true,
  };
}

/**
 * The goal is counted from this picture: 14 r for the Carrots, 8 c for the Corn and 2 p for the
 * Potatoes.
 */
const PICTURE = `
  ......TTTT......
  .....TTttTT.....
  ...TTTtmmtTTT...
  ..TTtTtmmtTtTT..
  .TTtmttmmttmtTT.
  TTttmmmrrmmmttTT
  TtpmmrrrrrrmmptT
  TttmmmrrrrmmmttT
  TTTtmmmrrmmmtTTT
  ..TTtmmccmmtTT..
  ..TttmmccmmttT..
  ..TtmmmccmmmtT..
  ..TtmttccttmtT..
  ..TttTTttTTttT..
  ..TTTTTTTTTTTT..
  ................
`;

const FIRST_ROWS = {
  2: '.....TTccTT.....',
  3: '...TTTcmmcTTT...',
  4: '..TTcTcttpTpTT..',
  5: '.TTpmprmmrpmpTT.',
  6: '*TpttmmmmmmttpTT',
  7: 'TcmtrmmmmmmrtmcT',
  8: 'TcpcrmmmmmmrcpcT',
  9: 'TTTcmmmttmmmcTTT',
  10: '..TTrmtmmmmrTT..',
  11: '..Tcrmmttmmrc*..',
  12: '..TptrmmmmrtpT..',
  13: '..TrtpcrrcptrT..',
  14: '..TcpTTppTTpcT..',
};

const TERRAIN = `
  ==...==
  =.....=
  .......
  .......
  =.....=
  =.....=
  =======
`;
