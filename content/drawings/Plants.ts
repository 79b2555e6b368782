import { MATERIALS } from '../art/Palette.ts';
import { seededRandom } from '../art/Random.ts';
import { clay, clayPath, ellipse, group, linear, num, path } from '../art/Svg.ts';
import { leafMarks } from './Trees.ts';

/** Low plants. Each stands on the origin unless stated otherwise. */

/** A tuft of grass, about 30 units high; `seed` varies its shape. */
export function grass(seed: number): string {
  const random = seededRandom(seed);
  const [light, base, shade] = MATERIALS.grass;
  // The foot fades into the meadow.
  const fill = linear([light, [base, 0.46], [shade, 0.8], [shade, 1, 0]], 'down');
  const count = 5 + Math.floor(random() * 2);
  const blades = Array.from({ length: count }, (_, index) => {
    const side = index / (count - 1) - 0.5;
    return { side, height: 20 + random() * 12 - Math.abs(side) * 14 };
  });
  // The middle blades are the tallest and stand in front.
  blades.sort((a, b) => Math.abs(b.side) - Math.abs(a.side));
  const shapes = blades.map(({ side, height }) => {
    const x = side * 22;
    const tip = x + side * 26 + (random() - 0.4) * 5;
    return path(
      `M${num(x - 4.6)} 0 C${num(x - 4)} ${num(-height * 0.5)} ${num(tip - 3)} ${num(-height * 0.8)} ${num(tip)} ${num(-height)} C${num(tip + 2)} ${num(-height * 0.6)} ${num(x + 5)} ${num(-height * 0.4)} ${num(x + 4.6)} 0Z`,
      fill,
    );
  });
  return group(clay(1.5, { halo: 0.22, haloColour: '#22360f', lightOpacity: 0.5 }), ...shapes);
}

/** A leaf that grows from x, y, tilted by `angle` degrees from upright. */
export const leaf = (
  x: number,
  y: number,
  angle: number,
  length: number,
  width = 8,
  stops: readonly string[] = ['#C9EA5E', '#7DC043', '#3B8F47'],
): string =>
  `<path transform="translate(${x} ${y}) rotate(${angle})" d="M0 0 C${-width} ${num(-length * 0.35)} ${num(-width * 0.7)} ${num(-length * 0.8)} 0 ${-length} C${num(width * 0.7)} ${num(-length * 0.8)} ${width} ${num(-length * 0.35)} 0 0Z" fill="${linear(stops)}"/>`;

const LOBES = [
  [-28, -18, 20],
  [28, -18, 20],
  [0, -26, 26],
] as const;

const BERRIES = [
  [-18, -16],
  [4, -12],
  [20, -20],
  [-4, -34],
] as const;

export const bush = (withBerries = false): string =>
  LOBES.map(([x, y, r]) =>
    group(
      clay(Number((r * 0.17).toFixed(1)), { halo: 0.34, haloColour: '#143018' }),
      ellipse(x, y, r * 1.08, r, linear(MATERIALS.leafOak)),
    ),
  ).join('') +
  leafMarks([
    [8, -40],
    [26, -26],
    [-26, -24],
  ]) +
  (withBerries ? BERRIES.map(([x, y]) => group(clay(1.4), ellipse(x, y, 5, 5, '#FF5A5F'))).join('') : '');

/** A flower seen from above, 10 units wide and centred on the origin. */
export const daisy = (colour = '#fff'): string =>
  [0, 72, 144, 216, 288].map((angle) => ellipse(0, -2.7, 1.7, 2.6, colour, `transform="rotate(${angle})"`)).join('') +
  ellipse(0, 0, 1.5, 1.5, '#FFC83A');

/** A fringe of grass along the foot of an object, from one x to the other. */
export function grassHem(from: number, to: number, y: number): string {
  const count = Math.round(Math.abs(to - from) / 9);
  const step = (to - from) / count;
  let d = `M${from} ${y - 5}`;
  for (let i = 0; i < count; i++) {
    const x = from + i * step;
    d += ` Q${num(x + step * 0.1)} ${y + 1} ${num(x + step * 0.45)} ${num(y + 5 + (i % 3) * 1.6)} Q${num(x + step * 0.8)} ${y} ${num(x + step)} ${y - 5}`;
  }
  return path(
    `${d} Q${num((from + to) / 2)} ${y - 16} ${from} ${y - 5}Z`,
    linear(['#C6E266', '#84B84A', '#4B9049'], 'down'),
  );
}

/** A water lily with its leaf, seen from above and centred on the origin. */
export const lily = (): string => {
  const petals = [-50, -20, 20, 50, 0].map((angle) =>
    ellipse(-3, -7, 3.2, 6.5, linear(['#FFE3F0', '#FF9CC4'], 'down'), `transform="rotate(${angle} -3 -1)"`),
  );
  return (
    clayPath('M0 0 L13 -5 A15 8.5 0 1 0 13 4.5Z', ['#A6E05A', '#55B44C', '#278457'], 1.5, {
      haloColour: '#083a66',
      halo: 0.45,
    }) +
    group(clay(1.3), ...petals) +
    ellipse(-3, -4, 2, 2, '#FFD24A')
  );
};
