import { MATERIALS, MOUTH } from '../art/Palette.ts';
import { blur, box, clay, clayPath, clip, ellipse, group, linear, path, place, stroke } from '../art/Svg.ts';

/**
 * Parts of the worker's skeleton. The origin of each part is its joint. The worker faces left and is about 190 units
 * high, half of which is his head with the hat.
 */

const SHIRT = ['#FFFDF2', '#FFEFD6', '#E8C7BE'] as const;
const FAR_SHIRT = ['#F6E3CE', '#DDBDB8'] as const;
const HAIR = ['#B8623A', '#85392A', '#5B2430'] as const;
const HEM = ['#8FB8FF', '#5585F0'] as const;
const HANDLE = ['#D9935B', '#A65F38', '#74382C'] as const;
const EYE = '#33192A';

const FACE = 'M-44 -33 C-46 -60 -24 -72 0 -72 C26 -72 42 -56 41 -32 C40 -10 20 2 -6 2 C-30 2 -43 -12 -44 -33Z';

/** Head without eyes, mouth and hat; the joint is the neck. */
export const head = (): string =>
  clayPath(
    'M2 -70 C34 -74 52 -52 47 -26 C45 -12 37 -4 27 -2 C20 -10 14 -40 2 -70Z',
    ['#A8552F', '#7C3424', '#54212A'],
    5,
  ) +
  clayPath(FACE, MATERIALS.skin, 6.5) +
  clayPath(
    'M-43 -40 C-46 -62 -20 -76 4 -74 C32 -72 44 -54 42 -36 C41 -24 37 -16 32 -12 C28 -16 30 -24 25 -30 C20 -34 17 -30 16 -24 C10 -32 10 -42 8 -50 C0 -46 -8 -47 -14 -51 C-20 -46 -28 -45 -33 -48 C-38 -46 -41 -44 -43 -40Z',
    HAIR,
    3,
  ) +
  group(clay(2.4), ellipse(25, -25, 7.5, 9, linear(MATERIALS.skin))) +
  ellipse(25, -24.5, 3.6, 5, '#E0705A', 'opacity=".6"') +
  // The shadow of the hat's brim.
  clip(`<path d="${FACE}"/>`, ellipse(-4, -62, 52, 21, '#A43E3A', `opacity=".38" filter="${blur(3)}"`)) +
  ellipse(-35, -17, 7.5, 5, '#FF6F61', `opacity=".55" filter="${blur(1.6)}"`) +
  ellipse(6, -15, 8.5, 5.5, '#FF6F61', `opacity=".55" filter="${blur(1.6)}"`) +
  ellipse(-21.8, -19.8, 6, 4.8, '#C24A48', 'opacity=".35"') +
  ellipse(-21, -21, 5.6, 4.6, linear(['#FFD3A4', '#FF9F72'])) +
  ellipse(-19.6, -22.8, 2, 1.3, '#fff', 'opacity=".7"');

/** Both eyes. Their origin is the point between them, 19 units left of the neck and 31 above it. */
export const EYES = {
  open:
    ellipse(-12, 0, 5.2, 8.2, EYE) +
    ellipse(12, 0, 5.6, 8.6, EYE) +
    ellipse(-10.3, -3.6, 2, 2.7, '#fff') +
    ellipse(13.9, -3.8, 2.1, 2.9, '#fff'),
  hurt: stroke('M-18 -4 l10 6 l-10 6 M18 -4 l-10 6 l10 6', EYE, 4.2),
  happy: stroke('M-18 2 q6 -9 12 0 M6 2 q6.5 -9 13 0', EYE, 4.2),
} as const;

export const brows = (): string => stroke('M-18 .5 C-14 -2 -10 -1.5 -7 .5 M7 0 C11 -2.5 16 -2 19 .5', '#6B2A26', 3.2);

/** The mouth. Its origin is its middle, 18 units left of the neck and 9 above it. */
export const MOUTHS = {
  smile:
    path('M-9 -3 C-4 -.5 4 -.5 9 -4 C8 5.5 -6 6.5 -9 -3Z', MOUTH) +
    path('M-5 2.4 C-1 0 3.5 .4 6 1.6 C3 5.4 -2.5 5.4 -5 2.4Z', '#FF6B6B'),
  small: path('M-6 -1 C-3 0 3 0 6 -1.5 C5.5 3 -4 3.5 -6 -1Z', MOUTH),
  gasp: ellipse(0, 0, 5.4, 6, MOUTH) + ellipse(0, 3, 3.4, 2.4, '#FF6B6B'),
} as const;

