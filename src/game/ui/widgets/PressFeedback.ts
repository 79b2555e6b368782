import type { Container, PointData } from 'pixi.js';
import { Rectangle } from 'pixi.js';
import { easeOutCubic } from '../../core/Easing.ts';
import { lerp } from '../../core/Numbers.ts';
import { CenteredScale } from './CenteredScale.ts';
import { Tween } from './Tween.ts';

const PRESS_FEEDBACK_DEFAULTS = {
  pressScale: 0.94,
  peakScale: 1.055,
  /** The bounce after a tap. */
  durationSeconds: 0.18,
  /** Sinking in, and coming back when the tap is broken off. */
  pressSeconds: 0.055,
} as const;

/** The part of the bounce that rises to the peak. */
const RISE = 0.36;

export interface PressFeedbackOptions {
  pressScale?: number;
  peakScale?: number;
  durationSeconds?: number;
  pressSeconds?: number;
  /** In the target's own units; the middle of its hit area or size by default. */
  center?: PointData;
}

/**
 * Lets a tappable object sink in under the finger and bounce when tapped. It goes with its target; the function
 * handed back takes it off earlier.
 */
export function attachPressFeedback(target: Container, options: PressFeedbackOptions = {}): () => void {
  const { pressScale, peakScale, durationSeconds, pressSeconds } = { ...PRESS_FEEDBACK_DEFAULTS, ...options };
  const scale = new CenteredScale(target, () => pressFeedbackCenter(target, options.center));
  const tween = new Tween();

  const settleTo = (goal: number) => {
    scale.captureBase();
    const start = scale.current;
    tween.start(pressSeconds * 1000, (t) => scale.apply(lerp(start, goal, easeOutCubic(t))));
  };
  const sink = () => settleTo(pressScale);
  const release = () => settleTo(1);
  const bounce = () => {
    // The tap itself may have closed the dialog.
    if (target.destroyed) return;
    scale.captureBase();
    const start = scale.current;
    tween.start(durationSeconds * 1000, (t) => {
      scale.apply(
        t < RISE
          ? lerp(start, peakScale, easeOutCubic(t / RISE))
          : lerp(peakScale, 1, easeOutCubic((t - RISE) / (1 - RISE))),
      );
    });
  };

  const listeners = {
    pointerdown: sink,
    pointertap: bounce,
    pointerupoutside: release,
    pointercancel: release,
  };
  const detach = () => {
    tween.stop();
    for (const [event, listener] of Object.entries(listeners)) target.off(event, listener);
    target.off('destroyed', detach);
  };
  for (const [event, listener] of Object.entries(listeners)) target.on(event, listener);
  target.once('destroyed', detach);
  return detach;
}

export function pressFeedbackCenter(target: Container, center?: PointData): PointData {
  if (center) return center;
  const { x, y, width, height } = target.hitArea instanceof Rectangle ? target.hitArea : target.getLocalBounds();
  return { x: x + width / 2, y: y + height / 2 };
}
