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
