import type { Bounds, Container } from 'pixi.js';

const REST_SECONDS = 0.4;
/** Longer frames count as this long, because they were busy creating what has just appeared. */
const LONGEST_STEP_SECONDS = 0.05;

/**
 * Blocks taps for a moment, so that the second tap of a double tap does not hit something that the first one opened or
 * uncovered, or undo it. Everything that changes what lies under the player's finger calls `begin`, and each switch
 * `beginOn`.
 */
class TapRest {
  private secondsLeft = 0;
  /** The only place where taps are blocked; null if they are blocked everywhere. */
  private place: Bounds | null = null;

  /** An arrow function, so that it can be used directly as an event listener. */
  readonly begin = (): void => {
    this.secondsLeft = REST_SECONDS;
    this.place = null;
  };

  /** Blocks taps on this node alone. */
  beginOn(node: Container): void {
    this.secondsLeft = REST_SECONDS;
    this.place = node.getBounds();
  }

  /** Whether taps are blocked everywhere. */
  get isOn(): boolean {
    return this.secondsLeft > 0 && this.place === null;
  }

  /** Whether a tap on this point of the screen is blocked. */
  blocks(x: number, y: number): boolean {
    return this.isOn || (this.secondsLeft > 0 && this.place?.containsPoint(x, y) === true);
  }

  update(dt: number): void {
    this.secondsLeft = Math.max(0, this.secondsLeft - Math.min(dt, LONGEST_STEP_SECONDS));
  }
}

export const tapRest = new TapRest();
