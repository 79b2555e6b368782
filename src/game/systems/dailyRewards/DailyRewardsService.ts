import { applyDailyReward } from '../Reward.ts';
import type { SaveAccess } from '../SaveData.ts';
import type { DailyRewardsView } from './DailyLoginRewards.ts';
import { buildDailyRewardsView, recordDailyRewardClaim } from './DailyLoginRewards.ts';
import type { DailyLoginRewardsConfig, DailyRewardEntry } from './DailyLoginRewardsConfig.ts';
import { loadDailyLoginRewardsConfig } from './DailyLoginRewardsConfig.ts';

export interface DailyRewardsServiceOptions extends SaveAccess {
  /** Provides the current time, because the device's own clock may be wrong. */
  timeSource: { getNowMs(): Promise<number> };
  loadConfig?: () => Promise<DailyLoginRewardsConfig>;
}

/** `view` is the calendar after the claim. */
export type DailyRewardClaimResult =
  | { ok: true; reward: DailyRewardEntry; view: DailyRewardsView }
  | { ok: false; reason: 'unknown-day' | 'not-claimable'; view: DailyRewardsView };

/** Reads and claims the login rewards of the live save. Both methods reject if the current time is unavailable. */
export class DailyRewardsService {
  constructor(private readonly options: DailyRewardsServiceOptions) {}

  async getView(): Promise<DailyRewardsView> {
    const { config, now } = await this.load();
    return buildDailyRewardsView(config, this.options.getSaveData().dailyLoginRewards, now);
  }

  /**
   * Getting the time may take long, so the claim is based on the save as it is afterwards. If `isWanted` returns false
   * by then, the day is not claimable.
   */
  async claim(day: number, isWanted: () => boolean = () => true): Promise<DailyRewardClaimResult> {
    const { config, now } = await this.load();
    const save = this.options.getSaveData();
    const view = buildDailyRewardsView(config, save.dailyLoginRewards, now);
    const reward = config.rewards.find((entry) => entry.day === day);
    if (!reward) return { ok: false, reason: 'unknown-day', view };
    if (day !== view.currentDay || !isWanted()) return { ok: false, reason: 'not-claimable', view };

    const dailyLoginRewards = recordDailyRewardClaim(save.dailyLoginRewards, day, view.utcDate);
    // Infinite boosters are timed by the device's clock, so they must also start by it.
    this.options.setSaveData(applyDailyReward({ ...save, dailyLoginRewards }, reward.reward, { now: Date.now() }));
    return { ok: true, reward, view: buildDailyRewardsView(config, dailyLoginRewards, now) };
  }

  private async load(): Promise<{ config: DailyLoginRewardsConfig; now: number }> {
    const { loadConfig = loadDailyLoginRewardsConfig, timeSource } = this.options;
    const [config, now] = await Promise.all([loadConfig(), timeSource.getNowMs()]);
    return { config, now };
  }
}
