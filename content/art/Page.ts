import { MaxRectsPacker, Rectangle } from 'maxrects-packer/dist/maxrects-packer.mjs';
import type { Frame, Pixels } from './Raster.ts';

/** Longest side of a page in pixels. Some browsers draw larger ones as black boxes. */
const MAX_SIDE = 2048;
/** Empty pixels round each picture, so that no neighbour bleeds in when the page is scaled. */
const GAP = 2;

/** A texture atlas: pictures on the same page are drawn in one batch. */
export interface Page extends Pixels {
  /** The sheet's name; its further pages have a number, such as "scenes-2". */
  name: string;
  places: ReadonlyMap<string, Frame>;
}

/**
 * Packs all pictures, unrotated and untrimmed: tiles and meshes are cut at offsets from a picture's corner. What a full
 * page has no room for goes on further ones.
 */
export function layPages(sheet: string, pictures: ReadonlyMap<string, Pixels>): Page[] {
  if (pictures.size === 0) throw new Error('A page needs pictures.');
  // A picture alone on its page may be tiled, so it gets no gap.
  const gap = pictures.size > 1 ? GAP : 0;
  const longest = MAX_SIDE - 2 * gap;
  const sorted = [...pictures].sort(([a], [b]) => (a < b ? -1 : 1));
  for (const [name, { width, height }] of sorted) {
    if (Math.max(width, height) <= longest) continue;
    throw new Error(`"${name}" takes ${width} x ${height} pixels, but no side may be longer than ${longest}.`);
  }
  const pack = (smart: boolean) => {
    const packer = new MaxRectsPacker<PlacedPicture>(MAX_SIDE, MAX_SIDE, gap, { border: gap, pot: false, smart });
    packer.addArray(sorted.map(([name, pixels]) => new PlacedPicture(name, pixels)));
    return packer.bins;
  };
  // A page that grows with its pictures stays small, but one of full size has room for more.
  const small = pack(true);
  const full = small.length > 1 ? pack(false) : small;
  const bins = full.length < small.length ? full : small;
  return bins.map((bin, index) => drawPage(index > 0 ? `${sheet}-${index + 1}` : sheet, bin));
}

function drawPage(name: string, { width, height, rects }: MaxRectsPacker<PlacedPicture>['bins'][number]): Page {
  const rgba = Buffer.alloc(width * height * 4);
  for (const { x, y, pixels } of rects) {
    for (let row = 0; row < pixels.height; row++) {
      const line = row * pixels.width * 4;
      pixels.rgba.copy(rgba, ((y + row) * width + x) * 4, line, line + pixels.width * 4);
    }
  }
  const places = rects.map(
    ({ name: picture, x, y, pixels }) => [picture, { x, y, w: pixels.width, h: pixels.height }] as const,
  );
  return { name, width, height, rgba, places: new Map(places) };
}

class PlacedPicture extends Rectangle {
  constructor(
    readonly name: string,
    readonly pixels: Pixels,
  ) {
    super(pixels.width, pixels.height);
  }
}