/** The straw hat. Its joint is 58 units above the neck, where the crown sits on the head. */
export const hat = (): string =>
  clayPath(
    'M-59 4 C-59 -8 -34 -17 0 -17 C34 -17 60 -8 60 5 C60 13 49 12 36 9 C12 4 -14 5 -36 11 C-50 15 -59 12 -59 4Z',
    MATERIALS.straw,
    4.5,
    { halo: 0.4 },
  ) +
  stroke('M-52 2 C-32 -8 31 -10 54 3 M-44 7 C-19 -2 23 -3 46 6', '#B86A1E', 1.6, 'opacity=".35"') +
  clayPath('M-36 -6 C-38 -34 -26 -48 1 -48 C28 -48 40 -34 38 -6 C24 1 -22 1 -36 -6Z', MATERIALS.straw, 6) +
  stroke('M-33 -26 C-14 -19 16 -19 35 -26 M-29 -37 C-12 -31 14 -31 31 -37', '#B86A1E', 1.6, 'opacity=".3"') +
  clayPath('M-37 -16 C-16 -8 18 -8 39 -16 L38.5 -4 C18 4 -17 4 -36.5 -4Z', MATERIALS.coral, 2.5);

/** The feather on the hat; its joint is the quill. */
export const feather = (): string =>
  clayPath('M-3 2 C-1 -20 11 -34 27 -38 C31 -24 23 -6 3 4Z', MATERIALS.teal, 2.2) +
  stroke('M0 1 C5 -14 13 -25 23 -33', '#E9FFFF', 1.8, 'opacity=".75"');

/** Shirt, dungarees and scarf; the joint is the middle of the hips. */
export const torso = (): string =>
  clayPath(
    'M-22 -40 C-20 -50 20 -50 23 -40 C28 -26 29 -10 27 2 C20 10 -20 10 -26 2 C-28 -10 -26 -26 -22 -40Z',
    SHIRT,
    5,
  ) +
  clayPath(
    'M-18 -30 C-8 -27 6 -27 14 -30 C17 -22 26 -22 27.5 -18 C29 -8 29 -2 27 3 C20 11 -20 11 -26 3 C-28 -4 -28 -12 -26 -19 C-23 -21 -19 -23 -18 -30Z',
    MATERIALS.denim,
    4,
  ) +
  group(clay(1.8, { halo: 0.2 }), box(-13, -18, 20, 14, 4.5, linear(HEM))) +
  stroke('M-15 -29 L-17 -43 M12 -29 L15 -43', '#3A5CCB', 6) +
  group(clay(1), ellipse(-15, -28, 3.8, 3.8, '#FFD24A'), ellipse(12, -28, 3.8, 3.8, '#FFD24A')) +
  clayPath('M-25 -45 C-14 -36 14 -36 25 -45 C27 -52 16 -55 0 -55 C-17 -55 -27 -52 -25 -45Z', MATERIALS.coral, 2.6);

/** The loose end of the scarf; its joint is the knot. */
export const scarfEnd = (): string => clayPath('M-3 -2 C-13 1 -18 9 -17 15 C-8 14 0 8 3 0Z', MATERIALS.coral, 2);

/** An arm that hangs from its shoulder, 41 units long. The elbow is 16 below the joint. */
export const arm = (isFar = false): string =>
  clayPath('M-6 14 L-6.5 27 C-6 33 7 33 7 27 L7 14Z', MATERIALS.skin, 3) +
  group(
    clay(3),
    ellipse(-1, 32, 9, 8.5, linear(MATERIALS.skin)),
    path('M-7 27 C-13 26 -13 34 -7 35Z', linear(MATERIALS.skin)),
  ) +
  clayPath('M-9 0 C-10 -11 10 -11 10 0 L10.5 16 C10 21 -10 21 -10 16Z', isFar ? FAR_SHIRT : SHIRT, 3.4) +
  group(clay(1.5), box(-11, 12.5, 22, 7, 3.5, linear(['#fff', '#F6DFC8'])));

