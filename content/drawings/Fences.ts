import { MATERIALS } from '../art/Palette.ts';
import { box, clay, clayPath, group, linear, place } from '../art/Svg.ts';

const HALO = { halo: 0.35, haloColour: '#2b1c0c' } as const;
const POST_HEIGHT = 31;

/** A post, 13 units wide, that stands on the origin. */
export const post = (height = POST_HEIGHT): string =>
  clayPath(
    `M-6.5 0 L-6.5 ${-height + 5} C-6.5 ${-height - 3} 6.5 ${-height - 3} 6.5 ${-height + 5} L6.5 0 C4 2.5 -4 2.5 -6.5 0Z`,
    MATERIALS.wood,
    2.4,
    HALO,
  );

const rail = (width: number, y: number): string =>
  group(clay(2, HALO), box(0, y, width, 7.5, 3.6, linear(['#FBD29A', '#E0A062', '#B56F45'], 'down')));

/** A fence that runs from left to right; its left post stands on the origin. */
export const fenceAcross = (steps: number, step = 36, height = POST_HEIGHT): string =>
  rail(steps * step, height * -0.77) +
  rail(steps * step, height * -0.42) +
  Array.from({ length: steps + 1 }, (_, index) => place(index * step, 0, post(height))).join('');

/** The rail of a fence that runs away from the viewer, from one y to the other. Its posts are drawn over it. */
export const railAway = (from: number, to: number): string =>
  group(clay(1.8, HALO), box(-4, from, 8, to - from, 3, linear(['#C98450', '#F2BC80', '#D9925A'], 'across')));
