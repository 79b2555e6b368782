import { emoji } from '../art/Raster.ts';
import { clay, clip, ellipse, group, halo, linear, path, place, stroke } from '../art/Svg.ts';
import { leaf } from './Plants.ts';

/** Crops as they stand in a bed, about 55 units high; the origin is where they leave the soil. */

const SOIL_INK = '#2b1310';

const hole = (width: number): string => ellipse(0, 1, width, width * 0.36, '#4A251F', 'opacity=".55"');

/** The little wall of soil in front of a plant. */
const soilLip = (width: number): string =>
  group(
    clay(1.5, { halo: 0 }),
    path(
      `M${-width} 1 C${-width} 7 ${width} 7 ${width} 1 C${width * 0.6} 4.5 ${-width * 0.6} 4.5 ${-width} 1Z`,
      linear(['#C08559', '#8F5A3E']),
    ),
  );

/** Hides what is below the soil line. */
const aboveSoil = (svg: string): string => clip('<rect x="-40" y="-80" width="80" height="82"/>', svg);

const stuck = async (code: string, x: number, y: number, size: number, rotate = 0): Promise<string> =>
  place(x, y, await emoji(code, size), { rotate, filter: halo(1, 0.4, SOIL_INK) });

const leaves = (...pieces: readonly string[]): string =>
  group(clay(1.6, { halo: 0.4, haloColour: SOIL_INK }), ...pieces);

function wheatEar(x: number, angle: number, height: number): string {
  const grain = linear(['#FFE98E', '#F5B83C', '#D4862B']);
  const grains = [0, 1, 2].flatMap((row) =>
    [-1, 1].map((side) => {
      const y = -height + 13 - row * 6;
      return ellipse(side * 3.4, y, 3.4, 5, grain, `transform="rotate(${side * 24} ${side * 3.4} ${y})"`);
    }),
  );
  const ear =
    stroke(`M0 0 V${-height + 12}`, '#CDB04A', 3) + grains.join('') + ellipse(0, -height - 1, 3.4, 5.5, grain);
  return place(x, 1, ear, { rotate: angle });
}

export const CROPS = {
  carrot: async () => hole(11) + aboveSoil(await stuck('1f955', 1, -20, 54, -42)) + soilLip(11),
  potato: async () =>
    hole(18) +
    leaves(leaf(-2, -18, -34, 20), leaf(2, -18, 30, 20), leaf(0, -18, 0, 25)) +
    aboveSoil(await stuck('1f954', 0, -6, 40, 38)) +
    soilLip(18),
  tomato: async () =>
    hole(17) +
    leaves(leaf(-6, 0, -72, 22), leaf(6, 0, 72, 22), leaf(-5, -2, -42, 25), leaf(5, -2, 42, 25)) +
    (await stuck('1f345', 0, -15, 37)),
  corn: async () => hole(15) + (await stuck('1f33d', -1, -22, 50, -44)) + soilLip(13),
  mushroom: async () => hole(15) + (await stuck('1f344', 0, -17, 40)) + soilLip(12),
  sprout: async () => hole(10) + leaves(leaf(0, 0, -38, 17, 6), leaf(0, 0, 38, 17, 6)) + soilLip(9),
  wheat: async () =>
    hole(14) +
    group(
      clay(1.3, { halo: 0.45, haloColour: SOIL_INK }),
      wheatEar(-9, -16, 34),
      wheatEar(9, 16, 34),
      wheatEar(-4, -6, 41),
      wheatEar(5, 7, 40),
    ) +
    soilLip(13),
} as const satisfies Record<string, () => Promise<string>>;

export type CropDrawing = keyof typeof CROPS;
