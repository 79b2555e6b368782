import { MATERIALS } from '../art/Palette.ts';
import { seededRandom } from '../art/Random.ts';
import type { Stops } from '../art/Svg.ts';
import { clay, clayPath, contactShadow, ellipse, group, linear, num, path, place, stroke } from '../art/Svg.ts';

/** Small, inconspicuous decorations of the meadow. Each is centred on the origin and measured in field pixels. */

const QUIET = { halo: 0.2, haloColour: '#33451b', shadeOpacity: 0.4, lightOpacity: 0.4 } as const;

type Spot = readonly [x: number, y: number, scale: number];

/** A short blade of grass that grows from the origin. */
const blade = (lean: number, height: number, width: number, stops: Stops): string => {
  const half = width / 2;
  return path(
    `M${num(-half * 0.8)} 0 C${num(-half)} ${num(-height * 0.5)} ${num(lean - half)} ${num(-height * 0.75)} ${num(lean - half * 0.4)} ${num(-height * 0.94)} Q${num(lean)} ${num(-height * 1.05)} ${num(lean + half * 0.4)} ${num(-height * 0.94)} C${num(lean + half)} ${num(-height * 0.7)} ${num(half)} ${num(-height * 0.45)} ${num(half * 0.8)} 0 Q0 1.6 ${num(-half * 0.8)} 0Z`,
    linear(stops, 'down'),
  );
};

const LIGHT_BLADES: Stops = ['#BFD873', '#8FB052', ['#7E9C4A', 1, 0.2]];
const DARK_BLADES: Stops = ['#A9C860', '#6F9443', ['#5A7B3A', 1, 0.35]];

export const sprig = (seed: number, isDark = false): string => {
  const random = seededRandom(seed);
  const stops = isDark ? DARK_BLADES : LIGHT_BLADES;
  const leans = [-6.5, 6, -1.5, 2.5].slice(0, 3 + (seed % 2));
  return group(
    clay(0.7, QUIET),
    ...leans.map((lean, index) =>
      place(lean * 0.45, 4, blade(lean * 0.9, 7 + random() * 3 + (index > 1 ? 4 : 0), 3.4, stops)),
    ),
  );
};

const flatDaisy = (petals: string, heart: string): string =>
  group(
    clay(0.8, { halo: 0.3, haloColour: '#33451b', shadeOpacity: 0.35, lightOpacity: 0.3 }),
    ...[0, 60, 120, 180, 240, 300].map((angle) => ellipse(0, -3.1, 1.95, 2.7, petals, `transform="rotate(${angle})"`)),
  ) + ellipse(0, 0, 1.9, 1.8, heart);

const scattered = (spots: readonly Spot[], draw: (index: number) => string): string =>
  spots.map(([x, y, scale], index) => place(x, y, draw(index), { scale, rotate: index * 23 })).join('');

export const whiteDaisies = (): string =>
  place(-3, 5, sprig(4)) +
  scattered(
    [
      [-13, -1, 1.05],
      [1, -7, 0.9],
      [12, 3, 1.15],
    ],
    () => flatDaisy('#FFFDF4', '#F9BE3C'),
  );

export const yellowFlowers = (): string =>
  place(8, 4, sprig(5)) +
  scattered(
    [
      [-9, 2, 1],
      [4, -5, 0.8],
    ],
    () => flatDaisy('#FFE07A', '#E8923A'),
  );

const trefoil = (): string =>
  [0, 120, 240]
    .map((angle) =>
      path(
        'M0 0 C-4.6 -1.4 -5 -6.6 -2.1 -6.7 C-1 -6.7 -.3 -6.1 0 -5.4 C.3 -6.1 1 -6.7 2.1 -6.7 C5 -6.6 4.6 -1.4 0 0Z',
        linear(['#A5CC66', '#6DA24C', '#4C8043']),
        `transform="rotate(${angle})"`,
      ),
    )
    .join('');

export const cloverPatch = (): string =>
  scattered(
    [
      [-15, 1, 0.85],
      [-6, -6, 1],
      [5, 4, 1.15],
      [14, -4, 0.95],
      [-5, 6, 0.8],
    ],
    () => group(clay(0.9, QUIET), trefoil()),
  );

