import * as frog from '../drawings/Frog.ts';
import type { Figure } from './rig/Figure.ts';
import { loop } from './rig/Figure.ts';
import { blink, hit, wave } from './rig/Motion.ts';

export const WATER_FROG: Figure = {
  file: 'forest-water-frog/forest-water-frog',
  density: 0.9,
  pieces: {
    ring: { at: [0, -30], alpha: 0, draw: frog.pondRing() },
    pad: { at: [0, -32], draw: frog.lilyPad() },
    flower: { on: 'pad', at: [62, 10], draw: frog.waterLily() },
    body: { on: 'pad', at: [-8, 8], draw: frog.frogBody() },
    throat: { on: 'body', at: [-2, 38], draw: frog.frogThroat() },
    head: { on: 'body', at: [0, 54], draw: frog.frogHead() },
    mouth: { on: 'head', at: [-3, 4], looks: frog.FROG_MOUTHS },
    eyes: { on: 'head', at: [0, 42], draw: frog.frogEyes() },
  },
  animations: {
    animation: loop(4, {
      pad: { turn: wave(1.2, 0, 2), y: wave(1.2, 0.2, 2) },
      ring: { alpha: { 0: 0, 2.3: 0, 2.5: 0.75, 3.7: 0 }, size: { 0: 0.8, 2.3: 0.8, 3.7: 1.4, 3.9: 0.8 } },
      flower: { turn: wave(5, 0.2, 2) },
      body: { squash: { 0: 0, 0.8: 0.03, 1.7: 0, 2.15: 0.08, 2.3: -0.07, 2.7: -0.04, 2.9: hit(0.05), 3.2: 0 } },
      throat: { size: { 0: 0.9, 0.5: 1, 1: 0.9, 1.5: 1, 2.1: 0.85, 2.35: 1.75, 2.65: 1.7, 2.85: 0.9, 3.4: 1 } },
      head: {
        y: { 0: 0, 2.15: -3, 2.35: 7, 2.7: 6, 2.9: hit(-2), 3.1: 0 },
        turn: { 0: 0, 0.8: 4, 1.5: 4, 1.9: 0, 3.2: 0, 3.5: -4 },
      },
      mouth: { show: { 0: 'shut', 2.25: 'croaks', 2.85: 'shut' } },
      eyes: blink(0.6, 0.9, 2.25, 3.4),
    }),
  },
};
