const REST_SECONDS = 0.4;
/** Longer frames count as this long, because they were busy creating what has just appeared. */
const LONGEST_STEP_SECONDS = 0.05;

/**
 * Blocks taps for a moment, so that the second tap of a double tap does not hit something that the first one opened or
 * uncovered. Everything that changes what lies under the player's finger calls `begin`.
 */
class TapRest {
  private secondsLeft = 0;

  /** An arrow function, so that it can be used directly as an event listener. */
  readonly begin = (): void => {
    this.secondsLeft = REST_SECONDS;
  };

  get isOn(): boolean {
    return this.secondsLeft > 0;
  }

  update(dt: number): void {
    this.secondsLeft = Math.max(0, this.secondsLeft - Math.min(dt, LONGEST_STEP_SECONDS));
  }
}

export const tapRest = new TapRest();
