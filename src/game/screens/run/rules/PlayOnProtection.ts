/*
 * Counts down the shield after a Play On and derives its look from the time left. The caller holds
 * the remaining seconds and passes them in; a negative or non-finite time throws instead of
 * spreading into the drawing.
 */
import { clamp01 } from '../../../core/Numbers.ts';

const FADE_SECONDS = 0.35;

/** Look of the shield after a paid Play On; all numbers range from 0 to 1. */
export interface PlayOnProtectionVisualState {
  visible: boolean;
  alpha: number;
  pulse: number;
  remainingRatio: number;
}

export function requirePlayOnProtectionSeconds(seconds: number): number {
  if (Number.isFinite(seconds) && seconds >= 0) return seconds;
  throw new Error('Paid Play on protection duration must be a finite non-negative number.');
}

export function isPlayOnProtectionActive(remaining: number): boolean {
  return requirePlayOnProtectionSeconds(remaining) > 0;
}

export function tickPlayOnProtection(remaining: number, dt: number): number {
  // Stops at zero, which counts as inactive: 0.1 left and a step of 0.25 give 0, not a negative
  // time that the next call would reject.
  return Math.max(0, requirePlayOnProtectionSeconds(remaining) - requirePlayOnProtectionSeconds(dt));
}

/** Writes the result into `out`, because the shield is drawn every frame. */
export function playOnProtectionVisualState(
  remaining: number,
  duration: number,
  pulseSeconds: number,
  out: PlayOnProtectionVisualState = { visible: false, alpha: 0, pulse: 0, remainingRatio: 0 },
): PlayOnProtectionVisualState {
  out.visible = isPlayOnProtectionActive(remaining);
  // Without this check, the division below would give Infinity, capped to a full ratio.
  if (out.visible && requirePlayOnProtectionSeconds(duration) === 0) {
    throw new Error('Paid Play on protection duration must be positive while protection is active.');
  }
  // Stays at 1 until the last 0.35 seconds; 0.07 left gives 0.2.
  out.alpha = clamp01(remaining / FADE_SECONDS);
  out.pulse = out.visible ? 0.5 + 0.5 * Math.sin(requirePlayOnProtectionSeconds(pulseSeconds) * 8.5) : 0;
  out.remainingRatio = out.visible ? Math.min(1, remaining / duration) : 0;
  return out;
}
