import { MainMenuScreen } from '../screens/MainMenuScreen.ts';
import { getCurrentLevelSelection } from '../systems/LevelSelection.ts';
import {
  isDailyRewardsUnlocked,
  isNoAdsOfferUnlocked,
  needsDailyRewardsAttention,
} from '../systems/PreLevelFeatureUnlocks.ts';
import type { GameContext } from './GameContext.ts';

const COIN_FLYOUT_COUNT = 10;

/** Shows the home screen, and keeps its counters true. */
export class HomeFlow {
  constructor(private readonly game: GameContext) {}

  /** `earnedCoins` are in the save already, but the player is still to see them fly in. */
  showBaseScreen({ earnedCoins = 0 } = {}): void {
    const { stage, save, levels, run, energy, rewards, boosters, pauseSettings } = this.game;
    const { currentLevelUnlocked } = save;
    const selection = getCurrentLevelSelection(levels.numbered, currentLevelUnlocked);
    levels.readAhead(selection.levelId);
    rewards.clear();
    stage.show(
      new MainMenuScreen({
        currentLevelNumber: selection.levelNumber,
        currentLevelUnlocked,
        totalCurrency: save.totalCurrency - earnedCoins,
        energy: energy.getEnergyView(),
        profile: save.profile,
        dailyRewardsUnlocked: isDailyRewardsUnlocked(currentLevelUnlocked),
        dailyRewardsNeedsAttention: needsDailyRewardsAttention(currentLevelUnlocked, save.hasOpenedDailyLoginRewards),
        noAdsOfferUnlocked: !save.noAds && isNoAdsOfferUnlocked(currentLevelUnlocked),
        onStartRun: () => run.tryStartRunFromBase(selection),
        onOpenEnergyPopup: () => energy.showEnergyGatingPopup(),
        onOpenSettings: () => pauseSettings.openSettings(),
        onShowLockedFeatureFeedback: (message) => stage.say(message),
      }),
    );
    if (earnedCoins > 0) rewards.show({ icon: 'coin_currency', count: COIN_FLYOUT_COUNT, target: 'currency' });
    boosters.claimUnlockedBoosters();
  }

  /** While rewards fly to the counters, these still show what was there before. */
  syncBalance(now = Date.now()): void {
    const { stage, rewards, energy, save } = this.game;
    if (rewards.isShowing) return;
    stage.home?.setCurrency(save.totalCurrency);
    stage.home?.setEnergyView(energy.getEnergyView(now), now);
  }
}
