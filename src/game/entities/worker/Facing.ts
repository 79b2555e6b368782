import { swell } from '../../core/Easing.ts';

const TURN_SECONDS = 0.14;
/** A figure is narrower by this much when it changes sides. */
const TURN_SQUASH = 0.5;

/** The side to which a figure, or a part of it, looks. It turns round in a moment. */
export class Facing {
  private current = 1;
  /** Since it last began to turn. */
  private seconds = TURN_SECONDS;

  /** 1 as the figure is drawn, -1 mirrored. */
  get side(): number {
    return this.current;
  }

  set side(side: number) {
    if (side === this.current) return;
    this.current = side;
    // Who turns back half way has as far to go as he came.
    this.seconds = TURN_SECONDS - this.seconds;
  }

  /** Of what is seen now, in parts of its own; below 0 while it is mirrored. */
  get width(): number {
    const t = this.seconds / TURN_SECONDS;
    const side = t < 0.5 ? -this.current : this.current;
    return side * (1 - TURN_SQUASH * swell(t));
  }

  update(dt: number): void {
    this.seconds = Math.min(TURN_SECONDS, this.seconds + dt);
  }
}
