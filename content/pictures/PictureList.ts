import type { AtlasPiece } from '../art/AtlasPacker.ts';
import { rasterise, writePixels } from '../art/Raster.ts';
import { CROP_MARK_PICTURES } from './CropMarkPictures.ts';
import { EFFECT_PICTURES } from './EffectPictures.ts';
import { FIELD_PICTURES } from './FieldPictures.ts';
import { HARVEST_PICTURES } from './HarvestPictures.ts';
import type { PictureRow, PictureTable } from './Picture.ts';
import { PORTRAIT_PICTURES } from './PortraitPictures.ts';
import { SCREEN_PICTURES } from './ScreenPictures.ts';
import { UNDRAWN_PICTURES } from './UndrawnPictures.ts';

export const PICTURE_TABLES: readonly PictureTable[] = [
  FIELD_PICTURES,
  CROP_MARK_PICTURES,
  HARVEST_PICTURES,
  EFFECT_PICTURES,
  SCREEN_PICTURES,
  PORTRAIT_PICTURES,
  UNDRAWN_PICTURES,
];

/** Draws one row; its name is the path by which the game asks for it. */
export async function drawPicture([name, width, height, draw, borders]: PictureRow): Promise<AtlasPiece> {
  try {
    const drawing = await draw(width, height);
    const png =
      typeof drawing === 'string'
        ? (await rasterise(drawing, { x: 0, y: 0, w: width, h: height })).png
        : await writePixels(drawing);
    return { name, png, width, height, ...(borders && { borders }) };
  } catch (error) {
    throw new Error(`Picture ${name} cannot be drawn.`, { cause: error });
  }
}
