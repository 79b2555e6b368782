import { clamp01, lerp } from './Numbers.ts';

/** Returns the colour in CSS notation, such as "#ff8a5b". */
export function cssColor(color: number): string {
  return `#${color.toString(16).padStart(6, '0')}`;
}

/** Blends two 0xRRGGBB colours channel by channel. */
export function lerpColor(from: number, to: number, t: number): number {
  const p = clamp01(t);
  const red = Math.round(lerp((from >> 16) & 255, (to >> 16) & 255, p));
  const green = Math.round(lerp((from >> 8) & 255, (to >> 8) & 255, p));
  const blue = Math.round(lerp(from & 255, to & 255, p));
  return (red << 16) | (green << 8) | blue;
}

/** Each part is from 0 to 255. */
export interface RgbColor {
  r: number;
  g: number;
  b: number;
}

export type ColorSource = number | string | Readonly<RgbColor>;

/** Returns six hex digits, with or without "#", as a number, and any other text unchanged for the renderer to read. */
export function colorToNumber(color: ColorSource): number | string {
  if (typeof color === 'number') return color;
  if (typeof color === 'object') return ((color.r & 255) << 16) | ((color.g & 255) << 8) | (color.b & 255);
  const digits = /^\s*#?([0-9a-f]{6})\s*$/i.exec(color)?.[1];
  return digits ? Number.parseInt(digits, 16) : color;
}
