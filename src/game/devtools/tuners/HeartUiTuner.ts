import { keysOf } from '../../core/Tables.ts';
import type { HeartUiTuning } from '../../ui/home/HeartUiTuning.ts';
import {
  getHeartUiTuning,
  HEART_UI_TUNING_TABLE,
  resetHeartUiTuning,
  subscribeHeartUiTuning,
  updateHeartUiTuning,
} from '../../ui/home/HeartUiTuning.ts';
import { TunerPanel } from './TunerPanel.ts';
import type { TunerGroup, TunerSliderSpec } from './TunerSliders.ts';

export const HEART_UI_TUNER_SLIDERS: readonly TunerGroup[] = [
  createGroup('Top Bar', 'topBar', {
    heartSize: 'Heart Size',
    heartY: 'Top Y',
    rightMargin: 'Right Margin',
    plusSize: 'Plus Size',
    plusOffsetX: 'Plus Offset X',
    plusOffsetY: 'Plus Offset Y',
  }),
  createGroup('Heart Widget', 'widget', {
    countFontSize: 'Count Font',
    captionFontSize: 'Timer Font',
    textGap: 'Text Gap',
    minTimerWidth: 'Min Timer Width',
    pillRightPadding: 'Right Padding',
    pillHeightPadding: 'Vertical Padding',
  }),
  createGroup('Popup', 'popup', {
    panelWidthMax: 'Panel Max Width',
    panelWidthRatio: 'Panel Width Ratio',
    heartSize: 'Heart Size',
    titleFontSize: 'Title Font',
    subtitleFontSize: 'Subtitle Font',
    countdownFontSize: 'Countdown Font',
    heartCountFontSize: 'Heart Count Font',
    messageFontSize: 'Message Font',
    messageLineHeight: 'Message Line Height',
    messageGapFromCard: 'Message Gap From Card',
    buttonWidthMax: 'Button Width Max',
    buttonWidthRatio: 'Button Width Ratio',
    buttonHeight: 'Button Height',
  }),
];

/** Lets a developer change the sizes that the home screen's energy displays read. Returns a function that closes it. */
export function openHeartUiTuner(): () => void {
  const sliders = new Map(
    HEART_UI_TUNER_SLIDERS.flatMap((group) => group.sliders.map((slider) => [slider.name, slider])),
  );
  const get = (name: string): TunerSliderSpec => {
    const slider = sliders.get(name);
    if (!slider) throw new Error(`There is no slider "${name}".`);
    return slider;
  };
  const panel = new TunerPanel({
    title: 'Heart UI Tuner',
    hint: 'Move sliders, then Copy JSON.',
    tuning: {
      groups: HEART_UI_TUNER_SLIDERS,
      get,
      change: (values) => {
        for (const [name, value] of Object.entries(values)) get(name).value = value;
      },
      reset: resetHeartUiTuning,
      subscribe: subscribeHeartUiTuning,
    },
    layout: { toJSON: getHeartUiTuning },
    canHide: true,
  });
  return () => panel.close();
}

/** Creates sliders for one group of the tuning record, which clamps and stores what they set. */
function createGroup<Group extends keyof HeartUiTuning>(
  title: string,
  group: Group,
  labels: Readonly<Record<keyof HeartUiTuning[Group] & string, string>>,
): TunerGroup {
  const fields: Readonly<Record<string, { default: number; min: number; max: number }>> = HEART_UI_TUNING_TABLE[group];
  const readGroup = (tuning: Readonly<Record<keyof HeartUiTuning, Record<string, number>>>): Record<string, number> =>
    tuning[group];
  const sliders = keysOf(labels).flatMap((field) => {
    const range = fields[field];
    if (!range) return [];
    return {
      name: `${title} ${labels[field]}`,
      label: labels[field],
      min: range.min,
      max: range.max,
      step: range.max > 1 ? 1 : 0.01,
      initial: range.default,
      get value() {
        return readGroup(getHeartUiTuning())[field] ?? range.default;
      },
      set value(value) {
        updateHeartUiTuning((copy) => {
          readGroup(copy)[field] = value;
          return copy;
        });
      },
    };
  });
  return { title, sliders };
}
