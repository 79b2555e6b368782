import { clamp01, lerp } from '../../../core/Numbers.ts';
import { AWAKENING_MAX_POINTS } from '../../../entities/mechanics/AwakeningMeter.ts';

/** Awakening points from which the wind grows stronger. */
const RISING_WIND_POINTS = 50;
const STORM_MULTIPLIER = 2.65;

/** Returns how much faster than in calm weather the grass flutters. */
export function getReactiveGrassWindSpeedMultiplier(awakeningPoints: number): number {
  const storm = clamp01((awakeningPoints - RISING_WIND_POINTS) / (AWAKENING_MAX_POINTS - RISING_WIND_POINTS));
  return lerp(1, STORM_MULTIPLIER, storm ** 0.8);
}
