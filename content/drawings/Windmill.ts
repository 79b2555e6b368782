import { MATERIALS } from '../art/Palette.ts';
import { box, clay, clayPath, clip, ellipse, glow, group, linear, path, place, stroke } from '../art/Svg.ts';
import { grass } from './Plants.ts';

/** Parts of the windmill, 680 units high in total. A part's origin is its joint, or else the middle of the foot. */

const PLASTER = ['#FFF6E4', '#F3DBC4', '#BF95A4'] as const;
const STONE = linear(MATERIALS.stone);
const DARK_WOOD = linear(MATERIALS.darkWood);
const WOOD = linear(MATERIALS.wood);

const TOWER =
  'M-148 -20 C-137 -139 -111 -306 -92 -420 C-60 -434 60 -434 92 -420 C111 -306 137 -139 148 -20 C110 -18 -110 -18 -148 -20Z';

const bricks = [
  [-96, -330, 34],
  [40, -372, 30],
  [86, -212, 32],
  [-126, -96, 38],
  [62, -58, 36],
  [-62, -228, 30],
] as const;

export const tower = (): string =>
  clayPath(TOWER, PLASTER, 16, { halo: 0.35 }) +
  clip(
    `<path d="${TOWER}"/>`,
    bricks.map(([x, y, w]) => box(x, y, w, 15, 7, '#C99A8E', 'opacity=".5"')).join('') +
      ellipse(-20, -430, 150, 46, '#8A4A72', 'opacity=".28"'),
  ) +
  // The stone foot.
  group(
    clay(6),
    ...[-150, -100, -48, 4, 56, 108].map((x, index) => ellipse(x + 22, index % 2 === 0 ? -32 : -26, 34, 22, STONE)),
  ) +
  place(-142, -4, grass(1), { scale: 1.9 }) +
  place(146, -4, grass(3), { scale: 1.7 }) +
  // The door with its round plate.
  clayPath('M-62 -18 L-62 -150 C-62 -212 62 -212 62 -150 L62 -18Z', WOOD, 6) +
  clayPath('M-50 -18 L-50 -148 C-50 -196 50 -196 50 -148 L50 -18Z', MATERIALS.teal, 5, { halo: 0.2 }) +
  stroke('M-24 -176 V-20 M24 -176 V-20', '#125C8C', 3, 'opacity=".4"') +
  group(clay(5, { halo: 0.3 }), ellipse(0, -140, 42, 42, linear(['#FFF1D2', '#F2D3A2', '#CF9E6C'])));

export const dome = (): string =>
  clayPath('M-108 6 C-104 -60 -60 -104 0 -108 C60 -104 104 -60 108 6 C70 26 -70 26 -108 6Z', MATERIALS.coral, 12, {
    halo: 0.4,
  }) +
  stroke('M-70 -52 Q0 -30 72 -52 M-92 -16 Q0 10 94 -16', '#A82850', 5, 'opacity=".35"') +
  group(clay(3), ellipse(0, -108, 13, 12, linear(['#FFE98E', '#F2A136'])));

export const flag = (): string =>
  clayPath('M0 -20 C20 -30 38 -12 66 -22 C60 -8 60 2 66 14 C40 22 20 6 0 16Z', MATERIALS.teal, 3);

export const flagPole = (): string => group(clay(1.8), box(-3, -58, 7, 60, 3, DARK_WOOD));

export const millWindow = (isLit: boolean): string =>
  clayPath('M-30 30 L-30 -8 C-30 -42 30 -42 30 -8 L30 30Z', DARK_WOOD, 4) +
  path(
    'M-21 24 L-21 -7 C-21 -31 21 -31 21 -7 L21 24Z',
    linear(isLit ? ['#FFF6C0', '#FFD04A', '#FF9A2E'] : ['#6B6F9E', '#3A3C6B', '#2A2450'], 'down'),
  ) +
  stroke('M0 -26 V24 M-21 0 H21', '#7A452F', 4.5);

export const windowGlow = (): string => glow(0, 0, 90, 90, ['#FFD778', ['#FFB84A', 0.35, 0.4], ['#FF9A2E', 1, 0]]);

/** The funnel for the wheat; its joint is the mouth. */
export const funnel = (): string =>
  group(clay(4), box(-12, 40, 24, 112, 8, WOOD), path('M-8 78 L92 128 L86 146 L-12 100Z', DARK_WOOD)) +
  clayPath('M-82 -4 L82 -4 C72 34 46 54 22 62 L-22 62 C-46 54 -72 34 -82 -4Z', WOOD, 6) +
  stroke('M-44 2 Q-34 34 -14 56 M44 2 Q34 34 14 56', '#7A452F', 3, 'opacity=".45"') +
  group(clay(4), ellipse(0, -4, 86, 20, linear(['#FBD29A', '#C98450']))) +
  ellipse(0, -3, 71, 13, '#4A2A2A') +
  ellipse(0, 2, 60, 9, linear(['#FFE07A', '#D9962F']));

/** The chute for the flour; its joint is the lip. */
export const chute = (): string =>
  group(clay(4), box(20, 24, 15, 100, 6, DARK_WOOD), box(-56, 60, 13, 64, 6, DARK_WOOD)) +
  clayPath('M-92 -64 L-60 -84 L66 6 C70 20 56 30 42 24 L-92 -22Z', WOOD, 5) +
  path('M-82 -54 L-62 -66 L52 10 L40 15Z', linear(['#FFFFFF', '#F3E4DA'])) +
  group(clay(4), box(-66, 118, 128, 16, 7, WOOD));

export const flourPuff = (): string =>
  clayPath(
    'M-30 12 C-40 8 -38 -10 -24 -10 C-24 -26 2 -30 10 -18 C24 -24 38 -10 30 2 C34 14 18 18 10 14 C0 22 -18 20 -30 12Z',
    ['#FFFFFF', '#FFF3E6', '#E6CFD2'],
    4,
    { halo: 0.1, shadeOpacity: 0.3 },
  );

/** The four sails, centred on their hub. */
export const sails = (): string =>
  [0, 90, 180, 270]
    .map((angle) =>
      place(
        0,
        0,
        group(clay(4), box(10, -202, 42, 148, 8, linear(['#FFFBEF', '#F6DFCB', '#CFA3B0']))) +
          stroke('M14 -172 h34 M14 -142 h34 M14 -112 h34 M14 -82 h34', '#C08E92', 4, 'opacity=".7"') +
          group(clay(3.4), box(-6, -208, 14, 210, 6, WOOD)),
        { rotate: angle },
      ),
    )
    .join('') +
  group(clay(5), ellipse(0, 0, 27, 27, DARK_WOOD)) +
  group(clay(3), ellipse(0, 0, 14, 14, linear(['#FFE98E', '#F2A136'])));
