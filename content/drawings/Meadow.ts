import { MATERIALS } from '../art/Palette.ts';
import { seededRandom } from '../art/Random.ts';
import type { Stops } from '../art/Svg.ts';
import { clay, clayPath, ellipse, group, linear, num, path, place, stroke } from '../art/Svg.ts';
import { leaf } from './Plants.ts';

type Blades = readonly [light: string, base: string, shade: string];

/** Wild plants and stones of the fields. Each stands on the origin. */

const SOFT = { halo: 0.24, haloColour: '#22360f', lightOpacity: 0.5 } as const;

/** A thick blade of grass from `x` on the ground to a round tip above `tipX`. */
function blade(x: number, tipX: number, height: number, width: number, [light, base, shade]: Blades): string {
  const half = width / 2;
  const stops: Stops = [light, [base, 0.42], [shade, 0.86], [shade, 1, 0.7]];
  return path(
    `M${num(x - half * 0.8)} 0 C${num(x - half * 1.2)} ${num(-height * 0.4)} ${num(tipX - half * 0.95)} ${num(-height * 0.72)} ${num(tipX - half * 0.2)} ${num(-height * 0.96)} Q${num(tipX + half * 0.08)} ${num(-height * 1.03)} ${num(tipX + half * 0.3)} ${num(-height * 0.95)} C${num(tipX + half * 0.75)} ${num(-height * 0.7)} ${num(x + half * 1.2)} ${num(-height * 0.42)} ${num(x + half * 0.8)} 0 Q${num(x)} ${num(half * 0.4)} ${num(x - half * 0.8)} 0Z`,
    linear(stops, 'down'),
  );
}

export interface TuftShape {
  seed: number;
  blades: number;
  height: number;
  /** Distance by which the outermost tips lean apart. */
  spread: number;
  /** Width of the tuft on the ground. */
  foot: number;
  bladeWidth: number;
  /** Whether to use the calmer colours of large areas of grass. */
  isCalm?: boolean;
}

/** Colours of the tall blades at the back and the short ones in front. */
const TUFT_COLOURS = [['#B9D75F', '#7BAE45', '#47823D'], MATERIALS.grass] as const;
const CALM_COLOURS = [
  ['#BFDB68', '#7FAE4A', '#3F7440'],
  ['#D3E97C', '#92BF50', '#4A8243'],
] as const;

export function tuft({ seed, blades, height, spread, foot, bladeWidth, isCalm = false }: TuftShape): string {
  const random = seededRandom(seed);
  const row = (count: number, scale: number, lean: number, colours: Blades): string => {
    const shapes = Array.from({ length: count }, (_, index) => {
      const side = count === 1 ? 0 : (index / (count - 1)) * 2 - 1;
      const reach = (1 - 0.36 * side * side) * (0.84 + random() * 0.16);
      const x = side * foot * 0.5;
      // The foot of a tuft is round, so its outer blades stand farther back.
      const svg = blade(
        x,
        x + (side * spread * 0.5 + (random() - 0.5) * spread * 0.12) * lean,
        height * scale * reach,
        bladeWidth,
        colours,
      );
      return { svg: place(0, -0.16 * foot * side * side, svg), side };
    });
    return shapes
      .sort((a, b) => Math.abs(b.side) - Math.abs(a.side))
      .map(({ svg }) => svg)
      .join('');
  };
  const [tall, short] = isCalm ? CALM_COLOURS : TUFT_COLOURS;
  const back = row(blades, 1, 1, tall);
  const front = row(Math.max(2, blades - 2), 0.56, 0.62, short);
  const softness = Math.max(1, bladeWidth * 0.17);
  return group(clay(softness, SOFT), back) + group(clay(softness, SOFT), front);
}

export const broadLeaves = (): string => {
  const leaves = [
    [-14, -66, 34, 11],
    [14, 66, 34, 11],
    [-9, -36, 44, 12],
    [9, 38, 43, 12],
    [0, 2, 46, 13],
  ] as const;
  return leaves
    .map(([x, angle, length, width]) =>
      group(
        clay(2.2, SOFT),
        leaf(x, 0, angle, length, width, MATERIALS.grass),
        place(x, 0, stroke(`M0 -5 V${-length + 12}`, '#E4F59A', 1.8, 'opacity=".45"'), { rotate: angle }),
      ),
    )
    .join('');
};

const trefoil = (colour: readonly string[]): string =>
  [0, 120, 240]
    .map((angle) =>
      path(
        'M0 0 C-9 -3 -10 -13 -4 -13 C-2 -13 -.5 -12 0 -10.5 C.5 -12 2 -13 4 -13 C10 -13 9 -3 0 0Z',
        linear(colour),
        `transform="rotate(${angle})"`,
      ),
    )
    .join('');

