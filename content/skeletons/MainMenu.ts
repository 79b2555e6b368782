import { emoji } from '../art/Raster.ts';
import { box, group, halo, place } from '../art/Svg.ts';
import * as scene from '../drawings/HomeScene.ts';
import { lantern } from '../drawings/Lantern.ts';
import { grass } from '../drawings/Plants.ts';
import * as mill from '../drawings/Windmill.ts';
import { furball } from './enemies/Furball.ts';
import type { Figure, Movement, Piece } from './rig/Figure.ts';
import { loop, once } from './rig/Figure.ts';
import type { Keys } from './rig/Motion.ts';
import { hit, wave } from './rig/Motion.ts';
import { WORKER } from './Worker.ts';

/** Units of the picture a point of the screen: the home screen lets a twentieth of it hang over each edge. */
const UNIT = 780 / scene.HOME_FRAME.w;
const FIELD_GREEN = '#94A862';
const SECONDS = 8;

/** Places are told as points of the 390 x 844 screen, counted from its upper left corner. */
const on = (x: number, y: number): Pick<Piece, 'on' | 'at'> => ({ on: 'screen', at: [x, -y] });

type Pieces = Record<string, Piece>;
type Moves = Record<string, Movement>;

/** Puts a creature of the game into the scene: whatever hung on its root hangs on the new place, and no skin is asked for. */
const moveIn = (pieces: Figure['pieces'], place: string): Pieces =>
  Object.fromEntries(
    Object.entries(pieces)
      .filter(([, { hidden, skin }]) => !hidden && !skin?.includes('axe'))
      .map(([name, { skin: _, ...piece }]) => [name, { ...piece, on: piece.on === 'root' ? place : piece.on }]),
  );

const CLOUDS = [
  { x: 66, y: 206, size: 0.66 },
  { x: 336, y: 176, size: 0.42 },
  { x: 190, y: 240, size: 0.4 },
] as const;

const SMOKE = [0, 1, 2, 3] as const;

/** Side trees are cut where the picture ends, with room left for their swaying. */
const TREES = [
  { kind: 'pine', x: 2, y: 448, size: 0.86 },
  { kind: 'deep', x: 392, y: 452, size: 0.82 },
  { kind: 'oak', x: -8, y: 520, size: 1.04 },
  { kind: 'pine', x: 404, y: 512, size: 0.9 },
] as const;

const TUFTS = [
  { x: 44, y: 442, size: 0.85, seed: 1 },
  { x: 262, y: 434, size: 0.75, seed: 2 },
  { x: 304, y: 486, size: 0.9, seed: 3 },
  { x: 148, y: 548, size: 0.9, seed: 4 },
  { x: 24, y: 566, size: 1.1, seed: 2 },
  { x: 318, y: 566, size: 1.1, seed: 1 },
  { x: 92, y: 628, size: 1.1, seed: 3 },
  { x: 292, y: 650, size: 1.1, seed: 4 },
  { x: 40, y: 716, size: 1.2, seed: 1 },
  { x: 344, y: 726, size: 1.2, seed: 2 },
] as const;

const FIREFLIES = [
  { x: 40, y: 480, drift: 16 },
  { x: 122, y: 566, drift: -20 },
  { x: 214, y: 602, drift: 18 },
  { x: 310, y: 610, drift: -16 },
  { x: 276, y: 424, drift: 12 },
  { x: 70, y: 650, drift: 20 },
] as const;

const HARVEST = [
  { code: '1f955', x: -24, y: 44, turn: 30 },
  { code: '1f33d', x: 2, y: 50, turn: -10 },
  { code: '1f345', x: 25, y: 43, turn: 0 },
  { code: '1f954', x: -8, y: 36, turn: -20 },
] as const;

