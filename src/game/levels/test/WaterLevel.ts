/*
 * Defines a level that starts without crops, together with the settings for the well, the buckets
 * and the spots where carrots grow. The level takes its world size from the shared settings, and
 * its goal takes the crop type and the number of spots from there too, so adding a seventh spot
 * also raises the goal to 7. Fences, ground patches and decoration are separate fixed coordinates
 * that have to be kept in step by hand. Small helpers at the end turn short argument lists into
 * placements and put a common prefix before each id.
 */
import type {
  GrassClump,
  GroundDecorItem,
  GroundDecorKind,
  GroundRegion,
  Lantern,
  LevelDefinition,
  ObstaclePlacement,
  StrokePath,
} from '../LevelDefinition.ts';
import { WHEAT_GARDEN_BED_MODE } from '../pixel/PixelPresets.ts';
import { DEFAULT_STAR_THRESHOLDS } from '../StarThresholds.ts';

export const WATER_LEVEL_ID = 'water-level';

/** Layout and timing of watering: buckets are filled at the well and emptied over the crop spots. */
export const WATER_LEVEL_CONFIG = {
  worldWidth: 1040,
  worldHeight: 2200,
  bucketCarryLimit: 6,
  bucketLoadIntervalMs: 260,
  growthDurationMs: 1400,
  grownCropType: 'Carrot' as const,
  wellZone: { x: 320, y: 698, width: 94, height: 86 },
  /** `outputOffset` is the place where filled buckets leave the well, relative to its position. */
  well: { x: 500, y: 740, outputOffset: { x: -42, y: -14 } },
  /** The part of the well's stone ring that blocks the worker's way. */
  wellBase: { x: 459, y: 745, width: 82, height: 22 },
  /** Each spot is drawn as an ellipse and watered from within `triggerRadius`. */
  cropSpot: { radiusX: 38, radiusY: 24, triggerRadius: 88 },
  cropSpots: [
    { id: 'water-level-crop-spot-1', x: 356, y: 988 },
    { id: 'water-level-crop-spot-2', x: 520, y: 988 },
    { id: 'water-level-crop-spot-3', x: 684, y: 988 },
    { id: 'water-level-crop-spot-4', x: 356, y: 1108 },
    { id: 'water-level-crop-spot-5', x: 520, y: 1108 },
    { id: 'water-level-crop-spot-6', x: 684, y: 1108 },
  ],
};

/** A fence around the garden, with a gap in its upper and lower side. */
const WATER_LEVEL_FENCES: ObstaclePlacement[] = [
  fence('top-left', 110, 860, 320, 24),
  fence('top-right', 610, 860, 320, 24),
  fence('right', 906, 860, 24, 440),
  fence('bottom-left', 110, 1276, 344, 24),
  fence('bottom-right', 586, 1276, 344, 24),
  fence('left', 110, 860, 24, 440),
];

/**
 * These patches repeat the geometry of `WATER_LEVEL_CONFIG` without reading it, so moving the well
 * or the spots means editing them as well. The work pad spans x 278 to 564 and y 660 to 828, which
 * encloses the well, its base and `wellZone`. The bed spans x 268 to 772 and y 918 to 1178,
 * leaving 88 beside and 70 above and below the centres of the outer spots.
 */
const WATER_LEVEL_GROUND_REGIONS: GroundRegion[] = [
  {
    id: 'water-level-well-work-pad',
    x: 278,
    y: 660,
    width: 286,
    height: 168,
    cornerRadius: 28,
    color: 0x587c67,
    alpha: 0.26,
  },
  {
    id: 'water-level-empty-garden-bed',
    x: 268,
    y: 918,
    width: 504,
    height: 260,
    cornerRadius: 28,
    color: 0xc99662,
    alpha: 0.72,
  },
];