export const clover = (): string => {
  const heads = [
    [-30, -12, 0.85, 10],
    [30, -13, 0.9, -14],
    [-15, -27, 0.95, -8],
    [16, -29, 1, 14],
    [0, -13, 1.15, 4],
  ] as const;
  const stalks = heads.map(([x, y]) => stroke(`M${x * 0.4} 0 Q${x * 0.6} ${y * 0.5} ${x} ${y}`, '#5C9440', 2.4));
  return (
    group(clay(1), ...stalks) +
    heads
      .map(([x, y, scale, rotate]) =>
        group(clay(1.8, SOFT), place(x, y, trefoil(['#A9DC66', '#5FAE4C', '#2F8250']), { scale, rotate })),
      )
      .join('')
  );
};

const daisyHead = (): string =>
  group(
    clay(1.4, { halo: 0.35, haloColour: '#22360f' }),
    ...[0, 51, 103, 154, 206, 257, 309].map((angle) =>
      ellipse(0, -7.5, 4, 5.6, linear(['#FFFFFF', '#F4F0FA', '#D9CFE8'], 'down'), `transform="rotate(${angle})"`),
    ),
  ) + group(clay(0.9, { halo: 0.2 }), ellipse(0, 0, 4.6, 4.4, linear(['#FFE884', '#FFC02E', '#EE8F2A'])));

export const daisies = (): string => {
  const heads = [
    [-13, -20, 0.9],
    [14, -24, 0.95],
    [1, -38, 1.05],
  ] as const;
  return (
    group(
      clay(1),
      ...heads.map(([x, y]) => stroke(`M${x * 0.25} 0 Q${x * 0.5} ${y * 0.5} ${x} ${y}`, '#6A9E40', 2.6)),
    ) +
    group(clay(1.4, SOFT), leaf(-2, 0, -62, 20, 6, MATERIALS.grass), leaf(2, 0, 60, 20, 6, MATERIALS.grass)) +
    heads.map(([x, y, scale]) => place(x, y, daisyHead(), { scale })).join('')
  );
};

const bell = (): string =>
  clayPath(
    'M0 -2 C7 -2 8 5 8.5 9 C9 12 11 13 12 15 C8 17 5 14 3.5 15 C2 17 -2 17 -3.5 15 C-5 14 -8 17 -12 15 C-11 13 -9 12 -8.5 9 C-8 5 -7 -2 0 -2Z',
    ['#FFC2DF', '#F578B0', '#C23E93'],
    1.6,
    { halo: 0.35, haloColour: '#22360f' },
  );

export const bellflowers = (): string =>
  group(
    clay(1),
    stroke('M-2 0 C-4 -24 -8 -40 -18 -38 M2 0 C3 -28 8 -50 20 -44 M0 0 C0 -20 0 -26 1 -28', '#5F9A45', 2.8),
  ) +
  group(clay(1.4, SOFT), leaf(-2, 0, -58, 24, 6, MATERIALS.grass), leaf(2, 0, 56, 24, 6, MATERIALS.grass)) +
  place(-19, -37, bell(), { scale: 0.92, rotate: 10 }) +
  place(20, -43, bell(), { rotate: -10 }) +
  place(1, -29, bell(), { scale: 0.95 });

const STONE = ['#F0EBF2', '#BCB4CC', '#7E759C'] as const;

export const boulder = (): string =>
  clayPath('M-45 -2 C-50 -26 -36 -54 -8 -58 C22 -62 46 -38 46 -6 C46 5 -42 6 -45 -2Z', STONE, 6) +
  stroke('M6 -46 q14 2 22 14', '#fff', 4, 'opacity=".4"');

const moss = (d: string): string => clayPath(d, ['#C2E070', '#82B84C', '#4A8B47'], 2, { halo: 0.2 });

export const mossyRocks = (): string =>
  clayPath('M-47 -2 C-50 -24 -38 -50 -14 -52 C10 -54 24 -34 22 -4 C20 5 -44 6 -47 -2Z', STONE, 5.5) +
  moss(
    'M-42 -30 C-38 -46 -26 -54 -12 -53 C2 -53 12 -46 17 -36 C10 -30 6 -38 0 -34 C-6 -28 -12 -36 -18 -32 C-24 -24 -32 -34 -42 -30Z',
  ) +
  clayPath('M4 0 C2 -16 14 -32 30 -31 C44 -30 50 -14 48 -2 C46 4 6 5 4 0Z', STONE, 4) +
  moss('M10 -20 C14 -28 22 -32 30 -31 C38 -31 44 -25 46 -18 C40 -14 36 -21 31 -18 C26 -14 18 -22 10 -20Z');
