/*
 * Connects the stored heart layout with a slider panel and with the pieces on the stage. The store
 * lives as long as the tuner, so its changes reach the hearts through the subscription made at
 * construction, not through the panel. Opening the panel merely gives it that same store.
 */
import { createTuningStore } from '../../core/TuningStore.ts';
import type { GameStage } from '../../flows/GameStage.ts';
import { MotionClock } from '../../ui/motion/MotionClock.ts';
import type { HeartLayout } from './HeartLayout.ts';
import { HEART_LAYOUT_TABLE, layOutHearts } from './HeartLayout.ts';
import { HEART_LAYOUT_KEY } from './HeartLayoutKey.ts';
import { TunerPanel } from './TunerPanel.ts';
import type { TunerGroup } from './TunerSliders.ts';
import { createTunerSliders } from './TunerSliders.ts';

/**
 * The second argument names the group of the layout record that the sliders belong to, so it has
 * to match the table passed after it.
 */
const HEART_LAYOUT_TUNER_SLIDERS: readonly TunerGroup<HeartLayout>[] = [
  createTunerSliders('Top Bar', 'topBar', HEART_LAYOUT_TABLE.topBar, {
    heartSize: 'Heart Size',
    heartY: 'Top Y',
    rightMargin: 'Right Margin',
    plusSize: 'Plus Size',
    plusOffsetX: 'Plus Offset X',
    plusOffsetY: 'Plus Offset Y',
  }),
  createTunerSliders('Heart Widget', 'widget', HEART_LAYOUT_TABLE.widget, {
    countFontSize: 'Count Font',
    captionFontSize: 'Timer Font',
    textGap: 'Text Gap',
    timerSize: 'Timer Size',
  }),
  createTunerSliders('Popup', 'popup', HEART_LAYOUT_TABLE.popup, {
    panelSize: 'Panel Size',
    heartSize: 'Heart Size',
    titleFontSize: 'Title Font',
    countdownFontSize: 'Countdown Font',
    heartCountFontSize: 'Heart Count Font',
    messageFontSize: 'Message Font',
    messageGap: 'Message Gap',
    buttonSize: 'Button Size',
  }),
];

/** Lets a developer resize and move the hearts of the home screen and the parts of the refill popup. */
export class HeartLayoutTuner {
  private panel: TunerPanel<HeartLayout> | null = null;
  private readonly store = createTuningStore({ table: HEART_LAYOUT_TABLE, storageKey: HEART_LAYOUT_KEY });

  /** Applies the changes that were stored on an earlier visit, and applies them again to every new home screen. */
  constructor(stage: GameStage) {
    const { store } = this;
    const layOut = () => layOutHearts(stage.ui, store.get());
    store.subscribe(layOut);
    layOut();
    // Remembers which home screen was laid out last. A new screen is built from new nodes, which
    // have no tuned pose yet, and a change in the store may not come for a long time, so the
    // update compares the two by identity.
    let { home } = stage;
    const update = () => {
      if (home !== stage.home) layOut();
      home = stage.home;
      return false;
    };
    MotionClock.join(stage.ui, { update });
  }

  open(): void {
    const { store } = this;
    const hint = 'Move sliders, then Copy JSON. Sizes are in percent, distances in units of the layout.';
    this.panel = new TunerPanel({ title: 'Heart Layout Tuner', hint, groups: HEART_LAYOUT_TUNER_SLIDERS, store });
  }

  close(): void {
    // Does nothing when the panel was never opened.
    this.panel?.close();
  }
}
