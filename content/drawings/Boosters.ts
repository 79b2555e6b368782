import { BUTTONS, MATERIALS } from '../art/Palette.ts';
import { emoji } from '../art/Raster.ts';
import { box, clay, clayPath, ellipse, group, halo, linear, path, place, stroke } from '../art/Svg.ts';
import { backpack } from './Icons.ts';

/** Booster icons, centred on the origin and about 100 units wide and high. */

const ICE = ['#D9F6FF', '#6CC8FA', '#2F7FDB'] as const;
const LILAC = ['#E6CCFF', '#A877F2', '#6238BE'] as const;

const upright = async (code: string, size = 100, rotate = 0): Promise<string> =>
  place(0, 0, await emoji(code, size), { rotate, filter: halo(1.4, 0.4, '#34346a') });

export const compass = (): Promise<string> => upright('1f9ed');
export const rope = (): Promise<string> => upright('1faa2');
const alarmClock = (): Promise<string> => upright('23f0', 100, -6);

export const frozenClock = async (): Promise<string> => {
  const metal = linear(ICE);
  return (
    group(clay(2.4), stroke('M-24 34 L-33 47 M24 34 L33 47', metal, 9)) +
    group(
      clay(3),
      path('M-40 -18 C-50 -34 -34 -50 -16 -42Z', metal),
      path('M40 -18 C50 -34 34 -50 16 -42Z', metal),
      box(-4.5, -50, 9, 12, 4, metal),
    ) +
    group(clay(5), ellipse(0, 2, 41, 41, metal)) +
    group(clay(2, { halo: 0 }), ellipse(0, 2, 31, 31, linear(['#FFFFFF', '#EEF9FF', '#C6E6FB']))) +
    place(0, 2, await emoji('2744', 54)) +
    clayPath(
      'M-30 34 C-28 40 -27 48 -25 52 C-22 47 -20 42 -19 38Z M-9 41 C-7 46 -5 52 -3 56 C0 50 2 45 3 42Z M16 39 C18 44 20 48 21 51 C25 46 27 41 28 36Z',
      metal,
      1.4,
      { halo: 0.3, haloColour: '#174a86' },
    )
  );
};

export const wingedBoot = (): string => {
  const feather = linear(['#FFFFFF', '#F2EEFF', '#BFB2E8']);
  return (
    clayPath(
      'M-16 -40 C-4 -44 14 -44 22 -40 C24 -20 22 -6 28 2 C24 20 22 26 20 30 L-44 30 C-50 14 -40 4 -26 2 C-16 0 -16 -16 -16 -40Z',
      LILAC,
      6,
    ) +
    group(clay(3), box(-47, 26, 70, 14, 6.5, linear(['#8A5BD6', '#4A2A96']))) +
    group(clay(3), box(-20, -48, 46, 14, 7, linear(['#FFE98E', '#FFC23C', '#F08A2E']))) +
    stroke('M-22 6 q6 3 7 9 M-12 1 q6 3 7 9', '#F3E6FF', 4, 'opacity=".75"') +
    group(
      clay(2.6, { halo: 0.4 }),
      path('M4 12 C14 14 34 10 42 0 C34 2 26 2 20 0Z', feather),
      path('M2 4 C16 8 42 0 50 -14 C38 -8 26 -8 16 -10Z', feather),
      path('M0 -4 C14 0 44 -14 52 -34 C38 -22 18 -22 4 -20 C-6 -18 -6 -6 0 -4Z', feather),
    )
  );
};

export const portableDoor = (): string =>
  clayPath(
    'M-50 40 C-52 -14 -30 -46 0 -46 C30 -46 52 -14 50 40 C30 48 -30 48 -50 40Z',
    ['#CBE662', '#86C04A', '#2F7A46'],
    8,
    { halo: 0.4, haloColour: '#1d2c0d' },
  ) +
  clayPath('M-31 42 L-31 6 C-31 -34 31 -34 31 6 L31 42Z', ['#FFD699', '#DE9758', '#A15B3E'], 4) +
  path('M-21 42 L-21 8 C-21 -20 21 -20 21 8 L21 42Z', linear(['#2A1338', '#5C2A36', '#F29A3C'], 'down')) +
  clayPath('M4 46 C4 18 8 -2 14 -6 C23 -2 27 16 27 44 C18 50 10 50 4 46Z', MATERIALS.teal, 3) +
  group(clay(1.2), ellipse(21, 22, 3, 3.6, '#FFD24A'));

/** Green badge for boosters that add to what the player has. */
const plus = (): string => {
  const cross = 'M0 -9 V9 M-9 0 H9';
  return (
    group(clay(2.6), ellipse(0, 0, 20, 20, linear(BUTTONS.green.face, 'down'))) +
    stroke(cross, BUTTONS.green.ink, 10.5) +
    stroke(cross, '#fff', 6.5)
  );
};

export const extraBackpack = (): string => backpack() + place(32, 28, plus());
export const extraTime = async (): Promise<string> => (await alarmClock()) + place(32, 30, plus());
