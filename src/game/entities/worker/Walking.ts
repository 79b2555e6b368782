import type { Point } from '../../core/Geometry.ts';
import { vectorLength } from '../../core/Geometry.ts';

/** Speed in world pixels per second up to which the worker counts as standing, for example against a wall. */
const STANDING_SPEED = 48;

/** Whether the worker walked in this frame; the answer does not depend on the frame rate. */
export function isWalking(step: Readonly<Point>, dt: number): boolean {
  return vectorLength(step) > STANDING_SPEED * dt;
}
