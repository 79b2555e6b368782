import type { ButtonColour } from '../art/Palette.ts';
import { blur, box, clay, clip, group, linear, place, stroke } from '../art/Svg.ts';
import { film, pointingHand, softEmoji, wayArrow } from '../drawings/Signs.ts';
import { button } from '../drawings/UiKit.ts';
import type { PictureRow } from './Picture.ts';
import { filling } from './Picture.ts';

/** Scales a UI part, which is drawn in design pixels. */
const atScale = (scale: number, svg: string): string => place(0, 0, svg, { scale });

/** The upper left corner of the frame around the gate. */
const bracket = (): string => {
  const d = 'M9 70 V31 Q9 9 31 9 H70';
  return (
    stroke(d, '#6B4A1C', 17, 'opacity=".5" transform="translate(0 2)"') +
    group(clay(2.4, { halo: 0, shadeOpacity: 0.3 }), stroke(d, '#FFFDEB', 12))
  );
};

/** Glow around a quest card of 191 x 208, extending 30 beyond it. */
const questGlow = (): string => {
  const ring = (width: number, colour: string, opacity: number): string =>
    `<rect x="30" y="30" width="191" height="208" rx="42" fill="none" stroke="${colour}" stroke-width="${width}" opacity="${opacity}"/>`;
  return group(blur(9), ring(26, '#FFC93E', 0.85)) + group(blur(4), ring(14, '#FFF0A8', 0.95)) + ring(5, '#FFFDE8', 1);
};

const WOOD = ['#9A5F42', '#6E3F31'] as const;
/** An inactive tab, 80.4 x 105, that joins its neighbours on both sides. */
const idleTab = (): string =>
  box(-8, 12, 97, 110, 0, linear(['#FBD096', '#DE9A5C', '#B26C42'], 'down')) +
  box(-8, 19.5, 97, 100, 0, linear(WOOD, 'down')) +
  box(0, 30, 0.9, 46, 0.4, '#4A2320', 'opacity=".5"') +
  box(79.5, 30, 0.9, 46, 0.4, '#4A2320', 'opacity=".5"');

/** A tile on the bar. It ends above the bar's lower edge, because on high screens the bar goes on below it. */
const activeTab = (): string => button([2, 2, 76.4, 99.5], 'gold', { radius: 18, lip: 7 });

const settled = (draw: () => string): string => clip(box(0, 0, 80.4, 105, 0, '#000'), draw());

/** A tile for an offer at the edge of the home screen, 50 x 50. */
const offerTile = (colour: ButtonColour) => (): string =>
  atScale(2, button([1.5, 1, 47, 46.5], colour, { radius: 14.5, lip: 4.6 }));

/** Pictures that code shows outside of layouts. The pictures of layouts are defined next to the layouts. */
export const SCREEN_PICTURES: readonly PictureRow[] = [
  ['extract_arrow', 84, 84, filling(wayArrow, { margin: 5 })],
  ['fingerpoint', 84, 112, () => place(32, 3, pointingHand(), { scale: 1.16 })],
  ['ad_button_icon', 96, 80, filling(film)],
  ['gameplay_frame_top_corner', 88, 88, bracket],
  ['gameplay_frame_bottom_corner', 88, 88, () => place(0, 88, bracket(), { scaleY: -1 })],
  ['gameplay_quest_glow', 251, 268, questGlow, 0.72],

  ['main_menu_start_button', 376, 186, () => atScale(2, button([3, 2, 182, 86], 'green', { radius: 28, lip: 9 }))],
  ['bottom_tab_active', 224, 294, () => atScale(2.8, settled(activeTab)), 0.72],
  ['bottom_tab_inactive', 224, 294, () => atScale(2.8, settled(idleTab)), 0.72],
  ['bottom_tab_home_icon', 128, 120, filling(() => softEmoji('1f3e1'))],
  ['home_offer_tile_plum', 100, 100, offerTile('plum')],
  ['home_offer_tile_pearl', 100, 100, offerTile('pearl')],
  ['home_offer_tile_locked', 100, 100, offerTile('palePlum')],
  ['home_offer_daily_rewards_icon', 76, 76, filling(() => softEmoji('1f381', '#2E1562'))],
];
