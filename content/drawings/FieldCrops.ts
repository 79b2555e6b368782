import { emoji } from '../art/Raster.ts';
import { clay, clip, colourRamp, define, ellipse, group, halo, linear, path, place, stroke } from '../art/Svg.ts';
import { leaf } from './Plants.ts';

/** Crops as single large plants, about 110 x 125 units, the ground line on the origin. */

const SOIL_INK = '#2b1310';
const LIP = ['#C08559', '#8F5A3E'] as const;
const OCHRE_LIP = ['#E0B36A', '#A9743C'] as const;

/** The dark hole behind a plant and the little wall of soil in front of it. */
const planted = (width: number, plant: string, lip: readonly string[] = LIP): string =>
  ellipse(0, 1, width, width * 0.34, '#4A251F', 'opacity=".55"') +
  plant +
  group(
    clay(3, { halo: 0.15 }),
    path(
      `M${-width} 0 C${-width} 13 ${width} 13 ${width} 0 C${width * 0.6} 7 ${-width * 0.6} 7 ${-width} 0Z`,
      linear(lip),
    ),
  );

/** Hides what is below the soil line. */
const aboveSoil = (svg: string): string => clip('<rect x="-90" y="-150" width="180" height="153"/>', svg);

/** Turns the colours of a ready picture round the colour wheel. */
function hueTurned(degrees: number): string {
  const id = `hue${degrees}`;
  define(
    id,
    `<filter id="${id}" x="-5%" y="-5%" width="110%" height="110%" color-interpolation-filters="sRGB"><feColorMatrix type="hueRotate" values="${degrees}"/></filter>`,
  );
  return `url(#${id})`;
}

const COAL = colourRamp('#1B1530', '#4A4560', '#8D8AA8');

const stuck = async (code: string, x: number, y: number, size: number, rotate = 0, filter = ''): Promise<string> =>
  place(x, y, group(filter, await emoji(code, size)), { rotate, filter: halo(2, 0.4, SOIL_INK) });

const leaves = (...pieces: readonly string[]): string => group(clay(3, { halo: 0.4, haloColour: SOIL_INK }), ...pieces);

const mushroom = (): string =>
  group(
    clay(5),
    path(
      'M-15 2 C-17 -18 -14 -38 -12 -50 L13 -50 C15 -38 19 -18 17 2 C8 6 -8 6 -15 2Z',
      linear(['#FFF9E8', '#F6E2C0', '#CFA98C']),
    ),
  ) +
  group(
    clay(7),
    path(
      'M-46 -44 C-52 -78 -26 -104 2 -104 C32 -104 54 -78 47 -44 C34 -34 -32 -34 -46 -44Z',
      linear(['#C6EE6E', '#79BE46', '#357F4A']),
    ),
  ) +
  [
    [-20, -70, 9, 8],
    [12, -84, 11, 9],
    [28, -58, 8, 8],
  ]
    .map(([x = 0, y = 0, rx = 0, ry = 0]) => ellipse(x, y, rx, ry, '#FFFBE6', 'opacity=".9"'))
    .join('');

/** One crystal: a light and a dark side with a cut tip. */
const crystal = (width: number, height: number): string => {
  const w = width / 2;
  return (
    group(
      clay(2.4, { shade: '#5a6fd0' }),
      path(
        `M${-w} 0 L${-w} ${-height * 0.7} L${-w * 0.1} ${-height} L${w} ${-height * 0.74} L${w} 0Z`,
        linear(['#F4FEFF', '#A6E4F6', '#5BAFDD']),
      ),
    ) +
    path(
      `M${-w} 0 L${-w} ${-height * 0.7} L${-w * 0.1} ${-height} L${-w * 0.25} ${-height * 0.62} L${-w * 0.25} 0Z`,
      '#4E9FD6',
      'opacity=".45"',
    ) +
    stroke(`M${w * 0.45} ${-height * 0.64} V${-height * 0.3}`, '#fff', width * 0.13, 'opacity=".85"')
  );
};

export const FIELD_CROPS = {
  carrot: async () => planted(27, aboveSoil(await stuck('1f955', 2, -48, 134, -42))),
  tomato: async () =>
    planted(
      34,
      leaves(
        leaf(-8, 0, -66, 54, 20),
        leaf(8, 0, 66, 54, 20),
        leaf(-6, -4, -30, 92, 22),
        leaf(6, -4, 30, 92, 22),
        leaf(0, -4, 0, 108, 22),
      ) +
        (await stuck('1f345', 12, -74, 50, 8, hueTurned(34))) +
        (await stuck('1f345', -24, -48, 58, -8, hueTurned(34))) +
        (await stuck('1f345', 24, -30, 62, 4, hueTurned(34))),
    ),
  potato: async () =>
    planted(
      44,
      leaves(
        leaf(-4, -38, -42, 52, 18),
        leaf(4, -38, 42, 52, 18),
        leaf(-2, -38, -14, 74, 18),
        leaf(4, -38, 16, 70, 18),
      ) +
        aboveSoil(
          (await stuck('1f954', -19, -22, 78, 52, hueTurned(215))) +
            (await stuck('1f954', 19, -14, 84, 18, hueTurned(215))),
        ),
    ),
  mushroom: async () => planted(30, place(26, -2, mushroom(), { scale: 0.46, rotate: 10 }) + place(-4, 0, mushroom())),
  corn: async () => planted(30, aboveSoil(await stuck('1f33d', -2, -50, 126, -44))),
  coal: async () =>
    planted(
      48,
      group(
        clay(6, { halo: 0.4 }),
        path('M-46 2 C-46 -16 -30 -24 -14 -20 C2 -28 34 -24 46 2Z', linear(['#E9BE74', '#BD8647', '#855330'])),
      ) + aboveSoil(await stuck('1faa8', 0, -36, 104, 0, COAL)),
      OCHRE_LIP,
    ),
  diamond: async () =>
    planted(
      36,
      place(-18, 2, crystal(28, 72), { rotate: -22 }) +
        place(22, 2, crystal(28, 64), { rotate: 24 }) +
        place(1, 2, crystal(38, 112), { rotate: 2 }),
    ),
} as const satisfies Record<string, () => Promise<string>>;
