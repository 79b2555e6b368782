import { swell } from '../../core/Easing.ts';

const TURN_SECONDS = 0.14;
/** Share of its width that a figure loses halfway through a turn. */
const TURN_SQUASH = 0.5;

/** The side that a figure, or a part of it, faces. Changing it plays a short turn. */
export class Facing {
  private current = 1;
  private seconds = TURN_SECONDS;

  /** 1 faces the way the figure is drawn, -1 is mirrored. */
  get side(): number {
    return this.current;
  }

  set side(side: number) {
    if (side === this.current) return;
    this.current = side;
    // Turning back halfway takes only as long as the turn has lasted so far.
    this.seconds = TURN_SECONDS - this.seconds;
  }

  /** Current horizontal scale of the figure; negative while it is mirrored. */
  get width(): number {
    const t = this.seconds / TURN_SECONDS;
    const side = t < 0.5 ? -this.current : this.current;
    return side * (1 - TURN_SQUASH * swell(t));
  }

  update(dt: number): void {
    this.seconds = Math.min(TURN_SECONDS, this.seconds + dt);
  }
}
