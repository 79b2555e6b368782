import * as worker from '../drawings/Worker.ts';
import type { Figure, Movement, Moves } from './rig/Figure.ts';
import { loop, once } from './rig/Figure.ts';
import { blink, hit, shake, wave } from './rig/Motion.ts';

const FARMER = 'workers/level-1';
const { EYES, MOUTHS } = worker;
const DUST = ['dust-1', 'dust-2', 'dust-3', 'dust-4'] as const;

/** Moves of the legs, with two steps per loop. A knee bends while its foot moves forward. */
function stride(length: number, swing: number, knee: number): Moves {
  const leg = { turn: wave(swing) };
  const shin = { turn: { [length * 0.2]: 0, [length * 0.48]: knee, [length * 0.75]: -4 } };
  const late = length / 2;
  return { 'leg-front': leg, 'shin-front': shin, 'leg-back': { ...leg, late }, 'shin-back': { ...shin, late } };
}

const RUN_SECONDS = 0.4;

/** Moves of a puff of dust behind the heels. */
const dust: Movement = {
  x: { 0: 0, 0.3: 34, 0.39: 0 },
  y: { 0: 0, 0.3: 9, 0.39: 0 },
  size: { 0: 0.35, 0.3: 1.15, 0.39: 0.35 },
  alpha: { 0: 0.9, 0.3: 0, 0.38: 0 },
};

