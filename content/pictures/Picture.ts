import type { Borders } from '../art/AtlasPacker.ts';
import type { FitOptions } from '../art/Fit.ts';
import { fitInto } from '../art/Fit.ts';
import type { Pixels } from '../art/Raster.ts';

type Drawn = string | Pixels | Promise<string | Pixels>;

/** One row of the picture tables: the path by which the game asks for it, its size, and what it shows. */
export type PictureRow = readonly [
  path: string,
  width: number,
  height: number,
  /** Draws in the picture's own pixels, from its upper left. */
  draw: (width: number, height: number) => Drawn,
  borders?: Borders,
];

export interface PictureTable {
  /** Frames of the game atlas. */
  atlas?: readonly PictureRow[];
  /** Files of their own. */
  files?: readonly PictureRow[];
}

/** For rows whose drawing simply fills its canvas. */
export const filling =
  (draw: () => string | Promise<string>, options?: FitOptions) =>
  async (w: number, h: number): Promise<string> =>
    await fitInto(await draw(), { w, h }, options);
