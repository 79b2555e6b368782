/*
 * Builds level 4 with crops given as groups: one set of properties and a string of points for all
 * of its members. Decor and lantern rows carry no made value, so they pass through stamped before
 * they are placed. The terrain is spread last and brings its cells under their own keys.
 */
import type { GroundDecorKind, LevelDefinition } from '../../../src/game/levels/LevelDefinition.ts';
import { drawnFrame } from '../Frames.ts';
import type { GrassPatch } from '../Grass.ts';
import { drawGrass } from '../Grass.ts';
import { levelHead } from '../LevelHead.ts';
import { placeDecor, placeLanterns, plantCrops, stamped } from '../PlacedThings.ts';
import { readTerrain } from '../TerrainMap.ts';

/** A ring of trees hides nine Mushrooms; the road leads round the field to its one opening. */
export function level4(): LevelDefinition {
  // The 17 ring trees stand 46 to 58 pixels apart. The first, at 515,508, and the last, at
  // 696,479, are about 183 apart, and that is the opening. A tree added at either end of the
  // string narrows it. Nine Mushrooms inside and four outside make the 13 of the goal, so none can
  // be spared. The 1200 given to drawnFrame equals worldWidth, and the two should change together.
  return {
    ...levelHead(4, 100),
    groundColor: 0x94aa62,
    worldWidth: 1200,
    worldHeight: 1800,
    gate: { x: 538.329141624776, y: 1589.597598105548, width: 132, height: 54 },
    obstacles: [],
    cropPlacements: plantCrops('level-4', [
      // The ring, from the opening's west post round to its east post.
      {
        cropType: 'Tree',
        blocksMovementUntilCut: true,
        at: '515,508 464,481 436,444 422,397 420,350 431,301 459,255 504,231 555,222 612,218 666,228 714,260 746,306 754,360 755,411 742,457 696,479',
      },
      {
        cropType: 'Mushroom',
        gardenBedStyle: true,
        at: '587,425 539,412 521,374 640,411 523,335 559,293 614,293 659,325 660,373',
      },
      { cropType: 'Mushroom', at: '1074,963 1037,566 432,916 826,1389' },
      {
        cropType: 'Tree',
        blocksMovementUntilCut: true,
        at: '882,1445 208,1219 387,953 108,746 170,689 420,580 1125,899 1102,535 189,139 1100,134',
      },
    ]),
    enemies: [],
    groundRegions: [],
    groundDecor: placeDecor('level-4', stamped(DECOR)),
    grassClumps: [],
    boundaryStrokes: drawnFrame('level-4', 1200),
    goal: [{ cropType: 'Mushroom', count: 13 }],
    grassStrokes: drawGrass('level-4', GRASS),
    lanterns: placeLanterns(
      'level-4',
      stamped([
        [533, 1075, 0.7],
        [904, 727, 3.39],
      ]),
    ),
    ...readTerrain(TERRAIN, { column: 2, row: 4 }),
  };
}

/**
 * From the opening at the top the road turns right, goes down the east side, comes back to the
 * middle and ends in a paved block of three by two cells at the gate. The two = at the left edge
 * belong to a side road.
 */
const TERRAIN = `
  ...=...
  ...====
  ......=
  =.....=
  =..====
  .===...
  ...=...
  ...=...
  ..===..
  ..===..
`;

/**
 * These patches have neither made nor length, so both are optional in GrassPatch. In the range
 * form, x and y each give the lower bound first.
 */
const GRASS: readonly GrassPatch[] = [
  { count: 60, ground: { x: [960, 1102], y: [1538, 1705] } },
  // Behind the gate's paving, between it and the trees.
  {
    count: 69,
    ground: [
      '278,1697 278,1755',
      '400,1699 400,1755',
      '416,1740 416,1755',
      '784,1740 784,1755',
      '800,1699 800,1755',
      '871,1697 871,1755',
    ],
  },
  { count: 20, ground: { x: [827, 920], y: [1448, 1534] } },
  { count: 76, ground: { x: [900, 1078], y: [1241, 1432] } },
  { count: 43, ground: { x: [262, 367], y: [1610, 1713] } },
  { count: 107, ground: { x: [123, 347], y: [1319, 1568] } },
  { count: 158, ground: { x: [51, 299], y: [283, 730] } },
  { count: 133, ground: { x: [860, 1057], y: [121, 514] } },
  { count: 46, ground: { x: [1066, 1136], y: [622, 751] } },
  { count: 56, ground: { x: [820, 1066], y: [1139, 1302] } },
  { count: 106, ground: { x: [626, 842], y: [722, 951] } },
  { count: 38, ground: { x: [351, 443], y: [696, 854] } },
  { count: 27, ground: { x: [134, 254], y: [1116, 1215] } },
];

/** Five groups of three: at the ring, on the way to it, at the side road, in the east, and by the gate. */
const DECOR: readonly (readonly [GroundDecorKind, x: number, y: number])[] = [
  ['grass1', 322, 294],
  ['grass1', 110, 988],
  ['grass1', 1060, 1474],
  ['grass2', 132, 1030],
  ['grass2', 1016, 1490],
  ['grass2', 832, 1640],
  ['grass3', 362, 318],
  ['grass3', 470, 632],
  ['grass3', 872, 1656],
  ['flower1', 120, 1060],
  ['flower1', 500, 660],
  ['flower1', 846, 1682],
  ['flower2', 334, 346],
  ['flower2', 1044, 1508],
  ['flower2', 456, 668],
];
