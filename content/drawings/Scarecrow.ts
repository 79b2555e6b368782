import { MATERIALS } from '../art/Palette.ts';
import { box, clay, clayPath, ellipse, group, linear, stroke } from '../art/Svg.ts';

/** Parts of the scarecrow's skeleton, 130 units high in total. The origin of each part is its joint. */

const POLE = ['#D9935B', '#74382C'] as const;
const SHIRT = ['#FF8A66', '#F04A42', '#B9274C'] as const;

const straw = (points: readonly (readonly [x: number, y: number, angle: number])[]): string =>
  group(
    clay(1.5),
    ...points.map(([x, y, angle]) =>
      ellipse(x, y, 8, 3.4, linear(['#FFE98E', '#E59A35']), `transform="rotate(${angle} ${x} ${y})"`),
    ),
  );

/** The part of the pole below the chest. */
export const scarecrowPole = (): string => group(clay(2.4), box(-5, 0, 10, 60, 4, linear(POLE)));

/** The trunk; its joint is between the shoulders. */
export const scarecrowShirt = (): string =>
  straw([
    [-15, 43, 70],
    [-4, 45, 95],
    [8, 44, 80],
    [18, 42, 110],
  ]) +
  clayPath('M-20 -5 C-8 -9 8 -9 20 -5 C23 10 25 26 27 39 C12 45 -12 45 -27 39 C-25 26 -23 10 -20 -5Z', SHIRT, 4) +
  group(clay(1.5, { halo: 0.2 }), box(-15, 13, 13, 13, 3, '#FFD24A'), box(4, 22, 11, 11, 3, '#5AA8F5')) +
  stroke('M-12 16 l-4 -2 M-4 24 l4 2 M7 25 l-3 -2', '#7A2B35', 1.8);

/** A sleeve that reaches from the shoulder to the left. */
export const scarecrowSleeve = (): string =>
  straw([
    [-34, -4, 10],
    [-36, 2, -4],
    [-34, 8, -18],
  ]) + clayPath('M4 -8 C-8 -10 -22 -9 -30 -8 C-33 -2 -32 8 -29 12 C-20 14 -6 13 4 11Z', SHIRT, 3.4);

export const scarecrowHead = (): string =>
  straw([
    [-12, 1, 30],
    [0, 3, 90],
    [12, 1, 150],
  ]) +
  group(clay(4), ellipse(0, -17, 22, 19, linear(['#FFE7BE', '#F2C183', '#CF8F5C']))) +
  ellipse(-8, -17, 3.2, 4.4, '#33192A') +
  ellipse(8, -17, 3.2, 4.4, '#33192A') +
  ellipse(-7, -18.6, 1, 1.4, '#fff') +
  ellipse(9, -18.6, 1, 1.4, '#fff') +
  ellipse(-14, -10, 4, 2.6, '#FF7A5A', 'opacity=".5"') +
  ellipse(14, -10, 4, 2.6, '#FF7A5A', 'opacity=".5"') +
  stroke('M-9 -7 Q0 0 9 -7 M-5 -7 v4 M0 -6 v4 M5 -7 v4', '#7C3424', 2.4);

export const scarecrowHat = (): string =>
  clayPath('M-35 1 C-32 -9 30 -10 37 0 C30 7 -28 8 -35 1Z', ['#FFE38A', '#E59A35'], 3) +
  clayPath('M-19 -2 C-18 -21 -6 -27 9 -31 C17 -24 19 -12 21 -3 C8 3 -8 3 -19 -2Z', MATERIALS.straw, 4) +
  clayPath('M-20 -8 C-8 -3 10 -3 21 -9 L21 -3 C10 3 -8 3 -19 -2Z', MATERIALS.coral, 1.4);
