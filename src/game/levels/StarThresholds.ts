import { isPlainObject } from './FieldChecks.ts';

/** Seconds left on the timer at the exit that earn a run its stars. */
export interface StarThresholds {
  /** Three stars take more than this. */
  threeStarsRemainingSeconds: number;
  /** Two stars take at least this. */
  twoStarsRemainingSeconds: number;
}

export const DEFAULT_STAR_THRESHOLDS: Readonly<StarThresholds> = {
  threeStarsRemainingSeconds: 50,
  twoStarsRemainingSeconds: 20,
};

export function copyStarThresholds(thresholds: Readonly<StarThresholds>): StarThresholds {
  return {
    threeStarsRemainingSeconds: thresholds.threeStarsRemainingSeconds,
    twoStarsRemainingSeconds: thresholds.twoStarsRemainingSeconds,
  };
}

/** `label` names the owner in the message: a level id, or any other text. */
export function validateStarThresholds(label: string, value: unknown): asserts value is StarThresholds {
  if (!isPlainObject(value)) throw new Error(`Level ${label} starThresholds must be an object.`);
  const three = validateStarThresholdValue(label, 'threeStarsRemainingSeconds', value.threeStarsRemainingSeconds);
  const two = validateStarThresholdValue(label, 'twoStarsRemainingSeconds', value.twoStarsRemainingSeconds);
  if (three <= two) {
    throw new Error(
      `Level ${label} starThresholds.threeStarsRemainingSeconds must be greater than twoStarsRemainingSeconds.`,
    );
  }
}

function validateStarThresholdValue(label: string, key: keyof StarThresholds, value: unknown): number {
  if (typeof value !== 'number' || !Number.isFinite(value) || value < 0) {
    throw new Error(`Level ${label} starThresholds.${key} must be a finite non-negative number.`);
  }
  return value;
}

/** Stars of a run that escaped with its goal met. */
export function rateRunStars(remainingSeconds: number, thresholds: Readonly<StarThresholds>): 1 | 2 | 3 {
  if (!Number.isFinite(remainingSeconds) || remainingSeconds < 0) {
    throw new Error('Run star rating requires finite non-negative remaining time.');
  }
  validateStarThresholds('run result', thresholds);
  if (remainingSeconds > thresholds.threeStarsRemainingSeconds) return 3;
  return remainingSeconds >= thresholds.twoStarsRemainingSeconds ? 2 : 1;
}
