import type { PoolCropType } from '../../src/game/levels/CropCatalog.ts';
import { MATERIALS } from '../art/Palette.ts';
import { emoji } from '../art/Raster.ts';
import {
  clay,
  clayPath,
  clip,
  colourRamp,
  contactShadow,
  define,
  ellipse,
  group,
  halo,
  path,
  place,
  stroke,
} from '../art/Svg.ts';
import { leaf } from './Plants.ts';

/**
 * Crops as plants in the field and as harvested pieces. Both use the same fruits, so that a player recognises a crop on
 * its icon.
 */

const SOIL_INK = '#2b1310';
const HOLE = '#3E1D1E';
const OCHRE = '#C98F4C';

const REDDENED = define(
  '<filter x="-5%" y="-5%" width="110%" height="110%" color-interpolation-filters="sRGB"><feColorMatrix type="hueRotate" values="34"/></filter>',
);
const COAL = colourRamp('#1B1530', '#4A4560', '#8D8AA8');
const GOLDEN = colourRamp('#A4561E', '#F9BC42', '#FFF3B0');
const GLOWING = colourRamp('#1F6B3A', '#7CE04A', '#F2FFC0');
const EARTHY = colourRamp('#8E5430', '#D79C5E', '#FFE2B0');

/** Fruits in the colours of this game, centred on the origin. */
const carrot = (size: number): Promise<string> => emoji('1f955', size);
const corn = (size: number): Promise<string> => emoji('1f33d', size);
const tomato = async (size: number): Promise<string> => group(REDDENED, await emoji('1f345', size));
const potato = async (size: number): Promise<string> => group(EARTHY, await emoji('1f954', size));
const coal = async (size: number): Promise<string> => group(COAL, await emoji('1faa8', size));

/** The mushroom stands on the origin, unlike the fruits above. */
const mushroom = (): string =>
  clayPath(
    'M-15 2 C-17 -18 -14 -38 -12 -50 L13 -50 C15 -38 19 -18 17 2 C8 6 -8 6 -15 2Z',
    ['#FFF9E8', '#F6E2C0', '#CFA98C'],
    5,
  ) +
  clayPath(
    'M-46 -44 C-52 -78 -26 -104 2 -104 C32 -104 54 -78 47 -44 C34 -34 -32 -34 -46 -44Z',
    ['#FF8F6B', '#F2503F', '#BE2748'],
    7,
  ) +
  [
    [-20, -70, 9, 8],
    [12, -84, 11, 9],
    [28, -58, 8, 8],
  ]
    .map(([x = 0, y = 0, rx = 0, ry = 0]) => ellipse(x, y, rx, ry, '#FFFBE6', 'opacity=".9"'))
    .join('');

const crystal = (width: number, height: number): string => {
  const w = width / 2;
  return (
    clayPath(
      `M${-w} 0 L${-w} ${-height * 0.7} L${-w * 0.1} ${-height} L${w} ${-height * 0.74} L${w} 0Z`,
      ['#F4FEFF', '#A6E4F6', '#5BAFDD'],
      2.4,
      { shade: '#5a6fd0' },
    ) +
    path(
      `M${-w} 0 L${-w} ${-height * 0.7} L${-w * 0.1} ${-height} L${-w * 0.25} ${-height * 0.62} L${-w * 0.25} 0Z`,
      '#4E9FD6',
      'opacity=".45"',
    ) +
    stroke(`M${w * 0.45} ${-height * 0.64} V${-height * 0.3}`, '#fff', width * 0.13, 'opacity=".85"')
  );
};

const crystals = (): string =>
  place(-18, 2, crystal(28, 72), { rotate: -22 }) +
  place(22, 2, crystal(28, 64), { rotate: 24 }) +
  place(1, 2, crystal(38, 112), { rotate: 2 });

const leaves = (...pieces: readonly string[]): string => group(clay(3, { halo: 0.4, haloColour: SOIL_INK }), ...pieces);

/** Places a fruit on its plant, with a halo that sets it off from the leaves. */
const hung = (x: number, y: number, fruit: string, rotate = 0): string =>
  place(x, y, fruit, { rotate, filter: halo(2, 0.4, SOIL_INK) });

