import type { Frame } from '../art/Raster.ts';
import { box, group, halo, place } from '../art/Svg.ts';
import { HARVESTED_CROPS } from '../drawings/FieldCrops.ts';
import * as scene from '../drawings/HomeScene.ts';
import { lantern } from '../drawings/Lantern.ts';
import { grass } from '../drawings/Plants.ts';
import * as mill from '../drawings/Windmill.ts';
import { furball } from './enemies/Furball.ts';
import type { Figure, Movement, Moves, Piece } from './rig/Figure.ts';
import { loop, once } from './rig/Figure.ts';
import { hit, wave } from './rig/Motion.ts';
import type { Tuft } from './Scenery.ts';
import { fireflies, moveIn, several, spot, tufts } from './Scenery.ts';
import { WORKER } from './Worker.ts';

const { HOME_FRAME } = scene;
/** Skeleton units per screen point. The picture extends 5% beyond each edge of the screen. */
const UNIT = 780 / HOME_FRAME.w;
const FIELD_GREEN = '#94A862';
const SECONDS = 8;

const clouds = several(
  'cloud',
  [
    { x: 66, y: 206, size: 0.66 },
    { x: 336, y: 176, size: 0.42 },
    { x: 190, y: 240, size: 0.4 },
  ],
  ({ x, y, size }, name, index) => ({
    pieces: { [name]: { ...spot(x, y), size, draw: scene.duskCloud() } },
    moves: { [name]: { x: wave(9 - size * 4, index * 0.3) } },
  }),
);

/** Moves of a puff of smoke, which returns to the chimney while it is invisible. */
const RISING: Movement = {
  x: { 0: 0, 2: 7, 4: -2, 5.6: 8, 7.8: 0 },
  y: { 0: 0, 5.6: 62, 5.8: 62, 7.8: 0 },
  size: { 0: 0.45, 5.6: 1.35, 7.8: 0.45 },
  alpha: { 0: 0, 0.7: 0.72, 3.4: 0.6, 5.6: 0, 7.8: 0 },
};
const smoke = several('smoke', [0, 2, 4, 6], (late, name) => ({
  pieces: { [name]: { ...spot(210, 284), alpha: 0, draw: scene.smokePuff() } },
  moves: { [name]: { ...RISING, late } },
}));

/** Returns the frame of a drawing that is cut off at the sides of the picture, which the game measures. */
function cutAtSides(
  x: number,
  size: number,
  { reach, margin = 0, y, h }: { reach: number; margin?: number; y: number; h: number },
): Frame {
  const left = Math.max(-reach, (HOME_FRAME.x + margin - x) / size);
  const right = Math.min(reach, (HOME_FRAME.x + HOME_FRAME.w - margin - x) / size);
  return { x: left, y, w: right - left, h };
}

/** Trees at the sides are cut off at the edge of the picture, with a small margin for their swaying. */
const trees = several(
  'tree',
  [
    { kind: 'pine', x: 2, y: 448, size: 0.86 },
    { kind: 'deep', x: 392, y: 452, size: 0.82 },
    { kind: 'oak', x: -8, y: 520, size: 1.04 },
    { kind: 'pine', x: 404, y: 512, size: 0.9 },
  ] as const,
  ({ kind, x, y, size }, name, index) => {
    const frame = cutAtSides(x, size, { reach: 76, margin: 5, y: -176, h: 190 });
    const draw = { svg: scene.duskTree(kind), frame };
    const crown = `${name}-crown`;
    return {
      pieces: { [name]: { ...spot(x, y), size, draw, bend: [name, crown] }, [crown]: { on: name, at: [0, 90] } },
      moves: { [crown]: { turn: wave(1.1, index * 0.2, 2) } },
    };
  },
);

