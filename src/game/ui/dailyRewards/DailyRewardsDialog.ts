import type { PointData } from 'pixi.js';
import { formatEventDuration } from '../../core/TimeTexts.ts';
import type { DailyRewardState, DailyRewardsView } from '../../systems/dailyRewards/DailyLoginRewards.ts';
import { FeatureUnlockToast } from '../feedback/FeatureUnlockToast.ts';
import { SelfClosingDialog } from '../layout/SelfClosingDialog.ts';
import { MotionClock } from '../motion/MotionClock.ts';
import { RewardBursts } from '../overlays/RewardBursts.ts';
import { onClosePress } from '../widgets/CloseButton.ts';
import { Notice } from '../widgets/Notice.ts';
import type { RewardDay } from './DailyRewardCard.ts';
import { DailyRewardCard, REWARD_DAYS } from './DailyRewardCard.ts';
import { allLockedDailyRewardStates, validateDailyRewardStates } from './DailyRewardStates.ts';

const SPARK_COLOR = 0xffe27a;
const UNAVAILABLE_ALPHA = 0.35;
/** Usually the answer is there earlier, and a notice would only flash. */
const LOADING_NOTICE_DELAY_SECONDS = 0.5;
const LOADING_NOTICE = 'Loading rewards...';

export interface DailyRewardsDialogOptions {
  /** What the cards show at first. By default, all presents are closed and cannot be tapped. */
  rewards?: readonly DailyRewardState[];
  /** Called when the player taps the present that is due. It ignores further taps until the answer is shown. */
  onClaim: (day: RewardDay) => void;
  /** Called when the player retries after a failure, and when the next day has begun. */
  onRefresh: () => void;
  onClose: () => void;
}

/** Shows a week of daily rewards as presents. */
export class DailyRewardsDialog extends SelfClosingDialog<'daily-rewards'> {
  private readonly notice: Notice;
  private readonly sparks = this.addChild(new RewardBursts());
  private readonly toast = this.addChild(new FeatureUnlockToast());
  private readonly cards: ReadonlyMap<number, DailyRewardCard>;
  /** The day that can be claimed now. */
  private currentDay: number | null = null;
  /** The day that is claimed next, now or on the next date; null if unknown. */
  private nextDay: number | null = null;
  /** When the next present opens, by the device's clock; null if one can be opened now or the time is unknown. */
  private opensAt: number | null = null;
  private secondsLeft = Number.NaN;
  private secondsToLoadingNotice = LOADING_NOTICE_DELAY_SECONDS;

  constructor(private readonly options: DailyRewardsDialogOptions) {
    super('daily-rewards', options);
    const { screen } = this;
    this.notice = new Notice(screen, () => {
      this.notice.show(LOADING_NOTICE);
      options.onRefresh();
    });
    this.cards = new Map(REWARD_DAYS.map((day) => [day, new DailyRewardCard(screen, day, () => this.tap(day))]));
    onClosePress(screen.get('close-button'), () => this.close());
    if (options.rewards) this.setRewards(options.rewards);
    MotionClock.follow(this, (dt) => this.update(dt));
  }

  update(dt: number): void {
    this.sparks.update(1000 * dt);
    this.noticeLoading(dt);
    this.countDown();
  }

  /** `next` tells which day is claimed next, and when. Without it, only the current day can be tapped. */
  setRewards(rewards: readonly DailyRewardState[], next?: Pick<DailyRewardsView, 'nextDay' | 'nextDateInMs'>): void {
    validateDailyRewardStates(rewards);
    this.secondsToLoadingNotice = 0;
    this.notice.hide();
    this.screen.get('days').alpha = 1;
    this.showStates(rewards);
    this.currentDay = rewards.find(({ status }) => status === 'current')?.day ?? null;
    this.nextDay = next?.nextDay ?? null;
    this.opensAt = this.currentDay === null && next ? Date.now() + next.nextDateInMs : null;
    this.secondsLeft = Number.NaN;
  }

  /** Locks all presents, and says why. The player can try again. */
  setError(message: string): void {
    this.secondsToLoadingNotice = 0;
    this.showStates(allLockedDailyRewardStates());
    for (const card of this.cards.values()) card.letTap(false);
    this.opensAt = null;
    this.screen.get('days').alpha = UNAVAILABLE_ALPHA;
    this.notice.show(message, { canRetry: true });
  }

  getRewardGlobalCenter(day: RewardDay): PointData {
    return this.cards.get(day)?.getGlobalCenter() ?? this.screen.getGlobalPosition();
  }

  private showStates(rewards: readonly DailyRewardState[]): void {
    for (const reward of rewards) {
      const card = this.cards.get(reward.day);
      if (card?.setState(reward)) this.sparks.burst(this.sparks.toLocal(card.getGlobalCenter()), SPARK_COLOR);
    }
  }

  private noticeLoading(dt: number): void {
    if (this.secondsToLoadingNotice <= 0) return;
    this.secondsToLoadingNotice -= dt;
    if (this.secondsToLoadingNotice <= 0) this.notice.show(LOADING_NOTICE);
  }

  private countDown(): void {
    if (this.opensAt === null) return;
    const secondsLeft = Math.ceil((this.opensAt - Date.now()) / 1000);
    if (secondsLeft === this.secondsLeft) return;
    this.secondsLeft = secondsLeft;
    if (this.nextDay !== null) this.cards.get(this.nextDay)?.showWait(1000 * secondsLeft);
    if (secondsLeft > 0) return;
    this.opensAt = null;
    this.options.onRefresh();
  }

  private tap(day: RewardDay): void {
    const card = this.cards.get(day);
    if (!card) return;
    if (day === this.currentDay) {
      card.awaitAnswer();
      this.options.onClaim(day);
    } else if (day === this.nextDay && this.opensAt !== null) {
      this.toast.showAbove(card.root, `Opens in ${formatEventDuration(this.opensAt - Date.now())}`);
    } else if (this.nextDay !== null && day !== this.nextDay) {
      this.toast.showAbove(card.root, `Day ${this.nextDay} comes first`);
    }
  }
}
