import type { Container } from 'pixi.js';
import { lerp } from '../../core/Numbers.ts';
import { formatEventDuration } from '../../core/TimeTexts.ts';
import { getPicture } from '../../engine/pictures/Pictures.ts';
import type { TimedEventMilestoneView, TimedEventView } from '../../systems/timedEvents/TimedEventService.ts';
import { currentTimedEventMilestone } from '../../systems/timedEvents/TimedEventService.ts';
import { PresentShake } from '../feedback/PresentShake.ts';
import type { LayoutScreen } from '../layout/Layouts.ts';
import { createFittedSprite } from '../layout/SpriteFit.ts';
import { setTextFittedToWidth } from '../layout/TextFit.ts';
import { TimedMotion } from '../motion/TimedMotion.ts';
import { DialogOpenAnimation } from '../widgets/DialogOpenAnimation.ts';
import { createTimedEventRewardIcon } from './TimedEventRewardIcon.ts';

// Sizes are in layout units.
const REWARD_SIZE = 116;
const TICK_SIZE = 96;
const PROGRESS_MAX_WIDTH = 400;
/** The countdown and its plate, as the layout draws them. */
const TIMER = { x: 54, width: 134, rightPadding: 12 };
/** Minimum width of the fill, which its round ends need. */
const SHORTEST_FILL = 62;
const FILL_SECONDS = 0.45;

/** Returns a text such as "3/6". Extra finds are not counted. */
export function formatTreasureHuntProgress(collected: number, target: number): string {
  if (!(collected >= 0 && Number.isFinite(collected))) {
    throw new Error('Treasure Hunt progress requires a non-negative collected count.');
  }
  if (!(target > 0 && Number.isFinite(target))) {
    throw new Error('Treasure Hunt progress requires a positive target count.');
  }
  return `${Math.min(collected, target)}/${target}`;
}

/** Writes the countdown. For a long one, its plate grows to the right. */
export function fitTreasureHuntTimer(
  screen: LayoutScreen<'treasure-hunt' | 'treasure-hunt-event'>,
  countdown: string,
): void {
  const timer = screen.get('timer');
  timer.text = countdown;
  const width = Math.max(TIMER.width, Math.ceil(timer.width));
  timer.x = TIMER.x + width / 2;
  screen.get('timer-bg').width = TIMER.x + width + TIMER.rightPadding;
}

/** Shows progress, reward and remaining time of an event, both on the home screen's bar and in the dialog. */
export class TimedEventProgressView {
  private readonly fullWidth: number;
  private readonly filling: TimedMotion;
  private readonly rewardShake: PresentShake;
  private event: TimedEventView | null = null;
  /** Null if the checkmark is shown, because every reward is claimed; undefined before the first update. */
  private shownReward: TimedEventMilestoneView['reward'] | null | undefined;
  private secondsLeft = Number.NaN;

  constructor(private readonly screen: LayoutScreen<'treasure-hunt' | 'treasure-hunt-event'>) {
    const fill = screen.get('progress-bar');
    this.fullWidth = fill.width;
    this.filling = new TimedMotion(fill);
    this.rewardShake = new PresentShake(screen.get('reward'));
    fill.visible = false;
  }

  /** Called every frame. Returns whether more than the remaining time has changed. */
  update(event: TimedEventView): boolean {
    const secondsLeft = Math.ceil(event.timeRemainingMs / 1000);
    if (secondsLeft !== this.secondsLeft) {
      this.secondsLeft = secondsLeft;
      const time = formatEventDuration(event.timeRemainingMs);
      fitTreasureHuntTimer(this.screen, time);
      this.screen.get('next-hunt-time').text = `Next hunt in ${time}`;
    }
    // `TimedEventService` returns the same record as long as only the time changes.
    if (event === this.event) return false;
    this.event = event;
    const { milestone, claimable } = currentTimedEventMilestone(event);
    const { count, reward } = milestone;
    const isAllFound = event.nextMilestoneCount === null;
    const progress = isAllFound ? 'All found!' : formatTreasureHuntProgress(event.collectedCount, count);
    setTextFittedToWidth(this.screen.get('progress'), progress, PROGRESS_MAX_WIDTH);
    this.screen.get('time-left').visible = !isAllFound;
    this.screen.get('next-hunt').visible = isAllFound;
    this.fillTo(isAllFound ? 1 : Math.min(1, event.collectedCount / count));
    this.showReward(isAllFound ? null : reward);
    this.rewardShake.setOn(claimable);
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

  private showReward(reward: TimedEventMilestoneView['reward'] | null): void {
    if (reward === this.shownReward) return;
    const place: Container = this.screen.get('reward');
    for (const old of place.removeChildren()) old.destroy({ children: true });
    const view = place.addChild(
      reward ? createTimedEventRewardIcon(reward, REWARD_SIZE) : createFittedSprite(getPicture('checkmark'), TICK_SIZE),
    );
    if (this.shownReward) new DialogOpenAnimation({ panel: view, startScale: 0.3, peakScale: 1.2 }).play();
    this.shownReward = reward;
  }
}