/** Darkens grass towards the bottom of the picture, like the backdrop. */
const duskGrass = ({ y, seed }: Tuft): string => {
  const light = Math.round((1 - Math.max(0, y - 480) / 640) * 10) / 10;
  return group(scene.dusk(0.78 * light, 0.88 * light, 0.95 * light, 0.02), grass(seed));
};
const farGrass = tufts(
  'far-tuft',
  [
    { x: 40, y: 446, size: 0.85, seed: 1 },
    { x: 282, y: 438, size: 0.75, seed: 2 },
    { x: 300, y: 486, size: 0.9, seed: 3 },
  ],
  4,
  duskGrass,
);
const nearGrass = tufts(
  'tuft',
  [
    { x: 158, y: 552, size: 0.9, seed: 4 },
    { x: 22, y: 572, size: 1.1, seed: 2 },
    { x: 322, y: 572, size: 1.1, seed: 1 },
    { x: 92, y: 634, size: 1.1, seed: 3 },
    { x: 292, y: 656, size: 1.1, seed: 4 },
    { x: 40, y: 722, size: 1.2, seed: 1 },
    { x: 344, y: 732, size: 1.2, seed: 2 },
  ],
  4,
  duskGrass,
);

const insects = fireflies(SECONDS, [
  [40, 480],
  [122, 566],
  [214, 602],
  [310, 610],
  [276, 424],
  [70, 650],
]);

const HARVEST = [
  { crop: 'carrot', x: -24, y: 44, turn: -6 },
  { crop: 'corn', x: 2, y: 50, turn: -50 },
  { crop: 'tomato', x: 25, y: 43, turn: 0 },
  { crop: 'potato', x: -8, y: 36, turn: -20 },
] as const;
const harvest = await Promise.all(
  HARVEST.map(async ({ crop, x, y, turn }, index): Promise<[string, Piece]> => {
    const fruit = place(0, 0, await HARVESTED_CROPS[crop](), { scale: 0.4 });
    const draw = group(halo(1.2, 0.4, '#2b1310'), fruit);
    return [`harvest-${index + 1}`, { on: 'crate', at: [x, y], turn, draw }];
  }),
);

const LEAF_COLUMNS = [
  [30, 250, 140, 360],
  [30, 360, 195],
] as const;
const LEAF_SIZE = 1.44;
const LEAF_REACH = 84;
/** Leaves that cover the picture from bottom to top. Those at the sides are cut off at its edge, like the trees. */
const leaves = several(
  'leaves',
  Array.from({ length: 9 }, (_, row) => (LEAF_COLUMNS[row % 2] ?? []).map((x, column) => ({ x, row, column }))).flat(),
  ({ x, row, column }, name) => {
    const starts = 0.04 + row * 0.045 + column * 0.03;
    const svg = scene.leafBunch(1 + ((row + column) % 3));
    const draw = { svg, frame: cutAtSides(x, LEAF_SIZE, { reach: LEAF_REACH, y: -LEAF_REACH, h: 2 * LEAF_REACH }) };
    return {
      pieces: {
        [name]: { ...spot(x, 764 - row * 85.5), size: LEAF_SIZE, hidden: true, draw: { ...draw, density: 1.2 } },
      },
      moves: { [name]: { show: { 0: null, [starts]: name }, size: { [starts]: 0.05, [starts + 0.3]: 1 } } },
    };
  },
);

const inDusk = (svg: string): string => group(scene.dusk(1, 0.84, 0.98, 0.02), svg);
const farMill = mill.tower() + place(0, -424, mill.dome()) + place(0, -268, mill.millWindow(true));

/** The lark rises from behind the worker's hat, where no button covers it, and flies over the burrow into the trees. */
const passingLark: Moves = {
  lark: {
    x: { 0: 0, 5.4: -248, 7.9: 0 },
    y: { 0: 0, 1.2: 50, 2.3: 40, 3.6: 52, 5.4: -6, 7.9: 0 },
    turn: { 0: -12, 1.2: 4, 2.3: -8, 3.6: 6, 5.4: 12 },
  },
  'lark-body': { show: { 0: 'lark-body', 5.4: null } },
  'lark-wing': { show: { 0: 'lark-wing', 5.4: null }, height: wave(0.6, 0, 26) },
  'lark-far-wing': { show: { 0: 'lark-far-wing', 5.4: null }, height: wave(0.6, 0.1, 26) },
};

