import { box, clay, clayPath, clip, ellipse, glow, group, linear, num, path, stroke } from '../art/Svg.ts';
import { grassHem } from './Plants.ts';

/** The gate, a burrow in a grassy mound, 225 units wide. The origin is the middle of its sill. */

const PEBBLE = ['#EFEAF0', '#BDB4CB', '#8078A0'] as const;

const GRASS_TICKS = [
  [-66, -60],
  [-84, -34],
  [-34, -84],
  [70, -50],
  [90, -24],
  [58, -72],
  [-96, -14],
  [78, -10],
] as const;

/** Returns the outline of an arched opening; `r` is half its width. */
const arch = (r: number): string =>
  `M${-r} 8 L${-r} -10 C${-r} ${num(-10 - r * 1.24)} ${r} ${num(-10 - r * 1.24)} ${r} -10 L${r} 8`;

const chimney = (): string =>
  group(clay(3), box(44, -112, 17, 34, 5, linear(['#E2A074', '#B56A4C', '#7D4038']))) +
  group(clay(2), box(41, -118, 23, 10, 4.5, linear(['#F0EAF2', '#B4AFC8', '#7C7599'])));

const mound = (): string =>
  clayPath(
    'M-112 8 C-110 -20 -92 -40 -78 -52 C-66 -82 -38 -98 -4 -98 C30 -99 62 -88 78 -58 C98 -46 112 -22 112 8 C70 20 -70 20 -112 8Z',
    ['#CBE662', ['#86C04A', 0.45], '#2F7A46'],
    11,
    { halo: 0.4, haloColour: '#1d2c0d', shadeOpacity: 0.75 },
  ) +
  GRASS_TICKS.map(([x, y]) =>
    stroke(`M${x} ${y} q-2 -5 -5 -8 M${x} ${y} q0 -6 1 -10 M${x} ${y} q3 -4 6 -6`, '#E4F79A', 2.6, 'opacity=".5"'),
  ).join('');

const inside = (): string =>
  clip(
    `<path d="${arch(42)}Z"/>`,
    box(-50, -70, 100, 90, 0, linear(['#1F1030', '#3F1C34', '#8A4427'], 'down')) +
      glow(0, 8, 46, 40, ['#FFD36A', ['#FF9A3C', 0.45, 0.6], ['#FF9A3C', 1, 0]]) +
      group(clay(2, { halo: 0.5 }), box(-30, -14, 60, 9, 3, linear(['#B9774A', '#7A452F']))) +
      group(clay(2, { halo: 0.5 }), box(-36, -5, 72, 10, 3, linear(['#E0A062', '#A4603F']))),
  );

const timberArch = (): string => {
  const joints = [-62, -31, 0, 31, 62].map((angle) => {
    const turn = ((angle - 90) * Math.PI) / 180;
    const at = (rx: number, ry: number): string => `${num(Math.cos(turn) * rx)} ${num(-12 + Math.sin(turn) * ry)}`;
    return stroke(`M${at(44, 39)} L${at(57, 51)}`, '#7A452F', 2.2, 'opacity=".55"');
  });
  return (
    group(clay(3.6, { halo: 0.45 }), stroke(arch(50), linear(['#FFD699', '#DE9758', '#A15B3E']), 17)) + joints.join('')
  );
};

const openDoor = (): string =>
  clayPath(
    'M50 10 C50 -30 58 -56 66 -58 C80 -54 86 -30 85 12 C74 15 60 14 50 10Z',
    ['#6FE0E0', '#23A7C0', '#1B6FA6'],
    3.5,
    { halo: 0.5 },
  ) +
  stroke('M62 -50 C58 -30 57 -8 58 12 M74 -48 C75 -28 75 -6 74 13', '#125C8C', 2, 'opacity=".5"') +
  group(clay(1.4), ellipse(79, -16, 4, 4.6, '#FFD24A'));

const featherShield = (): string =>
  clayPath(
    'M-17 -84 C-17 -62 -8 -54 0 -50 C8 -54 17 -62 17 -84 C10 -90 -10 -90 -17 -84Z',
    ['#FFE98E', '#F9BC42', '#D5812C'],
    3.2,
    { halo: 0.5 },
  ) +
  path('M-7 -60 C-10 -74 -2 -82 8 -83 C9 -73 6 -64 -4 -62Z', '#fff') +
  stroke('M-9 -57 C-5 -67 0 -73 5 -79', '#D5812C', 1.8);

const foot = (): string =>
  group(
    clay(2.8),
    ellipse(-64, 6, 13, 9, linear(PEBBLE)),
    ellipse(-80, 10, 8, 6, linear(PEBBLE)),
    ellipse(96, 9, 10, 7, linear(PEBBLE)),
  ) +
  group(
    clay(1.5, { halo: 0.3, haloColour: '#22360f' }),
    grassHem(-116, -84, 14),
    grassHem(86, 116, 15),
    grassHem(-62, -46, 14),
  );

export const gate = (): string => chimney() + mound() + inside() + timberArch() + openDoor() + featherShield() + foot();
