/*
 * Builds a list of daily reward states with every day locked, and checks such lists, throwing at
 * the first broken rule.
 */
import type { DailyRewardState } from '../../systems/dailyRewards/DailyLoginRewards.ts';
import { DAILY_REWARD_DAY_COUNT, isRewardDay } from '../../systems/dailyRewards/DailyLoginRewardsConfig.ts';

export function allLockedDailyRewardStates(): DailyRewardState[] {
  // Days count from 1, so index 0 becomes day 1.
  return Array.from({ length: DAILY_REWARD_DAY_COUNT }, (_, index) => ({ day: index + 1, status: 'locked' }));
}

/** Throws unless there is one entry for every day, and at most one that can be claimed. */
export function validateDailyRewardStates(states: readonly DailyRewardState[]): void {
  if (states.length !== DAILY_REWARD_DAY_COUNT) {
    throw new Error(`Daily rewards state must contain exactly ${DAILY_REWARD_DAY_COUNT} entries.`);
  }
  const days = new Set<number>();
  for (const { day } of states) {
    if (!isRewardDay(day)) {
      throw new Error(`Daily reward day must be an integer from 1 to ${DAILY_REWARD_DAY_COUNT}.`);
    }
    // Since the length and range are already checked, a list without duplicates cannot miss a day.
    if (days.has(day)) throw new Error(`Daily rewards state contains duplicate day ${day}.`);
    days.add(day);
  }
  // No current day is valid too, as in the all-locked list.
  if (states.filter(({ status }) => status === 'current').length > 1) {
    throw new Error('Daily rewards state can only mark one current reward.');
  }
}
