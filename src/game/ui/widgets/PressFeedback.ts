import type { Container, FederatedPointerEvent, PointData } from 'pixi.js';
import { Rectangle } from 'pixi.js';
import { easeOutCubic } from '../../core/Easing.ts';
import { lerp } from '../../core/Numbers.ts';
import { keysOf } from '../../core/Tables.ts';
import { prefersReducedMotion } from '../../engine/page/ReducedMotion.ts';
import { CenteredScale } from '../motion/CenteredScale.ts';
import { TimedMotion } from '../motion/TimedMotion.ts';

export const PRESS_FEEDBACK_DEFAULTS = {
  pressScale: 0.94,
  peakScale: 1.055,
  hoverScale: 1,
  durationSeconds: 0.18,
  pressSeconds: 0.055,
} as const;

/** Share of the bounce that rises to the peak. */
const RISE = 0.36;

export interface PressFeedbackOptions {
  pressScale?: number;
  peakScale?: number;
  hoverScale?: number;
  /** Duration of the bounce after a tap. */
  durationSeconds?: number;
  /** Duration of shrinking under the finger, and of growing back if the tap is cancelled. */
  pressSeconds?: number;
  /** The object that is scaled; by default, the target itself. */
  visual?: Container;
  /** Centre of the scaling, in units of `visual`. By default, it is the centre of the target's hit area or bounds. */
  center?: PointData;
}

/** Makes a tappable object shrink under the finger and bounce after a tap. Returns a function that ends this. */
export function attachPressFeedback(target: Container, options: PressFeedbackOptions = {}): () => void {
  const settings = { ...PRESS_FEEDBACK_DEFAULTS, ...options };
  const { pressScale, peakScale, hoverScale, durationSeconds, pressSeconds, visual = target, center } = settings;
  const scale = new CenteredScale(visual, () => pressFeedbackCenter(target, center));
  const motion = new TimedMotion(visual);
  let restScale = 1;

  const play = (seconds: number, scaleAt: (t: number, start: number) => number) => {
    // The tap may have closed the dialog and destroyed the button.
    if (visual.destroyed) return;
    scale.captureBase();
    const start = scale.current;
    motion.play({
      seconds: prefersReducedMotion() ? 0 : seconds,
      onStep: (t) => scale.apply(scaleAt(t, start)),
    });
  };
  const settleTo = (goal: number) => play(pressSeconds, (t, start) => lerp(start, goal, easeOutCubic(t)));
  const bounce = () =>
    play(durationSeconds, (t, start) =>
      t < RISE
        ? lerp(start, peakScale, easeOutCubic(t / RISE))
        : lerp(peakScale, restScale, easeOutCubic((t - RISE) / (1 - RISE))),
    );
  const hover = ({ pointerType }: FederatedPointerEvent, goal: number) => {
    if (pointerType !== 'mouse') return;
    restScale = goal;
    settleTo(goal);
  };

  const listeners = {
    pointerdown: () => settleTo(pressScale),
    pointertap: bounce,
    pointerupoutside: () => settleTo(1),
    pointerover: (event: FederatedPointerEvent) => hover(event, hoverScale),
    pointerout: (event: FederatedPointerEvent) => hover(event, 1),
  };
  for (const type of keysOf(listeners)) target.on(type, listeners[type]);
  return () => {
    if (motion.isPlaying) scale.apply(1);
    motion.stop();
    for (const type of keysOf(listeners)) target.off(type, listeners[type]);
  };
}

export function pressFeedbackCenter(target: Container, center?: PointData): PointData {
  if (center) return center;
  const { x, y, width, height } = target.hitArea instanceof Rectangle ? target.hitArea : target.getLocalBounds();
  return { x: x + width / 2, y: y + height / 2 };
}