/** A leg with its boot, 34 units from the hip to the sole. The knee is 11 below the joint. */
export const leg = (): string =>
  clayPath('M-11 -6 L11 -6 L10.5 17 L-10.5 17Z', MATERIALS.denim, 3.6) +
  group(clay(1.4), box(-12.5, 11, 25, 7, 3.5, linear(HEM))) +
  clayPath(
    'M-10 17 L11 17 C13 22 13.5 28 12 32 L-19 32 C-24 32 -24 24 -18 22 C-13 21 -10 20 -10 17Z',
    MATERIALS.leather,
    3.6,
  ) +
  stroke('M-22 31.5 L12.5 31.5', '#3E1B22', 4.5);

/** The backpack; the joint is where it touches the back. */
export const backpack = (): string =>
  group(clay(4), box(2, -52, 42, 16, 8, linear(['#9BE06A', '#58B548', '#2E8550']))) +
  stroke('M36 -50 a6 6 0 0 1 0 12', '#2E8550', 2.5, 'opacity=".7"') +
  clayPath(
    'M0 -34 C2 -44 40 -46 47 -34 C54 -18 54 6 48 18 C38 26 8 26 0 18 C-4 4 -4 -20 0 -34Z',
    ['#F2A75A', '#D9793A', '#A84B38'],
    6,
  ) +
  clayPath(
    'M18 2 C18 -5 48 -7 52 2 C54 10 53 16 50 19 C42 24 24 24 19 19 C17 14 17 8 18 2Z',
    ['#F7B86C', '#DF8443', '#B5553B'],
    4,
  ) +
  clayPath(
    'M-3 -34 C2 -46 42 -48 48 -34 C51 -26 52 -20 52 -14 C40 -6 10 -6 -3 -12 C-4 -20 -4 -28 -3 -34Z',
    ['#C27247', '#95492F', '#6C2F2E'],
    4,
  ) +
  group(clay(1.6), box(28, -16, 10, 17, 4, linear(['#FFE17A', '#F0A93A'])));

const handle = (top: number): string =>
  clayPath(`M-4 14 C-5 -20 -3 -44 -2 ${top} L6 ${top} C6 -40 7 -14 6 14 C5 20 -4 20 -4 14Z`, HANDLE, 2.4);

/** An upright axe with its blade to the left; its joint is the grip. */
export const axe = (): string =>
  handle(-62) +
  clayPath(
    'M7 -62 C-4 -62 -12 -66 -20 -72 C-36 -62 -38 -40 -28 -26 C-18 -34 -6 -38 7 -38Z',
    ['#FF8A66', '#F04A42', '#B9274C'],
    3.6,
  ) +
  clayPath(
    'M-20 -72 C-36 -62 -38 -40 -28 -26 C-23 -30 -20 -32 -17.5 -33.5 C-24 -44 -23 -58 -13 -68Z',
    ['#FFFFFF', '#D9DCEE', '#A9A6CF'],
    2,
  ) +
  group(clay(1.8), box(-5, -68, 13, 8, 3.5, '#8A4A32'));

export const pickaxe = (): string =>
  handle(-64) +
  clayPath(
    'M-43 -35 C-38 -62 -18 -74 2 -74 C24 -74 42 -62 48 -37 C36 -50 20 -57 2 -57 C-16 -57 -31 -50 -43 -35Z',
    MATERIALS.steel,
    3.6,
  ) +
  group(clay(2.2), box(-8, -78, 20, 24, 6, linear(['#FFD765', '#F2A136', '#C96A35'])));

export const dustPuff = (): string =>
  clayPath(
    'M-15 6 C-20 4 -19 -5 -12 -5 C-12 -13 1 -15 5 -9 C12 -12 19 -5 15 1 C17 7 9 9 5 7 C0 11 -9 10 -15 6Z',
    ['#FFF6E4', '#E7CFAF'],
    3,
    { halo: 0.12, shadeOpacity: 0.35 },
  );

/** The smiling head with its hat; the origin is the neck. */
export const portrait = (): string =>
  head() +
  place(-19, -31, EYES.open) +
  place(-19, -44, brows()) +
  place(-18, -9, MOUTHS.smile) +
  place(0, -58, hat() + place(27, -9, feather()), { rotate: -5 });
