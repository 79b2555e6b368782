import { emoji } from '../../art/Raster.ts';
import { box, clay, clip, group, halo, linear, place } from '../../art/Svg.ts';
import { portrait } from '../../drawings/Worker.ts';
import type { UiPicture } from '../UiPicture.ts';
import { uiPicture } from '../UiPicture.ts';

/** Width and height at which faces are drawn. */
const SIDE = 256;

/** A face on a coloured tile with rounded corners, which cuts off the neck. */
const tile = async (colours: readonly string[], face: string | Promise<string>): Promise<string> => {
  const shape = (fill: string): string => box(0, 0, SIDE, SIDE, 56, fill);
  const ground = group(clay(9, { halo: 0, shadeOpacity: 0.35, lightOpacity: 0.5 }), shape(linear(colours, 'down')));
  return ground + clip(shape('#000'), await face);
};

const animal = async (code: string): Promise<string> =>
  place(SIDE / 2, SIDE / 2 + 14, await emoji(code, 246), { filter: halo(5, 0.35, '#2A1430') });

const CYAN = ['#A8F0F6', '#38BFD8'] as const;
const BLUE = ['#9FD0FF', '#4186EE'] as const;
const GREEN = ['#D2F58A', '#62BE4A'] as const;
const PINK = ['#FFD0E2', '#F277A8'] as const;
const GOLD = ['#FFEFA0', '#FBBA3C'] as const;
const LILAC = ['#E2CCFF', '#9A6CE8'] as const;
const CORAL = ['#FFCBB0', '#F8785C'] as const;

const face = (number: number, draw: () => Promise<string>): UiPicture =>
  uiPicture(`profile/avatar-icon-${number}`, [182, 182], async (w) => place(0, 0, await draw(), { scale: w / SIDE }));

/** The worker's portrait. Layouts show it until code sets the player's choice. */
export const PORTRAIT = face(1, () => tile(CYAN, place(138, 250, portrait(), { scale: 2.2 })));

const ANIMALS = [
  () => tile(BLUE, animal('1f98a')),
  () => tile(GREEN, animal('1f431')),
  () => tile(PINK, animal('1f430')),
  () => tile(LILAC, animal('1f43c')),
  () => tile(GOLD, animal('1f438')),
  () => tile(CORAL, animal('1f43b')),
] as const;

export const PORTRAITS = [PORTRAIT, ...ANIMALS.map((draw, index) => face(index + 2, draw))];
