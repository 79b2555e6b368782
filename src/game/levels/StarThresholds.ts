import { errorMessage } from '../core/ErrorMessages.ts';
import { requireObject } from '../core/FieldChecks.ts';

/** Seconds that must be left on the timer at the exit for two and three stars. */
export interface StarThresholds {
  /** Three stars need more than this. */
  threeStarsRemainingSeconds: number;
  /** Two stars need at least this. */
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

/** The error message begins with "Level", `label` and the faulty field. */
export function validateStarThresholds(label: string, value: unknown): asserts value is StarThresholds {
  try {
    requireStarThresholds(value, 'starThresholds');
  } catch (error) {
    throw new Error(`Level ${label} ${errorMessage(error)}.`);
  }
}

/** The check of a level's field, whose message begins with `path`. */
export function requireStarThresholds(value: unknown, path: string): asserts value is StarThresholds {
  requireObject(value, path);
  const three = validateStarThresholdValue(value.threeStarsRemainingSeconds, `${path}.threeStarsRemainingSeconds`);
  const two = validateStarThresholdValue(value.twoStarsRemainingSeconds, `${path}.twoStarsRemainingSeconds`);
  if (three <= two) {
    throw new Error(`${path}.threeStarsRemainingSeconds must be greater than twoStarsRemainingSeconds`);
  }
}

export function validateStarThresholdValue(value: unknown, path: string): number {
  if (typeof value !== 'number' || !Number.isFinite(value) || value < 0) {
    throw new Error(`${path} must be a finite non-negative number`);
  }
  return value;
}

/** Returns the stars of a run that escaped with its goal met. */
export function rateRunStars(remainingSeconds: number, thresholds: Readonly<StarThresholds>): 1 | 2 | 3 {
  if (!Number.isFinite(remainingSeconds) || remainingSeconds < 0) {
    throw new Error('Run star rating requires finite non-negative remaining time.');
  }
  validateStarThresholds('run result', thresholds);
  if (remainingSeconds > thresholds.threeStarsRemainingSeconds) return 3;
  return remainingSeconds >= thresholds.twoStarsRemainingSeconds ? 2 : 1;
}
