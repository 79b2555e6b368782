import * as mill from '../drawings/Windmill.ts';
import type { Figure, Movement } from './rig/Figure.ts';
import { loop } from './rig/Figure.ts';
import { hit, wave } from './rig/Motion.ts';

/** Moves of a puff of flour over the chute. */
const puff: Movement = {
  x: { 0: 0, 0.7: 5, 0.75: 5, 1.15: 0 },
  y: { 0: 0, 0.7: 52, 0.75: 52, 1.15: 0 },
  size: { 0: 0.45, 0.7: 1.25, 0.75: 1.25, 1.15: 0.45 },
  alpha: { 0: 0, 0.12: 0.9, 0.7: 0, 1.15: 0 },
};

const firm: Movement = { alpha: { 0: 0 } };

/** The windmill. Code adds the spin of `blades-rotate`, so the animations leave that bone alone. */
export const WINDMILL: Figure = {
  file: 'windmill/burrowlark-windmill',
  density: 0.64,
  pieces: {
    'flag-pole': { on: 'dome', at: [0, 110], draw: mill.flagPole() },
    'flag-tip': { on: 'flag', at: [30, 0] },
    flag: { on: 'flag-pole', at: [2, 42], draw: mill.flag(), bend: ['flag', 'flag-tip'] },
    tower: { at: [0, 0], draw: mill.tower() },
    dome: { on: 'tower', at: [0, 424], draw: mill.dome() },
    'window-glow': { on: 'window', at: [0, 0], alpha: 0, glows: true, draw: mill.windowGlow() },
    window: { on: 'tower', at: [0, 268], looks: { dark: mill.millWindow(false), lit: mill.millWindow(true) } },
    funnel: { at: [-175, 157], draw: mill.funnel() },
    chute: { at: [192, 140], draw: mill.chute() },
    'puff-1': { at: [214, 128], alpha: 0, draw: mill.flourPuff() },
    'puff-2': { at: [196, 120], alpha: 0, draw: mill.flourPuff() },
    'puff-3': { at: [222, 116], alpha: 0, draw: mill.flourPuff() },
    'blades-rotate': { at: [0, 470], draw: mill.sails() },
  },
  animations: {
    idle: loop(3, {
      'flag-tip': { turn: wave(22, 0, 2) },
      flag: { turn: wave(7, 0.2, 2) },
      tower: { turn: { 0: 0 }, squash: { 0: 0 } },
      window: { show: { 0: 'dark' } },
      'window-glow': firm,
      'puff-1': firm,
      'puff-2': firm,
      'puff-3': firm,
    }),
    working: loop(1.2, {
      'flag-tip': { turn: wave(30, 0, 2) },
      flag: { turn: wave(9, 0.2, 2) },
      tower: { turn: wave(0.35, 0, 8), squash: wave(0.008, 0, 4) },
      funnel: { squash: { 0: 0, 0.1: hit(0.05), 0.25: 0, 0.6: 0, 0.7: hit(0.05), 0.85: 0 } },
      chute: { turn: wave(0.8, 0, 6) },
      window: { show: { 0: 'lit' } },
      'window-glow': { alpha: { 0: 0.8, 0.2: 0.65, 0.5: 0.85, 0.8: 0.6 } },
      'puff-1': puff,
      'puff-2': { ...puff, late: 0.4 },
      'puff-3': { ...puff, late: 0.8 },
    }),
  },
};
