import type { TuningRecord } from '../../core/TuningStore.ts';
import { clampTuning, createTuningStore, field, readDefaults } from '../../core/TuningStore.ts';

export const HEART_UI_TUNING_KEY = 'burrowlark-heart-ui-tuning-v3';

/** Sizes of the energy displays, in design pixels. */
export const HEART_UI_TUNING_TABLE = {
  /** Positions of the heart widget and its plus button on the home screen. */
  topBar: {
    heartSize: field(24, 20, 120),
    heartY: field(18, 0, 120),
    rightMargin: field(20, 0, 120),
    plusSize: field(22, 10, 60),
    plusOffsetX: field(0, -40, 80),
    plusOffsetY: field(0, -40, 80),
  },
  /** Texts and padding of the heart widget. */
  widget: {
    countFontSize: field(18, 10, 80),
    captionFontSize: field(10, 8, 48),
    textGap: field(8, 0, 40),
    minTimerWidth: field(34, 20, 200),
    pillRightPadding: field(10, 0, 80),
    pillHeightPadding: field(16, 0, 40),
  },
  /** Sizes for an energy popup that is drawn in code. The game's own has them in its layout. */
  popup: {
    panelWidthMax: field(413, 240, 760),
    panelWidthRatio: field(0.91, 0.4, 1),
    heartSize: field(70, 40, 180),
    titleFontSize: field(25, 16, 80),
    subtitleFontSize: field(14, 12, 50),
    countdownFontSize: field(30, 14, 90),
    heartCountFontSize: field(28, 12, 90),
    messageFontSize: field(19, 12, 80),
    messageLineHeight: field(32, 14, 100),
    messageGapFromCard: field(11, 0, 80),
    buttonWidthMax: field(187, 120, 520),
    buttonWidthRatio: field(0.59, 0.4, 1),
    buttonHeight: field(77, 40, 140),
  },
};

export type HeartUiTuning = TuningRecord<typeof HEART_UI_TUNING_TABLE>;

const store = createTuningStore({ table: HEART_UI_TUNING_TABLE, storageKey: HEART_UI_TUNING_KEY });

/** Callers must not change the record. */
export const getHeartUiTuning = store.get;
export const updateHeartUiTuning = store.update;
export const resetHeartUiTuning = store.reset;
export const subscribeHeartUiTuning = store.subscribe;
export const exportHeartUiTuningJson = store.exportJson;
/** @public */
export const HEART_UI_TUNING_DEFAULTS: Readonly<HeartUiTuning> = readDefaults(HEART_UI_TUNING_TABLE);

/** @public */
export function clampHeartUiTuning(tuning: object): HeartUiTuning {
  return clampTuning(HEART_UI_TUNING_TABLE, tuning);
}

/** @public */
export function cloneHeartUiTuning(tuning: Readonly<HeartUiTuning>): HeartUiTuning {
  return structuredClone(tuning);
}
