import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../core/GameConstants.ts';
import type { TuningField, TuningRecord } from '../../core/TuningStore.ts';
import { field, readDefaults } from '../../core/TuningStore.ts';

// The run HUD was designed at 1080 x 2400. The two functions below convert its lengths and positions to design units.
const DRAWN_WIDTH = 1080;
const DRAWN_HEIGHT = 2400;

const HUD_DESIGN_SCALE = Math.min(DESIGN_WIDTH / DRAWN_WIDTH, DESIGN_HEIGHT / DRAWN_HEIGHT);
const HUD_DESIGN_OFFSET_X = (DESIGN_WIDTH - DRAWN_WIDTH * HUD_DESIGN_SCALE) / 2;

export function designToScreen(length: number): number {
  return length * HUD_DESIGN_SCALE;
}

export function designToScreenX(x: number): number {
  return HUD_DESIGN_OFFSET_X + designToScreen(x);
}

/**
 * Positions and sizes of the run HUD in design units, each with the range to which developers can change it. The HUD
 * reads them from `getGameplayHudTuning`. The margins, `titleY`, `titleFontSize`, `barY`, `fillMinWidth`,
 * `percentMaxRightInset`, `hearts.max` and the icon of the pause button have no effect on this HUD.
 *
 * Numbers that the tuner copies can replace those here. A device where the HUD was tuned keeps its own numbers until
 * "Reset" is pressed in the tuner.
 */
export const HUD_TUNING_TABLE = {
  safeTop: field(16, 0, 80),
  sideMargin: field(16, 0, 80),
  bottomMargin: field(20, 0, 120),
  topGap: field(12, 0, 80),
  /** The value of the harvest. Its position is relative to the upper left corner of the backpack button. */
  currency: {
    x: field(0, -40, 160),
    y: field(0, -20, 140),
    width: field(designToScreen(191), 40, 180),
    height: field(designToScreen(91.945), 20, 100),
    iconSize: field(designToScreen(64.986), 8, 70),
    textX: field(designToScreen(71), 0, 180),
    textY: field(designToScreen(45), 0, 100),
    fontSize: field(designToScreen(48), 8, 48),
  },
  timer: {
    x: field(designToScreenX(425.362), -40, 280),
    y: field(designToScreen(122), -20, 140),
    width: field(designToScreen(250.276), 40, 180),
    height: field(designToScreen(152), 20, 100),
    textX: field(designToScreen(87.638 + 75.083), 0, 180),
    textY: field(designToScreen(78), 0, 100),
    fontSize: field(designToScreen(72), 8, 48),
  },
  awakening: {
    centerX: field(designToScreenX(40 + 95.5), 20, 310),
    y: field(designToScreen(140), -20, 140),
    titleY: field(0, -30, 80),
    titleFontSize: field(0, 8, 44),
    barY: field(0, 0, 100),
    barWidth: field(designToScreen(191), 40, 320),
    barHeight: field(designToScreen(116), 8, 70),
    /** Padding to the left of the icon. `barInsetY` is the padding above and below it. */
    barInsetX: field(designToScreen(11), 0, 30),
    barInsetY: field(designToScreen(31), 0, 20),
    fillMinWidth: field(18, 0, 80),
    percentFontSize: field(designToScreen(48), 8, 44),
    /** Distance from the icon to the middle of the percent text. */
    percentGap: field(designToScreen(58), -20, 60),
    percentMaxRightInset: field(17, 0, 80),
  },
  /** The health bar below a hurt worker, relative to his position. `gap` is the width of the frame around the fill. */
  hearts: {
    y: field(24, 0, 180),
    xOffset: field(0, -200, 200),
    size: field(designToScreen(38), 8, 60),
    gap: field(designToScreen(10), 0, 40),
    max: wholeField(5, 1, 8),
  },
  pause: {
    x: field(designToScreenX(1040) - 48, 220, 380),
    y: field(designToScreen(198) - 24, -20, 140),
    width: field(48, 20, 90),
    height: field(48, 20, 90),
    iconWidth: field(24, 8, 70),
    iconHeight: field(24, 8, 70),
    iconOffsetY: field(-3, -30, 30),
  },
  tasks: {
    x: field(designToScreenX(40), -40, 120),
    y: field(designToScreen(304), 40, 260),
    cardWidth: field(designToScreen(191), 48, 150),
    cardHeight: field(designToScreen(208), 48, 170),
    gap: field(designToScreen(25), -20, 40),
    /** The icon fills the space that the counts leave free. */
    iconY: field(designToScreen(86), 0, 130),
    iconMaxWidth: field(designToScreen(136), 8, 120),
    iconMaxHeight: field(designToScreen(132), 8, 120),
    progressY: field(designToScreen(152.584), 0, 150),
    progressFontSize: field(designToScreen(50), 8, 48),
    countStroke: field(4, 0, 12),
    maxCards: wholeField(3, 1, 5),
  },
  tools: {
    buttonSize: field(designToScreen(189), 36, 120),
    visualHeight: field(designToScreen(195), 36, 140),
    gap: field(designToScreen(55), -20, 60),
    y: field(designToScreen(2063), 560, 840),
    iconMaxWidth: field(designToScreen(132), 8, 100),
    iconMaxHeight: field(designToScreen(136), 8, 100),
    iconY: field(designToScreen(97.5), 0, 110),
    badgeRadius: field(designToScreen(29), 6, 28),
    badgeX: field(designToScreen(158.5), 0, 120),
    badgeY: field(designToScreen(30.5), -20, 60),
    badgeFontSize: field(designToScreen(42), 8, 32),
  },
  extractButton: {
    width: field(154, 80, 260),
    height: field(44, 28, 100),
    y: field(692, 520, 820),
    radius: field(14, 0, 40),
    fontSize: field(20, 8, 44),
  },
  backpack: {
    x: field(designToScreenX(40), -20, 220),
    y: field(designToScreen(1735), -20, 760),
    width: field(designToScreen(191), 30, 120),
    height: field(designToScreen(280), 30, 160),
  },
};

export type GameplayHudTuning = TuningRecord<typeof HUD_TUNING_TABLE>;

export const HUD_LAYOUT: Readonly<GameplayHudTuning> = readDefaults(HUD_TUNING_TABLE);

export const HUD_COLORS = {
  black: 0x070707,
  creamText: 0xfff4e9,
  yellowText: 0xf8f025,
  orangeLight: 0xffc83c,
  red: 0xef4350,
} as const;

function wholeField(value: number, min: number, max: number): TuningField {
  return { ...field(value, min, max), whole: true };
}
