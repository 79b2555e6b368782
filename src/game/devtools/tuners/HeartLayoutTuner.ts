import type { GameStage } from '../../flows/GameStage.ts';
import { MotionClock } from '../../ui/motion/MotionClock.ts';
import { HEART_LAYOUT, layOutHearts } from './HeartLayout.ts';
import { TunerPanel } from './TunerPanel.ts';
import type { TunerGroup } from './TunerSliders.ts';
import { createTunerSliders } from './TunerSliders.ts';
import { Tuning } from './Tuning.ts';
import { TUNING_KEYS } from './TuningKeys.ts';

const SIZE = [30, 300] as const;

export const HEART_LAYOUT_TUNER_SLIDERS: readonly TunerGroup[] = [
  createTunerSliders('Top Bar', HEART_LAYOUT.topBar, {
    heartSize: ['Heart Size', ...SIZE],
    heartY: ['Top Y', -150, 150],
    rightMargin: ['Right Margin', -150, 150],
    plusSize: ['Plus Size', ...SIZE],
    plusOffsetX: ['Plus Offset X', -100, 100],
    plusOffsetY: ['Plus Offset Y', -100, 100],
  }),
  createTunerSliders('Heart Widget', HEART_LAYOUT.widget, {
    countFontSize: ['Count Font', ...SIZE],
    captionFontSize: ['Timer Font', ...SIZE],
    textGap: ['Text Gap', -50, 100],
    timerSize: ['Timer Size', ...SIZE],
  }),
  createTunerSliders('Popup', HEART_LAYOUT.popup, {
    panelSize: ['Panel Size', ...SIZE],
    heartSize: ['Heart Size', ...SIZE],
    titleFontSize: ['Title Font', ...SIZE],
    countdownFontSize: ['Countdown Font', ...SIZE],
    heartCountFontSize: ['Heart Count Font', ...SIZE],
    messageFontSize: ['Message Font', ...SIZE],
    messageGap: ['Message Gap', -100, 100],
    buttonSize: ['Button Size', ...SIZE],
  }),
];

/** Lets a developer resize and move the hearts of the home screen and the parts of the refill popup. */
export class HeartLayoutTuner {
  private readonly tuning: Tuning;
  private panel: TunerPanel | null = null;

  /** Applies the changes that were stored on an earlier visit, and applies them again to every new home screen. */
  constructor(stage: GameStage) {
    const layOut = () => layOutHearts(stage.ui);
    this.tuning = new Tuning({
      groups: HEART_LAYOUT_TUNER_SLIDERS,
      storageKey: TUNING_KEYS.heartLayout,
      onChange: layOut,
    });
    let { home } = stage;
    const update = () => {
      if (home !== stage.home) layOut();
      home = stage.home;
      return false;
    };
    MotionClock.join(stage.ui, { update });
  }

  open(): void {
    const { tuning } = this;
    const hint = 'Move sliders, then Copy JSON. Sizes are percent, ways are units of the layout.';
    this.panel = new TunerPanel({ title: 'Heart Layout Tuner', hint, tuning, layout: HEART_LAYOUT });
  }

  close(): void {
    this.panel?.close();
  }
}