/** Leaves that grow over the picture, from the lower edge upwards. No bunch ever reaches over the picture's edge. */
const BUNCHES = Array.from({ length: 27 }, (_, index) => {
  const [row, column] = [Math.floor(index / 3), index % 3];
  return {
    x: (row % 2 === 0 ? [66, 195, 324] : [64, 146, 326])[column] ?? 195,
    y: 798 - row * 94,
    starts: 0.05 + row * 0.045 + ((column * 7 + row) % 3) * 0.04,
    seed: 1 + (index % 3),
  };
});

const named = <Item>(name: string, items: readonly Item[], piece: (item: Item, index: number) => Pieces): Pieces =>
  Object.assign(
    {},
    ...items.map((item, index) =>
      Object.fromEntries(
        Object.entries(piece(item, index)).map(([part, value]) => [`${name}-${index + 1}${part}`, value]),
      ),
    ),
  );

const harvest = await Promise.all(
  HARVEST.map(async ({ code }) => group(halo(1.2, 0.4, '#2b1310'), await emoji(code, 40))),
);
const backdrop = await scene.homeBackdrop();

const pieces: Pieces = {
  screen: { at: [-195 * UNIT, 422 * UNIT], size: UNIT },
  backdrop: { on: 'screen', draw: { svg: backdrop, frame: scene.HOME_FRAME, density: UNIT } },
  ...named('cloud', CLOUDS, ({ x, y, size }) => ({ '': { ...on(x, y), size, draw: scene.duskCloud() } })),
  lark: { ...on(300, 236), size: 0.62 },
  'lark-far-wing': { on: 'lark', at: [2, 8], turn: 16, draw: scene.FLYING_LARK.wing() },
  'lark-body': { on: 'lark', at: [0, 0], draw: scene.FLYING_LARK.body() },
  'lark-wing': { on: 'lark', at: [0, 7], draw: scene.FLYING_LARK.wing() },
  mill: {
    ...on(50, 340),
    size: 0.17,
    draw: {
      svg: group(
        scene.dusk(1, 0.84, 0.98, 0.02),
        mill.tower() + place(0, -424, mill.dome()) + place(0, -268, mill.millWindow(true)),
      ),
      density: 0.3,
    },
  },
  'mill-sails': {
    on: 'mill',
    at: [0, 470],
    turn: 20,
    draw: { svg: group(scene.dusk(1, 0.84, 0.98, 0.02), mill.sails()), density: 0.3 },
  },
  ...named('smoke', SMOKE, () => ({ '': { ...on(210, 284), alpha: 0, draw: scene.smokePuff() } })),
  'burrow-glow': { ...on(150, 412), glows: true, alpha: 0.6, draw: scene.warmGlow(62) },
  ...named('tree', TREES, ({ kind, x, y, size }) => {
    const [left, right] = [
      (scene.HOME_FRAME.x + 5 - x) / size,
      (scene.HOME_FRAME.x + scene.HOME_FRAME.w - 5 - x) / size,
    ];
    const from = Math.max(-76, left);
    return {
      '': { ...on(x, y), size },
      '-crown': { on: `tree-${TREES.findIndex((tree) => tree.x === x) + 1}`, at: [0, 90] },
      '-picture': {
        on: `tree-${TREES.findIndex((tree) => tree.x === x) + 1}`,
        draw: { svg: scene.duskTree(kind), frame: { x: from, y: -176, w: Math.min(76, right) - from, h: 190 } },
        bend: [
          `tree-${TREES.findIndex((tree) => tree.x === x) + 1}`,
          `tree-${TREES.findIndex((tree) => tree.x === x) + 1}-crown`,
        ],
      },
    };
  }),
  'lantern-pool': { ...on(352, 520), glows: true, alpha: 0.4, size: [1, 0.3], draw: scene.warmGlow(52) },
  lantern: { ...on(330, 516), size: 1.3, draw: lantern() },
  'lantern-glow': { on: 'lantern', at: [18, 49], glows: true, alpha: 0.7, draw: scene.warmGlow(42) },
  'crate-shadow': { ...on(70, 532), draw: scene.groundShadow(58, 13) },
  'furball-place': { ...on(92, 520), size: 0.46 },
  ...moveIn(furball.pieces, 'furball-place'),
  crate: { ...on(62, 532) },
  ...named('harvest', HARVEST, ({ x, y, turn }, index) => ({
    '': { on: 'crate', at: [x, y], turn, draw: harvest[index] ?? '' },
  })),
  'crate-front': { on: 'crate', draw: scene.crateFront() },
  'worker-shadow': { ...on(246, 526), draw: scene.groundShadow(50, 13) },
  'worker-place': { ...on(244, 526), size: 0.82 },
  ...moveIn(WORKER.pieces, 'worker-place'),
  ...named('tuft', TUFTS, ({ x, y, size, seed }, index) => ({
    '': {
      ...on(x, y),
      size,
      draw: group(scene.dusk(0.8, 0.92, 0.95), grass(seed)),
      bend: [`tuft-${index + 1}`, `tuft-${index + 1}-tip`],
    },
    '-tip': { on: `tuft-${index + 1}`, at: [0, 16] },
  })),
  ...named('firefly', FIREFLIES, ({ x, y }) => ({ '': { ...on(x, y), glows: true, alpha: 0, draw: scene.firefly() } })),
  ...named('leaves', BUNCHES, ({ x, y, seed }) => ({
    '': { ...on(x, y), hidden: true, draw: { svg: scene.leafBunch(seed), density: 1.1 } },
  })),
  field: {
    on: 'screen',
    hidden: true,
    draw: { svg: box(-60, -90, 520, 1020, 0, FIELD_GREEN), frame: scene.HOME_FRAME, density: 0.02 },
  },
};

