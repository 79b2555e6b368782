import type { GrassClump, LevelDefinition, StrokePoint } from '../../../src/game/levels/LevelDefinition.ts';
import { DEFAULT_STAR_THRESHOLDS } from '../../../src/game/levels/StarThresholds.ts';
import { drawnLine, stretchTo } from '../FreehandLines.ts';
import { stamp } from '../PlacedThings.ts';
import { fieldDecor, fieldLanterns, vineBlockers } from '../SharedDecor.ts';
import { readTerrain } from '../TerrainMap.ts';

/** The first play: a Potato straight ahead of the gate and a Carrot at each corner, on a small lawn. */
export function level1(): LevelDefinition {
  const { roadCells } = readTerrain(TERRAIN, { column: 0, row: 1 });
  return {
    id: 'level-1',
    name: 'Level 1 Tutorial',
    isTutorial: true,
    ftueVersion: 'v2',
    durationSeconds: 300,
    starThresholds: { ...DEFAULT_STAR_THRESHOLDS },
    groundColor: 0x94aa62,
    gate: { x: 434.7242361880639, y: 423.5379631801125, width: 132, height: 54 },
    obstacles: vineBlockers('level-1'),
    cropPlacements: [
      { id: 'ft-carrot-1', cropType: 'Carrot', x: 326.0888720393904, y: 174.1028930383427, awakeningTier: 0 },
      { id: 'ft-carrot-2', cropType: 'Carrot', x: 675.2600816430959, y: 320.70508106684196, awakeningTier: 0 },
      { id: 'ft-carrot-3', cropType: 'Carrot', x: 330.1947380245737, y: 324.85942640481727, awakeningTier: 0 },
      { id: 'ft-carrot-4', cropType: 'Carrot', x: 667.9610851019789, y: 170.47530772699048, awakeningTier: 0 },
      {
        id: 'level-1-crop-mpvh4f6n-3',
        cropType: 'Potato',
        x: 502.4898089545797,
        y: 251.11819928718648,
        awakeningTier: 0,
      },
    ],
    enemies: [],
    groundRegions: [],
    groundDecor: fieldDecor('level-1'),
    grassClumps: grassTufts(),
    lanterns: fieldLanterns('level-1'),
    roadCells,
    boundaryStrokes: BORDER.map(([made, count, course]) =>
      drawnLine({ id: `level-1-boundary-${made}`, density: 5, count, course }),
    ),
    worldWidth: 1000,
    worldHeight: 950,
    goal: [
      { cropType: 'Carrot', count: 4 },
      { cropType: 'Potato', count: 1 },
    ],
  };
}

const TERRAIN = `
  .....=.....
  .==..=.....
  ........=..
  ........=..
  ...=....=..
  .....=..=..
  .=========.
  ...=.=.....
`;

/**
 * Trees all round the lawn. Behind the first row more stand along the right and the bottom edge, and beyond: the
 * camera stops at the world's edge, but crowns reach into the picture.
 */
const BORDER: readonly (readonly [made: string, count: number, course: string])[] = [
  [
    'mq7s3m9d-33',
    150,
    '14,14 18,240 15,520 18,812 36,872 90,889 360,890 640,882 900,889 955,870 972,812 977,520 970,240 964,82 930,24 860,6 560,1 300,9 63,14',
  ],
  ['mq7s3wl3-34', 32, '945,26 962,240 978,480 1000,741'],
  ['mq7s5wb2-2', 42, '16,930 180,953 340,930 500,950 660,930 820,951 983,923'],
  ['mq7s5z25-3', 41, '15,975 180,1003 340,980 500,1004 660,982 820,1005 980,980'],
  ['mq7s628i-4', 43, '15,1025 260,1066 500,1040 740,1069 981,1034'],
  ['mq7s64xq-5', 42, '25,1069 340,1088 660,1080 990,1101'],
];

/** Two round tufts below the gate, one at each side of the road. */
function grassTufts(): GrassClump[] {
  const left = tuft(14, { x: 306.9, y: 533.2 }, { x: 417.5, y: 636.4 });
  const right = tuft(17, { x: 567.7, y: 526.8 }, { x: 688.8, y: 625.2 });
  return [...left.slice(0, 9), ...right, ...left.slice(9)].map((point, index) => ({
    id: `level-1-grass-${stamp(index + 1)}`,
    ...point,
  }));
}

/** Clumps spread like the seeds of a sunflower. */
function tuft(count: number, topLeft: StrokePoint, bottomRight: StrokePoint): StrokePoint[] {
  const seeds = Array.from({ length: count }, (_, index) => {
    const reach = Math.sqrt((index + 0.5) / count);
    const turn = index * Math.PI * (3 - Math.sqrt(5));
    return { x: reach * Math.cos(turn), y: reach * Math.sin(turn) };
  });
  return stretchTo([topLeft, bottomRight], seeds).map(({ x, y }) => ({ x: roundToTenth(x), y: roundToTenth(y) }));
}

function roundToTenth(value: number): number {
  return Math.round(value * 10) / 10;
}
