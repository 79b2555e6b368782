import type { Pixels } from './Raster.ts';
import { rasterise, readPixels } from './Raster.ts';
import { place } from './Svg.ts';

/** Renders a seamless square tile: shapes that cross one edge continue at the opposite one. */
export async function drawTiling(svg: string, size: number): Promise<Pixels> {
  const steps = [-size, 0, size];
  const copies = steps.flatMap((dx) => steps.map((dy) => place(dx, dy, svg)));
  return await readPixels(await rasterise(copies.join(''), { x: 0, y: 0, w: size, h: size }));
}
