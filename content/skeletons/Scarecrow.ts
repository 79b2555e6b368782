import * as scarecrow from '../drawings/Scarecrow.ts';
import type { Figure } from './rig/Figure.ts';
import { loop, once } from './rig/Figure.ts';
import { hit, shake, wave } from './rig/Motion.ts';

/** The scarecrow booster. Its origin is near the middle of the body; the pole reaches 44 units below it. */
export const SCARECROW: Figure = {
  file: 'scarecrow/scarecrow',
  density: 1,
  pieces: {
    stand: { at: [0, -43] },
    pole: { on: 'stand', at: [0, 60], draw: scarecrow.scarecrowPole() },
    shoulders: { on: 'stand', at: [0, 61] },
    'arm-left': { on: 'shoulders', at: [-14, -2], size: 0.86, draw: scarecrow.scarecrowSleeve() },
    'arm-right': { on: 'shoulders', at: [14, -2], size: [-0.86, 0.86], draw: scarecrow.scarecrowSleeve() },
    shirt: { on: 'shoulders', at: [0, 0], draw: scarecrow.scarecrowShirt() },
    head: { on: 'shoulders', at: [0, 8], draw: scarecrow.scarecrowHead() },
    hat: { on: 'head', at: [0, 29], draw: scarecrow.scarecrowHat() },
  },
  animations: {
    spawn: once(0.35, {
      stand: { y: { 0: 46, 0.11: hit(-9), 0.2: 2, 0.28: 0 }, turn: shake(6, 0.11, 0.35, 3) },
      shoulders: { squash: { 0: -0.12, 0.11: hit(0.2), 0.21: -0.07, 0.3: 0 } },
      'arm-left': { turn: { 0: 46, 0.11: 40, 0.18: -34, 0.27: 12, 0.35: 0 } },
      'arm-right': { turn: { 0: -46, 0.11: -40, 0.18: 34, 0.27: -12, 0.35: 0 } },
      hat: { y: { 0: 0, 0.11: 0, 0.19: 11, 0.28: hit(-2), 0.35: 0 } },
    }),
    idle: loop(1.6, {
      stand: { turn: wave(2.4) },
      shoulders: { turn: wave(2, 0.1), squash: wave(0.015, 0.2, 2) },
      'arm-left': { turn: wave(7, 0.15, 2) },
      'arm-right': { turn: wave(7, 0.4, 2) },
      head: { turn: wave(4, 0.3) },
      hat: { turn: wave(3, 0.4) },
    }),
  },
};
