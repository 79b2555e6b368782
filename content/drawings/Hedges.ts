import { clay, ellipse, group, linear, path, place } from '../art/Svg.ts';

/** Thorny hedges, assembled from round bushes that join without gaps. */

const LEAVES = ['#5FB85C', '#2F8A55', '#1B5B50'] as const;
const LEAF_CLAY = { halo: 0.4, haloColour: '#0f2a1e' } as const;

type Lobe = readonly [x: number, y: number, rx: number, ry: number];

const leafy = (lobes: readonly Lobe[]): string =>
  lobes
    .map(([x, y, rx, ry]) =>
      group(clay(Number((ry * 0.17).toFixed(1)), LEAF_CLAY), ellipse(x, y, rx, ry, linear(LEAVES))),
    )
    .join('');

/** A thorn, tilted by `angle` degrees from upright. */
const thorn = (x: number, y: number, angle: number): string =>
  place(
    x,
    y,
    path(
      'M-3.6 0 C-2 -5 -1 -9 .4 -13 C1.6 -9 2.6 -5 3.6 0 C2 2 -2 2 -3.6 0Z',
      linear(['#FFF4D6', '#F2C9A0', '#B77A78']),
    ),
    { rotate: angle },
  );

const thorns = (points: readonly (readonly [x: number, y: number, angle: number])[]): string =>
  group(clay(1, { halo: 0.4 }), ...points.map(([x, y, angle]) => thorn(x, y, angle)));

const wildRose = (x: number, y: number): string =>
  place(
    x,
    y,
    group(
      clay(1.2, { halo: 0.35 }),
      ...[0, 72, 144, 216, 288].map((angle) =>
        ellipse(0, -5, 4.2, 4.8, linear(['#FFC0DA', '#FF6FA3', '#D63A82'], 'down'), `transform="rotate(${angle})"`),
      ),
    ) + ellipse(0, 0, 3, 3, '#FFD24A'),
  );

/** One bush of a hedge that runs from left to right, 98 wide and 100 high. The origin is its lower left corner. */
export const hedgeBush = (): string =>
  leafy([
    [25, -52, 25, 24],
    [72, -54, 26, 25],
    [49, -72, 28, 25],
    [20, -23, 20, 22],
    [78, -23, 20, 22],
    [49, -30, 30, 29],
  ]) +
  thorns([
    [22, -74, -28],
    [52, -95, 6],
    [80, -76, 32],
    [14, -36, -50],
    [84, -38, 50],
    [38, -44, -14],
    [66, -28, 18],
  ]) +
  wildRose(30, -22) +
  wildRose(66, -56);

/** The right end of a hedge that runs from left to right. */
export const hedgeEnd = (): string =>
  leafy([
    [22, -50, 24, 24],
    [48, -62, 26, 25],
    [70, -40, 21, 22],
    [18, -23, 21, 22],
    [80, -17, 17, 17],
    [46, -28, 29, 28],
  ]) +
  thorns([
    [24, -72, -22],
    [54, -85, 10],
    [82, -54, 44],
    [94, -20, 66],
    [36, -42, -12],
    [62, -24, 20],
  ]) +
  wildRose(52, -46);

/** A hedge that runs away from the viewer: one bush every `step` units, drawn from back to front. */
export function hedgeAway(count: number, step: number): string {
  const cushion =
    leafy([
      [-24, -30, 23, 23],
      [24, -32, 23, 24],
      [0, -44, 27, 24],
      [0, -20, 31, 25],
    ]) +
    thorns([
      [-42, -40, -52],
      [-8, -62, -8],
      [42, -42, 52],
      [10, -24, 12],
    ]);
  return Array.from({ length: count }, (_, index) =>
    place(0, index * step, cushion + (index % 2 ? wildRose(-20, -26) : wildRose(22, -28))),
  ).join('');
}
