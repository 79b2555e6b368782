const REST_SECONDS = 0.35;
/** A frame that took longer was busy building what has just appeared, so it counts as one of this length. */
const LONGEST_STEP_SECONDS = 0.05;

/**
 * Keeps the second tap of a double tap from whatever the first one has opened, changed or uncovered. Everything that
 * changes what lies under the player's finger calls `begin`; the stage takes no taps until the rest is over.
 */
class TapRest {
  private secondsLeft = 0;

  /** An arrow function, so that it can be handed to the renderer's events as it is. */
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
