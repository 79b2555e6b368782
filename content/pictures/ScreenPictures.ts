import { blur, box, clay, clip, group, linear, place, stroke } from '../art/Svg.ts';
import {
  compass,
  extraBackpack,
  extraTime,
  frozenClock,
  portableDoor,
  rope,
  wingedBoot,
} from '../drawings/Boosters.ts';
import { coin, marketStall, scarecrow } from '../drawings/Icons.ts';
import { film, giftCalendar, greenTick, noFilm, pointingHand, softEmoji, wayArrow } from '../drawings/Signs.ts';
import { emblem } from '../drawings/Title.ts';
import { badge, button, closeButton, plate } from '../drawings/UiKit.ts';
import type { PictureTable } from './Picture.ts';
import { filling } from './Picture.ts';

const emojiSign = (code: string) => filling(() => softEmoji(code));

/** The parts of the interface are built in design pixels. */
const atScale = (scale: number, svg: string): string => place(0, 0, svg, { scale });

const countBadge = (w: number): string => atScale(w / 24, badge(12, 11.6, 11.2));

/** One corner of the frame before the gate, its angle at the upper left. */
const bracket = (): string => {
  const d = 'M9 70 V31 Q9 9 31 9 H70';
  return (
    stroke(d, '#6B4A1C', 17, 'opacity=".5" transform="translate(0 2)"') +
    group(clay(2.4, { halo: 0, shadeOpacity: 0.3 }), stroke(d, '#FFFDEB', 12))
  );
};

/** Hugs a quest card of 191 x 208 and reaches 30 beyond it. */
const questGlow = (): string => {
  const ring = (width: number, colour: string, opacity: number): string =>
    `<rect x="30" y="30" width="191" height="208" rx="42" fill="none" stroke="${colour}" stroke-width="${width}" opacity="${opacity}"/>`;
  return group(blur(9), ring(26, '#FFC93E', 0.85)) + group(blur(4), ring(14, '#FFF0A8', 0.95)) + ring(5, '#FFFDE8', 1);
};

const WOOD = ['#9A5F42', '#6E3F31'] as const;
/** The plate of a tab bar, 80.4 x 105; neighbours join it at both sides. */
const idleTab = (): string =>
  box(-8, 12, 97, 110, 0, linear(['#FBD096', '#DE9A5C', '#B26C42'], 'down')) +
  box(-8, 19.5, 97, 100, 0, linear(WOOD, 'down')) +
  box(0, 30, 0.9, 46, 0.4, '#4A2320', 'opacity=".5"') +
  box(79.5, 30, 0.9, 46, 0.4, '#4A2320', 'opacity=".5"');

const activeTab = (): string => idleTab() + button([2, 2, 76.4, 112], 'gold', { radius: 18, lip: 8 });

const settled = (draw: () => string): string => clip(box(0, 0, 80.4, 105, 0, '#000'), draw());

export const SCREEN_PICTURES: PictureTable = {
  atlas: [
    ['/assets/ui/extract-arrow.png', 84, 84, filling(wayArrow, { margin: 5 })],
    ['/assets/ui/skill-compass-icon.png', 192, 192, filling(compass)],
    ['/assets/ui/skill-scarecrow-icon.png', 192, 192, filling(scarecrow)],
    ['/assets/ui/skill-time-freeze-icon.png', 192, 192, filling(frozenClock)],
    ['/assets/ui/skill-speed-up-icon.png', 192, 192, filling(wingedBoot)],
    ['/assets/ui/skill-rope-icon.png', 192, 192, filling(rope)],
    ['/assets/ui/skill-second-extract-icon.png', 192, 192, filling(portableDoor)],
    ['/assets/ui/coin-currency.png', 128, 128, filling(coin)],
    ['/assets/ui/coins-bg.png', 296, 118, () => atScale(296 / 104, plate([2, 2, 100, 36]))],
    ['/assets/ui/quanity-bg.png', 64, 64, countBadge],
    ['/assets/ui/checkmark.png', 72, 60, filling(greenTick)],
    ['/assets/ui/lock.png', 80, 80, emojiSign('1f512')],
    [
      '/assets/ui/start-button.png',
      376,
      186,
      () => atScale(2, button([3, 2, 182, 86], 'green', { radius: 28, lip: 9 })),
    ],
    [
      '/assets/ui/button-green.9.png',
      96,
      58,
      () => button([2, 2, 92, 52], 'green', { radius: 17 }),
      { left: 24, top: 22, right: 24, bottom: 22 },
    ],
    ['/assets/ui/fingerpoint.png', 84, 112, () => place(32, 3, pointingHand(), { scale: 1.16 })],
  ],
  files: [
    ['/assets/ui/gameplay/quest-glow.png', 251, 268, questGlow],
    ['/assets/ui/gameplay/gameplay-frame-top-corner.png', 88, 88, bracket],
    ['/assets/ui/gameplay/gameplay-frame-bottom-corner.png', 88, 88, () => place(0, 88, bracket(), { scaleY: -1 })],

    ['/assets/ui/bonus-backpack-booster.png', 192, 192, filling(extraBackpack)],
    ['/assets/ui/bonus-time-booster.png', 192, 192, filling(extraTime)],
    ['/assets/ui/notification-icon.png', 64, 64, countBadge],
    ['/assets/ui/ad-btn-icon.png', 96, 80, filling(film)],
    ['/assets/ui/ui-close-button.png', 144, 144, () => atScale(144 / 51, closeButton(25.5, 24.6, 23.8))],

    ['/assets/ui/tab-active.png', 224, 294, () => atScale(2.8, settled(activeTab))],
    ['/assets/ui/tab-inactive.png', 224, 294, () => atScale(2.8, settled(idleTab))],
    ['/assets/ui/HUD/ui-icon-shop.png', 128, 120, filling(marketStall)],
    ['/assets/ui/HUD/ui-house-icon.png', 128, 120, emojiSign('1f3e1')],
    ['/assets/ui/HUD/ui-daily-ranking-icon.png', 128, 120, emojiSign('1f3c6')],
    ['/assets/ui/tab-lock-icon.png', 64, 70, emojiSign('1f512')],
    ['/assets/ui/HUD/hud-daily-rewards-icon.png', 112, 112, filling(giftCalendar)],
    ['/assets/ui/HUD/hud-no-ads-icon.png', 112, 112, filling(noFilm)],

    ['/assets/ui/game-logo.png', 1040, 590, () => place(0, 0, emblem(), { scale: 3 })],
  ],
};