/** The furball steals from the crate while the worker watches the lark, hides when he turns round, and comes back. */
const theft: Moves = {
  'furball-place': { y: { 0: 0, 3.64: 4, 3.86: -36, 6: -36, 6.2: -26, 6.5: -28, 6.76: 5, 7: 0 } },
  furball: {
    height: { 0: 1, 3.5: 1, 3.66: 1.08, 3.84: 0.6, 6.2: 0.64, 6.5: 0.6, 6.74: 1.1, 6.92: 0.96, 7.1: 1 },
    turn: { 0: 0, 1: 7, 1.3: 4, 1.6: 9, 1.9: 4, 2.2: 9, 2.5: 4, 2.8: 8, 3.4: 0 },
  },
  'furball-mouth': { height: { 0: 1, 1: 1.3, 1.3: 0.6, 1.6: 1.3, 1.9: 0.6, 2.2: 1.3, 2.5: 0.6, 2.8: 1.1, 3.2: 1 } },
  'furball-eyes': {
    height: { 0: 1, 0.5: 1, 0.57: 0.16, 0.67: 1, 3.4: 1, 3.55: 1.14, 3.8: 1, 7.3: 1, 7.37: 0.16, 7.47: 1 },
  },
  'furball-ear-far': { turn: { 0: 0, 0.8: 12, 1: 0, 3.6: 0, 3.9: 24, 5.6: 20, 5.8: -8, 6: 14, 6.2: 0 } },
  'furball-ear-near': { turn: { 0: 0, 2: -10, 2.2: 0, 3.6: 0, 3.9: -24, 5.7: -20, 5.9: 8, 6.1: -12, 6.3: 0 } },
  'furball-tail': { turn: wave(12, 0, 10) },
  'harvest-1': {
    turn: { 0: 0, 1: 10, 1.3: -4, 1.6: 12, 1.9: -4, 2.2: 12, 2.5: -2, 2.8: 8, 3: 0 },
    y: { 1: 0, 1.6: 4, 2.2: 5, 2.8: 3, 3.1: hit(0), 7.9: 0 },
  },
  'harvest-3': { y: { 3.8: 0, 3.95: 4, 4.1: hit(0), 7.9: 0 } },
};

/** The worker watches the lark, looks at his crate, and waves. */
const welcome: Moves = {
  torso: { squash: wave(0.018, 0, 5), turn: { 0: 0, 1: -3, 3: -3, 3.6: 4, 4.4: 3, 4.9: 0 } },
  head: { turn: { 0: 0, 0.9: -9, 2.4: -7, 3.1: -2, 3.6: 8, 4.3: 7, 4.8: -2, 6.6: -3, 7.2: 0 }, y: wave(0.7, 0.1, 5) },
  hat: { turn: wave(1.6, 0.3, 5) },
  feather: { turn: wave(7, 0.2, 7) },
  'scarf-end': { turn: wave(7, 0.35, 7) },
  eyes: {
    show: { 0: 'open', 4.9: 'happy', 6.3: 'open' },
    height: { 0: 1, 0.5: 1, 0.56: 0.16, 0.65: 1, 3.3: 1, 3.36: 0.16, 3.45: 1, 7.2: 1, 7.26: 0.16, 7.35: 1 },
  },
  mouth: { show: { 0: 'smile', 3.6: 'small', 4.7: 'smile' } },
  brows: { y: { 0: 0, 0.9: 2, 2.8: 1, 3.6: -1.5, 4.4: -1, 4.9: 2, 6.4: 1, 7: 0 } },
  'arm-back': { turn: wave(3, 0.2, 5) },
  'arm-front': {
    turn: { 0: 0, 4.4: -6, 4.9: 136, 5.1: 122, 5.35: 140, 5.6: 122, 5.85: 140, 6.1: 124, 6.6: 0 },
  },
  'hand-front': { turn: { 0: 0, 4.7: 0, 5: 26, 5.22: -18, 5.47: 26, 5.72: -18, 5.97: 26, 6.2: -8, 6.7: 0 } },
};

/** Moves at the start of a run: the worker jumps for joy and the furball hides. */
const departure: Moves = {
  hips: { y: { 0: 0, 0.1: -9, 0.26: 34, 0.44: hit(-7), 0.56: 0 } },
  torso: { squash: { 0: 0, 0.1: 0.12, 0.24: -0.1, 0.45: 0.12, 0.58: 0 } },
  eyes: { show: { 0: 'happy' } },
  'arm-front': { turn: { 0: 0, 0.1: -30, 0.24: 130, 0.44: 110, 0.6: 20 } },
  'arm-back': { turn: { 0: 0, 0.1: 30, 0.24: -124, 0.44: -106, 0.6: -20 } },
  furball: { height: { 0: 1, 0.08: 1.1, 0.24: 0.58 } },
  'furball-place': { y: { 0: 0, 0.08: 4, 0.24: -36 } },
};