const PEBBLE = ['#E3DCD6', '#BDB4B4', '#8F8591'] as const;
const SAND_PEBBLE = ['#F7E4C2', '#DDBB8C', '#AE8058'] as const;

export const pebbles = (isSandy = false): string =>
  contactShadow(-2, 4, 13, 4, 0.3) +
  (
    [
      [-6, 0, 7.4],
      [6, 2, 5],
      [13, 4, 2.8],
    ] as const
  )
    .map(([x, y, size]) =>
      group(clay(size * 0.24, QUIET), ellipse(x, y, size, size * 0.74, linear(isSandy ? SAND_PEBBLE : PEBBLE))),
    )
    .join('');

const fallenLeaf = (stops: readonly string[]): string =>
  clayPath('M-8 2 C-6 -5 2 -7 9 -3 C6 4 -2 6 -8 2Z', stops, 0.9, { ...QUIET, halo: 0.3 }) +
  stroke('M-9.5 3 Q-2 .5 5 -2', '#7A4A2C', 0.9, 'opacity=".5"');

const AUTUMN = [
  ['#F6C765', '#DE9A45', '#A9653B'],
  ['#EBA06A', '#C9704A', '#8E4440'],
  ['#D7DC77', '#A9B650', '#768A3E'],
] as const;

export const fallenLeaves = (first = 0): string =>
  (
    [
      [-11, 2, 0.95, -18],
      [4, -5, 0.8, 40],
      [12, 5, 0.7, 170],
    ] as const
  )
    .map(([x, y, scale, rotate], index) =>
      place(x, y, fallenLeaf(AUTUMN[(first + index) % AUTUMN.length] ?? AUTUMN[0]), { scale, rotate }),
    )
    .join('');

export const moleHill = (): string => {
  const soil = linear(['#B98A63', '#956847', '#6E4838']);
  const crumbs = [
    [-17, 6, 2.6],
    [17, 7, 2.9],
    [10, 10, 1.9],
    [-9, 10, 2.1],
  ] as const;
  return (
    contactShadow(0, 7, 18, 5.5, 0.36) +
    group(clay(1, QUIET), ...crumbs.map(([x, y, size]) => ellipse(x, y, size, size * 0.75, soil))) +
    clayPath('M-16 7 C-15 -2 -8 -10 1 -10 C10 -10 15 -1 16 7 C10 11 -11 11 -16 7Z', soil, 3, QUIET) +
    ellipse(1, -6.5, 5, 2.2, '#4A2D26', 'opacity=".55"')
  );
};

/** A puddle that mirrors the sky; the game shows it only in the dark. */
export const puddle = (isLong = false): string => {
  const d = isLong
    ? 'M-24 2 C-26 -4 -14 -7 -6 -6 C2 -9 20 -8 24 -2 C27 3 14 6 6 5 C-4 9 -21 8 -24 2Z'
    : 'M-16 1 C-17 -5 -6 -8 3 -7 C13 -7 19 -2 16 3 C12 8 -13 8 -16 1Z';
  return (
    path(d, linear(['#5FB6D8', '#2C7BA6', '#1D567F'], 'down'), 'opacity=".62"') +
    stroke(isLong ? 'M-18 3 C-10 7 4 4 14 3.4' : 'M-11 3 C-5 6 6 5.4 11 2.4', '#C9F3FF', 1.3, 'opacity=".75"') +
    ellipse(isLong ? 8 : 4, -3, 5.5, 1.5, '#E4FAFF', 'opacity=".8"')
  );
};

const RIM_BLADES: Stops = [
  MATERIALS.grass[0],
  MATERIALS.grass[1],
  [MATERIALS.grass[2], 0.9],
  [MATERIALS.grass[2], 1, 0.5],
];

/** A tuft of grass for the edges of roads. */
export const rimTuft = (seed: number): string => {
  const random = seededRandom(seed);
  const leans = [-12, 12, -6.5, 7, 0];
  return (
    contactShadow(0, 7, 13, 3.6, 0.28) +
    leans
      .map((lean, index) =>
        group(
          clay(1, { ...QUIET, lightOpacity: 0.5 }),
          place(lean * 0.6, 7, blade(lean * 0.75, 9 + index * 1.8 + random() * 2.5, 6, RIM_BLADES)),
        ),
      )
      .join('')
  );
};
