import { MainMenuScreen } from '../screens/MainMenuScreen.ts';
import { LeaderboardSource } from '../systems/LeaderboardSource.ts';
import { getCurrentLevelSelection } from '../systems/LevelSelection.ts';
import {
  isDailyRewardsUnlocked,
  isNoAdsOfferUnlocked,
  needsDailyRewardsAttention,
} from '../systems/PreLevelFeatureUnlocks.ts';
import type { SaveData } from '../systems/SaveData.ts';
import type { GameContext } from './GameContext.ts';

const LOST_PROGRESS_WARNING = "Your progress can't be saved:\nthis device's storage is full or blocked.";

export interface BaseScreenOptions {
  /** The balance to show until the coins of the last run have flown in. */
  displayCurrency?: number;
  /** Shows the screen alone. The caller may call `offerUnlockRewards` later. */
  skipUnlockRewards?: boolean;
}

/** Shows the home screen, and keeps all counters of coins and energy up to date. */
export class HomeFlow {
  private isWarningDue = false;

  constructor(
    private readonly game: Pick<
      GameContext,
      | 'boosterClaims'
      | 'dailyRewards'
      | 'energy'
      | 'levels'
      | 'noAds'
      | 'pauseSettings'
      | 'profile'
      | 'rewards'
      | 'run'
      | 'runFailure'
      | 'saveData'
      | 'services'
      | 'shop'
      | 'stage'
      | 'timedEvents'
      | 'treasureHunt'
    >,
  ) {}

  /** Also refunds what the last run has cost, unless its result is in the save. */
  showBaseScreen({ displayCurrency, skipUnlockRewards = false }: BaseScreenOptions = {}): void {
    this.game.run.refund();
    const { stage, saveData, levels, run, energy, rewards, shop, noAds, pauseSettings } = this.game;
    const { dailyRewards, treasureHunt, profile, runFailure, timedEvents, services } = this.game;
    const { currentLevelUnlocked } = saveData;
    const selection = getCurrentLevelSelection(levels.numbered, currentLevelUnlocked);
    levels.readAhead(selection.levelId);
    rewards.clear();
    runFailure.dismissRunFailureOverlay();
    stage.setScreen(
      new MainMenuScreen({
        currentLevelNumber: selection.levelNumber,
        currentLevelUnlocked,
        totalCurrency: displayCurrency ?? saveData.totalCurrency,
        energy: energy.getEnergyView(),
        profile: saveData.profile,
        dailyRewardsUnlocked: isDailyRewardsUnlocked(currentLevelUnlocked),
        dailyRewardsNeedsAttention: needsDailyRewardsAttention(
          currentLevelUnlocked,
          saveData.hasOpenedDailyLoginRewards,
        ),
        timedEvents: {
          getState: () => timedEvents.getState(),
          onClaimMilestone: (...claim) => treasureHunt.claimTimedEventMilestone(...claim),
          showDialog: (dialog) => stage.openDialog(dialog),
        },
        leaderboard: new LeaderboardSource({
          service: services.leaderboard,
          getSaveData: () => this.game.saveData,
          getPlayerId: () => services.getPlayerId(),
        }),
        noAdsOfferUnlocked: !saveData.noAds && isNoAdsOfferUnlocked(currentLevelUnlocked),
        shop: shop.counter,
        onStartRun: () => run.tryStartRunFromBase(selection),
        onOpenEnergyPopup: () => energy.showEnergyGatingPopup(),
        onOpenSettings: () => pauseSettings.openSettings(),
        onOpenProfile: () => profile.open(),
        isProfileOpen: () => profile.isOpen,
        onOpenDailyRewards: () => dailyRewards.openDailyRewardsDialog(),
        onOpenNoAds: () => void noAds.openOfferDialog(),
        onShowLockedFeatureFeedback: (message) => stage.say(message),
      }),
    );
    if (!skipUnlockRewards) this.offerUnlockRewards();
  }

  /** Queues everything that still waits for the player: rewards first, then introductions and warnings. */
  offerUnlockRewards(): void {
    const { rewards, boosterClaims, treasureHunt } = this.game;
    const unseen = rewards.takeUnseen();
    if (unseen.length > 0) {
      // They fly together with the coins of the run. Dialogs wait until all have landed.
      rewards.showAtOnce(...unseen);
      rewards.enqueueHomeRewardActions({ takesTaps: true, start: () => {}, isOver: () => !rewards.isFlying });
    }
    treasureHunt.giveLateReward();
    boosterClaims.maybeShowLevel2Tutorial();
    treasureHunt.maybeShowLevel8TreasureHuntTutorial();
    this.giveWarning();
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

  /** Shows the current offers and balance. While rewards are shown, the counters keep their values until all have landed. */
  syncBalance(now = Date.now()): void {
    const { stage, rewards, shop, saveData } = this.game;
    stage.home?.refreshOffers(saveData.noAds);
    shop.syncShopModal();
    if (rewards.isShowing) return;
    for (const display of [stage.home, shop.counters]) display?.setCurrency(saveData.totalCurrency);
    this.syncEnergyUi(now);
  }

  private syncEnergyUi(now: number): void {
    const { stage, shop, energy } = this.game;
    for (const display of [stage.home, shop.counters]) display?.setEnergyView(energy.getEnergyView(now), now);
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
