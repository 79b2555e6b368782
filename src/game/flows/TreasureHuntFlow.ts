import type { PointData } from 'pixi.js';
import { isTreasureHuntTutorialPending } from '../systems/PreLevelFeatureUnlocks.ts';
import type { TimedEventClaim, TimedEventView } from '../systems/timedEvents/TimedEventService.ts';
import { currentTimedEventMilestone } from '../systems/timedEvents/TimedEventService.ts';
import { TimedEventDialog } from '../ui/events/TimedEventDialog.ts';
import type { GameContext } from './GameContext.ts';
import type { HomeReward } from './HomeRewardFlow.ts';
import { flyClaimedReward, planRewardFlyouts, reportRewardClaim } from './RewardFeedback.ts';

const TREASURE_HUNT_UNLOCK_TUTORIAL = 'Treasure Hunt unlocked!\nCollect gnomes in levels to earn rewards.';
const LATE_MESSAGE = 'A reward from the last Treasure Hunt!';
/** Delay before a reward is claimed, so that the player sees the full bar. */
const TREASURE_HUNT_AUTO_CLAIM_DELAY_SECONDS = 0.5;

/** Gives the rewards of the treasure hunt, and shows its progress. */
export class TreasureHuntFlow {
  constructor(private readonly game: GameContext) {}

  private get event(): TimedEventView | undefined {
    return this.game.timedEvents.getState().events[0];
  }

  /** Called when the player taps the bar on the home screen. */
  claimOrOpen(rewardGlobal: PointData): void {
    if (!this.claimAndShow(rewardGlobal)) this.open();
  }

  /** Claims the earned reward automatically, so that the player does not lose it when the hunt ends. */
  claimWhatIsReady(): void {
    const { event } = this;
    const { rewards } = this.game;
    this.giveLateReward();
    if (!event || !currentTimedEventMilestone(event).claimable) return;
    rewards.pause(TREASURE_HUNT_AUTO_CLAIM_DELAY_SECONDS);
    rewards.enqueueHomeRewardActions({
      start: (home) => {
        for (const reward of this.claimTimedEventMilestone(home.getTreasureHuntRewardGlobalCenter()))
          rewards.fly(reward);
      },
      isOver: () => !rewards.isFlying,
    });
  }

  /** Points at the bar once, after all rewards and questions. */
  maybeShowLevel8TreasureHuntTutorial(): void {
    const { game } = this;
    const isDone = () => game.saveData.hasCompletedLevel8TreasureHuntTutorial;
    if (!isTreasureHuntTutorialPending(game.saveData.currentLevelUnlocked, isDone())) return;
    const onComplete = () => {
      game.saveData = { ...game.saveData, hasCompletedLevel8TreasureHuntTutorial: true };
      this.open();
    };
    game.rewards.enqueueHomeRewardActions({
      takesTaps: true,
      start: (home) => home.showTreasureHuntTutorial({ message: TREASURE_HUNT_UNLOCK_TUTORIAL, onComplete }),
      isOver: isDone,
    });
  }

  private open(): void {
    const { stage, timedEvents } = this.game;
    const dialog = stage.openDialog(
      new TimedEventDialog({
        getState: () => timedEvents.getState(),
        onClaimMilestone: (rewardGlobal) => this.claimAndShow(rewardGlobal),
        onClose: () => dialog.destroy(),
      }),
    );
  }

  /** Gives a reward that was reached just before the last hunt ended. The bar already shows the next hunt. */
  private giveLateReward(): void {
    const { timedEvents, rewards } = this.game;
    const claim = timedEvents.claimLateMilestone();
    if (!claim) return;
    this.report(claim);
    rewards.show(...planRewardFlyouts([claim.reward]).map((icon) => ({ ...icon, message: LATE_MESSAGE })));
  }

  private claimAndShow(rewardGlobal: PointData): boolean {
    const won = this.claimTimedEventMilestone(rewardGlobal);
    if (won.length > 0) flyClaimedReward(this.game, won);
    return won.length > 0;
  }

  /** Claims the reward that is ready, and returns its icons. Returns none if no reward is ready. */
  private claimTimedEventMilestone(rewardGlobal: PointData): HomeReward[] {
    const { game, event } = this;
    const claim = event && game.timedEvents.claimMilestone(event.eventId, currentTimedEventMilestone(event).index);
    if (!claim) return [];
    this.report(claim);
    return planRewardFlyouts([claim.reward], rewardGlobal);
  }

  private report({ eventId, milestoneIndex, reward }: TimedEventClaim): void {
    const name = `${eventId}:${milestoneIndex}`;
    reportRewardClaim(this.game, reward, { type: 'timed_event', name, originType: 'timed_event' });
  }
}
