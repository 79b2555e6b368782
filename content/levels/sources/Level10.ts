/*
 * Builds one level by hand from two text maps: `PATCHES` gives crops and the beds under them,
 * `TERRAIN` gives road and water. The two use separate grids, pixel positions for the crops and
 * level cells for the terrain, so moving an island means changing both. Crop ids come from
 * counters that run while the cells are mapped.
 */
import type { LevelDefinition } from '../../../src/game/levels/LevelDefinition.ts';
import { PIXEL_GARDEN_BED_MODE } from '../../../src/game/levels/pixel/PixelPresets.ts';
import { bedsUnder, readPicture } from '../CropPicture.ts';
import { frame, parsePoints } from '../Frames.ts';
import { BED_COLOR } from '../GridLevel.ts';
import { levelHead } from '../LevelHead.ts';
import { placeEnemies } from '../PlacedThings.ts';
import { readTerrain } from '../TerrainMap.ts';

/** Nine islands between water channels. The far Potatoes are reached by one bridge and round the channels' heads. */
export function level10(): LevelDefinition {
  const cells = readPicture(PATCHES, { x: PATCH_COLUMNS, y: PATCH_ROWS });
  // Last number given out for each word, new with every call, so building the level again yields
  // the same ids.
  const planted = new Map<string, number>();
  return {
    ...levelHead(10, 120),
    groundColor: 0xaea053,
    worldWidth: 1800,
    worldHeight: 1800,
    gate: { x: 834, y: 920, width: 132, height: 54 },
    obstacles: [],
    cropPlacements: [
      ...cells.map(({ cropType, x, y }) => {
        // The Potato patches held Corn once: their ids count on with those of the Corn.
        const word = cropType === 'Tomato' ? 'tomato' : 'corn';
        const number = (planted.get(word) ?? 0) + 1;
        planted.set(word, number);
        // The order of the cells decides the numbers: 36 Tomatoes take `tomato-001` to
        // `tomato-036`, while 9 Corn and 18 Potatoes share `corn-001` to `corn-027`.
        return { id: `level-9-${word}-${threeDigits(number)}`, cropType, x, y, ...ON_BED };
      }),
      ...CROSSING_WHEAT.map(([x, y], index) => ({
        id: `level-10-bound-wheat-${index + 1}`,
        cropType: 'Wheat' as const,
        x,
        y,
        ...ON_BED,
      })),
    ],
    enemies: placeEnemies('level-10', [
      ['mqor49n5-1', 'furrball', 50, 870.7178530485734, 445.79076352326763],
      ['mqor4izw-2', 'chomp', 50, 1155.8500870414402, 1416.751297660496],
      ['mqor4k6x-3', 'chomp', 50, 533.9057922363281, 1556.3158781632133],
    ]),
    groundRegions: bedsUnder(cells, { width: 56, reach: 36 }).map((bed, index) => ({
      id: `level-10-bed-${threeDigits(index + 1)}`,
      ...bed,
      color: BED_COLOR,
      alpha: 0.86,
      cornerRadius: 18,
    })),
    groundDecor: [{ id: 'level-10-decor-grass-1', kind: 'grass1', x: 268, y: 272, scale: 1, rotation: 0 }],
    grassClumps: [],
    boundaryStrokes: frame('level-9', 5, {
      top: parsePoints('52,42 470,42 900,40 1328,42 1748,44'),
      right: parsePoints('1750,42 1754,470 1750,900 1754,1328 1750,1752'),
      bottom: parsePoints('1750,1752 1328,1756 900,1758 470,1756 52,1752'),
      left: parsePoints('50,1752 46,1328 50,900 46,470 50,42'),
    }),
    gardenBedMode: { ...PIXEL_GARDEN_BED_MODE },
    goal: [{ cropType: 'Potato', count: 18 }],
    pickupPlacements: [],
    grassStrokes: [],
    lanterns: [],
    ...readTerrain(TERRAIN, { column: -2, row: 0 }),
  };
}

/**
 * `as const` keeps the tier as the literal 0 instead of widening it to any number.
 */
const ON_BED = { awakeningTier: 0, gardenBedStyle: true } as const;

function threeDigits(number: number): string {
  return String(number).padStart(3, '0');
}

/** One patch of three by three an island, and a channel between them. */
const PATCHES = `
  ttt.....ppp
  ttt.....ppp
  ttt.....ppp
  ...........
  ttt.....ccc
  ttt.....ccc
  ttt.....ccc
  ...........
  ppp.ttt.ttt
  ppp.ttt.ttt
  ppp.ttt.ttt
`;
/**
 * One x for each character of a `PATCHES` line. The patches centre on 388, 900 and 1412; 644 and
 * 1156 belong to the dotted columns between them and hold no crop, but must stay so that later
 * characters keep their places.
 */
const PATCH_COLUMNS = [312, 388, 464, 644, 824, 900, 976, 1156, 1336, 1412, 1488];
const PATCH_ROWS = [316, 388, 460, 644, 828, 900, 972, 1156, 1340, 1412, 1484];

/** In the dry cells at the heads of the channels, where the way to the top islands leads. */
const CROSSING_WHEAT: readonly (readonly [x: number, y: number])[] = [
  [513.6633831521739, 189.7909214185632],
  [773.0681046195652, 190],
  [1033.198879076087, 190.34143199091372],
  [1290.145210597826, 190],
  [1160.4918106742525, 117],
  [645.2573029891303, 117.2807783043903],
];

/**
 * Read from column -2, so a character's place in its line, counted from 0, less 2 is its column.
 * The one bridge to the top islands, the fourth character of the sixth line, is column 1, row 5.
 * Outer dots make no cells but hold the count: without the first line everything would move up a
 * row.
 */
const TERRAIN = `
  ...............
  .~~~...~...~~~.
  .~...~...~...~.
  .~...~...~...~.
  .~...~...~...~.
  .~~=~~~~~~~~~~.
  .~===~===~===~.
  .~===========~.
  .~===~===~===~.
  .~~=~~~=~~~=~~.
  .~===~===~===~.
  .~===========~.
  .~===~===~===~.
  .~~~~~~~~~~~~~.
  ...............
`;
