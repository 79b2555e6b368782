import { MaxRectsPacker, Rectangle } from 'maxrects-packer/dist/maxrects-packer.mjs';
import type { Frame, Pixels } from './Raster.ts';

/** Longest side of a page in pixels. Some browsers draw larger ones as black boxes. */
const MAX_SIDE = 2048;
/** Empty pixels round each picture, so that no neighbour bleeds in when the page is scaled. */
const GAP = 2;
const NAMED_PICTURES = 3;

/** A texture atlas: pictures on the same page are drawn in one batch. */
export interface Page extends Pixels {
  places: ReadonlyMap<string, Frame>;
}

/** Packs all pictures, unrotated and untrimmed: tiles and meshes are cut at offsets from a picture's corner. */
export function layPage(pictures: ReadonlyMap<string, Pixels>): Page {
  // A picture alone on its page may be tiled, so it gets no gap.
  const gap = pictures.size > 1 ? GAP : 0;
  const sorted = [...pictures].sort(([a], [b]) => (a < b ? -1 : 1));
  const pack = (smart: boolean) => {
    const packer = new MaxRectsPacker<PlacedPicture>(MAX_SIDE, MAX_SIDE, gap, { border: gap, pot: false, smart });
    packer.addArray(sorted.map(([name, pixels]) => new PlacedPicture(name, pixels)));
    return packer.bins;
  };
  // A page that grows with its pictures stays small, but one of full size has room for more.
  const small = pack(true);
  const [bin, ...rest] = small.length > 1 ? pack(false) : small;
  if (!bin) throw new Error('A page needs pictures.');
  const { width, height } = bin;
  if (rest.length > 0 || Math.max(width, height) > MAX_SIDE) throw new Error(describeFullPage(pictures));

  const rgba = Buffer.alloc(width * height * 4);
  for (const { x, y, pixels } of bin.rects) {
    for (let row = 0; row < pixels.height; row++) {
      const line = row * pixels.width * 4;
      pixels.rgba.copy(rgba, ((y + row) * width + x) * 4, line, line + pixels.width * 4);
    }
  }
  const places = bin.rects.map(
    ({ name, x, y, pixels }) => [name, { x, y, w: pixels.width, h: pixels.height }] as const,
  );
  return { width, height, rgba, places: new Map(places) };
}

function describeFullPage(pictures: ReadonlyMap<string, Pixels>): string {
  const largest = [...pictures]
    .sort(([, a], [, b]) => b.width * b.height - a.width * a.height)
    .slice(0, NAMED_PICTURES)
    .map(([name, { width, height }]) => `${name} (${width} x ${height})`);
  return `The pictures do not fit on a page of ${MAX_SIDE} x ${MAX_SIDE}. The largest are ${largest.join(', ')}.`;
}

class PlacedPicture extends Rectangle {
  constructor(
    readonly name: string,
    readonly pixels: Pixels,
  ) {
    super(pixels.width, pixels.height);
  }
}
