import { applyDailyReward } from '../Reward.ts';
import type { SaveData } from '../SaveData.ts';
import type { DailyRewardsView } from './DailyLoginRewards.ts';
import {
  buildDailyRewardsView,
  normalizeDailyLoginRewardsState,
  recordDailyRewardClaim,
  toUtcDateKey,
} from './DailyLoginRewards.ts';
import type { DailyLoginRewardsConfig, DailyRewardEntry } from './DailyLoginRewardsConfig.ts';
import { isRewardDay, loadDailyLoginRewardsConfig } from './DailyLoginRewardsConfig.ts';

export interface DailyRewardsServiceOptions {
  /** Never the device's own clock, which the player may turn. */
  timeSource: { getNowMs(): Promise<number> };
  loadConfig?: () => Promise<DailyLoginRewardsConfig>;
}

export type DailyRewardClaimResult =
  | { ok: true; reward: DailyRewardEntry; saveData: SaveData; view: DailyRewardsView }
  | { ok: false; reason: 'unknown-day' | 'not-claimable'; view: DailyRewardsView };

/** Shows the login calendar and claims its days. The caller stores the save that a claim gives back. */
export class DailyRewardsService {
  private readonly timeSource: DailyRewardsServiceOptions['timeSource'];
  private readonly loadConfig: () => Promise<DailyLoginRewardsConfig>;

  constructor({ timeSource, loadConfig = loadDailyLoginRewardsConfig }: DailyRewardsServiceOptions) {
    this.timeSource = timeSource;
    this.loadConfig = loadConfig;
  }

  async getView(save: SaveData): Promise<DailyRewardsView> {
    const { config, now } = await this.load();
    return buildDailyRewardsView(config, save.dailyLoginRewards, toUtcDateKey(now));
  }

  async claim(save: SaveData, day: number): Promise<DailyRewardClaimResult> {
    const { config, now } = await this.load();
    const utcDate = toUtcDateKey(now);
    const state = normalizeDailyLoginRewardsState(save.dailyLoginRewards);
    const view = buildDailyRewardsView(config, state, utcDate);
    const reward = config.rewards.find((entry) => entry.day === day);
    if (!isRewardDay(day) || !reward) return { ok: false, reason: 'unknown-day', view };
    if (day !== view.currentDay) return { ok: false, reason: 'not-claimable', view };

    const dailyLoginRewards = recordDailyRewardClaim(state, day, utcDate);
    return {
      ok: true,
      reward,
      saveData: applyDailyReward({ ...save, dailyLoginRewards }, reward.reward, { now }),
      view: buildDailyRewardsView(config, dailyLoginRewards, utcDate),
    };
  }

  private async load(): Promise<{ config: DailyLoginRewardsConfig; now: number }> {
    const [config, now] = await Promise.all([this.loadConfig(), this.timeSource.getNowMs()]);
    return { config, now };
  }
}
