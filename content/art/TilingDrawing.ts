import type { Pixels } from './Raster.ts';
import { rasterise, readPixels } from './Raster.ts';
import { place } from './Svg.ts';

/** Draws a square that repeats endlessly: what crosses one of its edges comes in again on the other side. */
export async function drawTiling(svg: string, size: number): Promise<Pixels> {
  const steps = [-size, 0, size];
  const copies = steps.flatMap((dx) => steps.map((dy) => place(dx, dy, svg)));
  return await readPixels(await rasterise(copies.join(''), { x: 0, y: 0, w: size, h: size }));
}
