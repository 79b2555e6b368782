import { MATERIALS } from '../art/Palette.ts';
import { box, clay, clayPath, clip, ellipse, group, linear, place, stroke } from '../art/Svg.ts';
import { grass } from './Plants.ts';

/** Parts of the well, 350 units high in total. A part's origin is its joint, or else the middle of the well's foot. */

const STONE = linear(MATERIALS.stone);
const WOOD = linear(MATERIALS.wood);
const DARK_WOOD = linear(MATERIALS.darkWood);
const RING = 'M-112 -106 C-112 -80 112 -80 112 -106 L103 -24 C81 2 -81 2 -103 -24Z';

const roofBeam = (): string => group(clay(4), box(-92, -244, 18, 158, 7, WOOD), box(74, -244, 18, 158, 7, WOOD));

/** Everything behind the bucket: the posts, the back rim and the shaft. */
export const wellBack = (): string =>
  group(clay(6), ellipse(0, -108, 116, 34, STONE)) +
  ellipse(0, -106, 92, 23, '#2A2450') +
  ellipse(0, -98, 82, 15, linear(MATERIALS.water)) +
  roofBeam();

const COURSES = [
  { y: -82, stones: [-78, -28, 24, 76] },
  { y: -52, stones: [-96, -52, 0, 52, 94] },
  { y: -22, stones: [-74, -26, 26, 74] },
] as const;

/** The stone ring in front of the shaft. */
export const wellRing = (): string =>
  clayPath(RING, ['#C9C3D6', '#9790B2', '#655E8A'], 8, { halo: 0.35 }) +
  clip(
    `<path d="${RING}"/>`,
    COURSES.flatMap(({ y, stones }) =>
      stones.map((x) => group(clay(3.4, { halo: 0.3 }), box(x - 23, y - 13, 46, 26, 11, STONE))),
    ).join(''),
  ) +
  clayPath('M-120 -108 C-120 -68 120 -68 120 -108 L116 -90 C104 -56 -104 -56 -116 -90Z', STONE, 5) +
  place(-104, -7, grass(2), { scale: 1.4 }) +
  place(106, -7, grass(4), { scale: 1.3 });

export const wellRoof = (): string =>
  clayPath(
    'M-152 14 C-150 2 -30 -94 0 -98 C30 -94 150 2 152 14 C140 34 96 26 76 18 C50 30 22 28 0 18 C-22 28 -50 30 -76 18 C-96 26 -140 34 -152 14Z',
    MATERIALS.coral,
    9,
    { halo: 0.4 },
  ) +
  stroke(
    'M-94 -20 Q-60 -4 -34 -18 Q0 2 34 -18 Q60 -4 94 -20 M-52 -54 Q-26 -40 0 -54 Q26 -40 52 -54',
    '#A82850',
    5,
    'opacity=".35"',
  ) +
  group(clay(3), ellipse(0, -98, 13, 11, linear(['#FFE98E', '#F2A136'])));

/** The drum that winds up the rope, centred on its origin. */
export const wellDrum = (): string =>
  group(clay(3.4), box(-100, -10, 200, 20, 9, DARK_WOOD)) +
  group(clay(2.4), box(-22, -13, 44, 26, 9, linear(['#FFE9B8', '#E0B173', '#A9743C']))) +
  stroke('M-12 -11 L-7 12 M0 -12 L5 12 M11 -11 L15 11', '#9A6A36', 2.4, 'opacity=".6"');

export const wellCrank = (): string =>
  group(clay(2.6), box(-6, -8, 12, 58, 6, linear(MATERIALS.steel)), ellipse(0, 0, 11, 11, linear(MATERIALS.steel))) +
  group(clay(2.4), box(-10, 38, 38, 15, 7, WOOD));

export const rope = (): string =>
  group(clay(1.4, { halo: 0.3 }), box(-3.5, 0, 7, 100, 3, linear(['#FFE9B8', '#D9A765', '#9A6A36'])));

export const splashDrop = (): string =>
  clayPath('M0 -15 C8 -3 10 2 9 7 C7 15 -7 15 -9 7 C-10 2 -8 -3 0 -15Z', ['#BDF0FF', '#4CC7FA', '#1180D6'], 2, {
    halo: 0.25,
    haloColour: '#083a66',
  });
