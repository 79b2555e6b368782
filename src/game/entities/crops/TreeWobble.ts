import type { Point } from '../../core/Geometry.ts';
import { distanceBetween, vectorLength } from '../../core/Geometry.ts';
import { clamp } from '../../core/Numbers.ts';

const TOUCH_RADIUS = 83;
/** Within this distance the worker shakes the plant even while walking away from it. */
const CLOSE_RADIUS = 52;
const MIN_STEP = 0.2;
const MIN_APPROACH = 0.1;
const FIRST_PUSH = 68;
const NEXT_PUSH = 34;
const PUSH_PAUSE_SECONDS = 0.18;
const STIFFNESS = 42;
const DAMPING = 10;
const MAX_VELOCITY = 145;
const MAX_DEGREES = 11;

/** Makes a standing plant lean and swing back as the worker brushes past. */
export class TreeWobble {
  /** Positive is clockwise. */
  degrees = 0;
  private velocity = 0;
  private isTouched = false;
  private lastDistance = Number.POSITIVE_INFINITY;
  private pauseSeconds = 0;

  /** `step` is the worker's movement in this frame; without a worker the plant only swings out. */
  update(dt: number, plant: Readonly<Point>, worker: Readonly<Point> | null, step: Readonly<Point> | null): void {
    this.pauseSeconds = Math.max(0, this.pauseSeconds - dt);
    this.feelWorker(plant, worker, step ? vectorLength(step) > MIN_STEP : false);
    this.velocity -= (STIFFNESS * this.degrees + DAMPING * this.velocity) * dt;
    this.degrees = clamp(this.degrees + this.velocity * dt, -MAX_DEGREES, MAX_DEGREES);
    if (Math.abs(this.degrees) < 0.015 && Math.abs(this.velocity) < 0.15) this.settle();
  }

  /** Stops the swing at once; a hit plays its own animation instead. */
  settle(): void {
    this.degrees = 0;
    this.velocity = 0;
  }

  private feelWorker(plant: Readonly<Point>, worker: Readonly<Point> | null, isMoving: boolean): void {
    const distance = worker ? distanceBetween(worker, plant) : Number.POSITIVE_INFINITY;
    const wasTouched = this.isTouched;
    const isApproaching = this.lastDistance - distance > MIN_APPROACH;
    this.isTouched = distance <= TOUCH_RADIUS;
    this.lastDistance = distance;
    if (!worker || !isMoving || !this.isTouched || this.pauseSeconds > 0) return;
    if (wasTouched && !isApproaching && distance > CLOSE_RADIUS) return;
    const push = wasTouched ? NEXT_PUSH : FIRST_PUSH;
    this.velocity = clamp(this.velocity + (worker.x >= plant.x ? -push : push), -MAX_VELOCITY, MAX_VELOCITY);
    this.pauseSeconds = PUSH_PAUSE_SECONDS;
  }
}
