import type { Graphics } from 'pixi.js';
import type { Point } from '../../core/Geometry.ts';
import { distanceBetween } from '../../core/Geometry.ts';
import { clamp, randomBetween } from '../../core/Numbers.ts';

/** With "burst", the icons pop up before they fly; with "direct", they fly at once. */
export type FlyoutTravelMode = 'burst' | 'direct';

/** Sizes are in design pixels. */
export const FLYOUT_DEFAULTS = {
  count: 6,
  iconSize: 72,
  speedPxPerSecond: 720,
  staggerMs: 45,
  burstMs: 230,
  hoverMs: 130,
  arrivalMs: 320,
  minFlightMs: 420,
  maxFlightMs: 760,
  glowColor: 0xffd447,
} as const;

/** Above everything else on the screen. */
export const FLYOUT_LAYER_Z_INDEX = 5_100_000;

export function flyoutFlightDurationMs(start: Readonly<Point>, end: Readonly<Point>, speedPxPerSecond: number): number {
  const seconds = Math.max(1, distanceBetween(start, end)) / Math.max(1, speedPxPerSecond);
  return clamp(seconds * 1000, FLYOUT_DEFAULTS.minFlightMs, FLYOUT_DEFAULTS.maxFlightMs);
}

/** Returns how far beside the source an icon starts. `spread` is -1 for the first icon and 1 for the last. */
export function flyoutStartJitter(mode: FlyoutTravelMode, iconSize: number, spread: number): number {
  return iconSize * (mode === 'direct' ? 0.18 * spread : randomBetween(-0.26, 0.26));
}

export function drawFlyoutGlow(graphics: Graphics, iconSize: number, color: number): void {
  const radius = 0.44 * iconSize;
  graphics.circle(0, 0, radius).fill({ color, alpha: 0.16 });
  graphics.circle(0, 0, 0.56 * radius).fill({ color: 0xffffff, alpha: 0.16 });
}
