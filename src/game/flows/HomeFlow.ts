import { MainMenuScreen } from '../screens/MainMenuScreen.ts';
import { currentClaimableDay, toUtcDateKey } from '../systems/dailyRewards/DailyLoginRewards.ts';
import { LeaderboardSource } from '../systems/LeaderboardSource.ts';
import { getCurrentLevelSelection } from '../systems/LevelSelection.ts';
import {
  isDailyRewardsUnlocked,
  isNoAdsOfferUnlocked,
  needsDailyRewardsAttention,
} from '../systems/PreLevelFeatureUnlocks.ts';
import type { SaveData } from '../systems/SaveData.ts';
import { COIN_FLYOUT_COUNT } from '../ui/feedback/RewardIcons.ts';
import type { GameContext } from './GameContext.ts';

const LOST_PROGRESS_WARNING = "Your progress can't be saved:\nthis device's storage is full or blocked.";

/** Shows the home screen, and keeps all counters of coins and energy up to date. */
export class HomeFlow {
  private isWarningDue = false;

  constructor(private readonly game: GameContext) {}

  /** Shows the home screen with all rewards and introductions. Earned coins are in the save, but have yet to fly in. */
  showBaseScreen(earnedCoins = 0): void {
    const { rewards, boosterClaims, treasureHunt } = this.game;
    this.showQuietScreen(earnedCoins);
    const news = rewards.takeUnseen();
    if (earnedCoins > 0) news.push({ icon: 'coin_currency', count: COIN_FLYOUT_COUNT, target: 'currency' });
    if (news.length > 0) rewards.show(...news);
    treasureHunt.claimWhatIsReady();
    boosterClaims.maybeShowLevel2Tutorial();
    treasureHunt.maybeShowLevel8TreasureHuntTutorial();
    this.giveWarning();
  }

  /** Shows the home screen without rewards, introductions and questions. */
  showQuietScreen(unseenCoins = 0): void {
    this.game.run.refund();
    const { stage, saveData, levels, run, energy, rewards, shop, noAds, pauseSettings } = this.game;
    const { dailyRewards, treasureHunt, profile, timedEvents, services } = this.game;
    const { currentLevelUnlocked } = saveData;
    const selection = getCurrentLevelSelection(levels.numbered, currentLevelUnlocked);
    levels.readAhead(selection.levelId);
    rewards.clear();
    stage.setScreen(
      new MainMenuScreen({
        currentLevelNumber: selection.levelNumber,
        currentLevelUnlocked,
        totalCurrency: saveData.totalCurrency - unseenCoins,
        energy: energy.getEnergyView(),
        profile: saveData.profile,
        dailyRewardsUnlocked: isDailyRewardsUnlocked(currentLevelUnlocked),
        dailyRewardsNeedsAttention: () => this.isPresentWaiting(),
        timedEvents: {
          getState: () => timedEvents.getState(),
          onPress: (rewardGlobal) => treasureHunt.claimOrOpen(rewardGlobal),
        },
        leaderboard: new LeaderboardSource({ service: services.leaderboard, getSaveData: () => this.game.saveData }),
        noAdsOfferUnlocked: !saveData.noAds && isNoAdsOfferUnlocked(currentLevelUnlocked),
        shop: shop.counter,
        onStartRun: () => run.tryStartRunFromBase(selection),
        onOpenEnergyPopup: () => energy.showEnergyGatingPopup(),
        onOpenSettings: () => pauseSettings.openSettings(),
        onOpenProfile: () => profile.open(),
        onOpenDailyRewards: () => dailyRewards.openDailyRewardsDialog(),
        onOpenNoAds: () => void noAds.openOfferDialog(),
        onShowLockedFeatureFeedback: (message) => stage.say(message),
      }),
    );
  }

  /**
   * Called when another open page has changed the save; `replaced` is the save that this page had until then. Counters
   * follow by themselves; all else needs a new screen.
   */
  showNewerSave(replaced: SaveData): void {
    const { stage, saveData } = this.game;
    if (stage.home && describeShownFacts(saveData) !== describeShownFacts(replaced)) this.showBaseScreen();
  }

  /** Called when the save cannot be stored. The warning waits for the home screen, where there is time to read it. */
  warnOfLostProgress(): void {
    this.isWarningDue = true;
    this.giveWarning();
  }

  /** Does nothing while rewards are shown: until they have landed, the counters keep their old values. */
  syncBalance(now = Date.now()): void {
    const { stage, rewards, shop, energy, saveData } = this.game;
    if (rewards.isShowing) return;
    for (const display of [stage.home, shop.counters]) {
      display?.setCurrency(saveData.totalCurrency);
      display?.setEnergyView(energy.getEnergyView(now), now);
    }
    shop.syncShopModal();
  }

  /** By the device's clock, which is good enough for a hint. */
  private isPresentWaiting(): boolean {
    const { currentLevelUnlocked, dailyLoginRewards } = this.game.saveData;
    const isClaimed = currentClaimableDay(dailyLoginRewards, toUtcDateKey(Date.now())) === null;
    return needsDailyRewardsAttention(currentLevelUnlocked, isClaimed);
  }

  /** Queues the warning behind all rewards. */
  private giveWarning(): void {
    const { stage, rewards } = this.game;
    if (!this.isWarningDue || !stage.home) return;
    rewards.enqueueHomeRewardActions({
      takesTaps: true,
      start: () => {
        this.isWarningDue = false;
        stage.say(LOST_PROGRESS_WARNING);
      },
      isOver: () => true,
    });
  }
}

/** Returns what the home screen shows of the save other than counters, as JSON. */
function describeShownFacts({ currentLevelUnlocked, noAds, profile }: SaveData): string {
  return JSON.stringify([currentLevelUnlocked, noAds, profile]);
}
