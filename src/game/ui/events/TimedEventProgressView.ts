import type { Container } from 'pixi.js';
import { lerp } from '../../core/Numbers.ts';
import { formatCountdown } from '../../core/TimeTexts.ts';
import type { TimedEventMilestoneView, TimedEventView } from '../../systems/timedEvents/TimedEventService.ts';
import { currentTimedEventMilestone } from '../../systems/timedEvents/TimedEventService.ts';
import { PresentShake } from '../feedback/PresentShake.ts';
import { createRewardView } from '../feedback/RewardView.ts';
import type { LayoutScreen } from '../layout/Layouts.ts';
import { setTextFittedToWidth } from '../layout/TextFit.ts';
import { TimedMotion } from '../motion/TimedMotion.ts';
import { DialogOpenAnimation } from '../widgets/DialogOpenAnimation.ts';

// Sizes are those of the layouts.
const REWARD_SIZE = 116;
const PROGRESS_MAX_WIDTH = 180;
const TIMER_MAX_WIDTH = 134;
/** Room for the fill's round ends. */
const SHORTEST_FILL = 62;
const FILL_SECONDS = 0.45;

/** "3/6", never more than is asked for. */
export function formatTreasureHuntProgress(collected: number, target: number): string {
  return `${Math.min(collected, target)}/${target}`;
}

/** Keeps true what the home screen's bar and the dialog have in common: progress, reward and the time that is left. */
export class TimedEventProgressView {
  private readonly fullWidth: number;
  private readonly filling: TimedMotion;
  private readonly rewardShake: PresentShake;
  private event: TimedEventView | null = null;
  private shownReward: TimedEventMilestoneView['reward'] | null = null;
  private secondsLeft = Number.NaN;

  /** The dialog has all pieces of the bar. */
  constructor(private readonly screen: LayoutScreen<'treasure-hunt-event'>) {
    const fill = screen.get('progress-bar');
    this.fullWidth = fill.width;
    this.filling = new TimedMotion(fill);
    this.rewardShake = new PresentShake(screen.get('reward'));
    fill.visible = false;
  }

  /** In every frame. True when more than the time has changed. */
  update(event: TimedEventView): boolean {
    const secondsLeft = Math.ceil(event.timeRemainingMs / 1000);
    if (secondsLeft !== this.secondsLeft) {
      this.secondsLeft = secondsLeft;
      setTextFittedToWidth(this.screen.get('timer'), formatCountdown(event.timeRemainingMs), TIMER_MAX_WIDTH);
    }
    // While nothing but time moves on, the service hands out the same record.
    if (event === this.event) return false;
    this.event = event;
    const { milestone, isClaimable } = currentTimedEventMilestone(event);
    const { count, reward } = milestone;
    const progress = formatTreasureHuntProgress(event.collectedCount, count);
    setTextFittedToWidth(this.screen.get('progress'), progress, PROGRESS_MAX_WIDTH);
    this.fillTo(Math.min(1, event.collectedCount / count));
    this.showReward(reward);
    this.rewardShake.setOn(isClaimable);
    return true;
  }

  private fillTo(share: number): void {
    const fill = this.screen.get('progress-bar');
    const from = fill.visible ? fill.width : 0;
    const to = share * this.fullWidth;
    this.filling.play({
      seconds: FILL_SECONDS,
      onStep: (t) => {
        const width = lerp(from, to, t);
        fill.visible = width > 0;
        fill.width = Math.max(SHORTEST_FILL, width);
        fill.alpha = Math.min(1, width / SHORTEST_FILL);
      },
    });
  }

  private showReward(reward: TimedEventMilestoneView['reward']): void {
    if (reward === this.shownReward) return;
    const place: Container = this.screen.get('reward');
    for (const old of place.removeChildren()) old.destroy({ children: true });
    const view = place.addChild(createRewardView(reward, { size: REWARD_SIZE }));
    if (this.shownReward) new DialogOpenAnimation({ panel: view, startScale: 0.3, peakScale: 1.2 }).play();
    this.shownReward = reward;
  }
}
