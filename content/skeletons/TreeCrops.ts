import { CUT_PLANTS } from '../drawings/CutPlants.ts';
import type { Animation, Figure } from './rig/Figure.ts';
import { loop, once } from './rig/Figure.ts';
import { hit, wave } from './rig/Motion.ts';

/** The stem of a plant that is hit bends away from the blow and swings back, and its crown follows late. */
function struck(away: 1 | -1): Animation {
  return once(0.32, {
    stem: { turn: { 0: 0, 0.05: hit(away * 7), 0.14: away * -4, 0.23: away * 1.5, 0.32: 0 } },
    crown: {
      turn: { 0: 0, 0.03: away * -3, 0.1: away * 10, 0.19: away * -6, 0.26: away * 2, 0.32: 0 },
      squash: { 0: 0, 0.05: 0.07, 0.12: -0.05, 0.2: 0.03, 0.32: 0 },
    },
  });
}

/** Trees, bushes and wheat in all states of being cut. Their swaying when somebody touches them is done in code. */
export const TREE_CROPS: Figure = {
  file: 'tree-crop/tree-crop',
  density: 0.85,
  pieces: {
    stem: { on: 'root', at: [0, 46] },
    crown: { on: 'stem', at: [0, 74] },
    ...Object.fromEntries(
      Object.entries(CUT_PLANTS).map(([skin, draw]) => [skin, { skin, draw: draw(), bend: ['root', 'stem', 'crown'] }]),
    ),
  },
  animations: {
    idle: loop(3, {
      stem: { turn: wave(0.7) },
      crown: { turn: wave(1.6, 0.12), squash: wave(0.012, 0.3, 2) },
    }),
    'get-hit-from-left': struck(-1),
    'get-hit-from-right': struck(1),
  },
};
