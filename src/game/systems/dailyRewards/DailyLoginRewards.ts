import { isPlainObject } from '../../core/FieldChecks.ts';
import { isDateKey } from '../../core/TimeTexts.ts';
import type { Reward } from '../Reward.ts';
import type { DailyLoginRewardsConfig, DailyRewardEntry } from './DailyLoginRewardsConfig.ts';
import { DAILY_REWARD_DAY_COUNT, isRewardDay } from './DailyLoginRewardsConfig.ts';

// The calendar of seven login rewards. Only claims move it on, at most one per UTC date, so a missed date skips
// nothing. A finished week stays until the date changes, then the next one starts. Dates are keys such as "2026-06-20".

const DAY_MS = 24 * 60 * 60 * 1000;

export interface DailyLoginRewardsState {
  /** In ascending order, without duplicates. */
  claimedDays: number[];
  nextDay: number;
  lastClaimedUtcDate: string | null;
}

export interface DailyRewardState extends Pick<DailyRewardEntry, 'day'> {
  status: 'claimed' | 'current' | 'locked';
  /** Unknown until the rewards are loaded. */
  reward?: Reward;
}

export interface DailyRewardsView {
  utcDate: string;
  /** The day that can be claimed now; null if today's reward is already claimed. */
  currentDay: number | null;
  /** The day that is claimed next, today or on the next date. */
  nextDay: number;
  nextDateInMs: number;
  /** Sorted by day. */
  rewards: DailyRewardState[];
}

export function createDefaultDailyLoginRewardsState(): DailyLoginRewardsState {
  return { claimedDays: [], nextDay: 1, lastClaimedUtcDate: null };
}

export function normalizeDailyLoginRewardsState(stored: unknown): DailyLoginRewardsState {
  if (!isPlainObject(stored)) return createDefaultDailyLoginRewardsState();
  const claimedDays = normalizeClaimedDays(stored.claimedDays);
  const isOpen = isRewardDay(stored.nextDay) && !claimedDays.includes(stored.nextDay);
  return {
    claimedDays,
    nextDay: isOpen ? Number(stored.nextDay) : firstUnclaimedDay(claimedDays),
    lastClaimedUtcDate: isDateKey(stored.lastClaimedUtcDate) ? stored.lastClaimedUtcDate : null,
  };
}

export function normalizeClaimedDays(stored: unknown): number[] {
  return Array.isArray(stored) ? [...new Set(stored.filter(isRewardDay))].sort((a, b) => a - b) : [];
}

/** Returns 1 if every day is claimed, because the next week then starts. */
export function firstUnclaimedDay(claimedDays: readonly number[]): number {
  for (let day = 1; day <= DAILY_REWARD_DAY_COUNT; day++) if (!claimedDays.includes(day)) return day;
  return 1;
}

export function currentClaimableDay(state: DailyLoginRewardsState, utcDate: string): number | null {
  return state.lastClaimedUtcDate === utcDate ? null : state.nextDay;
}

/** Returns the days that are shown as claimed: none once the date has changed after a finished week. */
export function effectiveClaimedDays(state: DailyLoginRewardsState, utcDate: string): number[] {
  const isLastWeek = state.claimedDays.length === DAILY_REWARD_DAY_COUNT && state.lastClaimedUtcDate !== utcDate;
  return isLastWeek ? [] : state.claimedDays;
}

export function recordDailyRewardClaim(
  state: DailyLoginRewardsState,
  day: number,
  utcDate: string,
): DailyLoginRewardsState {
  return {
    claimedDays: normalizeClaimedDays([...effectiveClaimedDays(state, utcDate), day]),
    nextDay: (day % DAILY_REWARD_DAY_COUNT) + 1,
    lastClaimedUtcDate: utcDate,
  };
}

export function buildDailyRewardsView(
  config: DailyLoginRewardsConfig,
  stored: DailyLoginRewardsState,
  now: number,
): DailyRewardsView {
  const utcDate = toUtcDateKey(now);
  const state = normalizeDailyLoginRewardsState(stored);
  const currentDay = currentClaimableDay(state, utcDate);
  const claimed = effectiveClaimedDays(state, utcDate);
  const statusOf = (day: number) => (claimed.includes(day) ? 'claimed' : day === currentDay ? 'current' : 'locked');
  return {
    utcDate,
    currentDay,
    nextDay: state.nextDay,
    nextDateInMs: DAY_MS - (now % DAY_MS),
    rewards: config.rewards
      .map(({ day, reward }): DailyRewardState => ({ day, reward, status: statusOf(day) }))
      .sort((a, b) => a.day - b.day),
  };
}

export function toUtcDateKey(time: number): string {
  if (!Number.isFinite(time)) throw new Error('Daily rewards trusted time must be a finite timestamp.');
  return new Date(time).toISOString().slice(0, 10);
}
