import { easeOutCubic, swell } from '../../core/Easing.ts';
import { lerp } from '../../core/Numbers.ts';

/** A single short pulse of a HUD piece. The piece advances it with the time of the run. */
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

  /** Strength of the pulse, which rises from 0 to 1 and falls back to 0. */
  get amount(): number {
    return this.isRunning ? swell(this.progress) : 0;
  }
}

const COUNT_UP_SECONDS = 0.58;

/** The pulse of a bonus, during which the number that it raises counts up to its new value. */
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

  /** Returns the number to show, which is `settled` when the count-up is over. */
  shownValue(settled: number): number {
    return this.isRunning ? lerp(this.from, this.to, easeOutCubic(this.progress)) : settled;
  }
}
