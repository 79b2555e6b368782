import type { PictureSheet } from '../../src/game/engine/pictures/PictureSheets.ts';
import { findUiTexturePath } from '../../src/game/ui/widgets/UiTexturePaths.ts';
import type { FitOptions } from '../art/Fit.ts';
import { fitInto } from '../art/Fit.ts';
import type { Pixels } from '../art/Raster.ts';
import { rasterise, readPixels } from '../art/Raster.ts';
import { findReplacement } from './ExportedPictures.ts';

/** Borders that keep their size when a picture is stretched. */
export type Insets = readonly [left: number, top: number, right: number, bottom: number];

/** A picture of the game. Its measures are in the units of the code and layouts that use it. */
export interface Picture {
  /** Name by which code and layouts find it. */
  readonly name: string;
  /** Path by which exports of the design tool may name it, such as "/assets/road/road-tilemap.png". */
  readonly path: string;
  readonly width: number;
  readonly height: number;
  readonly insets?: Insets;
  readonly sheet: PictureSheet;
  /** Pixels per unit; never more than a phone can show. */
  readonly density: number;
  readonly paint: (density: number) => Promise<Pixels>;
}

/** A row in the tables of field pictures, where a unit is half a design pixel. */
export type PictureRow = readonly [
  name: string,
  width: number,
  height: number,
  /** Draws in units from the picture's upper left corner. */
  draw: (width: number, height: number) => Drawn | Promise<Drawn>,
  /** Pixels per unit; below 1 for pictures that are always shown much smaller than their size. */
  density?: number,
];

type Drawn = string | Pixels;

export function pictureOfRow(sheet: PictureSheet, [name, width, height, draw, density = 1]: PictureRow): Picture {
  const path = findUiTexturePath(name) ?? `/assets/${name}.png`;
  const look = findReplacement(path)?.draw ?? draw;
  const paint = async (): Promise<Pixels> => {
    const drawing = await look(width, height);
    if (typeof drawing !== 'string') return drawing;
    return readPixels(await rasterise(drawing, { x: 0, y: 0, w: width, h: height }, density));
  };
  return { name, path, width, height, sheet, density, paint };
}

/** Scales a drawing to fill its picture. */
export const filling =
  (draw: () => string | Promise<string>, options?: FitOptions) =>
  async (w: number, h: number): Promise<string> =>
    await fitInto(await draw(), { w, h }, options);
