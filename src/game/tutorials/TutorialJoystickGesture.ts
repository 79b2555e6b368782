import { easeInOutCubic, easeOutCubic } from '../core/Easing.ts';
import type { Point } from '../core/Geometry.ts';
import { normalizeVector } from '../core/Geometry.ts';
import { lerp } from '../core/Numbers.ts';
import type { MovementInput } from '../engine/input/MovementInput.ts';
import type { JoystickGesturePreview } from '../engine/input/VirtualJoystick.ts';
import { prefersReducedMotion } from '../engine/page/ReducedMotion.ts';

export interface MoveGestureDirection {
  directionX: number;
  directionY: number;
}

/** One moment of the gesture, in which a hand presses the joystick, pushes it, holds it and lets go. */
export interface JoystickGestureFrame {
  amount: number;
  handAlpha: number;
  handScale: number;
  joystickAlpha: number;
  joystickScale: number;
  glowAlpha: number;
  glowScale: number;
}

const wave = (t: number): number => 0.5 + 0.5 * Math.sin(Math.PI * t);

/** Values of a `JoystickGestureFrame`, in the order of its fields. */
type Pose = readonly [number, number, number, number, number, number, number];

interface Phase {
  startMs: number;
  ease: (t: number) => number;
  from: Pose;
  to: Pose;
}

/** The hand appears, presses, pushes, holds and lets go; then the joystick returns to its centre. */
const PHASES = [
  { startMs: 0, ease: easeOutCubic, from: [0, 0, 0.78, 0.58, 0.9, 0.1, 0.72], to: [0, 1, 0.98, 0.92, 1, 0.3, 0.92] },
  { startMs: 240, ease: easeOutCubic, from: [0, 1, 0.98, 0.92, 1, 0.3, 0.92], to: [0, 1, 0.9, 1, 0.965, 0.48, 0.8] },
  { startMs: 400, ease: easeInOutCubic, from: [0, 1, 0.9, 1, 0.965, 0.48, 0.8], to: [1, 1, 0.98, 1, 1.01, 0.32, 1.14] },
  { startMs: 920, ease: wave, from: [1, 1, 0.98, 1, 1.01, 0.34, 1.14], to: [1, 1, 1.015, 1, 1.04, 0.5, 1.26] },
  { startMs: 1220, ease: easeOutCubic, from: [1, 1, 1.02, 1, 1.04, 0.32, 1.16], to: [1, 0, 1.18, 1, 1.01, 0, 1.46] },
  { startMs: 1440, ease: easeOutCubic, from: [1, 0, 1.18, 1, 1.035, 0, 1], to: [0, 0, 1.18, 0.52, 1, 0, 1] },
] as const satisfies readonly Phase[];
const GESTURE_MS = 1960;
/** Includes the pause before the gesture repeats. */
const LOOP_MS = 2220;
/** Moment of the gesture that players with reduced motion see all the time: the joystick fully pushed. */
const STILL_MS = 1070;

/** Length up to which a vector has no direction. */
const NO_DIRECTION = 0.0001;

/** Shows how to steer, in a loop, while no finger is on the joystick. */
export class TutorialJoystickGesture {
  private readonly hasReducedMotion = prefersReducedMotion();
  private readonly direction: Point = { x: 0, y: 0 };
  private isPlaying = false;
  private elapsedMs = 0;

  constructor(private readonly input: MovementInput) {}

  /** The gesture points up unless another direction is given. */
  playMoveGesture({ directionX = 0, directionY = -1 }: Readonly<Partial<MoveGestureDirection>>): void {
    const hasDirection = Math.hypot(directionX, directionY) > NO_DIRECTION;
    normalizeVector(hasDirection ? { x: directionX, y: directionY } : { x: 0, y: -1 }, this.direction);
    this.elapsedMs = 0;
    this.isPlaying = true;
  }

  stop(): void {
    this.isPlaying = false;
    this.input.clearJoystickTutorialGesturePreview();
    this.input.setJoystickPreviewVisible(false);
  }

  update(dtMs: number): void {
    if (!this.isPlaying) return;
    const anchor = this.input.getJoystickTutorialGestureAnchor();
    if (anchor && !this.hasReducedMotion) this.elapsedMs += Math.max(0, dtMs);
    const ms = this.hasReducedMotion ? STILL_MS : this.elapsedMs % LOOP_MS;
    if (!anchor || ms >= GESTURE_MS) {
      this.input.clearJoystickTutorialGesturePreview();
      return;
    }
    this.input.setJoystickTutorialGesturePreview(this.createPreview(anchor, ms));
  }

  private createPreview(center: Readonly<Point>, ms: number): JoystickGesturePreview {
    const { amount, joystickAlpha, joystickScale, handAlpha, handScale, glowAlpha, glowScale } =
      sampleJoystickGestureFrame(ms);
    return {
      centerX: center.x,
      centerY: center.y,
      directionX: this.direction.x * amount,
      directionY: this.direction.y * amount,
      alpha: joystickAlpha,
      scale: joystickScale,
      handAlpha,
      handScale: 0.78 * handScale,
      glowAlpha,
      glowScale,
    };
  }
}

export function sampleJoystickGestureFrame(ms: number): JoystickGestureFrame {
  const next = PHASES.findIndex((phase) => ms < phase.startMs);
  const index = (next < 0 ? PHASES.length : next) - 1;
  const { startMs, ease, from, to } = PHASES[index] ?? PHASES[0];
  const endMs = PHASES[index + 1]?.startMs ?? GESTURE_MS;
  const t = ease((ms - startMs) / (endMs - startMs));
  const at = (field: 0 | 1 | 2 | 3 | 4 | 5 | 6): number => lerp(from[field], to[field], t);
  return {
    amount: at(0),
    handAlpha: at(1),
    handScale: at(2),
    joystickAlpha: at(3),
    joystickScale: at(4),
    glowAlpha: at(5),
    glowScale: at(6),
  };
}
