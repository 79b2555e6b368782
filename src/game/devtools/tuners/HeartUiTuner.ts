/*
 * Opens a slider panel for the heart UI tuning. The fields come from the tuning table and the
 * texts from the list here, while the panel reads and writes through the functions of the tuning
 * module. No tuned value is kept here, and the returned function closes the panel without calling
 * the reset.
 */
import type { HeartUiTuning } from '../../ui/home/HeartUiTuning.ts';
import {
  exportHeartUiTuningJson,
  getHeartUiTuning,
  HEART_UI_TUNING_TABLE,
  resetHeartUiTuning,
  subscribeHeartUiTuning,
  updateHeartUiTuning,
} from '../../ui/home/HeartUiTuning.ts';
import { TunerPanel } from './TunerPanel.ts';
import type { TunerGroup } from './TunerSliders.ts';
import { createTunerSliders } from './TunerSliders.ts';

/**
 * The keys in each list of texts are fields of the table group passed beside it, so a field
 * renamed in the table must be renamed here as well.
 */
export const HEART_UI_TUNER_SLIDERS: readonly TunerGroup<HeartUiTuning>[] = [
  createTunerSliders('Top Bar', 'topBar', HEART_UI_TUNING_TABLE.topBar, {
    heartSize: 'Heart Size',
    heartY: 'Top Y',
    rightMargin: 'Right Margin',
    plusSize: 'Plus Size',
    plusOffsetX: 'Plus Offset X',
    plusOffsetY: 'Plus Offset Y',
  }),
  createTunerSliders('Heart Widget', 'widget', HEART_UI_TUNING_TABLE.widget, {
    countFontSize: 'Count Font',
    captionFontSize: 'Timer Font',
    textGap: 'Text Gap',
    minTimerWidth: 'Min Timer Width',
    pillRightPadding: 'Right Padding',
    pillHeightPadding: 'Vertical Padding',
  }),
  createTunerSliders('Popup', 'popup', HEART_UI_TUNING_TABLE.popup, {
    panelWidthMax: 'Panel Max Width',
    panelWidthRatio: ['Panel Width Ratio', 0.01],
    heartSize: 'Heart Size',
    titleFontSize: 'Title Font',
    subtitleFontSize: 'Subtitle Font',
    countdownFontSize: 'Countdown Font',
    heartCountFontSize: 'Heart Count Font',
    messageFontSize: 'Message Font',
    messageLineHeight: 'Message Line Height',
    messageGapFromCard: 'Message Gap From Card',
    buttonWidthMax: 'Button Width Max',
    buttonWidthRatio: ['Button Width Ratio', 0.01],
    buttonHeight: 'Button Height',
  }),
];

/** Lets a developer change the sizes that the home screen's energy displays read. Returns a function that closes it. */
export function openHeartUiTuner(): () => void {
  // The tuning module offers separate functions, so they are gathered here into the store object
  // that the panel expects.
  const panel = new TunerPanel({
    title: 'Heart UI Tuner',
    hint: 'Move sliders, then Copy JSON.',
    groups: HEART_UI_TUNER_SLIDERS,
    store: {
      get: getHeartUiTuning,
      update: updateHeartUiTuning,
      reset: resetHeartUiTuning,
      subscribe: subscribeHeartUiTuning,
      exportJson: exportHeartUiTuningJson,
    },
    canHide: true,
  });
  // Wrapped in a function so that close is called on its panel; handing out the bare method would
  // lose that link.
  return () => panel.close();
}
