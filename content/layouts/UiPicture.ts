import type { Picture } from '../art/Raster.ts';
import { rasterise } from '../art/Raster.ts';
import { quantise } from './Quantise.ts';

/** Layouts are 1080 wide, a phone is 390 design pixels: so many layout pixels make one design pixel. */
const LAYOUT_SCALE = 1080 / 390;
/** No screen has more than two pixels for a design pixel, so large pictures need no more either. */
const SCREEN_SCALE = 2;
const LARGE = 300 * 300;

/** One picture of the screens. Its size is in layout pixels, its drawing in design pixels from the upper left. */
export interface UiPicture {
  /** How layouts name it among their assets. */
  readonly id: string;
  /** How the game's code asks for it: its frame in the sheet. */
  readonly src: string;
  readonly width: number;
  readonly height: number;
  /** Present when the picture stretches: what lies outside them keeps its size. */
  readonly insets?: { left: number; top: number; right: number; bottom: number };
  /** Pixels for a design pixel. */
  readonly scale: number;
  draw(width: number, height: number): string | Promise<string>;
}

interface PictureOptions {
  id?: string;
  insets?: readonly [left: number, top: number, right: number, bottom: number];
  /** For pictures in whose own pixels code counts, however large they are. */
  isExact?: boolean;
}

const pictures = new Map<string, UiPicture>();

/** The same name always means the same picture, so screens may ask for one again and again. */
export function uiPicture(
  name: string,
  [width, height]: readonly [width: number, height: number],
  draw: UiPicture['draw'],
  { insets, isExact = false, id = name.replace(/^.*assets\/ui\//, '').replaceAll('/', '-') }: PictureOptions = {},
): UiPicture {
  const known = pictures.get(id);
  if (known) return known;
  const picture: UiPicture = {
    id,
    src: name.startsWith('..') ? `${name}.png` : `assets/ui/${name}.png`,
    width,
    height,
    scale: isExact || insets || width * height < LARGE ? LAYOUT_SCALE : SCREEN_SCALE,
    draw,
    ...(insets && { insets: { left: insets[0], top: insets[1], right: insets[2], bottom: insets[3] } }),
  };
  pictures.set(id, picture);
  return picture;
}

export function findUiPicture(id: string): UiPicture {
  const picture = pictures.get(id);
  if (!picture) throw new Error(`No picture is called "${id}".`);
  return picture;
}

/** The size of the finished picture, in its own pixels. */
export function pixelSize({ width, height, scale }: UiPicture): { width: number; height: number } {
  const ratio = scale / LAYOUT_SCALE;
  return { width: Math.round(width * ratio), height: Math.round(height * ratio) };
}

export async function paint(picture: UiPicture): Promise<Picture> {
  const w = picture.width / LAYOUT_SCALE;
  const h = picture.height / LAYOUT_SCALE;
  try {
    const painted = await rasterise(await picture.draw(w, h), { x: 0, y: 0, w, h }, picture.scale);
    return picture.insets ? painted : await quantise(painted);
  } catch (error) {
    throw new Error(`Picture "${picture.src}" cannot be drawn.`, { cause: error });
  }
}
