/*
 * Fetches the table of login rewards and checks it at run time before it gets its config type. The
 * first fault found throws an error that names the file and, for an entry, its index, so a partly
 * valid table is never returned. The day check also filters the claimed days read from a save.
 */
import { fetchFile } from '../../core/FetchFile.ts';
import { isPlainObject } from '../../core/FieldChecks.ts';
import { loadOnce } from '../../core/LoadOnce.ts';
import type { Reward } from '../Reward.ts';
import { validateDailyReward } from '../Reward.ts';

export const DAILY_REWARD_DAY_COUNT = 7;
const DAILY_LOGIN_REWARDS_CONFIG_PATH = '/config/daily-login-rewards.json';

export interface DailyRewardEntry {
  /** From 1 to 7. */
  day: number;
  reward: Reward;
}

export interface DailyLoginRewardsConfig {
  version: 1;
  /** One entry for every day, in any order. */
  rewards: DailyRewardEntry[];
}

export const loadDailyLoginRewardsConfig = loadOnce(async () => {
  const response = await fetchFile(DAILY_LOGIN_REWARDS_CONFIG_PATH, { cache: 'no-store' });
  const config: unknown = await response.json();
  // Narrows `config` from `unknown`; without this call the return below would not have the config
  // type.
  validateDailyLoginRewardsConfig(config);
  return config;
});

export function validateDailyLoginRewardsConfig(config: unknown): asserts config is DailyLoginRewardsConfig {
  const file = 'daily-login-rewards.json';
  if (!isPlainObject(config)) throw new Error(`${file}: root must be an object`);
  if (config.version !== 1) throw new Error(`${file}: unsupported version ${config.version}`);
  if (!Array.isArray(config.rewards) || config.rewards.length !== DAILY_REWARD_DAY_COUNT) {
    throw new Error(`${file}: rewards must contain exactly ${DAILY_REWARD_DAY_COUNT} entries`);
  }
  // Seven entries with distinct days from 1 to 7 must cover the whole week, so no separate search
  // for missing days is needed.
  const days = new Set<number>();
  config.rewards.forEach((entry: unknown, index) => {
    const path = `${file} rewards[${index}]`;
    if (!isPlainObject(entry)) throw new Error(`${path}: entry must be an object`);
    if (!isRewardDay(entry.day)) throw new Error(`${path}: day must be an integer from 1 to ${DAILY_REWARD_DAY_COUNT}`);
    if (days.has(entry.day)) throw new Error(`${path}: duplicate day ${entry.day}`);
    days.add(entry.day);
    validateDailyReward(entry.reward, `${path}.reward`);
  });
}

/**
 * Text is not converted: of 0, 3, "3", 2.5 and 8, only the number 3 passes.
 */
export function isRewardDay(value: unknown): value is number {
  return Number.isInteger(value) && Number(value) >= 1 && Number(value) <= DAILY_REWARD_DAY_COUNT;
}
