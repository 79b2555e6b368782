import { clamp01 } from './Numbers.ts';

// All easings clamp t to 0..1.

export function easeInCubic(t: number): number {
  return clamp01(t) ** 3;
}

export function easeOutCubic(t: number): number {
  return 1 - (1 - clamp01(t)) ** 3;
}

export function easeInOutCubic(t: number): number {
  const p = clamp01(t);
  return p < 0.5 ? 4 * p ** 3 : 1 - (2 - 2 * p) ** 3 / 2;
}

export function easeOutQuint(t: number): number {
  return 1 - (1 - clamp01(t)) ** 5;
}

/** Overshoots 1 and settles back; the default overshoot reaches 1.1. */
export function easeOutBack(t: number, overshoot = 1.70158): number {
  const p = clamp01(t) - 1;
  return 1 + (overshoot + 1) * p ** 3 + overshoot * p ** 2;
}

/** Rises from 0 to 1 and falls back to 0. */
export function swell(t: number): number {
  return Math.sin(Math.PI * clamp01(t));
}

/** Returns the share of the remaining distance that a follower covers in `dt` seconds, alike at any frame rate. */
export function followShare(rate: number, dt: number): number {
  return 1 - Math.exp(-rate * dt);
}
