import { MATERIALS } from '../art/Palette.ts';
import { box, clay, clayPath, ellipse, group, linear, path, stroke } from '../art/Svg.ts';

/** Icons that have no suitable emoji, centred on the origin and about 100 units wide and high. */

const GOLD = ['#FFE98E', '#F5B13D'] as const;

export const coin = (): string =>
  group(clay(3), ellipse(3, 4, 44, 44, linear(['#D9822B', '#A5521E']))) +
  group(clay(5), ellipse(0, 0, 44, 44, linear(['#FFF09A', '#FFC93E', '#F0902A']))) +
  ellipse(0, 1, 32, 32, linear(['#E8952E', '#FFC544'])) +
  clayPath('M-15 19 C-24 -6 -8 -24 20 -24 C24 0 12 18 -9 15Z', ['#FFF8C4', '#FFE07A'], 2.2, {
    halo: 0.3,
    haloColour: '#8a4312',
  }) +
  stroke('M-19 24 C-10 4 0 -8 11 -16', '#D9822B', 4.5);

export const backpack = (): string =>
  group(clay(3), stroke('M-16 -38 C-16 -54 16 -54 16 -38', linear(['#B9704A', '#652F2C']), 8)) +
  group(clay(4), box(-30, -44, 60, 18, 9, linear(['#9BE06A', '#58B548', '#2E8550']))) +
  group(
    clay(4),
    box(-48, -6, 16, 34, 8, linear(['#D9793A', '#A84B38'])),
    box(32, -6, 16, 34, 8, linear(['#F2A75A', '#D9793A'])),
  ) +
  clayPath('M-38 -16 C-38 -36 38 -36 38 -16 L41 30 C41 46 -41 46 -41 30Z', ['#F7B468', '#DF8240', '#A84B38'], 6) +
  group(clay(4), box(-27, 10, 54, 28, 11, linear(['#FBC27A', '#E38B48', '#B5553B']))) +
  clayPath('M-40 -16 C-40 -38 40 -38 40 -16 L41 2 C24 16 -24 16 -41 2Z', ['#C27247', '#95492F', '#6C2F2E'], 4) +
  group(clay(2), box(-7, -2, 14, 22, 5, linear(GOLD)));

export const awakeningEye = (): string =>
  group(clay(5), ellipse(0, 0, 44, 42, linear(MATERIALS.violet))) +
  group(clay(3), ellipse(0, 6, 30, 22, '#fff')) +
  ellipse(0, 9, 11, 14, '#2B1230') +
  ellipse(4, 3, 4, 5, '#fff') +
  path('M-34 4 C-30 -26 30 -26 34 4 C16 -8 -16 -8 -34 4Z', linear(['#A97BF0', '#6A3CC4'])) +
  stroke('M-34 4 C-16 -8 16 -8 34 4', '#2F1470', 5);

export const scarecrow = (): string => {
  const pole = linear(['#D9935B', '#74382C']);
  const straw = [
    [-42, -4],
    [-42, 6],
    [42, -4],
    [42, 6],
    [-48, 2],
    [48, 2],
  ] as const;
  return (
    group(clay(3), box(-4, -6, 9, 54, 4, pole), box(-44, -2, 88, 8, 4, pole)) +
    clayPath(
      'M-30 -8 L30 -8 C34 -6 34 8 30 12 L22 12 L24 36 C12 42 -12 42 -24 36 L-22 12 L-30 12 C-34 8 -34 -6 -30 -8Z',
      ['#FF8A66', '#F04A42', '#B9274C'],
      4,
    ) +
    group(clay(1.5), box(-12, 14, 11, 11, 2.5, '#FFD24A'), box(5, 22, 9, 9, 2.5, '#5AA8F5')) +
    group(clay(1.5), ...straw.map(([x, y]) => ellipse(x, y, 6, 3.5, '#F8C144'))) +
    group(clay(4), ellipse(0, -22, 21, 19, linear(['#FFE7BE', '#F2C183', '#CF8F5C']))) +
    ellipse(-7, -22, 3, 4, '#33192A') +
    ellipse(8, -22, 3, 4, '#33192A') +
    stroke('M-8 -12 q8 5 16 0', '#7C3424', 3) +
    group(
      clay(3),
      path('M-34 -30 C-30 -40 30 -42 36 -32 C30 -26 -28 -24 -34 -30Z', linear(['#FFE38A', '#E59A35'])),
      path('M-18 -34 C-16 -54 -4 -58 6 -60 C16 -56 18 -44 20 -35 C8 -30 -8 -30 -18 -34Z', linear(MATERIALS.straw)),
    )
  );
};

