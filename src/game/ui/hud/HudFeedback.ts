import { easeOutCubic } from '../../core/Easing.ts';
import { lerp } from '../../core/Numbers.ts';

/** A short one-time swell of a HUD piece, on the HUD's own clock. */
export class HudSwell {
  private elapsedSeconds = Number.POSITIVE_INFINITY;

  constructor(private readonly durationSeconds: number) {}

  play(): void {
    this.elapsedSeconds = 0;
  }

  advance(dt: number): void {
    this.elapsedSeconds += dt;
  }

  get isRunning(): boolean {
    return this.elapsedSeconds < this.durationSeconds;
  }

  get progress(): number {
    return Math.min(1, this.elapsedSeconds / this.durationSeconds);
  }

  /** From 0 up to 1 and back to 0. */
  get amount(): number {
    return this.isRunning ? Math.sin(Math.PI * this.progress) : 0;
  }
}

const COUNT_UP_SECONDS = 0.58;

/** The swell of a bonus, during which the number it raises counts up to its new value. */
export class BonusCountUp extends HudSwell {
  private from = 0;
  private to = 0;

  constructor() {
    super(COUNT_UP_SECONDS);
  }

  playFrom(from: number, to: number): void {
    this.from = from;
    this.to = to;
    this.play();
  }

  /** The number to show: the given one as soon as the counting is over. */
  shownValue(settled: number): number {
    return this.isRunning ? lerp(this.from, this.to, easeOutCubic(this.progress)) : settled;
  }
}
