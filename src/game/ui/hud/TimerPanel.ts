/*
 * Turns the HUD state into the timer's text, tint and scale. On each `update` the two animations
 * advance first, and their values then go to `setValue` and `setAttentionScale`. The animations
 * belong to a `TimerFeedback` that is passed in, so a recreated panel can continue them midway.
 * The panel carries the position and the body inside it carries the scale, so `place` and the
 * pulse do not disturb each other.
 */
import { Container } from 'pixi.js';
import { formatMinutesSeconds } from '../../core/TimeTexts.ts';
import type { GameplayHudState } from './GameplayHudState.ts';
import { createDesignedIcon, createHudPanel, createHudText, NumberLabel } from './HudDrawing.ts';
import { BonusCountUp, HudSwell } from './HudFeedback.ts';
import { getGameplayHudTuning } from './HudTuning.ts';

const FROZEN_TINT = 0xb7e5ff;
export const BONUS_TINT = 0x7dff68;
const BONUS_GROWTH = 0.12;
const WARNING_GROWTH = 0.16;

/** Animations of the timer. They are separate from the panel, which the HUD tuner recreates. */
export class TimerFeedback {
  readonly bonus = new BonusCountUp();
  readonly warning = new HudSwell(0.42);
}

/** Shows the time left beside a clock icon. Pulses about its middle for bonuses and warnings. */
export class TimerPanel extends Container {
  private readonly body = new Container({ label: 'timer-panel-body' });
  private readonly clock: NumberLabel;

  /**
   * Size, text position and font size are read only here, so new values for them need a new panel,
   * whereas `place` reads x and y again on each call.
   */
  constructor(private readonly feedback: TimerFeedback) {
    super({ label: 'timer-panel' });
    const { width, height, textX, textY, fontSize } = getGameplayHudTuning().timer;
    const iconPlace = { centerX: 46.638, centerY: 75.5, maxWidth: 60, maxHeight: 87 };
    const icon = createDesignedIcon('gameplay_time_icon', iconPlace);
    const text = createHudText('0:00', fontSize);
    text.position.set(textX, textY);
    this.clock = new NumberLabel(text, formatTimerText);
    this.body.addChild(createHudPanel('gameplay_time_bg', { width, height }), icon, text);
    this.body.pivot.set(width / 2, height / 2);
    // With pivot and position at the same point, the body scales about its middle and its unscaled
    // top left corner stays at the panel's origin.
    this.body.position.copyFrom(this.body.pivot);
    this.addChild(this.body);
    this.place(0);
  }

  place(topInset: number): void {
    const { x, y } = getGameplayHudTuning().timer;
    this.position.set(x, y + topInset);
  }

  update({ secondsRemaining, timerLabelOverride, timerFrozen }: Readonly<GameplayHudState>, dt: number): void {
    const { bonus, warning } = this.feedback;
    // Both advance before any value is read, so text, tint and scale show the same moment.
    bonus.advance(dt);
    warning.advance(dt);
    this.setValue(bonus.shownValue(secondsRemaining), timerLabelOverride, bonus.isRunning, timerFrozen);
    this.setAttentionScale(bonus.amount, warning.amount);
  }

  private setValue(seconds: number, labelOverride: string | undefined, hasBonus: boolean, isFrozen: boolean): void {
    // Rounds up, so 0.2 seconds left still count as 1 and zero appears only when the time is up.
    // Negative values show as zero.
    if (labelOverride === undefined) this.clock.show(Math.max(0, Math.ceil(seconds)));
    else this.clock.showText(labelOverride);
    // Applies to an override label as well.
    this.clock.text.tint = timerTextTint(hasBonus, isFrozen);
  }

  private setAttentionScale(bonusAmount: number, warningAmount: number): void {
    this.body.scale.set(timerAttentionScale(bonusAmount, warningAmount));
  }
}

export function formatTimerText(seconds: number): string {
  return formatMinutesSeconds(seconds * 1000);
}

export function timerAttentionScale(bonusAmount: number, warningAmount: number): number {
  // The two growths add up: amounts of 1 and 0.5 give 1 + 0.12 + 0.08 = 1.2, and two zeros give
  // the normal size.
  return 1 + BONUS_GROWTH * bonusAmount + WARNING_GROWTH * warningAmount;
}

/** Returns the tint, which is multiplied with the text's cream colour. */
export function timerTextTint(hasBonus: boolean, isFrozen: boolean): number {
  // Frozen wins over a running bonus. White, the last case, leaves the text's own colour
  // unchanged.
  if (isFrozen) return FROZEN_TINT;
  return hasBonus ? BONUS_TINT : 0xffffff;
}
