import type { PictureSheet } from '../../src/game/engine/PictureSheets.ts';
import type { FitOptions } from '../art/Fit.ts';
import { fitInto } from '../art/Fit.ts';
import type { Pixels } from '../art/Raster.ts';
import { rasterise, readPixels } from '../art/Raster.ts';

/** How far from its edges a picture keeps its size when it is stretched. */
export type Insets = readonly [left: number, top: number, right: number, bottom: number];

/** One picture of the game. All its measures are in the units in which code and layouts count it. */
export interface Picture {
  /** By which code and layouts ask for it. */
  readonly name: string;
  readonly width: number;
  readonly height: number;
  readonly insets?: Insets;
  readonly sheet: PictureSheet;
  /** Pixels a unit: never more than a phone can show. */
  readonly density: number;
  readonly paint: (density: number) => Promise<Pixels>;
}

/** One row of the tables of what is seen on the field, where a unit is half a design pixel. */
export type PictureRow = readonly [
  name: string,
  width: number,
  height: number,
  /** Draws in units, from the picture's upper left. */
  draw: (width: number, height: number) => Drawn | Promise<Drawn>,
  /** For what is always drawn much smaller than it is counted. */
  density?: number,
];

type Drawn = string | Pixels;

export function pictureOfRow(sheet: PictureSheet, [name, width, height, draw, density = 1]: PictureRow): Picture {
  const paint = async (): Promise<Pixels> => {
    const drawing = await draw(width, height);
    if (typeof drawing !== 'string') return drawing;
    return readPixels(await rasterise(drawing, { x: 0, y: 0, w: width, h: height }, density));
  };
  return { name, width, height, sheet, density, paint };
}

/** For rows whose drawing simply fills its canvas. */
export const filling =
  (draw: () => string | Promise<string>, options?: FitOptions) =>
  async (w: number, h: number): Promise<string> =>
    await fitInto(await draw(), { w, h }, options);
