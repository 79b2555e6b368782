import type { PointData } from 'pixi.js';
import { formatCountdown } from '../../core/TimeTexts.ts';
import type { DailyRewardsView } from '../../systems/dailyRewards/DailyLoginRewards.ts';
import { FeatureUnlockToast } from '../feedback/FeatureUnlockToast.ts';
import { LayoutDialog } from '../layout/LayoutDialog.ts';
import { MotionClock } from '../motion/MotionClock.ts';
import { RewardBursts } from '../overlays/RewardBursts.ts';
import { onPress } from '../widgets/ButtonPress.ts';
import { Notice } from '../widgets/Notice.ts';
import type { RewardDay } from './DailyRewardCard.ts';
import { DailyRewardCard, REWARD_DAYS } from './DailyRewardCard.ts';

const SPARK_COLOR = 0xffe27a;
/** Opacity of the presents behind the notice. */
const UNAVAILABLE_ALPHA = 0.35;

export interface DailyRewardsDialogOptions {
  /** The present of the day that is due was tapped. No other tap on it counts until the dialog shows an answer. */
  onClaim: (day: RewardDay) => void;
  /** Nobody knew how the week stands, or another day has begun. */
  onRefresh: () => void;
  onClose: () => void;
}

/** The presents of a week of logins. All are closed until it hears how they stand. */
export class DailyRewardsDialog extends LayoutDialog<'daily-rewards'> {
  private readonly notice: Notice;
  private readonly sparks = this.addChild(new RewardBursts());
  private readonly toast = this.addChild(new FeatureUnlockToast());
  private readonly cards: ReadonlyMap<number, DailyRewardCard>;
  private nextDay = 0;
  /** When the next day opens, by this device's clock; null while it is open, or when nobody knows. */
  private opensAt: number | null = null;
  private secondsLeft = Number.NaN;

  constructor(private readonly options: DailyRewardsDialogOptions) {
    super('daily-rewards');
    const { screen } = this;
    this.notice = new Notice(screen, () => {
      this.notice.show('Loading rewards...');
      options.onRefresh();
    });
    this.cards = new Map(REWARD_DAYS.map((day) => [day, new DailyRewardCard(screen, day, () => this.tap(day))]));
    onPress(screen.get('close-button'), options.onClose, { peakScale: 1.05 });
    MotionClock.join(this, this);
  }

  update(dt: number): boolean {
    if (this.destroyed) return true;
    this.sparks.update(1000 * dt);
    this.countDown();
    return false;
  }

  showWeek({ rewards, currentDay, nextDay, nextDateInMs }: DailyRewardsView): void {
    this.notice.hide();
    this.screen.get('days').alpha = 1;
    for (const { day, status, reward } of rewards) {
      const card = this.cards.get(day);
      if (card?.show(status, reward)) this.sparks.burst(this.sparks.toLocal(card.getRewardGlobalCenter()), SPARK_COLOR);
    }
    this.nextDay = nextDay;
    this.opensAt = currentDay === null ? Date.now() + nextDateInMs : null;
    this.secondsLeft = Number.NaN;
  }

  showUnavailable(): void {
    for (const card of this.cards.values()) {
      card.show('locked');
      card.letTap(false);
    }
    this.opensAt = null;
    this.screen.get('days').alpha = UNAVAILABLE_ALPHA;
    this.notice.show('Rewards unavailable', { canRetry: true });
  }

  /** Where the reward of a day is seen. */
  getRewardGlobalCenter(day: RewardDay): PointData {
    return this.cards.get(day)?.getRewardGlobalCenter() ?? this.screen.getGlobalPosition();
  }

  private countDown(): void {
    if (this.opensAt === null) return;
    const secondsLeft = Math.ceil((this.opensAt - Date.now()) / 1000);
    if (secondsLeft === this.secondsLeft) return;
    this.secondsLeft = secondsLeft;
    this.cards.get(this.nextDay)?.showWait(1000 * secondsLeft);
    if (secondsLeft > 0) return;
    this.opensAt = null;
    this.options.onRefresh();
  }

  /** Presents that are still closed say why. */
  private tap(day: RewardDay): void {
    const card = this.cards.get(day);
    if (!card) return;
    if (day !== this.nextDay) {
      this.toast.showAbove(card.root, `Day ${this.nextDay} comes first`);
    } else if (this.opensAt !== null) {
      this.toast.showAbove(card.root, `Opens in ${formatCountdown(this.opensAt - Date.now())}`);
    } else {
      card.awaitAnswer();
      this.options.onClaim(day);
    }
  }
}
