import { box } from '../art/Svg.ts';
import { warmGlow } from '../drawings/HomeScene.ts';
import * as night from '../drawings/NightScene.ts';
import type { Figure } from './rig/Figure.ts';
import { loop } from './rig/Figure.ts';
import { blink, wave } from './rig/Motion.ts';
import { fireflies, moveIn, spot, tufts } from './Scenery.ts';
import { WORKER } from './Worker.ts';

const [WIDTH, HEIGHT] = [1440, 900];
const SECONDS = 3;
/**
 * The loading screen scales the picture to slightly more than the screen's height and moves its middle far to the
 * right, so that only a strip near the left edge is visible. Positions in this file are points of that screen.
 */
const SCREEN = { scale: (1.06 * 844) / HEIGHT, left: 390 / 0.55, middle: 422 } as const;
const UNIT = 1 / SCREEN.scale;
const LEFT = SCREEN.left - (WIDTH / 2) * SCREEN.scale;
const TOP = SCREEN.middle - (HEIGHT / 2) * SCREEN.scale;
const SCENE = { x: LEFT, y: TOP, w: 400 - LEFT, h: HEIGHT * SCREEN.scale };

/** The worker without his legs, which the door sill hides. */
const withoutLegs = Object.fromEntries(Object.entries(WORKER.pieces).filter(([name]) => !/^(leg|shin)-/.test(name)));

const grass = tufts(
  'tuft',
  [
    { x: 60, y: 604, size: 1.2, seed: 1 },
    { x: 330, y: 600, size: 1.3, seed: 2 },
    { x: 286, y: 640, size: 1.4, seed: 3 },
    { x: 44, y: 656, size: 1.6, seed: 4 },
    { x: 352, y: 670, size: 1.6, seed: 1 },
  ],
  1,
  ({ seed }) => night.nightGrass(seed),
);

const insects = fireflies(SECONDS, [
  [70, 540],
  [128, 640],
  [262, 620],
  [330, 500],
]);

/** The animated picture of the loading screen: the burrow at night. */
export const SPLASH: Figure = {
  file: 'splash/splash-screen',
  density: 2,
  pieces: {
    plain: {
      draw: {
        svg: box(-WIDTH, -HEIGHT, 2 * WIDTH, 2 * HEIGHT, 0, '#0F1F1B'),
        frame: { x: -WIDTH / 2, y: -HEIGHT / 2, w: WIDTH, h: HEIGHT },
        density: 0.06,
      },
    },
    screen: { at: [-WIDTH / 2 - LEFT * UNIT, HEIGHT / 2 + TOP * UNIT], size: UNIT },
    backdrop: { on: 'screen', draw: { svg: await night.nightBackdrop(), frame: SCENE, density: 1.7 } },
    watcher: { ...spot(58, 446), draw: night.watchingEyes() },
    'burrow-glow': { ...spot(186, 540), glows: true, alpha: 0.9, draw: { svg: warmGlow(78), density: 1 } },
    'worker-place': { ...spot(188, 582), size: 0.66 },
    ...moveIn(withoutLegs, 'worker-place'),
    sill: { ...spot(186, 572), draw: night.sill() },
    post: { ...spot(366, 606), draw: night.lampPost() },
    lamp: { on: 'post', at: [-48, 126], draw: night.hangingLamp() },
    'lamp-glow': { on: 'lamp', at: [0, -31], glows: true, alpha: 0.8, draw: { svg: warmGlow(64), density: 1 } },
    ...grass.pieces,
    ...insects.pieces,
  },
  animations: {
    idle: loop(SECONDS, {
      hips: { y: { 0: -25, 0.45: 0, 2: 0, 2.4: -25 } },
      torso: {
        squash: { 0: 0, 0.3: -0.05, 0.6: 0.03, 0.8: 0 },
        turn: { 0: 0, 0.7: 5, 1.2: 5, 1.5: -4, 1.9: -4, 2.3: 0 },
      },
      head: { turn: { 0: 0, 0.7: 6, 1.2: 7, 1.5: -8, 1.9: -8, 2.3: 0 } },
      hat: { y: { 0: 0, 0.4: -3, 0.55: 3, 0.7: 0, 2.3: 3, 2.5: 0 } },
      feather: { turn: wave(9, 0.2, 2) },
      eyes: { x: { 0: 0, 0.7: -3, 1.2: -3, 1.5: 4, 1.9: 4, 2.3: 0 }, ...blink(1.32) },
      mouth: { show: { 0: 'small', 1.5: 'smile', 2.2: 'small' } },
      watcher: { ...blink(0.9, 2.5), x: { 0: 0, 1.4: 0, 1.6: 3, 2.6: 3 } },
      lamp: { turn: wave(7) },
      'lamp-glow': { alpha: { 0: 0.8, 0.4: 0.66, 0.9: 0.86, 1.7: 0.68, 2.3: 0.84 } },
      'burrow-glow': { alpha: { 0: 0.9, 0.8: 1, 1.6: 0.86, 2.4: 0.98 } },
      ...grass.moves,
      ...insects.moves,
    }),
  },
};