export const marketStall = (): string => {
  const stripe = (index: number): string =>
    path(
      `M${index * 17 - 8.5} -40 L${index * 17 + 8.5} -40 L${index * 20 + 10} -8 C${index * 20 + 10} 2 ${index * 20 - 10} 2 ${index * 20 - 10} -8Z`,
      linear(index % 2 ? ['#FFFDF2', '#EBD6D8'] : ['#FF8A66', '#F04A42', '#C92A4C']),
    );
  const fruit = [
    [-18, '#FF6A4A'],
    [0, '#FFC83A'],
    [18, '#7CCB4A'],
  ] as const;
  return (
    group(clay(3), box(-38, -6, 76, 46, 6, linear(MATERIALS.wood))) +
    box(-28, 2, 56, 18, 3, '#4B2236') +
    fruit.map(([x, colour]) => group(clay(1.6), ellipse(x, 16, 9.5, 9, colour))).join('') +
    group(clay(2.6), box(-42, 18, 84, 10, 4, linear(['#FBD29A', '#C98450']))) +
    group(clay(4), ...[-2, -1, 0, 1, 2].map(stripe)) +
    group(clay(2), box(-46, -46, 92, 10, 5, linear(['#FBD29A', '#C98450'])))
  );
};

export const lark = (): string =>
  clayPath('M26 6 C44 2 56 -8 62 -4 C62 8 46 22 26 22Z', ['#A8633F', '#7A3D30'], 3) +
  stroke('M-6 40 v12 M10 40 v12', '#F58A3A', 5) +
  clayPath('M-8 -36 C-6 -54 8 -62 18 -60 C14 -52 14 -44 8 -36Z', ['#C98450', '#8A4A32'], 3) +
  clayPath(
    'M-38 -8 C-38 -36 -14 -46 4 -42 C28 -38 40 -14 38 10 C36 34 16 44 -4 44 C-28 44 -38 20 -38 -8Z',
    ['#E2A06A', '#B56D45', '#7C4136'],
    7,
  ) +
  clayPath('M-37 -2 C-30 -14 -8 -10 0 10 C4 26 0 40 -10 43 C-30 40 -38 20 -37 -2Z', ['#FFF6E0', '#F6D6B4'], 4, {
    halo: 0.15,
  }) +
  clayPath('M4 0 C22 -8 38 0 40 14 C36 30 20 34 8 26 C0 18 0 6 4 0Z', ['#C98450', '#95553A', '#6C352F'], 4) +
  stroke('M14 12 q10 6 20 2 M14 20 q8 5 15 2', '#E8B07A', 3, 'opacity=".7"') +
  clayPath('M-34 -22 C-46 -22 -54 -16 -56 -12 C-50 -8 -40 -8 -32 -12Z', ['#FFC266', '#F58A3A', '#C4503A'], 2.2) +
  ellipse(-19, -22, 6.5, 8, '#2B1220') +
  ellipse(-16.8, -25, 2.4, 3, '#fff') +
  ellipse(-24, -8, 6, 4, '#FF7A62', 'opacity=".5"');

/** The gnome reaches from 70 units above the origin to 48 below it. */
export const gnome = (): string =>
  clayPath(
    'M-30 44 C-34 10 -20 -6 0 -6 C20 -6 34 10 30 44 C14 50 -14 50 -30 44Z',
    ['#7FB6FF', '#3F7AE6', '#3047B4'],
    5,
  ) +
  group(clay(3), box(-31, 26, 62, 9, 4, '#6A3A2E'), box(-8, 23, 16, 15, 4, '#FFD24A')) +
  group(clay(4), ellipse(0, -6, 20, 18, linear(MATERIALS.skin))) +
  clayPath(
    'M-25 -4 C-12 -6 -8 2 0 2 C8 2 12 -6 25 -4 C26 18 12 34 0 36 C-12 34 -26 18 -25 -4Z',
    ['#FFFFFF', '#F1ECF7', '#BFB5D6'],
    5,
  ) +
  group(clay(2), ellipse(0, -2, 7.5, 6, '#FF9A78')) +
  ellipse(-10, -11, 2.8, 4, '#33192A') +
  ellipse(10, -11, 2.8, 4, '#33192A') +
  clayPath(
    'M-30 -14 C-22 -40 -8 -62 14 -70 C12 -50 26 -34 30 -14 C14 -24 -14 -24 -30 -14Z',
    ['#FF8A66', '#F04A42', '#B9274C'],
    5,
  );
