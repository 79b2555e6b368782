import { clamp } from '../../core/Numbers.ts';
import type { AwakeningState } from '../../systems/RunResult.ts';

export const AWAKENING_MAX_POINTS = 100;

const POINTS_PER_REWARD_COIN = 5;

/** Messages by awakening points, highest first; the first row that is reached applies. */
const MESSAGES: readonly (readonly [points: number, message: string])[] = [
  [100, 'Guardian awakened!'],
  [75, 'High danger.'],
  [50, 'Chomps are loose.'],
  [25, 'The field grows thorns.'],
];
const CALM_MESSAGE = 'Safe field.';

/** Counts how far the worker has woken the field, from 0 to 100 points. */
export class AwakeningMeter {
  private points = 0;

  add(amount: number): void {
    this.points = clamp(this.points + amount, 0, AWAKENING_MAX_POINTS);
  }

  reset(): void {
    this.points = 0;
  }

  getPoints(): number {
    return this.points;
  }

  getState(): AwakeningState {
    const { points } = this;
    const message = MESSAGES.find(([threshold]) => points >= threshold)?.[1] ?? CALM_MESSAGE;
    return { points, progress: points / AWAKENING_MAX_POINTS, message };
  }
}

export function awakeningExtractionReward({ points }: Readonly<AwakeningState>): number {
  if (!(points >= 0 && points <= AWAKENING_MAX_POINTS)) {
    throw new Error(`Awakening extraction reward requires awakening points from 0 to ${AWAKENING_MAX_POINTS}.`);
  }
  return Math.floor(points / POINTS_PER_REWARD_COIN);
}