/** The worker, facing left. A positive `turn` leans him forward and swings his limbs back. */
export const WORKER: Figure = {
  file: 'workers/character-workers',
  density: 1,
  pieces: {
    dust: { on: 'root', at: [14, 6] },
    ...Object.fromEntries(
      DUST.map(
        (name) => [name, { on: 'dust', at: [0, 0], skin: FARMER, hidden: true, draw: worker.dustPuff() }] as const,
      ),
    ),
    hips: { on: 'root', at: [0, 34] },
    'shin-back': { on: 'leg-back', at: [0, -13] },
    'leg-back': { on: 'hips', at: [-7, -1], skin: FARMER, draw: worker.leg(), bend: ['leg-back', 'shin-back'] },
    'shin-front': { on: 'leg-front', at: [0, -13] },
    'leg-front': { on: 'hips', at: [8, -2], skin: FARMER, draw: worker.leg(), bend: ['leg-front', 'shin-front'] },
    'hand-back': { on: 'arm-back', at: [0, -18] },
    'arm-back': { on: 'torso', at: [-17, 34], skin: FARMER, draw: worker.arm(true), bend: ['arm-back', 'hand-back'] },
    // Code turns the joints `waist` and `aim`, so that the worker faces what he works on.
    waist: { on: 'hips', at: [0, 0] },
    torso: { on: 'waist', at: [0, 0], skin: FARMER, draw: worker.torso() },
    'scarf-end': { on: 'torso', at: [-13, 40], skin: FARMER, draw: worker.scarfEnd() },
    head: { on: 'torso', at: [-2, 48], skin: FARMER, draw: worker.head() },
    mouth: { on: 'head', at: [-18, 9], skin: FARMER, looks: MOUTHS },
    eyes: { on: 'head', at: [-19, 31], skin: FARMER, looks: EYES },
    brows: { on: 'head', at: [-19, 44], skin: FARMER, draw: worker.brows() },
    hat: { on: 'head', at: [0, 58], turn: 5, skin: FARMER, draw: worker.hat() },
    feather: { on: 'hat', at: [27, 9], skin: FARMER, draw: worker.feather() },
    tool: { on: 'hand-front', at: [-1, -14], turn: 70 },
    axe: { on: 'tool', skin: 'axe', draw: worker.axe() },
    pickaxe: { on: 'tool', skin: 'pickaxe', draw: worker.pickaxe() },
    'hand-front': { on: 'arm-front', at: [0, -18] },
    aim: { on: 'torso', at: [15, 33] },
    'arm-front': { on: 'aim', at: [0, 0], skin: FARMER, draw: worker.arm(), bend: ['arm-front', 'hand-front'] },
  },
  animations: {
    idle: loop(1.6, {
      torso: { squash: wave(0.02) },
      head: { y: wave(0.8, 0.1), turn: wave(1.4, 0.15) },
      hat: { turn: wave(1.8, 0.3) },
      feather: { turn: wave(6, 0.4) },
      'scarf-end': { turn: wave(5, 0.35) },
      'arm-front': { turn: wave(3, 0.2) },
      'hand-front': { turn: wave(4, 0.35) },
      'arm-back': { turn: wave(-3, 0.2) },
      eyes: blink(1.05),
    }),
    walking: loop(0.56, {
      // Both feet are in the air while the legs are spread, so that short legs take long steps.
      ...stride(0.56, 43, 62),
      hips: { y: { 0: 0, 0.14: 6, 0.28: 0, 0.42: 6 } },
      torso: { turn: { 0: 6, 0.28: 7 }, squash: wave(0.025, 0.3, 2) },
      head: { turn: wave(2, 0.45, 2), y: wave(1.2, 0.1, 2) },
      hat: { y: wave(1.5, 0.15, 2), turn: wave(1.6, 0.55, 2) },
      feather: { turn: wave(9, 0.75, 2) },
      'scarf-end': { turn: wave(10, 0.5, 2) },
      'arm-front': { turn: wave(-34) },
      'hand-front': { turn: wave(-14, 0.12) },
      'arm-back': { turn: wave(34) },
      'hand-back': { turn: wave(14, 0.12) },
    }),
    running: loop(RUN_SECONDS, {
      ...stride(RUN_SECONDS, 42, 66),
      hips: { x: { 0: 21 }, y: { 0: 5, 0.09: 0, 0.2: 5, 0.29: 0 } },
      torso: { turn: { 0: 9 }, squash: wave(0.03, 0.3, 2) },
      head: { turn: wave(2.5, 0.4, 2), y: { 0: -10, 0.12: -6, 0.2: -10, 0.32: -6 } },
      hat: { y: wave(2, 0.2, 2), turn: wave(2.5, 0.5, 2) },
      feather: { turn: { 0: -24, 0.1: -34, 0.2: -24, 0.3: -34 } },
      'scarf-end': { turn: { 0: 55, 0.1: 75, 0.2: 55, 0.3: 75 } },
      'arm-front': { turn: { 0: 58, 0.1: 66, 0.2: 58, 0.3: 66 } },
      'hand-front': { turn: { 0: 12 } },
      'arm-back': { turn: { 0: 66, 0.1: 58, 0.2: 66, 0.3: 58 } },
    }),
    'vfx-run': loop(
      RUN_SECONDS,
      Object.fromEntries(
        DUST.map((name, index): [string, Movement] => [
          name,
          { ...dust, show: { 0: name }, late: (index / DUST.length) * RUN_SECONDS },
        ]),
      ),
    ),
    jump: once(0.7, {
      hips: { y: { 0: 0, 0.1: -11, 0.2: 5, 0.48: 4, 0.55: hit(-10), 0.7: 0 } },
      torso: {
        squash: { 0: 0, 0.1: 0.14, 0.2: -0.12, 0.4: -0.06, 0.56: 0.15, 0.7: 0 },
        turn: { 0: 0, 0.1: 8, 0.22: -3, 0.56: 5, 0.7: 0 },
      },
      head: { y: { 0: 0, 0.12: -5, 0.24: 3, 0.5: 2, 0.58: -6, 0.7: 0 } },
      hat: {
        y: { 0: 0, 0.14: -1, 0.24: -2, 0.42: 9, 0.56: 7, 0.62: -2, 0.7: 0 },
        turn: { 0: 0, 0.3: -4, 0.5: 5, 0.7: 0 },
      },
      feather: { turn: { 0: 0, 0.15: 14, 0.3: -22, 0.55: 20, 0.7: 0 } },
      'scarf-end': { turn: { 0: 0, 0.15: -20, 0.4: 60, 0.6: -25, 0.7: 0 } },
      mouth: { show: { 0: 'smile', 0.12: 'gasp', 0.56: 'smile' } },
      'arm-front': { turn: { 0: 0, 0.1: -35, 0.24: 128, 0.46: 112, 0.6: 20, 0.7: 0 } },
      'arm-back': { turn: { 0: 0, 0.1: 35, 0.24: -122, 0.46: -108, 0.6: -20, 0.7: 0 } },
      'leg-front': { turn: { 0: 0, 0.1: -26, 0.22: 18, 0.45: -16, 0.56: -22, 0.7: 0 } },
      'shin-front': { turn: { 0: 0, 0.1: 48, 0.22: 10, 0.4: 35, 0.56: 44, 0.7: 0 } },
      'leg-back': { turn: { 0: 0, 0.1: -26, 0.22: 28, 0.45: 10, 0.56: -22, 0.7: 0 } },
      'shin-back': { turn: { 0: 0, 0.1: 48, 0.22: 20, 0.4: 50, 0.56: 44, 0.7: 0 } },
    }),
    death: once(1.1, {
      hips: {
        x: { 0: 0, 0.18: 5, 0.36: -4, 0.62: -30 },
        y: { 0: 0, 0.36: 3, 0.62: hit(-17), 0.74: -10, 0.84: hit(-17), 0.85: -17 },
        turn: { 0: 0, 0.18: -12, 0.36: 8, 0.62: hit(-86), 0.74: -80, 0.84: -88 },
      },
      torso: { squash: { 0.6: 0, 0.66: 0.12, 0.8: 0 } },
      head: { turn: { 0: 0, 0.18: -10, 0.36: 12, 0.6: 14, 0.66: -10, 0.8: 0 } },
      eyes: { show: { 0: 'hurt' } },
      mouth: { show: { 0: 'gasp' } },
      brows: { alpha: { 0: 0 } },
      hat: {
        y: { 0.4: 0, 0.6: 16, 0.74: 22, 0.95: 12 },
        x: { 0.4: 0, 0.7: -10, 0.95: -22 },
        turn: { 0.4: 0, 0.7: 22, 0.95: 32 },
      },
      feather: { turn: shake(18, 0.6, 1.1) },
      'arm-front': { turn: { 0: 0, 0.18: -70, 0.36: -20, 0.55: -120, 0.66: -70, 0.8: -84 } },
      'arm-back': { turn: { 0: 0, 0.18: -90, 0.36: -40, 0.55: -140, 0.66: -100, 0.8: -110 } },
      'leg-front': { turn: { 0: 0, 0.3: -14, 0.36: 10, 0.6: -30, 0.72: -48, 0.9: hit(4), 1: 0 } },
      'leg-back': { turn: { 0: 0, 0.3: 14, 0.36: -10, 0.6: -20, 0.78: -60, 0.96: hit(-6), 1.02: -9 } },
    }),
    sneaking: loop(1, {
      torso: { turn: { 0: 8, 0.5: 11 }, squash: { 0: 0.04, 0.5: 0.06 }, y: { 0: -5, 0.5: -7 }, x: { 0: 3 } },
      head: { y: { 0: -9, 0.5: -11 }, turn: { 0: -14, 0.25: -18, 0.5: -10, 0.75: -14 } },
      eyes: { x: { 0: -2.5, 0.4: -2.5, 0.5: 3, 0.9: 3 } },
      mouth: { show: { 0: 'small' } },
      'arm-front': { turn: { 0: -52, 0.5: -58 } },
      'hand-front': { turn: { 0: -62, 0.5: -54 } },
      'arm-back': { turn: { 0: -62, 0.5: -56 } },
      'hand-back': { turn: { 0: -58, 0.5: -64 } },
    }),
    working: loop(
      0.6,
      {
        torso: {
          turn: { 0: 2, 0.28: -11, 0.36: hit(17), 0.44: 13, 0.6: 2 },
          squash: { 0.1: 0, 0.28: -0.05, 0.38: 0.08, 0.5: 0 },
        },
        head: { turn: { 0: 0, 0.28: 8, 0.38: -8, 0.6: 0 } },
        hat: { y: { 0.3: 0, 0.4: 4, 0.5: 0 } },
        'arm-front': { turn: { 0: -78, 0.28: -218, 0.36: hit(-60), 0.44: -68, 0.6: -78 } },
        'hand-front': { turn: { 0: -10, 0.28: -20, 0.36: -6, 0.6: -10 } },
        'arm-back': { turn: { 0: -60, 0.28: -104, 0.36: hit(12), 0.46: 0, 0.6: -60 } },
        tool: { turn: { 0: 50, 0.28: 78, 0.36: hit(72), 0.44: 60, 0.6: 50 } },
      },
      { TreeHit: 0.36 },
    ),
    'working-2': loop(
      0.6,
      {
        torso: { turn: { 0: 2, 0.28: -9, 0.36: hit(13), 0.44: 10, 0.6: 2 }, lean: { 0: 0, 0.28: 8, 0.36: -8, 0.6: 0 } },
        head: { turn: { 0: 0, 0.28: 9, 0.38: -6, 0.6: 0 } },
        'arm-front': { turn: { 0: -40, 0.28: 38, 0.36: hit(-74), 0.44: -66, 0.6: -40 } },
        'hand-front': { turn: { 0: -20, 0.28: -40, 0.36: -8, 0.6: -20 } },
        'arm-back': { turn: { 0: -50, 0.28: -20, 0.36: hit(-84), 0.44: -76, 0.6: -50 } },
        tool: {
          turn: { 0: 60, 0.28: -60, 0.36: hit(100), 0.44: 88, 0.6: 60 },
          height: { 0.28: 1, 0.32: 0.6, 0.36: 1 },
        },
      },
      { TreeHit: 0.36 },
    ),
  },
};
