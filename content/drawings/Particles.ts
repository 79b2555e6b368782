import type { Stops } from '../art/Svg.ts';
import { clay, clayPath, ellipse, group, halo, linear, num, path, radial, stroke } from '../art/Svg.ts';

/** Pictures of particles. Each fills the box given in its comment, from the upper left corner. */

/** A boot print with its toes up, 16 x 24. */
export const bootPrint = (side: 'left' | 'right'): string => {
  const print =
    path('M8 1 C13 1 14.5 6 13.5 10 C13 13 12 14 12 15.5 L4.5 15.5 C4 13 2 11 2 7 C2 3 4 1 8 1Z', '#2B1A16') +
    path('M4.5 17.5 L12 17.5 C12.5 21 11 23 8.3 23 C5.5 23 4 21 4.5 17.5Z', '#2B1A16');
  return side === 'left' ? print : `<g transform="translate(16 0) scale(-1 1)">${print}</g>`;
};

const PUFF_BALLS = [
  [
    [28, 40, 22],
    [46, 30, 19],
    [50, 48, 15],
    [32, 24, 13],
  ],
  [
    [36, 38, 24],
    [20, 30, 13],
    [53, 44, 14],
    [46, 22, 13],
  ],
  [
    [26, 32, 18],
    [46, 42, 21],
    [28, 52, 14],
    [48, 20, 12],
  ],
] as const;

const PUFF_COLOURS: Stops = [
  ['#FFFFFF', 0, 0.95],
  ['#FFFDF6', 0.55, 0.8],
  ['#F1E8DA', 0.85, 0.35],
  ['#EADFCF', 1, 0],
];

/** Puffs of dust, 72 x 72 each. */
export const SMOKE_PUFFS = PUFF_BALLS.map((balls) => (): string => {
  const colour = radial(PUFF_COLOURS, 0.55, 0.42, 0.56);
  return balls.map(([x, y, r]) => ellipse(x, y, r * 1.15, r * 1.15, colour)).join('');
});

/** A falling leaf, 18 x 14. */
export const fallingLeaf = (stops: readonly string[], bend: number): string =>
  clayPath(`M1.5 11 C2 ${4 - bend} 9 ${0.5 - bend} 16.5 2 C16 ${9 + bend} 9 ${13 + bend} 1.5 11Z`, stops, 1, {
    halo: 0.25,
  }) + stroke('M3.5 10 Q8 8.5 13 4.5', '#F1FFC0', 1, 'opacity=".6"');

/** Straw, ear, husk and grain, 18 x 8 each. */
export const WHEAT_BITS: readonly (() => string)[] = [
  () => group(clay(0.7), stroke('M2.5 5.5 Q9 1.5 15.5 3.5', linear(['#FFE391', '#DDA041'], 'down'), 3.2)),
  () =>
    group(
      clay(0.7),
      ...[4, 7.5, 11].flatMap((x) => [2.6, 5.4].map((y) => ellipse(x, y, 2.8, 1.7, linear(['#FFF0A0', '#F0AC35'])))),
      ellipse(14.5, 4, 2.6, 1.6, '#FFE07A'),
    ),
  () => clayPath('M2 4 C5 .5 13 .5 16 3 C12 7.5 5 8 2 4Z', ['#FFF6CC', '#E7BE62'], 0.7),
  () => group(clay(0.9), ellipse(9, 4, 5, 3, linear(['#FFE98E', '#F0A52F', '#C4762A']))),
];

/** A chip of wood, 16 x 10. It is very light, because the game tints it. */
export const woodChip = (): string =>
  clayPath('M1.5 6 L5 1.5 L14.5 2.5 L12.5 8 L4 8.5Z', ['#FFFFFF', '#FFF8EE', '#E8DCD2'], 1, { halo: 0.2 });

const LUMPS = {
  crumb: 'M5 17 C3 10 8 4 16 4 C24 3 30 9 29 16 C29 23 23 27 16 26 C10 26 6 23 5 17Z',
  clod: 'M4 14 C5 7 12 5 18 7 C26 6 30 12 28 19 C26 26 18 26 12 25 C6 24 3 20 4 14Z',
};

