import type { ButtonColour } from '../../art/Palette.ts';
import { BUTTONS } from '../../art/Palette.ts';
import { box, glow, linear, place } from '../../art/Svg.ts';
import {
  badge,
  barFill,
  barTrack,
  button,
  closeButton,
  panel,
  plate,
  ribbon,
  selection,
  slot,
  sprig,
  sunken,
} from '../../drawings/UiKit.ts';
import type { UiPicture } from '../UiPicture.ts';
import { uiPicture } from '../UiPicture.ts';

/** Pictures that all screens share. Those with insets can be stretched. */

export const PANEL = uiPicture(
  'shared/panel',
  [240, 240],
  (w, h) => panel([2.6, 1.8, w - 5.2, h - 6.6]),
  [100, 100, 100, 100],
);

export const SHEET = uiPicture(
  'shared/panel-inner',
  [160, 160],
  (w, h) => sunken([0, 0, w, h - 1.5]),
  [60, 60, 60, 60],
);

export const WELL = uiPicture(
  'shared/well',
  [96, 96],
  (w, h) => sunken([0, 0, w, h - 1.5], { radius: 11, fill: ['#EFC894', '#F3D0A0'], edge: '#FFF6E2' }),
  [32, 32, 32, 32],
);

export const GREY_WELL = uiPicture(
  'shared/grey-well',
  [96, 96],
  (w, h) => sunken([0, 0, w, h - 1.5], { radius: 11, fill: ['#D8CDC2', '#E2D8CE'], shade: '#6B5C58', edge: '#FFF6E2' }),
  [32, 32, 32, 32],
);

export const ROW = uiPicture(
  'shared/row',
  [200, 90],
  (w, h) => plate([0.7, 1.8, w - 1.4, h - 3.4], { radius: 12 }),
  [74, 33, 65, 35],
);

/** A cream row for losses, which are written in red. */
export const PALE_ROW = uiPicture(
  'shared/pale-row',
  [200, 90],
  (w, h) => plate([0.7, 1.8, w - 1.4, h - 3.4], { radius: 12, fill: ['#FFF3DC', '#FBDDB4'] }),
  [74, 33, 65, 35],
);

export const RIBBON = uiPicture(
  'shared/ribbon',
  [320, 176],
  (w, h) => ribbon([2, 5, w - 4, h - 7]),
  [120, 80, 120, 80],
);

const leaves = (side: string, mirror: 1 | -1): UiPicture =>
  uiPicture(`shared/leaves-${side}`, [130, 100], (w, h) =>
    place(w / 2 - mirror * 6, h * 0.96, sprig(), { scaleX: mirror, scaleY: 1 }),
  );

/** Leaves behind the ends of a ribbon. */
export const SPRIG_LEFT = leaves('left', -1);
export const SPRIG_RIGHT = leaves('right', 1);

export const STRIP = uiPicture(
  'shared/strip',
  [200, 73],
  (w, h) => plate([0.7, 0.3, w - 1.4, h - 3], { radius: 12, fill: ['#F2BC80', '#D9925A'], rim: 2 }),
  [60, 24, 60, 24],
);

export const PILL = uiPicture(
  'shared/pill',
  [120, 48],
  (w, h) => box(0, 0, w, h, h / 2, linear(['#4A2A28', '#351C20'], 'down'), 'opacity=".88"'),
  [24, 20, 24, 20],
);

export const BAR_TRACK = uiPicture('shared/track', [96, 75], (w, h) => barTrack([0, 0, w, h - 1]), [38, 34, 38, 34]);

export const BAR_FILL = uiPicture('shared/fill', [96, 63], (w, h) => barFill([0, 0, w, h]), [32, 28, 32, 28]);

/** Difference in height between two button skins, in layout units. */
const SKIN_STEP = 30;

