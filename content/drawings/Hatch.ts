import { MATERIALS } from '../art/Palette.ts';
import { box, clay, clayPath, clip, ellipse, glow, group, linear, place, stroke } from '../art/Svg.ts';
import { grass } from './Plants.ts';

/** The burrow's hatch, seen from above. The origin is the middle of the hole. */

const HOLE = box(-128, -30, 256, 60, 24, '#1B0F26');
const PEBBLE = ['#EFEAF0', '#BDB4CB', '#8078A0'] as const;

export const hatchMound = (): string =>
  clayPath(
    'M-172 16 C-178 -26 -142 -52 -108 -66 C-78 -100 -30 -104 8 -102 C56 -102 92 -86 116 -62 C150 -50 176 -22 172 16 C140 34 -140 34 -172 16Z',
    ['#C4DD62', ['#86B84A', 0.45], '#3F7E48'],
    9,
    { halo: 0.35, haloColour: '#1d2c0d', shadeOpacity: 0.6 },
  ) +
  stroke(
    'M-66 -78 q-3 -7 -7 -11 M-66 -78 q0 -8 2 -13 M-66 -78 q4 -5 8 -8 M44 -84 q-3 -7 -7 -11 M44 -84 q0 -8 2 -13 M44 -84 q4 -5 8 -8 M112 -46 q-3 -7 -7 -11 M112 -46 q0 -8 2 -13 M112 -46 q4 -5 8 -8',
    '#E4F79A',
    3,
    'opacity=".5"',
  ) +
  group(clay(4, { halo: 0.3 }), box(-152, -46, 304, 81, 36, linear(MATERIALS.soilRow))) +
  group(clay(3.4, { halo: 0.45 }), box(-141, -40, 282, 73, 28, linear(MATERIALS.wood))) +
  stroke('M-70 -40 v9 M0 -40 v9 M70 -40 v9 M-70 30 v3 M0 30 v3 M70 30 v3', '#7A452F', 2.6, 'opacity=".6"') +
  HOLE +
  clip(HOLE, ellipse(0, -34, 136, 22, '#0C0614', 'opacity=".7"'));

export const hatchGlow = (): string =>
  clip(
    HOLE,
    glow(0, 26, 120, 46, ['#FFD36A', ['#FF9A3C', 0.45, 0.6], ['#FF9A3C', 1, 0]]) +
      group(clay(2, { halo: 0.5 }), box(-46, 2, 92, 9, 4, linear(['#B9774A', '#7A452F']))) +
      group(clay(2, { halo: 0.5 }), box(-56, 15, 112, 11, 4, linear(['#E0A062', '#A4603F']))),
  );

/** One closed wing of the hatch, from its hinge to the middle of the hole. */
export function hatchWing(side: 'left' | 'right', face: 'outside' | 'inside'): string {
  const paint = face === 'outside' ? MATERIALS.teal : (['#A86C48', '#7E4A36', '#52302C'] as const);
  const x = (value: number): number => (side === 'left' ? value : -value);
  const outline = `M${x(127)} -29 L${x(22)} -29 C${x(7)} -29 ${x(2)} -20 ${x(2)} -6 L${x(2)} 6 C${x(2)} 20 ${x(7)} 29 ${x(22)} 29 L${x(127)} 29Z`;
  const band = box(
    Math.min(x(8), x(112)),
    -5,
    104,
    10,
    4,
    linear(face === 'outside' ? ['#FFE17A', '#E09A35'] : ['#8D86A8', '#5E5680']),
  );
  return (
    clayPath(outline, paint, 4, { halo: 0.3 }) +
    stroke(
      `M${x(34)} -27 V27 M${x(66)} -28 V28 M${x(97)} -28 V28`,
      face === 'outside' ? '#125C8C' : '#3A2024',
      2.4,
      'opacity=".5"',
    ) +
    group(clay(1.6, { halo: 0.3 }), band) +
    (face === 'outside' ? place(x(113), 13, group(clay(1.6), ellipse(0, 0, 6, 6, '#FFD24A'))) : '')
  );
}

export const hatchStones = (): string =>
  group(
    clay(3),
    ellipse(-150, 18, 17, 11, linear(PEBBLE)),
    ellipse(-126, 25, 10, 7, linear(PEBBLE)),
    ellipse(148, 20, 14, 10, linear(PEBBLE)),
  ) +
  place(-92, 33, grass(2), { scale: 0.9 }) +
  place(96, 34, grass(4), { scale: 0.8 });

export const hatchTuft = (): string => place(0, 0, grass(3), { scale: 1.15 });
