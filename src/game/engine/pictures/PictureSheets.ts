/**
 * Each sheet is one texture page in its own file, with further pages once that is full. `exact` holds pictures in which
 * a single wrong pixel would show: tiles that join, and skins that stretch. `meadow` repeats, so it needs a page of its
 * own. `scenes` holds large paintings.
 */
export const PICTURE_SHEETS = ['exact', 'meadow', 'field', 'screens', 'scenes'] as const;

export type PictureSheet = (typeof PICTURE_SHEETS)[number];

export const PICTURE_FOLDER = '/assets/pictures';

interface FrameSize {
  w: number;
  h: number;
}

interface FrameRect extends FrameSize {
  x: number;
  y: number;
}

/** One picture of a sheet, in the common form of sprite sheets. */
export interface PictureFrame {
  /** Name by which the game's code and layouts find the picture. Pictures that only have a path have none. */
  name?: string;
  /** The picture's pixels on the sheet. */
  frame: FrameRect;
  rotated: false;
  trimmed: false;
  spriteSourceSize: FrameRect;
  /** Size in the units of the code that shows the picture, which may differ from its pixels. */
  sourceSize: FrameSize;
  /** Borders that keep their size when the picture is stretched, in the units of `sourceSize`. */
  borders?: { left: number; top: number; right: number; bottom: number };
}

interface SheetIndex {
  /** Frames by path, such as "assets/road/road-tilemap.png". */
  readonly frames: Readonly<Record<string, PictureFrame>>;
  readonly meta: { readonly image: string };
}

/**
 * An atlas as the content builder writes it, by the names of pages. The atlases share the sheets, so each may have
 * pictures on all of them.
 */
export type PictureAtlasIndex = Readonly<Record<string, SheetIndex>>;