const aboveSoil = (svg: string): string => clip('<rect x="-90" y="-150" width="180" height="152"/>', svg);

/** Lumps of dug earth in front of a plant: x, y and size as fractions of the hole's half width. */
const HEAP = [
  [-0.94, 0.1, 0.3],
  [-0.5, 0.26, 0.42],
  [0.08, 0.3, 0.5],
  [0.6, 0.24, 0.4],
  [0.98, 0.08, 0.28],
] as const;

/** Places a plant in a hole, with the dug earth in front of it. */
function planted(width: number, plant: string, earth: string = MATERIALS.soilRow[1]): string {
  const lumps = HEAP.map(([x, y, size]) => ellipse(x * width, y * width, size * width, size * width * 0.5, earth));
  return (
    contactShadow(-2, width * 0.2, width * 1.55, width * 0.52, 0.5) +
    group(clay(3, { halo: 0.35, haloColour: SOIL_INK }), ellipse(0, 0, width * 1.2, width * 0.36, earth)) +
    ellipse(0, 0, width, width * 0.26, HOLE) +
    plant +
    group(clay(3.4, { halo: 0.2, haloColour: SOIL_INK, light: '#A08860', shade: '#A06A86' }), ...lumps)
  );
}

/**
 * Plants of about 110 x 125 units, with the ground line at y = 0. The game finds a crop's plant by the words of its name,
 * so no name may contain another.
 */
export const FIELD_CROPS = {
  carrot: async () => planted(30, aboveSoil(hung(2, -48, await carrot(134), -42))),
  tomato: async () =>
    planted(
      25,
      leaves(
        leaf(-8, 0, -66, 54, 20),
        leaf(8, 0, 66, 54, 20),
        leaf(-6, -4, -30, 92, 22),
        leaf(6, -4, 30, 92, 22),
        leaf(0, -4, 0, 108, 22),
        leaf(-5, 5, -12, 44, 18),
        leaf(6, 5, 14, 44, 18),
      ) +
        hung(12, -74, await tomato(50), 8) +
        hung(-24, -48, await tomato(58), -8) +
        hung(24, -30, await tomato(62), 4),
    ),
  potato: async () =>
    planted(
      40,
      leaves(
        leaf(-4, -38, -42, 52, 18),
        leaf(4, -38, 42, 52, 18),
        leaf(-2, -38, -14, 74, 18),
        leaf(4, -38, 16, 70, 18),
      ) + aboveSoil(hung(-17, -22, await potato(78), 52) + hung(17, -14, await potato(84), 18)),
    ),
  mushroom: async () => planted(30, place(26, -2, mushroom(), { scale: 0.46, rotate: 10 }) + place(-4, 0, mushroom())),
  corn: async () => planted(30, aboveSoil(hung(-2, -50, await corn(126), -44))),
  coal: async () => planted(42, aboveSoil(hung(0, -36, await coal(104))), OCHRE),
  diamond: async () => planted(34, crystals()),
} as const satisfies Record<Lowercase<PoolCropType>, () => Promise<string>>;

/** Single harvested pieces, upright. */
export const HARVESTED_CROPS = {
  carrot: async () => place(0, 0, await carrot(100), { rotate: -36 }),
  tomato: () => tomato(100),
  potato: async () =>
    leaves(leaf(-4, -26, -34, 38, 13), leaf(6, -26, 34, 38, 13), leaf(1, -26, 0, 50, 13)) +
    hung(0, 0, await potato(100), 35),
  mushroom: async () => mushroom(),
  corn: async () => place(0, 0, await corn(100), { rotate: -40 }),
  coal: () => coal(100),
  diamond: async () => crystals(),
} as const satisfies Record<keyof typeof FIELD_CROPS, () => Promise<string>>;

/** Ores that have an icon but do not grow on any field. */
export const ORES = {
  gold: async () => group(GOLDEN, await emoji('1faa8', 100)),
  radioactive: async () =>
    place(0, -8, group(GLOWING, crystals()), { scale: 0.8 }) + place(0, 14, await coal(84), { filter: halo(2, 0.4) }),
} as const satisfies Record<string, () => Promise<string>>;
