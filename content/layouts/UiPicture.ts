import { rasterise, readPixels } from '../art/Raster.ts';
import type { Insets, Picture } from '../pictures/Picture.ts';

/** Layouts are 1080 wide, a phone is 390 design pixels: so many layout units make one design pixel. */
const UNITS = 1080 / 390;
/** No phone shows more pixels for a design pixel. */
const SCREEN_DENSITY = 2;
/** In layout units: a painting, and no longer an icon. */
const LARGE = 300 * 300;

/** One picture of the screens. Its size is in layout units, its drawing in design pixels from the upper left. */
export interface UiPicture {
  readonly name: string;
  readonly width: number;
  readonly height: number;
  /** Present when the picture stretches. */
  readonly insets?: Insets;
  draw(width: number, height: number): string | Promise<string>;
}

const pictures = new Map<string, UiPicture>();

/** The same name always means the same picture, so screens may ask for one again and again. */
export function uiPicture(
  name: string,
  [width, height]: readonly [width: number, height: number],
  draw: UiPicture['draw'],
  insets?: Insets,
): UiPicture {
  const known = pictures.get(name);
  if (known) return known;
  const picture = { name, width, height, draw, ...(insets && { insets }) };
  pictures.set(name, picture);
  return picture;
}

export function findUiPicture(name: string): UiPicture {
  const picture = pictures.get(name);
  if (!picture) throw new Error(`No picture is called "${name}".`);
  return picture;
}

/** With as many pixels as a phone can show; `zoom` tells how much larger than its own size it is drawn. */
export function pictureOfScreens({ name, width, height, insets, draw }: UiPicture, zoom: number): Picture {
  const sheet = insets ? 'exact' : width * height < LARGE ? 'screens' : 'scenes';
  const paint = async (density: number) => {
    const [w, h] = [width / UNITS, height / UNITS];
    return readPixels(await rasterise(await draw(w, h), { x: 0, y: 0, w, h }, density * UNITS));
  };
  return { name, width, height, sheet, density: (zoom * SCREEN_DENSITY) / UNITS, paint, ...(insets && { insets }) };
}
