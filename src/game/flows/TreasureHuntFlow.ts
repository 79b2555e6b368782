import type { PointData } from 'pixi.js';
import { isTreasureHuntTutorialPending } from '../systems/PreLevelFeatureUnlocks.ts';
import type { RunResult } from '../systems/RunResult.ts';
import type { TimedEventClaim, TimedEventsState } from '../systems/timedEvents/TimedEventService.ts';
import type { GameContext } from './GameContext.ts';
import { getTimedEventRewardFlyouts, reportRewardClaim } from './RewardFeedback.ts';

const TREASURE_HUNT_UNLOCK_TUTORIAL = 'Treasure Hunt unlocked!\nCollect gnomes in levels to earn rewards.';
const LATE_MESSAGE = 'A reward from the last Treasure Hunt!';
/** Delay before a reward is claimed, so that the player sees the full bar. */
const TREASURE_HUNT_AUTO_CLAIM_DELAY_SECONDS = 0.5;

type MilestoneId = Pick<TimedEventClaim, 'eventId' | 'milestoneIndex'>;

/** Gives the rewards of the treasure hunt, and shows its progress. */
export class TreasureHuntFlow {
  constructor(private readonly game: Pick<GameContext, 'rewards' | 'saveData' | 'services' | 'timedEvents'>) {}

  /** Claims a reward for the player, which flies from `sourceGlobal`. Returns false if it cannot be claimed. */
  claimTimedEventMilestone(eventId: string, milestoneIndex: number, source: { sourceGlobal: PointData }): boolean {
    const { timedEvents, rewards } = this.game;
    const claim = timedEvents.claimMilestone(eventId, milestoneIndex);
    if (!claim) return false;
    this.report(claim);
    rewards.showAtOnce(...getTimedEventRewardFlyouts(claim.reward, source.sourceGlobal));
    return true;
  }

  /** Claims the reward that the pickups of an escape have earned, so that the player does not have to. */
  claimAfterRun(result: RunResult): void {
    const { rewards, timedEvents } = this.game;
    const earned = findTreasureHuntAutoClaimMilestone(result, timedEvents.getState());
    if (!earned) return;
    rewards.pause(TREASURE_HUNT_AUTO_CLAIM_DELAY_SECONDS);
    const { eventId, milestoneIndex } = earned;
    rewards.enqueueHomeRewardActions({
      start: (home) => {
        if (home.claimTreasureHuntHomeReward(eventId, milestoneIndex)) return;
        throw new Error(
          `Treasure Hunt reward autoclaim target was not claimable: ${eventId} milestone ${milestoneIndex}.`,
        );
      },
      isOver: () => !rewards.isFlying,
    });
  }

  /**
   * Gives a reward that was reached just before the last hunt ended. The bar already shows the next hunt. Waits for a
   * later home screen while the save lists finds of a run that was not settled: at the start of the game, such a run was
   * cut off and is about to be undone.
   */
  giveLateReward(): void {
    const { timedEvents, rewards, saveData } = this.game;
    if (saveData.openRuns.some(({ finds }) => finds)) return;
    const claim = timedEvents.claimLateMilestone();
    if (!claim) return;
    this.report(claim);
    rewards.show(...getTimedEventRewardFlyouts(claim.reward).map((icon) => ({ ...icon, message: LATE_MESSAGE })));
  }

  /** Points at the bar once, after all rewards and questions. */
  maybeShowLevel8TreasureHuntTutorial(): void {
    const { game } = this;
    const isDone = () => game.saveData.hasCompletedLevel8TreasureHuntTutorial;
    if (!isTreasureHuntTutorialPending(game.saveData.currentLevelUnlocked, isDone())) return;
    const onComplete = () => {
      game.saveData = { ...game.saveData, hasCompletedLevel8TreasureHuntTutorial: true };
    };
    game.rewards.enqueueHomeRewardActions({
      takesTaps: true,
      start: (home) => home.showTreasureHuntTutorial({ message: TREASURE_HUNT_UNLOCK_TUTORIAL, onComplete }),
      isOver: isDone,
    });
  }

  private report({ eventId, milestoneIndex, reward }: TimedEventClaim): void {
    const name = `${eventId}:${milestoneIndex}`;
    reportRewardClaim(this.game, reward, { type: 'timed_event', name, originType: 'timed_event' });
  }
}

/** Returns the first milestone that can be claimed of an event whose pickups the player has brought home. */
export function findTreasureHuntAutoClaimMilestone(
  { escaped, timedEventCollections }: Pick<RunResult, 'escaped' | 'timedEventCollections'>,
  { events }: TimedEventsState,
): MilestoneId | null {
  if (!escaped) return null;
  const finds = timedEventCollections.filter(({ collectedSlotIndices }) => collectedSlotIndices.length > 0);
  for (const { eventId, spawnableId, milestones } of events) {
    const milestoneIndex = milestones.findIndex(({ unlocked, claimed }) => unlocked && !claimed);
    const isFound = finds.some((find) => find.spawnableId === spawnableId);
    if (isFound && milestoneIndex >= 0) return { eventId, milestoneIndex };
  }
  return null;
}
