import { MaxRectsPacker, Rectangle } from 'maxrects-packer/dist/maxrects-packer.mjs';
import type { Pixels } from '../../art/Raster.ts';
import { writePixels } from '../../art/Raster.ts';

const LARGEST_SIDE = 2048;
/** Empty pixels round each picture, so that no neighbour bleeds in when the page is scaled. */
const GAP = 2;

export interface Page {
  png: Buffer;
  /** The text that tells the runtime where each picture lies. */
  atlas: string;
}

class Region extends Rectangle {
  constructor(
    readonly name: string,
    readonly pixels: Pixels,
  ) {
    super(pixels.width, pixels.height);
  }
}

/** Lays all pictures of a skeleton on one page, upright and whole. */
export async function layPage(name: string, pictures: ReadonlyMap<string, Pixels>): Promise<Page> {
  const packer = new MaxRectsPacker<Region>(LARGEST_SIDE, LARGEST_SIDE, GAP, { border: GAP, pot: false });
  const regions = [...pictures].sort(([a], [b]) => (a < b ? -1 : 1));
  packer.addArray(regions.map(([region, pixels]) => new Region(region, pixels)));
  const [bin, ...more] = packer.bins;
  if (!bin || more.length > 0) throw new Error('The pictures do not fit on one page.');

  const { width, height } = bin;
  const rgba = Buffer.alloc(width * height * 4);
  for (const { x, y, pixels } of bin.rects)
    for (let row = 0; row < pixels.height; row++) {
      const line = row * pixels.width * 4;
      pixels.rgba.copy(rgba, ((y + row) * width + x) * 4, line, line + pixels.width * 4);
    }
  const head = [`${name}.png`, `size:${width},${height}`, 'filter:Linear,Linear', 'pma:false'];
  const places = bin.rects.flatMap(({ name: region, x, y, pixels }) => [
    region,
    `bounds:${x},${y},${pixels.width},${pixels.height}`,
  ]);
  return { png: await writePixels({ rgba, width, height }), atlas: `${[...head, ...places].join('\n')}\n` };
}
