import type { Point } from '../../../core/Geometry.ts';
import { distanceBetween } from '../../../core/Geometry.ts';

export const SCARECROW_ATTRACTION_RADIUS = 420;
export const SPEED_BOOSTER_MULTIPLIER = 1.45;
export const SPEED_BOOSTER_HARVEST_MULTIPLIER = 1;

/** Returns the scarecrow if it is near enough to draw the enemy away from the worker. */
export function scarecrowTargetFor<T extends Readonly<Point>>(enemy: Readonly<Point>, scarecrow: T | null): T | null {
  return scarecrow && distanceBetween(enemy, scarecrow) <= SCARECROW_ATTRACTION_RADIUS ? scarecrow : null;
}

/** The scarecrow's time stops while time is frozen. */
export function scarecrowTickSeconds(dt: number, isFrozen: boolean): number {
  return isFrozen ? 0 : dt;
}

/** The run's timer stops while time is frozen and while the worker digs in a gate. */
export function timerTickSeconds(dt: number, isFrozen: boolean, isExtracting: boolean): number {
  return isFrozen || isExtracting ? 0 : dt;
}

/** Returns the worker's relative speed. The speed booster has its full effect even with a heavy backpack. */
export function effectiveMovementMultiplier(
  backpackMultiplier: number,
  speedMultiplier: number,
  isSpeedBoosterActive: boolean,
): number {
  requirePositive(backpackMultiplier, 'Backpack movement multiplier');
  requirePositive(speedMultiplier, 'Speed boost multiplier');
  const multiplier = backpackMultiplier * speedMultiplier;
  return isSpeedBoosterActive ? Math.max(SPEED_BOOSTER_MULTIPLIER, multiplier) : multiplier;
}

export function speedBoostHarvestMultiplier(isSpeedBoosterActive: boolean): number {
  return isSpeedBoosterActive ? SPEED_BOOSTER_HARVEST_MULTIPLIER : 1;
}

export function harvestStepSeconds(stepMs: number, harvestMultiplier: number): number {
  requirePositive(stepMs, 'Harvest step milliseconds');
  requirePositive(harvestMultiplier, 'Harvest multiplier');
  return stepMs / harvestMultiplier / 1000;
}

function requirePositive(value: number, name: string): void {
  if (!(Number.isFinite(value) && value > 0)) throw new Error(`${name} must be a positive finite number.`);
}
