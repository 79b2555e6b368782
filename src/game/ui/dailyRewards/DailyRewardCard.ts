import type { Container, PointData, Text } from 'pixi.js';
import { formatEventDuration } from '../../core/TimeTexts.ts';
import type { DailyRewardState } from '../../systems/dailyRewards/DailyLoginRewards.ts';
import type { Reward } from '../../systems/Reward.ts';
import { PresentShake } from '../feedback/PresentShake.ts';
import type { LayoutScreen } from '../layout/Layouts.ts';
import { setTextFittedToWidth } from '../layout/TextFit.ts';
import { TimedMotion } from '../motion/TimedMotion.ts';
import { standOnFeet } from '../overlays/IdleMotion.ts';
import { onPress } from '../widgets/ButtonPress.ts';
import { DialogOpenAnimation } from '../widgets/DialogOpenAnimation.ts';
import { createDailyRewardCurrentBadge, createFeaturedRewardGlow } from './DailyRewardCardArt.ts';
import { createDailyRewardVisual, dailyRewardVisualKey } from './DailyRewardVisual.ts';

export const REWARD_DAYS = [1, 2, 3, 4, 5, 6, 7] as const;
export type RewardDay = (typeof REWARD_DAYS)[number];
const GRAND_PRIZE_DAY = 7;

/** Position and size of the reward on its card, in layout units. */
const SMALL_REWARD = { x: 124.5, y: 148, size: 116 };
const GRAND_REWARD = { x: 445, y: 176, size: 148 };
const TIMER_MAX_WIDTH = 134;
/** Centre of the red badge on the card. */
const SMALL_BADGE = { x: 229, y: 22 };
const GRAND_BADGE = { x: 866, y: 34 };
const CLAIMED_LABEL_ALPHA = 0.7;

/** The text "Opening" appears only if the answer takes longer than this. */
const OPENING_DELAY_SECONDS = 0.5;
const OPENING_FADE_SECONDS = 0.2;

const JUMP_OUT = { startScale: 0.25, peakScale: 1.3, durationMs: 380 };

/** The card of one day. Its present shakes when it can be opened, and is replaced by the reward after that. */
export class DailyRewardCard {
  readonly rewardDay: RewardDay;
  readonly root: Container;
  private readonly current: Container;
  private readonly done: Container;
  private readonly badge = createDailyRewardCurrentBadge();
  private readonly label: Text;
  private readonly checkmark: Container;
  private readonly wait: Container;
  private readonly waitFade: TimedMotion;
  private readonly timer: Text;
  /** The closed present, hidden once the reward is shown. */
  private readonly box: Container;
  private readonly glow: Container | null;
  private readonly shake: PresentShake;
  private readonly place: typeof SMALL_REWARD;
  private reward: Container | null = null;
  private rewardVisualKey = '';

  constructor(screen: LayoutScreen<'daily-rewards'>, day: RewardDay, onTap: () => void) {
    this.rewardDay = day;
    this.root = screen.get(`day-${day}`);
    this.current = screen.get(`day-${day}/current`);
    this.done = screen.get(`day-${day}/done`);
    this.label = screen.get(`day-${day}/day-label`);
    this.checkmark = screen.get(`day-${day}/checkmark`);
    this.wait = screen.get(`day-${day}/wait`);
    this.waitFade = new TimedMotion(this.wait);
    this.timer = screen.get(`day-${day}/wait/timer`);
    const box = screen.get(`day-${day}/reward-box`);
    const isGrand = day === GRAND_PRIZE_DAY;
    this.glow = isGrand ? this.root.addChildAt(createFeaturedRewardGlow(box), this.root.getChildIndex(box)) : null;
    this.box = standOnFeet(box);
    this.shake = new PresentShake(this.box);
    this.place = isGrand ? GRAND_REWARD : SMALL_REWARD;
    this.badge.position.copyFrom(isGrand ? GRAND_BADGE : SMALL_BADGE);
    this.badge.visible = false;
    this.root.addChild(this.badge);
    onPress(this.root, onTap, { peakScale: 1.025 });
    this.letTap(false);
  }

  getGlobalCenter(): PointData {
    return this.root.toGlobal(this.place);
  }

  /** Plays the opening of a present that was just claimed, and returns true in that case. */
  setState({ day, status, reward }: DailyRewardState): boolean {
    if (day !== this.rewardDay) {
      throw new Error(`Daily reward card received day ${day}; expected day ${this.rewardDay}.`);
    }
    this.setReward(reward);
    const isOpening = this.current.visible && status === 'claimed';
    const isClaimed = status === 'claimed';
    const isCurrent = status === 'current';
    this.current.visible = isCurrent;
    this.done.visible = isClaimed;
    this.checkmark.visible = isClaimed;
    this.badge.visible = isCurrent;
    this.label.alpha = isClaimed ? CLAIMED_LABEL_ALPHA : 1;
    this.shake.setOn(isCurrent);
    this.letTap(!isClaimed);
    this.waitFade.stop();
    this.wait.visible = false;
    this.box.visible = !(isClaimed && this.reward);
    if (this.glow) {
      this.glow.visible = this.box.visible;
      // Added to the bright card of the current day, the light would be a pale disc.
      this.glow.blendMode = isCurrent ? 'normal' : 'add';
    }
    if (this.reward) this.reward.visible = isClaimed;
    if (isOpening) {
      for (const panel of [this.reward, this.checkmark]) {
        if (panel) new DialogOpenAnimation({ panel, ...JUMP_OUT }).play();
      }
    }
    return isOpening;
  }

  showWait(milliseconds: number): void {
    this.showOnPlate(formatEventDuration(milliseconds));
  }

  /** Called when the present was tapped. It stops shaking and ignores taps until the answer comes. */
  awaitAnswer(): void {
    this.letTap(false);
    this.shake.setOn(false);
    this.showOnPlate('Opening');
    this.wait.alpha = 0;
    this.waitFade.play({
      delaySeconds: OPENING_DELAY_SECONDS,
      seconds: OPENING_FADE_SECONDS,
      onStep: (t) => {
        this.wait.alpha = t;
      },
    });
  }

  letTap(isOn: boolean): void {
    this.root.eventMode = isOn ? 'static' : 'none';
  }

  /** The plate replaces the checkmark. Day 1 has both while a finished week waits for the next one. */
  private showOnPlate(words: string): void {
    this.checkmark.visible = false;
    this.wait.visible = true;
    this.wait.alpha = 1;
    setTextFittedToWidth(this.timer, words, TIMER_MAX_WIDTH);
  }

  /** Creates the view of the reward, unless it would look as before. */
  private setReward(reward: Reward | undefined): void {
    const key = reward ? dailyRewardVisualKey(reward) : '';
    if (key === this.rewardVisualKey) return;
    const view = reward ? createDailyRewardVisual(reward, this.place.size) : null;
    this.reward?.destroy({ children: true });
    this.reward = view;
    this.rewardVisualKey = key;
    if (!view) return;
    view.position.copyFrom(this.place);
    this.root.addChildAt(view, this.root.getChildIndex(this.checkmark));
  }
}
