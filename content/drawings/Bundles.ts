import { MATERIALS } from '../art/Palette.ts';
import { seededRandom } from '../art/Random.ts';
import { box, clay, clayPath, ellipse, group, linear, place, stroke } from '../art/Svg.ts';
import { leaf } from './Plants.ts';
import { rings } from './Trees.ts';

/** Harvested wood and straw, each centred on the origin. */

const ROPE = ['#FFB08A', '#EE5A48', '#B02C4C'] as const;

interface Bark {
  stops: readonly string[];
  marks: string;
}

const BARKS = {
  oak: { stops: ['#DDA06C', '#A9694A', '#74403A'], marks: 'M-14 -7 h13 M6 -9 h16 M-4 3 h18 M26 2 h8 M-18 9 h10' },
  chestnut: { stops: ['#CF8F66', '#955A44', '#633636'], marks: 'M-12 -8 h20 M20 -5 h12 M-16 2 h9 M2 5 h14 M24 8 h9' },
  birch: { stops: ['#F2D9BC', '#C79F82', '#8A6463'], marks: 'M-13 -9 h8 M4 -6 h10 M24 -9 h8 M-8 2 h12 M14 6 h15' },
  dark: { stops: ['#9A7BB0', '#5D4480', '#33244F'], marks: 'M-14 -7 h13 M6 -9 h16 M-4 3 h18 M26 2 h8 M-18 9 h10' },
} as const satisfies Record<string, Bark>;

export type BarkName = keyof typeof BARKS;

export function lyingLog(bark: BarkName): string {
  const { stops, marks } = BARKS[bark];
  return (
    group(clay(4.4, { halo: 0.45 }), box(-44, -16, 89, 32, 14, linear(stops, 'down'))) +
    stroke(marks, stops[2], 2.6, 'opacity=".5"') +
    group(clay(2, { halo: 0.3 }), rings(-33, 0, 11.5, 15.5))
  );
}

export function standingLog(bark: BarkName): string {
  const { stops } = BARKS[bark];
  return (
    group(clay(3), stroke('M24 -4 C34 -6 40 -14 40 -24', linear(stops), 11)) +
    group(clay(1.8), leaf(41, -26, -28, 18, 7), leaf(41, -26, 38, 20, 7)) +
    clayPath('M-33 -42 C-31 -14 -33 18 -35 42 C-26 56 26 56 35 42 C33 18 31 -14 33 -42Z', stops, 7) +
    stroke('M-16 -16 V6 M-4 12 V32 M12 -20 V-4 M16 18 V34 M-22 22 V30', stops[2], 3.4, 'opacity=".5"') +
    group(clay(2.4, { halo: 0.3 }), rings(0, -41, 33, 15))
  );
}

export function standingSheaf(seed: number): string {
  const random = seededRandom(seed);
  const grain = linear(['#FFF0A0', '#F8C144', '#DA8C2C']);
  const straw = linear(['#FFE391', '#E9B048', '#B97A35'], 'down');
  const ear = [0, 1, 2]
    .flatMap((row) =>
      [-1, 1].map((side) => {
        const [x, y] = [side * 4.4, -row * 8];
        return ellipse(x, y, 4.6, 6.8, grain, `transform="rotate(${side * 22} ${x} ${y})"`);
      }),
    )
    .concat(ellipse(0, -25, 4.4, 7.4, grain))
    .join('');
  const stalks = [-2, -1, 0, 1, 2].map((row) => {
    const sway = (random() - 0.5) * 3;
    return stroke(
      `M${row * 10 + sway} 46 C${row * 6} 30 ${row * 3.5} 14 ${row * 4} 4 C${row * 5} -4 ${row * 8} -10 ${row * 11} -18`,
      straw,
      8.5,
    );
  });
  const ears = [-2, 2, -1, 1, 0].map((row) =>
    place(row * 12, -18 - (2 - Math.abs(row)) * 3, ear, { rotate: row * 13 + (random() - 0.5) * 8 }),
  );
  return (
    group(clay(2), ...stalks) +
    ears.map((svg) => group(clay(1.8), svg)).join('') +
    group(clay(2.2), box(-15, 7, 30, 12, 5.5, linear(ROPE)))
  );
}

const leafyTwig = (): string => {
  const pairs = [
    [-14, 62, 19],
    [-25, 50, 20],
    [-36, 34, 19],
  ] as const;
  return (
    stroke('M0 0 V-38', MATERIALS.darkWood[1], 5) +
    pairs.map(([y, angle, length]) => leaf(0, y, -angle, length, 9) + leaf(0, y, angle, length, 9)).join('') +
    leaf(0, -38, 0, 17, 8.5)
  );
};

export function branchBundle(seed: number): string {
  const random = seededRandom(seed);
  const wood = linear(MATERIALS.darkWood);
  const sticks = [-2, -1, 0, 1, 2].map((row) => {
    const sway = (random() - 0.5) * 5;
    return stroke(`M${row * 10 + sway} 46 L${row * 6} -4`, wood, 9.5);
  });
  const twigs = [-2, 2, -1, 1, 0].map((row) =>
    group(
      clay(2, { halo: 0.4, haloColour: '#12301c' }),
      place(row * 6, 4 - (row % 2) * 3, leafyTwig(), { rotate: row * 15 + (random() - 0.5) * 7 }),
    ),
  );
  return group(clay(2), ...sticks) + twigs.join('') + group(clay(2.2), box(-24, 10, 48, 12, 5.5, linear(ROPE)));
}
