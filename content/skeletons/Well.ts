import * as well from '../drawings/Well.ts';
import { woodenBucket } from '../drawings/Wellside.ts';
import type { Figure, Moves } from './rig/Figure.ts';
import { loop } from './rig/Figure.ts';
import { wave } from './rig/Motion.ts';

const DROPS = [-1, 1, -0.4, 0.6] as const;
const dry: Moves = Object.fromEntries(DROPS.map((_, index) => [`drop-${index + 1}`, { alpha: { 0: 0 } }]));

export const WELL: Figure = {
  file: 'well/burrowlark-well',
  density: 0.76,
  pieces: {
    back: { draw: well.wellBack() },
    drum: { at: [0, 186], draw: well.wellDrum() },
    rope: { on: 'drum', at: [0, -6], draw: well.rope() },
    bucket: { on: 'drum', at: [0, -62], size: 0.82, draw: woodenBucket() },
    ...Object.fromEntries(
      DROPS.map((side, index) => [`drop-${index + 1}`, { at: [side * 30, 108], alpha: 0, draw: well.splashDrop() }]),
    ),
    ring: { draw: well.wellRing() },
    crank: { on: 'drum', at: [104, 0], size: 0.8, draw: well.wellCrank() },
    roof: { at: [0, 234], draw: well.wellRoof() },
  },
  animations: {
    idle: loop(2.4, {
      ...dry,
      rope: { turn: wave(2.5), height: { 0: 0.3 } },
      bucket: { turn: wave(4, 0.1), x: wave(2.4), y: { 0: 0 } },
      crank: { turn: wave(2, 0.5) },
      roof: { squash: { 0: 0 } },
    }),
    working: loop(0.52, {
      drum: { squash: wave(0.04, 0, 2) },
      crank: { turn: { 0: 0, 0.52: -360 } },
      rope: { turn: wave(1.5), height: { 0: 0.26, 0.26: 0.62 } },
      bucket: { y: { 0: 3, 0.26: -34 }, turn: wave(5, 0.2) },
      roof: { squash: wave(0.012, 0, 2) },
      ...Object.fromEntries(
        DROPS.map((side, index) => [
          `drop-${index + 1}`,
          {
            alpha: { 0: 0, 0.22: 0, 0.25: 1, 0.44: 0.9, 0.5: 0 },
            x: { 0.24: 0, 0.48: side * 34 },
            y: { 0: 0, 0.24: 0, 0.35: 46 - index * 7, 0.48: 4 },
            size: { 0.24: 0.6, 0.36: 1 },
          },
        ]),
      ),
    }),
  },
};
