import { exportPictureFile } from '../../src/game/engine/pictures/PicturePaths.ts';
import { findUiTexturePath } from '../../src/game/ui/widgets/UiTexturePaths.ts';
import { rasterise, readPixels } from '../art/Raster.ts';
import { findReplacement } from '../pictures/ExportedPictures.ts';
import type { Insets, Picture } from '../pictures/Picture.ts';

/** Layout units per design pixel: layouts are 1080 units wide, a phone is 390 design pixels. */
const UNITS = 1080 / 390;
/** Screen pixels per design pixel. The game never renders at a higher resolution. */
const SCREEN_DENSITY = 2;
/** Area in layout units from which a picture belongs to the sheet of scenes, not of icons. */
const LARGE = 480 * 480;

/** A picture of the UI. Its size is in layout units, but `draw` works in design pixels from the upper left corner. */
export interface UiPicture {
  readonly name: string;
  readonly width: number;
  readonly height: number;
  /** Present only for pictures that can be stretched. */
  readonly insets?: Insets;
  draw(width: number, height: number): string | Promise<string>;
}

const pictures = new Map<string, UiPicture>();

/** Returns the existing picture if the name is known already. */
export function uiPicture(
  name: string,
  [width, height]: readonly [width: number, height: number],
  draw: UiPicture['draw'],
  insets?: Insets,
): UiPicture {
  const known = pictures.get(name);
  if (known) return known;
  const look = findReplacement(pathOfUiPicture(name))?.draw ?? draw;
  const picture = { name, width, height, draw: look, ...(insets && { insets }) };
  pictures.set(name, picture);
  return picture;
}

export function findUiPicture(name: string): UiPicture {
  const picture = pictures.get(name);
  if (!picture) throw new Error(`No picture is called "${name}".`);
  return picture;
}

/** Returns the path by which exports name the picture. Portraits belong to the game itself, not only to its layouts. */
export function pathOfUiPicture(name: string): string {
  const folder = name.startsWith('profile/') ? '/assets/ui' : '/generated-ui/assets/ui';
  return findUiTexturePath(name) ?? `${folder}/${name}.png`;
}

/** `file` is relative to the folder of the design tool's exports. */
export function findUiPictureByFile(file: string): UiPicture | undefined {
  return [...pictures.values()].find(({ name }) => exportPictureFile(pathOfUiPicture(name)) === file);
}

/** Prepares a UI picture for its sheet, as sharp as a phone can show it at `zoom`, the largest scale in any layout. */
export function pictureOfScreens({ name, width, height, insets, draw }: UiPicture, zoom: number): Picture {
  const sheet = insets ? 'exact' : width * height < LARGE ? 'screens' : 'scenes';
  const paint = async (density: number) => {
    const [w, h] = [width / UNITS, height / UNITS];
    return readPixels(await rasterise(await draw(w, h), { x: 0, y: 0, w, h }, density * UNITS));
  };
  const density = (zoom * SCREEN_DENSITY) / UNITS;
  return { name, path: pathOfUiPicture(name), width, height, sheet, density, paint, ...(insets && { insets }) };
}
