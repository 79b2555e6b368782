import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../core/GameConstants.ts';

// The run HUD was drawn at 1080 x 2400. These two bring its lengths and places into design units.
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

/** Where everything on the run HUD stands until a developer moves it, in design units. */
export const HUD_LAYOUT = {
  safeTop: 16,
  sideMargin: 16,
  bottomMargin: 20,
  topGap: 12,
  currency: {
    x: 12,
    y: 25,
    width: 88,
    height: 36,
    iconSize: 25,
    textX: 61,
    textY: 18,
    fontSize: 22,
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
    barInsetX: 5,
    barInsetY: 3.3,
    fillMinWidth: 18,
    percentFontSize: designToScreen(48),
    percentGap: 7,
    percentMaxRightInset: 17,
  },
  hearts: {
    y: 69,
    xOffset: 0,
    size: 22,
    gap: 11,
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
    iconY: designToScreen(91),
    iconMaxWidth: designToScreen(75),
    iconMaxHeight: designToScreen(142),
    progressY: designToScreen(166.584),
    progressFontSize: designToScreen(50),
    countStroke: 4,
    maxCards: 3,
  },
  tools: {
    buttonSize: designToScreen(189),
    visualHeight: designToScreen(195),
    gap: designToScreen(55),
    y: designToScreen(2063),
    iconMaxWidth: designToScreen(132),
    iconMaxHeight: designToScreen(136),
    iconY: designToScreen(97.5),
    badgeRadius: designToScreen(29),
    badgeX: designToScreen(158.5),
    badgeY: designToScreen(30.5),
    badgeFontSize: designToScreen(42),
  },
  extractButton: {
    width: 154,
    height: 44,
    y: 692,
    radius: 14,
    fontSize: 20,
  },
  backpack: {
    x: designToScreenX(40),
    y: designToScreen(1735),
    width: designToScreen(191),
    height: designToScreen(280),
  },
} as const;

export const HUD_COLORS = {
  black: 0x070707,
  creamText: 0xfff4e9,
  yellowText: 0xf8f025,
  orangeLight: 0xffc83c,
  red: 0xef4350,
} as const;
