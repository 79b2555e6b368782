import { easeInOutCubic, easeOutBack, easeOutCubic } from '../../../core/Easing.ts';
import { lerp } from '../../../core/Numbers.ts';

/** What flies to the HUD lifts off first: this part of the time takes it along this part of the way. */
const LIFT_TIME = 0.18;
const LIFT_WAY = 0.12;

export interface FlyoutScales {
  baseScale: number;
  popScale: number;
  arrivalScale: number;
}

/** The part of its way that a flyout has covered at t, 0..1. */
export function flyoutProgress(t: number): number {
  if (t <= LIFT_TIME) return easeOutCubic(t / LIFT_TIME) * LIFT_WAY;
  return lerp(LIFT_WAY, 1, easeInOutCubic((t - LIFT_TIME) / (1 - LIFT_TIME)));
}

/** It pops up at once, and then shrinks into its target. */
export function flyoutScale(t: number, { baseScale, popScale, arrivalScale }: Readonly<FlyoutScales>): number {
  const lift = Math.min(1, t / LIFT_TIME);
  const flight = Math.max(0, (t - LIFT_TIME) / (1 - LIFT_TIME));
  const popped = baseScale * lerp(0.68, 1, easeOutBack(lift, 1.2)) + Math.sin(Math.PI * lift) * popScale;
  const wiggle = Math.sin(4 * Math.PI * t) * 0.035 * (1 - t);
  return lerp(popped, arrivalScale, easeInOutCubic(flight)) + wiggle;
}