const each = <Item>(items: readonly Item[], moves: (item: Item, number: number) => Moves): Moves =>
  Object.assign({}, ...items.map((item, index) => moves(item, index + 1)));

/** Rises from the chimney, spreads and thins out, then starts anew; never seen on its way back. */
const smoke = (number: number): Movement => {
  const born = ((number - 1) * SECONDS) / SMOKE.length;
  const at = (seconds: number): number => Number(((born + seconds) % SECONDS).toFixed(3));
  const life = 5.6;
  const rise = (to: number): Keys => ({ [at(0)]: 0, [at(life)]: to, [at(life + 0.2)]: to, [at(SECONDS - 0.2)]: 0 });
  return {
    y: rise(62),
    x: { [at(0)]: 0, [at(life * 0.35)]: 7, [at(life * 0.7)]: -2, [at(life)]: 8, [at(SECONDS - 0.2)]: 0 },
    size: { [at(0)]: 0.45, [at(life)]: 1.35, [at(SECONDS - 0.2)]: 0.45 },
    alpha: { [at(0)]: 0, [at(0.7)]: 0.72, [at(life * 0.6)]: 0.6, [at(life)]: 0, [at(SECONDS - 0.2)]: 0 },
  };
};

/** Breeze in trees and grass, the same in both animations. */
const breeze = (times: number): Moves => ({
  ...each(TREES, (_, number) => ({ [`tree-${number}-crown`]: { turn: wave(1.1, number * 0.2, times) } })),
  ...each(TUFTS, (_, number) => ({ [`tuft-${number}-tip`]: { turn: wave(9, number * 0.17, times * 2) } })),
});

