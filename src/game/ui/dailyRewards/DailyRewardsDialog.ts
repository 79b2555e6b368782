import type { PointData } from 'pixi.js';
import type { DailyRewardDayView } from '../../systems/dailyRewards/DailyLoginRewards.ts';
import { LayoutDialog } from '../layout/LayoutDialog.ts';
import { MotionClock } from '../motion/MotionClock.ts';
import { RewardBursts } from '../overlays/RewardBursts.ts';
import { onPress } from '../widgets/ButtonPress.ts';
import { Notice } from '../widgets/Notice.ts';
import type { RewardDay } from './DailyRewardCard.ts';
import { DailyRewardCard, REWARD_DAYS } from './DailyRewardCard.ts';

const SPARK_COLOR = 0xffe27a;

export interface DailyRewardsDialogOptions {
  /** The present of the day that is due was tapped. No other tap counts until the dialog shows an answer. */
  onClaim: (day: RewardDay) => void;
  onRetry: () => void;
  onClose: () => void;
}

/** The presents of a week of logins. All are closed until it hears how they stand. */
export class DailyRewardsDialog extends LayoutDialog<'daily-rewards'> {
  private readonly notice: Notice;
  private readonly sparks = this.addChild(new RewardBursts());
  private readonly cards: ReadonlyMap<number, DailyRewardCard>;

  constructor(private readonly options: DailyRewardsDialogOptions) {
    super('daily-rewards');
    const { screen } = this;
    this.notice = new Notice(screen, options.onRetry);
    this.cards = new Map(REWARD_DAYS.map((day) => [day, new DailyRewardCard(screen, day, () => this.claim(day))]));
    onPress(screen.get('close-button'), options.onClose, { peakScale: 1.05 });
    MotionClock.join(this, this);
  }

  update(dt: number): boolean {
    if (!this.destroyed) this.sparks.update(1000 * dt);
    return this.destroyed;
  }

  showDays(days: readonly DailyRewardDayView[]): void {
    this.notice.hide();
    for (const { day, status, reward } of days) {
      const card = this.cards.get(day);
      if (card?.show(status, reward)) this.sparks.burst(this.sparks.toLocal(card.getRewardGlobalCenter()), SPARK_COLOR);
    }
  }

  showUnavailable(): void {
    for (const card of this.cards.values()) card.show('locked');
    this.notice.show('Rewards unavailable', { canRetry: true });
  }

  /** Where the reward of a day is seen. */
  getRewardGlobalCenter(day: RewardDay): PointData {
    return this.cards.get(day)?.getRewardGlobalCenter() ?? this.screen.getGlobalPosition();
  }

  private claim(day: RewardDay): void {
    this.cards.get(day)?.letTap(false);
    this.options.onClaim(day);
  }
}
