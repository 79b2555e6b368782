import { easeInOutCubic, easeOutBack, easeOutCubic } from '../../../core/Easing.ts';
import { lerp } from '../../../core/Numbers.ts';

/** A flyout lifts off slowly: the first `LIFT_TIME` of its flight covers only `LIFT_WAY` of the distance. */
const LIFT_TIME = 0.18;
const LIFT_WAY = 0.12;

export interface FlyoutScales {
  baseScale: number;
  popScale: number;
  /** Without it, the flyout returns to its base scale. */
  arrivalScale?: number;
}

/** Returns the share of the distance that a flyout has covered at `t`, which runs from 0 to 1. */
export function flyoutProgress(t: number): number {
  if (t <= LIFT_TIME) return easeOutCubic(t / LIFT_TIME) * LIFT_WAY;
  return lerp(LIFT_WAY, 1, easeInOutCubic((t - LIFT_TIME) / (1 - LIFT_TIME)));
}

/** A flyout first pops up and then shrinks towards its target. */
export function flyoutScale(t: number, { baseScale, popScale, arrivalScale }: Readonly<FlyoutScales>): number {
  if (arrivalScale === undefined) return baseScale + Math.sin(Math.PI * t) * popScale;
  const lift = Math.min(1, t / LIFT_TIME);
  const flight = Math.max(0, (t - LIFT_TIME) / (1 - LIFT_TIME));
  const popped = baseScale * lerp(0.68, 1, easeOutBack(lift, 1.2)) + Math.sin(Math.PI * lift) * popScale;
  const wiggle = Math.sin(4 * Math.PI * t) * 0.035 * (1 - t);
  return lerp(popped, arrivalScale, easeInOutCubic(flight)) + wiggle;
}
