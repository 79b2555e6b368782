import '../art/Raster.ts';
import type { Picture } from '../art/Raster.ts';

// The drawing tools name the game's font before sharp loads.
const { default: sharp } = await import('sharp');

/**
 * Redraws a picture in its 256 best colours. Mixed pixel by pixel they look the same, and a page of such pictures is
 * half as large. Not for pictures that stretch: their mixed pixels would become lines.
 */
export async function quantise({ png, width, height }: Picture): Promise<Picture> {
  return {
    png: await sharp(png).png({ palette: true, quality: 100, effort: 10, dither: 1 }).toBuffer(),
    width,
    height,
  };
}
