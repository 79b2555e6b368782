import type { Container } from 'pixi.js';
import type { Motion } from './MotionClock.ts';
import { MotionClock } from './MotionClock.ts';

export interface TimedSteps {
  seconds: number;
  delaySeconds?: number;
  /** Gets the part of the time that is over: once a frame, and 1 as the last. */
  onStep: (t: number) => void;
  onEnd?: () => void;
}

/** Moves a node for so many seconds, one motion at a time, by the clock of the tree that it hangs in. */
export class TimedMotion implements Motion {
  /** Of the motion that plays; below 0 while it waits. */
  ageSeconds = 0;
  private steps: Readonly<TimedSteps> | null = null;
  private hasClock = false;

  constructor(private readonly node: Container) {}

  get isPlaying(): boolean {
    return this.steps !== null;
  }

  /** In place of what plays now. */
  play(steps: Readonly<TimedSteps>): void {
    this.ageSeconds = -(steps.delaySeconds ?? 0);
    this.steps = steps;
    if (!this.hasClock) MotionClock.join(this.node, this);
    this.hasClock = true;
  }

  /** The node stays as it is now. */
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

/** For a motion that nothing ends early but the end of its node. */
export function animate(node: Container, steps: Readonly<TimedSteps>): void {
  new TimedMotion(node).play(steps);
}
