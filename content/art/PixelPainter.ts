import { clamp01 } from '../../src/game/core/Numbers.ts';
import { seededRandom } from './Random.ts';
import type { Pixels } from './Raster.ts';

/** Computes textures pixel by pixel, for tiles whose edges must match exactly. */

export type Rgb = readonly [red: number, green: number, blue: number];

export const rgb = (hex: string): Rgb => [
  Number.parseInt(hex.slice(1, 3), 16),
  Number.parseInt(hex.slice(3, 5), 16),
  Number.parseInt(hex.slice(5, 7), 16),
];

export const mix = (a: Rgb, b: Rgb, t: number): Rgb => [
  a[0] + (b[0] - a[0]) * t,
  a[1] + (b[1] - a[1]) * t,
  a[2] + (b[2] - a[2]) * t,
];

/** Returns 0 up to `from`, 1 after `to` and a smooth transition between; `from` may be the larger one. */
export function smoothStep(from: number, to: number, value: number): number {
  const t = clamp01((value - from) / (to - from));
  return t * t * (3 - 2 * t);
}

/** The pixel being painted; blends layers of colour over each other. */
export class PixelStack {
  private red = 0;
  private green = 0;
  private blue = 0;
  alpha = 0;

  clear(): void {
    this.red = this.green = this.blue = this.alpha = 0;
  }

  lay([red, green, blue]: Rgb, alpha: number): void {
    if (alpha <= 0) return;
    const rest = this.alpha * (1 - alpha);
    const sum = alpha + rest;
    this.red = (red * alpha + this.red * rest) / sum;
    this.green = (green * alpha + this.green * rest) / sum;
    this.blue = (blue * alpha + this.blue * rest) / sum;
    this.alpha = sum;
  }

  write(to: Buffer, offset: number): void {
    to[offset] = Math.round(this.red);
    to[offset + 1] = Math.round(this.green);
    to[offset + 2] = Math.round(this.blue);
    to[offset + 3] = Math.round(this.alpha * 255);
  }
}

export function paintPixels(
  width: number,
  height: number,
  paint: (stack: PixelStack, x: number, y: number) => void,
): Pixels {
  const rgba = Buffer.alloc(width * height * 4);
  const stack = new PixelStack();
  for (let y = 0; y < height; y++) {
    for (let x = 0; x < width; x++) {
      stack.clear();
      paint(stack, x + 0.5, y + 0.5);
      stack.write(rgba, (y * width + x) * 4);
    }
  }
  return { rgba, width, height };
}

/** Returns smooth noise from -1 to 1 that repeats every `size` pixels, with `cells` bumps in each repeat. */
export function tilingNoise(size: number, cells: number, seed: number): (x: number, y: number) => number {
  const random = seededRandom(seed);
  const lattice = Array.from({ length: cells * cells }, () => random() * 2 - 1);
  const at = (column: number, row: number): number =>
    lattice[(((row % cells) + cells) % cells) * cells + (((column % cells) + cells) % cells)] ?? 0;
  return (x, y) => {
    const [u, v] = [(x / size) * cells, (y / size) * cells];
    const [column, row] = [Math.floor(u), Math.floor(v)];
    const [s, t] = [smoothStep(0, 1, u - column), smoothStep(0, 1, v - row)];
    const upper = at(column, row) * (1 - s) + at(column + 1, row) * s;
    const lower = at(column, row + 1) * (1 - s) + at(column + 1, row + 1) * s;
    return upper * (1 - t) + lower * t;
  };
}