/** A level to try out watering: an empty, fenced garden whose crops grow during the run. */
export const WATER_LEVEL: LevelDefinition = {
  id: WATER_LEVEL_ID,
  name: 'Water Level - Watering Crops',
  isTutorial: false,
  durationSeconds: 85,
  starThresholds: { ...DEFAULT_STAR_THRESHOLDS },
  groundColor: 0x6f8d4c,
  worldWidth: WATER_LEVEL_CONFIG.worldWidth,
  worldHeight: WATER_LEVEL_CONFIG.worldHeight,
  gate: { x: 454, y: 1396, width: 132, height: 54 },
  obstacles: WATER_LEVEL_FENCES,
  cropPlacements: [],
  groundRegions: WATER_LEVEL_GROUND_REGIONS,
  groundDecor: [
    decor('top-left-grass', 'grass3', 146, 184, 1.16, -0.1),
    decor('top-left-flower', 'flower1', 286, 246, 0.9),
    decor('top-rock', 'rock1', 824, 276, 0.72, 0.08),
    decor('top-right-grass', 'grass2', 918, 390, 1.08, 0.14),
    decor('well-left-flower', 'flower2', 260, 722, 0.9),
    decor('well-right-grass', 'grass4', 622, 698, 1.08, 0.07),
    decor('left-fence-bush', 'bush1', 72, 916, 0.82, -0.04),
    decor('left-gap-flower', 'flower1', 92, 1116, 0.88),
    decor('right-fence-bush', 'bush2', 968, 1016, 0.84, 0.05),
    decor('right-fence-grass', 'grass1', 972, 1210, 1.14, -0.12),
    decor('bottom-left-grass', 'grass4', 330, 1438, 1.12, 0.12),
    decor('bottom-right-flower', 'flower2', 788, 1468, 0.9),
    decor('lower-left-flower', 'flower2', 224, 1624, 0.9, -0.08),
    decor('lower-left-grass', 'grass1', 156, 1780, 1.18, 0.07),
    decor('lower-right-bush', 'bush1', 926, 1766, 0.78, 0.08),
    decor('far-bottom-grass', 'grass1', 412, 1968, 1.15, -0.11),
    decor('far-bottom-rock', 'rock1', 780, 1908, 0.7, 0.1),
  ],
  grassClumps: [
    clump('top-left-1', 132, 260),
    clump('top-left-2', 238, 372),
    clump('top-right-1', 884, 306),
    clump('top-right-2', 820, 562),
    clump('well-left', 282, 802),
    clump('well-right', 654, 798),
    clump('fence-left-1', 72, 1010),
    clump('fence-left-2', 84, 1218),
    clump('fence-right-1', 956, 934),
    clump('fence-right-2', 950, 1184),
    clump('bottom-left-1', 286, 1510),
    clump('bottom-left-2', 184, 1694),
    clump('bottom-right-1', 850, 1532),
    clump('bottom-right-2', 760, 1760),
    clump('far-bottom-1', 356, 2028),
    clump('far-bottom-2', 664, 2036),
  ],
  grassStrokes: [
    grass('top-left', 3, [86, 176], [178, 256], [258, 380], [334, 526]),
    grass('top-right', 3, [952, 214], [862, 326], [806, 466], [742, 590]),
    grass('left-lane', 2, [74, 742], [66, 960], [80, 1180], [118, 1374]),
    grass('right-lane', 2, [956, 790], [974, 1034], [944, 1240], [884, 1460]),
    grass('lower-meadow', 2, [176, 1660], [340, 1732], [520, 1774], [730, 1728], [900, 1808]),
    grass('far-bottom', 2, [214, 1970], [390, 2030], [600, 2024], [824, 1956]),
  ],
  lanterns: [
    lantern('well-left', 246, 602, 0.52, 0.5),
    lantern('well-right', 684, 812, 0.5, 2.2),
    lantern('fence-bottom-left', 270, 1358, 0.52, 4.1),
    lantern('fence-bottom-right', 760, 1376, 0.52, 5.4),
  ],
  roadCells: [],
  waterCells: [],
  gardenBedMode: WHEAT_GARDEN_BED_MODE,
  goal: [{ cropType: WATER_LEVEL_CONFIG.grownCropType, count: WATER_LEVEL_CONFIG.cropSpots.length }],
};

/**
 * `x` and `y` are the upper left corner. The upper pieces end at 110 + 320 = 430 and resume at
 * 610, a gap of 180. The lower ones leave 454 to 586, exactly the x and width of the gate, so the
 * gate and this gap should be moved together. This has to remain a function declaration: the fence
 * list calls it while the module loads, before this line is reached, which works only because
 * declarations are hoisted.
 */
function fence(name: string, x: number, y: number, width: number, height: number): ObstaclePlacement {
  return { id: `water-level-fence-${name}`, kind: 'fence', x, y, width, height, awakeningTier: 0 };
}

function decor(
  name: string,
  kind: GroundDecorKind,
  x: number,
  y: number,
  scale: number,
  rotation?: number,
): GroundDecorItem {
  // A rotation that is omitted or 0 adds no `rotation` key at all, as for 'top-left-flower';
  // 'top-rock' gets 0.08. Scale and rotation are both plain numbers, so the compiler would not
  // notice them being swapped.
  return { id: `water-level-ground-decor-${name}`, kind, x, y, scale, ...(rotation && { rotation }) };
}

function clump(name: string, x: number, y: number): GrassClump {
  // Shares the start of its prefix with the ids of the strokes, so a clump name must not begin
  // with 'stroke-', or the two could end up with the same id.
  return { id: `water-level-grass-${name}`, x, y };
}

function grass(name: string, density: number, ...points: [x: number, y: number][]): StrokePath {
  // The points keep the order of the arguments, which sets the course of the stroke: 'top-left'
  // runs from (86, 176) to (334, 526). `density` comes before the points because a rest parameter
  // has to be last.
  return { id: `water-level-grass-stroke-${name}`, points: points.map(([x, y]) => ({ x, y })), density };
}

/**
 * Scale comes before phase; in the call for 'well-left', 0.52 is the scale and 0.5 the phase.
 */
function lantern(name: string, x: number, y: number, scale: number, phase: number): Lantern {
  return { id: `water-level-lantern-${name}`, x, y, scale, phase };
}
