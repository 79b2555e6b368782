import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../core/GameConstants.ts';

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
 * Default positions and sizes of the run HUD in design units. The HUD reads them from `getGameplayHudTuning`, where
 * developers can change them. Nothing uses the margins, `titleY`, `titleFontSize`, `barY`, `fillMinWidth`,
 * `percentMaxRightInset`, `hearts.max` and the icon of the pause button yet.
 *
 * Numbers that the tuner copies can be written here as they are. A device where the HUD was tuned keeps its own numbers
 * until "Reset" is pressed in the tuner.
 */
export const HUD_LAYOUT = {
  safeTop: 16,
  sideMargin: 16,
  bottomMargin: 20,
  topGap: 12,
  /** The value of the harvest. Its position is relative to the upper left corner of the backpack button. */
  currency: {
    x: 0,
    y: 0,
    width: designToScreen(191),
    height: designToScreen(91.945),
    iconSize: designToScreen(64.986),
    textX: designToScreen(71),
    textY: designToScreen(45),
    fontSize: designToScreen(48),
  },
  timer: {
    x: designToScreenX(425.362),
    y: designToScreen(122),
    width: designToScreen(250.276),
    height: designToScreen(152),
    textX: designToScreen(87.638 + 75.083),
    textY: designToScreen(78),
    fontSize: designToScreen(72),
  },
  awakening: {
    centerX: designToScreenX(40 + 95.5),
    y: designToScreen(140),
    titleY: 0,
    titleFontSize: 0,
    barY: 0,
    barWidth: designToScreen(191),
    barHeight: designToScreen(116),
    /** Padding to the left of the icon. `barInsetY` is the padding above and below it. */
    barInsetX: designToScreen(11),
    barInsetY: designToScreen(31),
    /** Distance from the icon to the middle of the percent text. */
    percentGap: designToScreen(58),
    percentFontSize: designToScreen(48),
    fillMinWidth: 18,
    percentMaxRightInset: 17,
  },
  /** The health bar below a hurt worker, relative to his position. `gap` is the width of the frame around the fill. */
  hearts: {
    xOffset: 0,
    y: 24,
    size: designToScreen(38),
    gap: designToScreen(10),
    max: 5,
  },
  pause: {
    x: designToScreenX(1040) - 48,
    y: designToScreen(198) - 24,
    width: 48,
    height: 48,
    iconWidth: 24,
    iconHeight: 24,
    iconOffsetY: -3,
  },
  tasks: {
    x: designToScreenX(40),
    y: designToScreen(304),
    cardWidth: designToScreen(191),
    cardHeight: designToScreen(208),
    gap: designToScreen(25),
    /** The icon fills the space that the counts leave free. */
    iconY: designToScreen(86),
    iconMaxWidth: designToScreen(136),
    iconMaxHeight: designToScreen(132),
    progressY: designToScreen(152.584),
    progressFontSize: designToScreen(50),
    countStroke: 4,
    maxCards: 3,
  },
  tools: {
    y: designToScreen(2063),
    buttonSize: designToScreen(189),
    visualHeight: designToScreen(195),
    gap: designToScreen(55),
    iconMaxWidth: designToScreen(132),
    iconMaxHeight: designToScreen(136),
    iconY: designToScreen(97.5),
    badgeX: designToScreen(158.5),
    badgeY: designToScreen(30.5),
    badgeRadius: designToScreen(29),
    badgeFontSize: designToScreen(42),
  },
  backpack: {
    x: designToScreenX(40),
    y: designToScreen(1735),
    width: designToScreen(191),
    height: designToScreen(280),
  },
  extractButton: {
    y: 692,
    width: 154,
    height: 44,
    radius: 14,
    fontSize: 20,
  },
} as const;

export const HUD_COLORS = {
  black: 0x070707,
  creamText: 0xfff4e9,
  yellowText: 0xf8f025,
  orangeLight: 0xffc83c,
  red: 0xef4350,
} as const;
