import { BUTTONS, MATERIALS } from '../art/Palette.ts';
import { emoji } from '../art/Raster.ts';
import { box, clay, clayPath, ellipse, group, halo, linear, path, stroke } from '../art/Svg.ts';

/** Icons for menus and tutorials, centred on the origin and about 100 units wide unless stated otherwise. */

/** Returns an emoji with a soft dark halo that sets it off from its background. */
export const softEmoji = async (code: string, ink = '#2B1310'): Promise<string> =>
  group(halo(1.6, 0.4, ink), await emoji(code));

/** A gloved hand whose fingertip is the origin; 60 wide and 90 high. */
export const pointingHand = (): string =>
  group(clay(3), box(-3, 75, 38, 15, 7, linear(MATERIALS.coral))) +
  clayPath(
    'M-8 8a8 8 0 0 1 16 0v30c1-5 13-6 15 1 3-4 12-3 13 4 4-1 9 1 8 9 0 16-5 20-8 28q-1 3-5 3H4q-4 0-6-3c-5-9-16-16-19-27-2-7 7-10 11-4l2 3Z',
    ['#FFFFFF', '#FFF1D6', '#E7BD95'],
    4.5,
    { halo: 0.5 },
  ) +
  stroke('M8 38v13M23 40v11M36 44v9', '#B9704A', 2.2, 'opacity=".55"');

export const film = (): string => {
  const holes = [-34, -17, 0, 17, 34].flatMap((x) =>
    [-31, 31].map((y) => box(x - 5, y - 4, 10, 8, 2.6, '#F3E6FF', 'opacity=".85"')),
  );
  const play = 'M-11 -15 L17 0 L-11 15Z';
  return (
    group(clay(5), box(-47, -40, 94, 80, 15, linear(MATERIALS.violet))) +
    holes.join('') +
    box(-41, -22, 82, 44, 9, linear(['#FFB9A0', '#F9554A', '#C22B52'], 'down')) +
    path(play, '#6A1228', 'stroke="#6A1228" stroke-width="11" stroke-linejoin="round"') +
    path(play, '#fff', 'stroke="#fff" stroke-width="5" stroke-linejoin="round"')
  );
};

export const greenTick = (): string => {
  const line = 'M-24 2 L-7 19 L26 -17';
  return stroke(line, BUTTONS.green.ink, 27) + group(clay(3, { halo: 0 }), stroke(line, BUTTONS.green.face[1], 16));
};

/** An arrow that points down. */
export const wayArrow = (): string => {
  const d =
    'M0 44 C-4 44 -7 42 -10 38 L-38 4 C-44 -4 -38 -12 -30 -12 L-17 -12 L-17 -34 C-17 -41 -12 -44 -6 -44 L6 -44 C12 -44 17 -41 17 -34 L17 -12 L30 -12 C38 -12 44 -4 38 4 L10 38 C7 42 4 44 0 44Z';
  return (
    path(d, '#FFFFFF', 'stroke="#6E3512" stroke-width="9" stroke-linejoin="round"') +
    clayPath(d, linear(BUTTONS.gold.face, 'down'), 4.5, { halo: 0 }) +
    ellipse(4, -34, 9, 4, '#fff', 'opacity=".6"')
  );
};
