import type { Reward } from '../Reward.ts';
import { applyDailyReward } from '../Reward.ts';
import type { SaveAccess } from '../SaveData.ts';
import type { DailyRewardsView } from './DailyLoginRewards.ts';
import { buildDailyRewardsView, recordDailyRewardClaim } from './DailyLoginRewards.ts';
import type { DailyLoginRewardsConfig } from './DailyLoginRewardsConfig.ts';
import { loadDailyLoginRewardsConfig } from './DailyLoginRewardsConfig.ts';

export interface DailyRewardsServiceOptions extends SaveAccess {
  /** Tells the date: the device's own clock may be wrong. */
  timeSource: { getNowMs(): Promise<number> };
  loadConfig?: () => Promise<DailyLoginRewardsConfig>;
}

export interface DailyRewardClaim {
  /** Null when the day was not due: nothing was given. */
  reward: Reward | null;
  /** After the claim. */
  view: DailyRewardsView;
}

/** Shows the login calendar of the live save and claims its days. Both ask for the time first, and reject without it. */
export class DailyRewardsService {
  constructor(private readonly options: DailyRewardsServiceOptions) {}

  async getView(): Promise<DailyRewardsView> {
    const { config, now } = await this.load();
    return buildDailyRewardsView(config, this.options.getSaveData().dailyLoginRewards, now);
  }

  /**
   * The time may take long to come. The claim is then made on the save as it is by now, or not at all when `isWanted`
   * says that nobody waits for it any more.
   */
  async claim(day: number, isWanted: () => boolean = () => true): Promise<DailyRewardClaim> {
    const { config, now } = await this.load();
    const save = this.options.getSaveData();
    const view = buildDailyRewardsView(config, save.dailyLoginRewards, now);
    const reward = config.rewards.find((entry) => entry.day === day)?.reward;
    if (!reward || day !== view.currentDay || !isWanted()) return { reward: null, view };

    const dailyLoginRewards = recordDailyRewardClaim(save.dailyLoginRewards, day, view.utcDate);
    // Whatever lasts for a while is measured by the device's clock, and so begins by it.
    this.options.setSaveData(applyDailyReward({ ...save, dailyLoginRewards }, reward, { now: Date.now() }));
    return { reward, view: buildDailyRewardsView(config, dailyLoginRewards, now) };
  }

  private async load(): Promise<{ config: DailyLoginRewardsConfig; now: number }> {
    const { loadConfig = loadDailyLoginRewardsConfig, timeSource } = this.options;
    const [config, now] = await Promise.all([loadConfig(), timeSource.getNowMs()]);
    return { config, now };
  }
}
