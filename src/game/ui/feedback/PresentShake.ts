import type { Container } from 'pixi.js';
import { swell } from '../../core/Easing.ts';
import { MotionClock } from '../motion/MotionClock.ts';

const PERIOD_SECONDS = 2.35;
const SHAKE_SECONDS = 0.76;
const SWINGS = 3.5;
const ANGLE = 0.09;
const GROWTH = 0.045;

/** Shakes a present about its pivot from time to time, while it waits to be opened. */
export class PresentShake {
  private readonly baseScale: { x: number; y: number };
  private isOn = false;
  private seconds = 0;

  constructor(private readonly present: Container) {
    const { x, y } = present.scale;
    this.baseScale = { x, y };
    MotionClock.follow(present, (dt) => this.update(dt));
  }

  setOn(isOn: boolean): void {
    if (isOn === this.isOn) return;
    this.isOn = isOn;
    this.seconds = 0;
    this.pose(0);
  }

  private update(dt: number): void {
    if (!this.isOn) return;
    this.seconds = (this.seconds + dt) % PERIOD_SECONDS;
    this.pose(this.seconds / SHAKE_SECONDS);
  }

  private pose(t: number): void {
    const { present, baseScale } = this;
    const strength = swell(t);
    const growth = 1 + strength * GROWTH;
    present.rotation = Math.sin(2 * Math.PI * SWINGS * t) * strength * ANGLE;
    present.scale.set(baseScale.x * growth, baseScale.y * growth);
  }
}