/** The furball robs the crate while the worker follows the lark, ducks when he looks round, and comes back. */
const theft: Moves = {
  furball: {
    height: {
      0: 1,
      1: 0.98,
      3.5: 1,
      3.66: 1.08,
      3.84: 0.42,
      4: 0.46,
      5.9: 0.46,
      6.1: 0.56,
      6.5: 0.54,
      6.74: 1.1,
      6.92: 0.96,
      7.1: 1,
    },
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

/** The worker looks after the lark, then after his crate, and waves. */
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
  'arm-front': { turn: wave(3, 0.2, 5) },
  'arm-back': { turn: { 0: 0, 4.5: 0, 4.9: -122, 5.1: -104, 5.35: -126, 5.6: -104, 5.85: -126, 6.1: -108, 6.6: 0 } },
  'hand-back': { turn: { 0: 0, 4.7: 0, 5: -22, 5.22: 16, 5.47: -24, 5.72: 16, 5.97: -24, 6.2: 8, 6.7: 0 } },
};

/** The home screen's picture: the farm at dusk, where everybody has something to do. */
export const MAIN_MENU: Figure = {
  file: 'main-menu-bg/burrowlark-main-menu',
  density: 1.5,
  pieces,
  loosePictures: {
    'char-rock-2': { svg: scene.mossyBoulder(), frame: { x: -94, y: -154, w: 188, h: 160 }, density: 1 },
  },
  animations: {
    idle: loop(SECONDS, {
      ...breeze(2),
      ...each(CLOUDS, ({ size }, number) => ({ [`cloud-${number}`]: { x: wave(9 - size * 4, number * 0.3) } })),
      ...each(SMOKE, (_, number) => ({ [`smoke-${number}`]: smoke(number) })),
      ...each(FIREFLIES, ({ drift }, number) => ({
        [`firefly-${number}`]: {
          x: wave(drift, number * 0.21),
          y: wave(drift * 0.6, number * 0.37, 2),
          alpha: { [number]: 0, [number + 0.7]: 1, [(number + 2) % SECONDS]: 0.5, [(number + 3.4) % SECONDS]: 0 },
        },
      })),
      'mill-sails': { turn: { 0: 0, [SECONDS]: -180 } },
      'burrow-glow': { alpha: { 0: 0.6, 1.1: 0.74, 2.3: 0.56, 3.9: 0.72, 5.2: 0.58, 6.8: 0.7 } },
      'lantern-glow': { alpha: { 0: 0.72, 0.7: 0.6, 1.5: 0.78, 2.9: 0.64, 3.4: 0.76, 5: 0.62, 6.1: 0.8, 7.2: 0.66 } },
      lark: {
        x: { 0: 74, 5.4: -292, 5.5: -292, 7.9: 74 },
        y: { 0: 0, 1.2: 14, 2.3: -4, 3.6: 16, 5.4: 30, 7.9: 0 },
        turn: { 0: 0, 1.2: 6, 2.3: -8, 3.6: 6, 5.4: -6 },
      },
      'lark-body': { show: { 0: 'lark-body', 5.4: null } },
      'lark-wing': { show: { 0: 'lark-wing', 5.4: null }, height: wave(0.8, 0, 26) },
      'lark-far-wing': { show: { 0: 'lark-far-wing', 5.4: null }, height: wave(0.8, 0.1, 26) },
      ...theft,
      ...welcome,
    }),
    animation: once(1, {
      ...each(BUNCHES, ({ starts }, number) => ({
        [`leaves-${number}`]: {
          show: { 0: null, [starts]: `leaves-${number}` },
          size: { [starts]: 0.05, [starts + 0.3]: 1 },
        },
      })),
      field: { show: { 0: null, 0.62: 'field' }, alpha: { 0.62: 0, 0.94: 1 } },
      'mill-sails': { turn: { 0: 0, 1: -90 } },
      hips: { y: { 0: 0, 0.1: -9, 0.26: 34, 0.44: hit(-7), 0.56: 0 } },
      torso: { squash: { 0: 0, 0.1: 0.12, 0.24: -0.1, 0.45: 0.12, 0.58: 0 } },
      eyes: { show: { 0: 'happy' } },
      'arm-front': { turn: { 0: 0, 0.1: -30, 0.24: 130, 0.44: 110, 0.6: 20 } },
      'arm-back': { turn: { 0: 0, 0.1: 30, 0.24: -124, 0.44: -106, 0.6: -20 } },
      furball: { height: { 0: 1, 0.08: 1.1, 0.24: 0.45 } },
    }),
  },
};