/** Returns the skin closest to the given height. Skins stretch to any width, but height would distort the shading. */
export function buttonSkin(colour: ButtonColour, buttonHeight: number): UiPicture {
  const height = SKIN_STEP * Math.round(buttonHeight / SKIN_STEP);
  return uiPicture(
    `shared/button-${colour}-${height}`,
    [180, height],
    (w, h) => button([2.9, 2.9, w - 5.8, h - 10.1], colour, { radius: (h - 10.1) * 0.305, lip: (h - 10.1) * 0.1 }),
    [80, Math.round(0.4 * height), 70, Math.round(0.38 * height)],
  );
}

export const SMALL_BUTTON = uiPicture(
  'shared/button-small',
  [160, 130],
  (w, h) => button([2, 1, w - 4, h - 4.4], 'green', { radius: 14, lip: 4.4 }),
  [60, 60, 60, 50],
);

export const CLOSE = uiPicture('ui_close_button', [144, 144], (w, h) => closeButton(w / 2, h / 2 - 0.8, 24));

const tab = (colour: string, face: readonly string[], lip: string): UiPicture =>
  uiPicture(
    `shared/tab-${colour}`,
    [120, 84],
    (w, h) =>
      box(0.5, 0.5, w - 1, h - 1, 12, lip) +
      box(0.5, 0.5, w - 1, h - 4, 12, linear(face, 'down')) +
      box(4, 2.2, w - 8, h * 0.3, 6, '#fff', 'opacity=".3"'),
    [40, 36, 40, 36],
  );

export const TABS = {
  green: tab('green', BUTTONS.green.face, BUTTONS.green.lip),
  blue: tab('blue', BUTTONS.blue.face, BUTTONS.blue.lip),
  grey: tab('grey', ['#C9B8A6', '#A8937F', '#8E7966'], '#6B5646'),
} as const;

/** A bright tile for a single item, drawn for each size instead of stretched. */
export const slotTile = (width: number, height: number): UiPicture =>
  uiPicture(`shared/slot-${width}x${height}`, [width, height], (w, h) => slot([0.3, 0.3, w - 0.6, h - 3.4]));

export const SELECTION = uiPicture('shared/selection', [120, 120], (w, h) => selection([0, 0, w, h]), [50, 50, 50, 50]);

export const BADGE = uiPicture('notification_badge', [64, 64], (w, h) => badge(w / 2, h / 2 - 0.6, w / 2 - 1));

/** A wooden pill for a balance; its icon covers the left end. */
export const BALANCE_PILL = uiPicture('currency_panel_bg', [284, 100], (w, h) =>
  plate([14, 3.2, w - 14.6, h - 6.2], { radius: 15 }),
);

/** A darker shelf across the full width of a panel. */
export const SHELF = uiPicture(
  'shared/shelf',
  [48, 80],
  (w, h) =>
    box(0, 0, w, h, 0, '#7C4630') +
    box(0, 0, w, 1.6, 0, '#4A2320', 'opacity=".7"') +
    box(0, h - 1.6, w, 1.6, 0, '#D99A6A', 'opacity=".7"'),
  [12, 20, 12, 20],
);

export const SOFT_GLOW = uiPicture('get-booster-dialog/glow', [140, 140], (w, h) =>
  glow(w / 2, h / 2, w / 2, h / 2, [
    ['#FFFBE6', 0, 1],
    ['#FFF3C4', 0.45, 0.75],
    ['#FFE9A0', 1, 0],
  ]),
);

/** A bar with the three steps of a winning streak, of which `won` are lit. */
export const streakBar = (won: number): UiPicture =>
  uiPicture(`shared/streak-bar-${won}`, [740, 64], (w, h) => {
    const step = (w - 5) / 3;
    const lit = [0, 1, 2]
      .filter((index) => index < won)
      .map((index) => barFill([3 + index * step, 2.6, step - 1, h - 6.4]));
    const joints = [1, 2].map((index) => box(2.4 + index * step, 5, 1.2, h - 11.2, 0.6, '#8C5036'));
    return barTrack([0, 0, w, h - 1.2]) + joints.join('') + lit.join('');
  });