/** The animated backdrop of the home screen. */
export const MAIN_MENU: Figure = {
  file: 'main-menu-bg/burrowlark-main-menu',
  density: 1.5,
  // The rocks of the levels
  cutouts: {
    'char-rock-2': { svg: scene.mossyBoulder(), frame: { x: -94, y: -158, w: 188, h: 160 }, density: 1 },
  },
  pieces: {
    screen: { at: [-195 * UNIT, 422 * UNIT], size: UNIT },
    backdrop: { on: 'screen', draw: { svg: await scene.homeBackdrop(), frame: HOME_FRAME, density: UNIT } },
    ...clouds.pieces,
    lark: { ...spot(262, 392), size: 0.62 },
    'lark-far-wing': { on: 'lark', at: [2, 8], turn: 16, draw: scene.FLYING_LARK.wing() },
    'lark-body': { on: 'lark', draw: scene.FLYING_LARK.body() },
    'lark-wing': { on: 'lark', at: [0, 7], draw: scene.FLYING_LARK.wing() },
    // The bar of an event hides the sails whole, because tips that come and go above it would distract.
    mill: { ...spot(50, 331), size: 0.1345, draw: { svg: inDusk(farMill), density: 0.3 } },
    'mill-sails': { on: 'mill', at: [0, 470], turn: 20, draw: { svg: inDusk(mill.sails()), density: 0.3 } },
    ...smoke.pieces,
    'burrow-glow': { ...spot(150, 412), glows: true, draw: scene.warmGlow(62) },
    ...trees.pieces,
    'lantern-pool': { ...spot(352, 520), glows: true, alpha: 0.4, size: [1, 0.3], draw: scene.warmGlow(52) },
    lantern: { ...spot(330, 516), size: 1.3, draw: lantern() },
    'lantern-glow': { on: 'lantern', at: [18, 49], glows: true, draw: scene.warmGlow(42) },
    ...farGrass.pieces,
    'crate-shadow': { ...spot(70, 532), draw: scene.groundShadow(58, 13) },
    'furball-place': { ...spot(98, 446), size: 0.46 },
    ...moveIn(furball.pieces, 'furball-place'),
    crate: spot(62, 532),
    ...Object.fromEntries(harvest),
    'crate-front': { on: 'crate', draw: scene.crateFront() },
    'worker-shadow': { ...spot(246, 526), draw: scene.groundShadow(50, 13) },
    'worker-place': { ...spot(244, 526), size: 0.82 },
    ...moveIn(WORKER.pieces, 'worker-place'),
    ...nearGrass.pieces,
    ...insects.pieces,
    ...leaves.pieces,
    field: {
      on: 'screen',
      hidden: true,
      draw: { svg: box(-60, -90, 520, 1020, 0, FIELD_GREEN), frame: HOME_FRAME, density: 0.2 },
    },
  },
  animations: {
    idle: loop(SECONDS, {
      ...clouds.moves,
      ...smoke.moves,
      ...trees.moves,
      ...farGrass.moves,
      ...nearGrass.moves,
      ...insects.moves,
      'mill-sails': { turn: { 0: 0, [SECONDS]: -180 } },
      'burrow-glow': { alpha: { 0: 0.6, 1.1: 0.74, 2.3: 0.56, 3.9: 0.72, 5.2: 0.58, 6.8: 0.7 } },
      'lantern-glow': { alpha: { 0: 0.72, 0.7: 0.6, 1.5: 0.78, 2.9: 0.64, 3.4: 0.76, 5: 0.62, 6.1: 0.8, 7.2: 0.66 } },
      ...passingLark,
      ...theft,
      ...welcome,
    }),
    animation: once(1, {
      ...leaves.moves,
      field: { show: { 0: null, 0.62: 'field' }, alpha: { 0.62: 0, 0.94: 1 } },
      'mill-sails': { turn: { 0: 0, 1: -90 } },
      ...departure,
    }),
  },
};
