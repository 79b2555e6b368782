/**
 * Each sheet is one texture page in its own file. `exact` holds pictures in which a single wrong pixel would show:
 * tiles that join, and skins that stretch. `meadow` repeats, so it needs a page of its own. `scenes` holds large
 * paintings.
 */
export const PICTURE_SHEETS = ['exact', 'meadow', 'field', 'screens', 'scenes'] as const;

export type PictureSheet = (typeof PICTURE_SHEETS)[number];

export const PICTURE_FOLDER = '/assets/pictures';

export interface PicturePlace {
  frame: readonly [x: number, y: number, width: number, height: number];
  /** Size in the units that the code uses, if these differ from the sheet's pixels. */
  size?: readonly [width: number, height: number];
  /** Width of the borders that keep their size when the picture is stretched, in the units of `size`. */
  borders?: readonly [left: number, top: number, right: number, bottom: number];
}

/** All pictures by sheet and name, as written by the content builder. */
export type PictureIndex = Readonly<Record<PictureSheet, Readonly<Record<string, PicturePlace>>>>;
