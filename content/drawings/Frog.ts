import { MOUTH } from '../art/Palette.ts';
import { clay, clayPath, ellipse, group, linear, path, place, stroke } from '../art/Svg.ts';
import { eye } from './Creatures.ts';
import { lily } from './Plants.ts';

/** Parts of the pond frog's skeleton. The origin of each part is its joint. */

const SKIN = ['#D6F27A', '#8CCB45', '#3E9350'] as const;
const BELLY = ['#FFFBE0', '#F3F0B4', '#CBD68A'] as const;

export const lilyPad = (): string =>
  clayPath(
    'M-84 0 C-84 -40 -38 -46 4 -44 C58 -42 90 -22 88 0 C87 9 82 16 74 21 L34 8 L52 32 C36 37 18 39 0 39 C-44 39 -84 28 -84 0Z',
    ['#B4E860', '#5DB94C', '#278457'],
    6,
    { halo: 0.45, haloColour: '#083a66' },
  ) +
  stroke(
    'M30 4 C0 -2 -40 -4 -66 -6 M24 -2 C10 -14 -8 -26 -24 -32 M34 -2 C40 -12 50 -22 62 -26 M22 10 C4 18 -18 24 -36 26',
    '#D6F58A',
    3,
    'opacity=".45"',
  );

export const waterLily = (): string => place(10, 14, lily(), { scale: 1.9 });

export const pondRing = (): string => stroke('M-84 0 C-84 -42 84 -42 84 0 C84 42 -84 42 -84 0Z', '#D8F7FF', 5);

/** The trunk with its folded legs; its joint is at the bottom. */
export const frogBody = (): string =>
  group(
    clay(5),
    path('M-50 2 C-62 -4 -60 -34 -40 -38 C-28 -40 -24 -20 -30 -4Z', linear(SKIN)),
    path('M50 2 C62 -4 60 -34 40 -38 C28 -40 24 -20 30 -4Z', linear(SKIN)),
  ) +
  clayPath('M-38 0 C-46 -34 -30 -62 0 -62 C30 -62 46 -34 38 0 C22 8 -22 8 -38 0Z', SKIN, 7) +
  path('M-24 0 C-28 -24 -16 -42 0 -42 C16 -42 28 -24 24 0 C12 5 -12 5 -24 0Z', linear(BELLY)) +
  group(
    clay(2.4),
    path('M-30 6 C-38 2 -34 -6 -22 -5 C-10 -6 -6 2 -12 6 C-17 3 -24 3 -30 6Z', linear(SKIN)),
    path('M30 6 C38 2 34 -6 22 -5 C10 -6 6 2 12 6 C17 3 24 3 30 6Z', linear(SKIN)),
  );

export const frogThroat = (): string => group(clay(4, { halo: 0.2 }), ellipse(0, 0, 28, 19, linear(BELLY)));

export const frogHead = (): string =>
  group(clay(4), ellipse(-25, -40, 19, 18, linear(SKIN)), ellipse(25, -40, 19, 18, linear(SKIN))) +
  clayPath('M-54 -12 C-56 -36 -30 -46 0 -46 C30 -46 56 -36 54 -12 C50 8 26 14 0 14 C-26 14 -50 8 -54 -12Z', SKIN, 7) +
  ellipse(-40, -10, 9, 6, '#FF7A8A', 'opacity=".5"') +
  ellipse(38, -10, 9, 6, '#FF7A8A', 'opacity=".5"') +
  ellipse(-6, -25, 2, 1.6, '#2F6B3C') +
  ellipse(6, -25, 2, 1.6, '#2F6B3C');

export const frogEyes = (): string => place(-25, 0, eye(13)) + place(25, 0, eye(13));

export const FROG_MOUTHS = {
  shut: stroke('M-28 -4 Q-14 7 0 4 Q14 7 28 -4', '#2F6B3C', 4.4),
  croaks: path('M-20 -4 Q0 -9 20 -4 Q16 11 0 11 Q-16 11 -20 -4Z', MOUTH) + ellipse(0, 6, 9, 4, '#FF8A9A'),
} as const;
