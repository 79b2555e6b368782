import { createLogger } from '../core/Logger.ts';
import { DailyRewardsService } from '../systems/dailyRewards/DailyRewardsService.ts';
import { isDailyRewardsUnlocked } from '../systems/PreLevelFeatureUnlocks.ts';
import type { RewardDay } from '../ui/dailyRewards/DailyRewardCard.ts';
import { DailyRewardsDialog } from '../ui/dailyRewards/DailyRewardsDialog.ts';
import type { GameContext } from './GameContext.ts';
import { getDailyRewardTokenFlyouts, reportRewardClaim } from './RewardFeedback.ts';

/** Delay before a reward flies away, so that the player can see it in its opened present. */
const OPENING_MS = 450;

/** Shows the week of daily rewards, and gives the one that is due. Uses a clock that players cannot change. */
export class DailyRewardsFlow {
  private readonly rewards: DailyRewardsService;

  constructor(private readonly game: Pick<GameContext, 'rewards' | 'saveData' | 'services' | 'stage'>) {
    this.rewards = new DailyRewardsService({
      timeSource: { getNowMs: () => game.services.trustedTime.getNowMs() },
      getSaveData: () => game.saveData,
      setSaveData: (save) => {
        game.saveData = save;
      },
    });
  }

  openDailyRewardsDialog(): void {
    const { game } = this;
    if (!isDailyRewardsUnlocked(game.saveData.currentLevelUnlocked)) return;
    if (!game.saveData.hasOpenedDailyLoginRewards)
      game.saveData = { ...game.saveData, hasOpenedDailyLoginRewards: true };
    const dialog = game.stage.openDialog(
      new DailyRewardsDialog({
        onClaim: (day) => this.claimDailyLoginReward(dialog, day),
        onRefresh: () => this.refreshDailyRewardsDialog(dialog),
        onClose: () => dialog.destroy(),
      }),
    );
    void this.refreshDailyRewardsDialog(dialog);
  }

  private refreshDailyRewardsDialog(dialog: DailyRewardsDialog): Promise<void> {
    return this.tryFor(dialog, 'Failed to load daily rewards.', async () => {
      const view = await this.rewards.getView();
      if (!dialog.destroyed) dialog.setRewards(view.rewards, view);
    });
  }

  /** If the player closes the dialog before the answer comes, they get nothing and can claim the day later. */
  private claimDailyLoginReward(dialog: DailyRewardsDialog, day: RewardDay): Promise<void> {
    const { game } = this;
    return this.tryFor(dialog, 'Failed to claim daily reward.', async () => {
      const claim = await this.rewards.claim(day, () => !dialog.destroyed);
      if (dialog.destroyed) return;
      if (claim.ok) {
        const { reward } = claim.reward;
        reportRewardClaim(game, reward, { type: 'daily_login', name: `day_${day}`, originType: 'daily_reward' });
        game.rewards.showAtOnce(...getDailyRewardTokenFlyouts(reward, dialog.getRewardGlobalCenter(day), OPENING_MS));
      }
      dialog.setRewards(claim.view.rewards, claim.view);
    });
  }

  /** The dialog shows if there was no answer, or none that it can show. */
  private async tryFor(dialog: DailyRewardsDialog, warning: string, act: () => Promise<void>): Promise<void> {
    try {
      await act();
    } catch (error) {
      createLogger('DailyRewards').warn(warning, error);
      if (!dialog.destroyed) dialog.setError('Rewards unavailable');
    }
  }
}
