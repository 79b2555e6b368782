import type { Frame } from './Raster.ts';
import { findFilledPart, rasterise, readPixels } from './Raster.ts';
import { num } from './Svg.ts';

/** Drawings are measured in a square that reaches this far from their origin on each side. */
const REACH = 200;
const DENSITY = 2;
/** Minimum alpha of a solid pixel. */
const SOLID = 128;

/** Returns the bounding box of a drawing without its halos and soft shadows. */
async function solidBox(svg: string): Promise<Frame> {
  const bare = svg.replace(/ filter="[^"]*"/g, '');
  const png = await rasterise(bare, { x: -REACH, y: -REACH, w: 2 * REACH, h: 2 * REACH }, DENSITY);
  const { left, top, right, bottom } = findFilledPart(await readPixels(png), SOLID);
  if (right === 0) throw new Error('The drawing is empty.');
  return {
    x: left / DENSITY - REACH,
    y: top / DENSITY - REACH,
    w: (right - left) / DENSITY,
    h: (bottom - top) / DENSITY,
  };
}

export interface FitOptions {
  /** Free pixels on every side, for the halo. */
  margin?: number;
  /** Whether the drawing stands on the lower edge instead of being centred. */
  isStanding?: boolean;
}

/** Scales and moves a drawing so that it fills a canvas of the given size, whatever its own size and origin are. */
export async function fitInto(
  svg: string,
  { w, h }: { w: number; h: number },
  { margin = 2, isStanding = false }: FitOptions = {},
): Promise<string> {
  const box = await solidBox(svg);
  const scale = Math.min((w - 2 * margin) / box.w, (h - 2 * margin) / box.h);
  const x = w / 2 - (box.x + box.w / 2) * scale;
  const y = isStanding ? h - margin - (box.y + box.h) * scale : h / 2 - (box.y + box.h / 2) * scale;
  return `<g transform="translate(${num(x)} ${num(y)}) scale(${scale.toFixed(4)})">${svg}</g>`;
}