// `lump` and `clayStar` are very light, because the game tints them.

/** A piece of a crop or of earth, 32 x 30. */
export const lump = (shape: keyof typeof LUMPS): string =>
  clayPath(LUMPS[shape], ['#FFFFFF', '#E4DEE2', '#A99CB4'], 3, { halo: 0.45 }) +
  ellipse(20, 10, 4.5, 3, '#fff', 'opacity=".9"');

/** A puffy star, 48 x 48. */
export const clayStar = (): string => {
  const points = Array.from({ length: 10 }, (_, i) => {
    const reach = i % 2 === 0 ? 18 : 10;
    const angle = (i / 5 - 0.5) * Math.PI;
    return `${num(24 + Math.cos(angle) * reach)} ${num(25 + Math.sin(angle) * reach)}`;
  });
  const round = 'stroke="#fff" stroke-width="7" stroke-linejoin="round"';
  return group(
    clay(3.4, { halo: 0.4 }),
    path(`M${points.join('L')}Z`, linear(['#FFFFFF', '#F2ECEE', '#BDB0C4']), round),
  );
};

/** One or two wavy lines of foam that fill the given box. */
export function foamLine(w: number, h: number, rows: 1 | 2): string {
  const wave = (x: number, y: number, length: number, rise: number): string =>
    `M${num(x)} ${num(y)} q${num(length / 4)} ${num(-rise)} ${num(length / 2)} 0 t${num(length / 2)} 0`;
  if (rows === 1) return stroke(wave(5, h * 0.5, w - 10, h * 0.44), '#fff', h * 0.17);
  return (
    stroke(wave(4, h * 0.3, w * 0.72, h * 0.28), '#fff', h * 0.16) +
    stroke(wave(w * 0.5, h * 0.76, w * 0.45, h * 0.2), '#fff', h * 0.15, 'opacity=".75"')
  );
}

export const glint = (w: number, h: number): string =>
  stroke(`M5 ${h * 0.62} Q${w * 0.5} ${h * 0.1} ${w - 5} ${h * 0.62}`, '#fff', h * 0.26);

/** A small bird with its wings half open, looking to the right, 256 x 192. */
export const smallBird = (): string => {
  const back = ['#E2A06A', '#B56D45', '#7C4136'] as const;
  const wing = ['#F0B988', '#A8623F', '#6C352F'] as const;
  return (
    clayPath('M62 122 C40 120 18 128 6 142 C24 152 52 152 76 142Z', ['#A8633F', '#7A3D30'], 5) +
    clayPath('M112 84 C92 50 58 22 22 14 C30 52 56 96 104 116Z', wing, 6) +
    clayPath(
      'M60 120 C62 84 104 66 146 62 C150 40 172 26 194 30 C220 34 232 58 222 82 C216 132 176 166 124 164 C84 162 60 146 60 120Z',
      back,
      12,
    ) +
    clayPath(
      'M216 88 C200 80 168 92 152 116 C140 136 128 154 124 163 C176 166 212 132 216 88Z',
      ['#FFF6E0', '#F6D6B4'],
      6,
      { halo: 0.15 },
    ) +
    clayPath('M222 56 C238 54 250 60 254 67 C246 73 232 74 222 71Z', ['#FFC266', '#F58A3A', '#C4503A'], 4) +
    clayPath('M176 34 C164 16 146 10 134 14 C140 26 150 38 160 42Z', ['#C98450', '#8A4A32'], 4) +
    ellipse(200, 57, 10, 12.5, '#2B1220') +
    ellipse(203.5, 52, 3.8, 4.6, '#fff') +
    ellipse(206, 77, 9, 6, '#FF7A62', 'opacity=".5"') +
    clayPath('M148 92 C130 92 96 58 64 52 C62 92 88 134 132 132 C152 130 160 104 148 92Z', wing, 7) +
    stroke('M84 74 C96 92 112 104 130 108 M78 90 C92 108 108 118 124 120', '#FFD9AE', 5, 'opacity=".6"')
  );
};

/** Adds a halo to a finished picture that serves as a particle. */
export const lifted = (svg: string): string => group(halo(1.2, 0.4), svg);
