/**
 * Each sheet is one page of pictures in a file of its own. `exact` holds what would betray a single wrong pixel: tiles
 * that join, and skins that stretch. `meadow` repeats, so it has a page to itself. Large paintings lie on `scenes`.
 */
export const PICTURE_SHEETS = ['exact', 'meadow', 'field', 'screens', 'scenes'] as const;

export type PictureSheet = (typeof PICTURE_SHEETS)[number];

export const PICTURE_FOLDER = '/assets/pictures';

/** Where a picture lies on its sheet, in pixels. */
export interface PicturePlace {
  frame: readonly [x: number, y: number, width: number, height: number];
  /** In the units in which code counts it, where these are not the sheet's pixels. */
  size?: readonly [width: number, height: number];
  /** How far from its edges a picture keeps its size when it is stretched, in the same units. */
  borders?: readonly [left: number, top: number, right: number, bottom: number];
}

/** What the content builder tells the game of all pictures, by sheet and name. */
export type PictureIndex = Readonly<Record<PictureSheet, Readonly<Record<string, PicturePlace>>>>;
