/*
 * Checks how the seconds left at the end of a run turn into stars, and which pairs of limits are
 * accepted. Rating and validation are separate calls, each tested at the edges of its range.
 */
import { expect, test } from 'vitest';
import {
  DEFAULT_STAR_THRESHOLDS,
  rateRunStars,
  validateStarThresholds,
} from '../../../src/game/levels/StarThresholds.ts';

// The limits differ in kind: three stars need more than 50 seconds, while exactly 20 are enough
// for two. Even 0 seconds left earn one star.
test.each([
  [50.01, 3],
  [50, 2],
  [20, 2],
  [19.99, 1],
  [0, 1],
])('%d seconds left earn %i stars', (seconds, stars) => {
  expect(rateRunStars(seconds, DEFAULT_STAR_THRESHOLDS)).toBe(stars);
});

test.each([-0.5, Number.NaN])('%d seconds left cannot be rated', (seconds) => {
  const rate = () => rateRunStars(seconds, DEFAULT_STAR_THRESHOLDS);
  expect(rate).toThrow('Run star rating requires finite non-negative remaining time.');
});

// The text '50' is refused rather than converted, and equal limits are refused because three stars
// must ask for more.
test.each([
  [null, 'Level level-9 starThresholds must be an object.'],
  [
    { threeStarsRemainingSeconds: '50', twoStarsRemainingSeconds: 20 },
    'Level level-9 starThresholds.threeStarsRemainingSeconds must be a finite non-negative number.',
  ],
  [
    { threeStarsRemainingSeconds: 20, twoStarsRemainingSeconds: -1 },
    'Level level-9 starThresholds.twoStarsRemainingSeconds must be a finite non-negative number.',
  ],
  [
    { threeStarsRemainingSeconds: 20, twoStarsRemainingSeconds: 20 },
    'Level level-9 starThresholds.threeStarsRemainingSeconds must be greater than twoStarsRemainingSeconds.',
  ],
])('%j is refused', (thresholds, message) => {
  expect(() => validateStarThresholds('level-9', thresholds)).toThrow(message);
});
