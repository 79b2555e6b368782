import { DEFAULT_WORLD_WIDTH } from '../core/GameConstants.ts';
import { clamp } from '../core/Numbers.ts';

export const MIN_WORLD_SIZE = 640;
export const MAX_WORLD_SIZE = 4096;

/** Returns a width or height that the level editor accepts, in whole pixels. */
export function clampWorldSize(value: number): number {
  return Number.isNaN(value) ? DEFAULT_WORLD_WIDTH : clamp(Math.round(value), MIN_WORLD_SIZE, MAX_WORLD_SIZE);
}

/** Keeps a coordinate at least `margin` from both ends of a side. If the side is too short, its start has priority. */
export function clampWithMargin(value: number, size: number, margin = 0): number {
  return Math.max(margin, Math.min(size - margin, value));
}
