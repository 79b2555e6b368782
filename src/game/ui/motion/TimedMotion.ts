import type { Container } from 'pixi.js';
import type { Motion } from './MotionClock.ts';
import { MotionClock } from './MotionClock.ts';

export interface TimedSteps {
  seconds: number;
  delaySeconds?: number;
  /** Called once per frame with the elapsed share of the time. The last call gets 1. */
  onStep: (t: number) => void;
  onEnd?: () => void;
}

/** Plays timed motions of a node, one at a time. They run on the nearest `MotionClock` above the node. */
export class TimedMotion implements Motion {
  /** Age of the current motion, negative during its delay. */
  ageSeconds = 0;
  private steps: Readonly<TimedSteps> | null = null;
  private hasClock = false;

  constructor(private readonly node: Container) {}

  get isPlaying(): boolean {
    return this.steps !== null;
  }

  /** Replaces the current motion. */
  play(steps: Readonly<TimedSteps>): void {
    this.ageSeconds = -(steps.delaySeconds ?? 0);
    this.steps = steps;
    if (!this.hasClock) MotionClock.join(this.node, this);
    this.hasClock = true;
  }

  /** Leaves the node as it is, without calling `onEnd`. */
  stop(): void {
    this.steps = null;
  }

  update(dt: number): boolean {
    if (this.steps && !this.node.destroyed) this.step(this.steps, dt);
    this.hasClock = this.isPlaying && !this.node.destroyed;
    return !this.hasClock;
  }

  private step(steps: Readonly<TimedSteps>, dt: number): void {
    const { seconds, onStep, onEnd } = steps;
    this.ageSeconds += dt;
    if (this.ageSeconds < 0) return;
    const t = seconds > 0 ? Math.min(1, this.ageSeconds / seconds) : 1;
    if (t === 1) this.steps = null;
    onStep(t);
    if (t === 1) onEnd?.();
  }
}

/** Plays a single motion that cannot be stopped, except by destroying the node. */
export function animate(node: Container, steps: Readonly<TimedSteps>): void {
  new TimedMotion(node).play(steps);
}
