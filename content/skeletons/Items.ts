import { FIELD_CROPS } from '../drawings/FieldCrops.ts';
import type { Figure, Piece } from './rig/Figure.ts';
import { loop, once } from './rig/Figure.ts';
import { hit, shake, wave } from './rig/Motion.ts';

const plants = await Promise.all(
  Object.entries(FIELD_CROPS).map(async ([crop, draw]): Promise<[string, Piece]> => {
    const skin = `item-${crop}`;
    return [skin, { on: 'bounce', skin, draw: await draw(), bend: ['bounce', 'tip'] }];
  }),
);

/** Sizes of the three growth stages. A plant stays in its stage. */
const STAGE_SIZES = [1, 0.88, 0.76] as const;

/** Played after `spawn` by plants of the two smaller stages. */
const growthShiver = once(0.3, {
  bounce: { squash: { 0: 0, 0.08: -0.1, 0.18: 0.05, 0.3: 0 } },
  tip: { turn: shake(7, 0, 0.3, 3) },
});

/** The crops of the field, with one skin for each crop. */
export const ITEMS: Figure = {
  file: 'items/all-items',
  density: 0.8,
  pieces: {
    stage: { on: 'root', at: [0, 0] },
    bounce: { on: 'stage', at: [0, 0] },
    tip: { on: 'bounce', at: [0, 52] },
    ...Object.fromEntries(plants),
  },
  animations: {
    ...Object.fromEntries(
      STAGE_SIZES.map((size, index) => [
        `stage-${index + 1}-idle`,
        loop(2.4, { stage: { size: { 0: size } }, tip: { turn: wave(3.5, index * 0.2), y: wave(0.8, 0.25, 2) } }),
      ]),
    ),
    spawn: once(0.35, {
      bounce: {
        height: { 0: 0, 0.12: 1.28, 0.21: 0.86, 0.28: 1.06, 0.35: 1 },
        width: { 0: 0.5, 0.12: 0.84, 0.21: 1.12, 0.28: 0.97, 0.35: 1 },
      },
    }),
    'stage-2-1': growthShiver,
    'stage-3-2': growthShiver,
    'get-hit': once(0.22, {
      bounce: {
        turn: { 0: 0, 0.04: hit(-9), 0.1: 6, 0.16: -3, 0.22: 0 },
        squash: { 0: 0, 0.04: hit(0.12), 0.12: -0.06, 0.22: 0 },
      },
    }),
  },
};
