import type { LevelDefinition } from '../../../src/game/levels/LevelDefinition.ts';
import { WHEAT_GARDEN_BED_MODE } from '../../../src/game/levels/pixel/PixelPresets.ts';
import { evenSteps } from '../CropPicture.ts';
import { closedFrame } from '../Frames.ts';
import type { GrassPatch } from '../Grass.ts';
import { drawGrass } from '../Grass.ts';
import { levelHead } from '../LevelHead.ts';
import { decorItem } from '../SharedDecor.ts';
import { readTerrain } from '../TerrainMap.ts';

/** Wheat from the paddock becomes flour at the windmill, and twelve sacks of it go home. */
export function level7(): LevelDefinition {
  const { roadCells } = readTerrain(TERRAIN, { column: 5, row: 4 });
  const { harvestSpeedMultiplier, progressColor } = WHEAT_GARDEN_BED_MODE;
  return {
    ...levelHead(7, 120),
    groundColor: 0x6f8d4c,
    worldWidth: 1040,
    worldHeight: 2100,
    gate: { x: 454.46949435393753, y: 1795.0056161032028, width: 132, height: 54 },
    obstacles: FENCES.map(([side, x, y, width, height]) => ({
      id: `level-7-fence-${side}`,
      kind: 'fence',
      x,
      y,
      width,
      height,
      awakeningTier: 0,
    })),
    cropPlacements: evenSteps(864, 72, 8).flatMap((y, row) =>
      evenSteps(226, 84, 8).map((x, column) => ({
        id: `level-7-fence-wheat-${row + 1}-${column + 1}`,
        cropType: 'Wheat',
        x,
        y,
        awakeningTier: 0,
        gardenBedStyle: true,
        cropStyle: { harvestSpeedMultiplier, progressColor },
      })),
    ),
    enemies: [],
    groundRegions: [
      {
        id: 'level-7-wheat-paddock',
        x: 184,
        y: 814,
        width: 672,
        height: 604,
        cornerRadius: 16,
        color: 0xc99662,
        alpha: 0.72,
      },
    ],
    groundDecor: DECOR.map(([place, ...look]) => decorItem(`level-7-ground-decor-${place}`, look)),
    grassClumps: GRASS.flatMap(([place, ...points]) =>
      points.map(([x, y], index) => ({ id: `level-7-grass-${place}-${index + 1}`, x, y })),
    ),
    boundaryStrokes: closedFrame('level-7', 1040, 2100),
    gardenBedMode: { ...WHEAT_GARDEN_BED_MODE },
    goal: [{ cropType: 'Flour', count: 12 }],
    pickupPlacements: [],
    grassStrokes: drawGrass('level-7', MEADOW),
    lanterns: [
      { id: 'level-7-lantern-windmill-left', x: 246, y: 502, scale: 0.52, phase: 0.5 },
      { id: 'level-7-lantern-windmill-right', x: 816, y: 672, scale: 0.5, phase: 2.2 },
      { id: 'level-7-lantern-fence-bottom-left', x: 270, y: 1546, scale: 0.52, phase: 4.1 },
      { id: 'level-7-lantern-fence-bottom-right', x: 760, y: 1564, scale: 0.52, phase: 5.4 },
    ],
    windmill: { id: 'level-7-farming-windmill', x: 518, y: 480 },
    roadCells,
    waterCells: [],
  };
}

const TERRAIN = `
  =
  =
  .
  .
  .
  .
  .
  =
  =
  =
`;

/** Two openings: one toward the windmill, one toward the gate and just as wide. */
const FENCES: readonly (readonly [side: string, x: number, y: number, width: number, height: number])[] = [
  ['top-left', 110, 760, 320, 24],
  ['top-right', 610, 760, 320, 24],
  ['right', 906, 724, 24, 764],
  ['bottom-left', 110, 1464, 344, 24],
  ['bottom-right', 586, 1464, 344, 24],
  ['left', 110, 728, 24, 760],
];

type DecorRow = readonly [place: string, ...Parameters<typeof decorItem>[1]];

const DECOR: readonly DecorRow[] = [
  ['top-left-grass', 'grass3', 364, 318, 1.16, -0.1],
  ['top-left-flower', 'flower1', 398, 346, 0.9],
  ['top-rock', 'rock1', 664, 300, 0.72, 0.08],
  ['top-right-grass', 'grass2', 694, 328, 1.08, 0.14],
  ['windmill-left-grass', 'grass2', 214, 640, 1.05],
  ['windmill-left-flower', 'flower2', 260, 622, 0.9],
  ['windmill-right-rock', 'rock2', 782, 560, 0.8, 0.06],
  ['windmill-right-grass', 'grass4', 752, 598, 1.08, 0.07],
  ['left-fence-bush', 'bush1', 92, 816, 0.82, -0.04],
  ['left-gap-flower', 'flower1', 96, 1016, 0.88],
  ['right-fence-bush', 'bush2', 950, 916, 0.84, 0.05],
  ['right-fence-grass', 'grass1', 948, 1110, 1.14, -0.12],
  ['bottom-left-grass', 'grass4', 330, 1590, 1.12, 0.12],
  ['bottom-right-flower', 'flower2', 788, 1620, 0.9],
  ['lower-left-flower', 'flower2', 196, 1738, 0.9, -0.08],
  ['lower-left-grass', 'grass1', 156, 1720, 1.18, 0.07],
  ['lower-right-bush', 'bush1', 862, 1776, 0.78, 0.08],
  ['far-bottom-grass', 'grass1', 360, 1868, 1.15, -0.11],
  ['far-bottom-rock', 'rock1', 820, 1798, 0.7, 0.1],
];

type Spot = readonly [x: number, y: number];

/** Two more tufts beside each group of the decoration. */
const GRASS: readonly (readonly [place: string, Spot, Spot])[] = [
  ['top-left', [336, 346], [372, 360]],
  ['top-right', [664, 346], [706, 356]],
  ['windmill-left', [236, 668], [276, 660]],
  ['windmill-right', [720, 618], [784, 620]],
  ['fence-left', [92, 850], [94, 1048]],
  ['fence-right', [948, 948], [950, 1140]],
  ['bottom-left', [298, 1612], [356, 1620]],
  ['bottom-right', [754, 1638], [822, 1646]],
  ['far-bottom', [326, 1890], [850, 1822]],
];

/** A high meadow behind the windmill, in three bows that lie over each other. */
const MEADOW: readonly GrassPatch[] = [
  {
    made: 'mqp458h1-9',
    count: 369,
    ground: [
      '171,477 310,477',
      '175,330 320,350',
      '220,190 370,240',
      '340,100 440,210',
      '530,74 530,200',
      '720,100 620,210',
      '840,190 690,240',
      '880,330 735,350',
      '884,477 745,477',
    ],
  },
  {
    made: 'mqp45i4a-11',
    count: 281,
    ground: [
      '84,575 200,575',
      '84,400 190,400',
      '90,220 200,230',
      '120,60 240,130',
      '260,-32 310,80',
      '460,-20 460,90',
      '640,10 640,110',
      '809,20 809,130',
    ],
  },
  {
    made: 'mqp45r3g-13',
    count: 234,
    ground: [
      '189,30 189,130',
      '400,13 400,110',
      '620,20 620,120',
      '800,30 760,140',
      '930,100 830,190',
      '975,240 870,270',
      '982,412 880,412',
    ],
  },
];
