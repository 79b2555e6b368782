import { fitInto } from '../../art/Fit.ts';
import { BUTTONS } from '../../art/Palette.ts';
import { emoji } from '../../art/Raster.ts';
import { box, clay, clip, ellipse, group, halo, linear, place, reach, stroke } from '../../art/Svg.ts';
import {
  compass,
  extraBackpack,
  extraTime,
  frozenClock,
  portableDoor,
  rope,
  wingedBoot,
} from '../../drawings/Boosters.ts';
import { HARVESTED_CROPS } from '../../drawings/FieldCrops.ts';
import { awakeningEye, backpack, coin, gnome, marketStall, scarecrow } from '../../drawings/Icons.ts';
import { greenTick } from '../../drawings/Signs.ts';
import { GRAND_PARCEL, parcel } from '../../drawings/Treasures.ts';
import { badge, button, glyph } from '../../drawings/UiKit.ts';
import type { UiPicture } from '../UiPicture.ts';
import { uiPicture } from '../UiPicture.ts';

type Drawing = () => string | Promise<string>;
type Size = readonly [width: number, height: number];

/** An icon that fills its picture. */
export const icon = (name: string, size: Size, drawing: Drawing): UiPicture =>
  uiPicture(name, size, async (w, h) => fitInto(await drawing(), { w, h }, { margin: Math.min(w, h) * 0.025 + 0.4 }));

const softEmoji =
  (code: string): Drawing =>
  async () =>
    group(halo(2.4, 0.4, '#2B1310'), await emoji(code));

export const COIN = icon('coin_currency', [128, 128], coin);
export const HEART = icon('home_currency_energy_icon', [121, 128], softEmoji('2764'));
export const CLOCK = icon('gameplay_time_icon', [60, 76], softEmoji('23f0'));
export const EYE = icon('gameplay_awakening_icon', [54, 54], awakeningEye);
export const GNOME = icon('gameplay_treasure_gnome_icon', [110, 161.4], gnome);
export const BACKPACK = icon('gameplay_backpack_icon', [137, 128], backpack);

/**
 * Booster icons are sized for their flight over the field, where they are drawn largest. One that no layout shows must
 * be listed in `content/pictures/PictureList.ts`.
 */
const booster = (name: string, drawing: Drawing): UiPicture => icon(name, [216, 216], drawing);
export const COMPASS = booster('tool_1_icon', compass);
export const SCARECROW = booster('tool_2_icon', scarecrow);
export const FROZEN_CLOCK = booster('tool_3_icon', frozenClock);
export const WINGED_BOOT = booster('tool_4_icon', wingedBoot);
export const ROPE = booster('tool_rope_icon', rope);
export const PORTABLE_DOOR = booster('tool_second_extract_icon', portableDoor);
export const BACKPACK_BOOSTER = booster('bonus_backpack_booster', extraBackpack);
export const TIME_BOOSTER = booster('bonus_time_booster', extraTime);

export const INFINITY = uiPicture('home_currency_infinity_icon', [52, 26], (w, h) => {
  const [x, y] = [w / 2, h / 2];
  const loop = `M${x} ${y} C${x + 4} ${y - 4.5} ${x + 7.2} ${y - 3.4} ${x + 7.2} ${y} S${x + 4} ${y + 4.5} ${x} ${y} S${x - 7.2} ${y - 3.4} ${x - 7.2} ${y} S${x - 4} ${y + 4.5} ${x} ${y}Z`;
  return stroke(loop, '#3B2216', 3.4) + stroke(loop, '#fff', 1.8);
});

export const PADLOCK = icon('lock', [69, 80], softEmoji('1f512'));
export const PENCIL = icon('shared/pencil', [64, 64], softEmoji('270f'));
export const TICK = icon('checkmark', [72, 60], greenTick);

export const MARKET_STALL = icon('bottom_tab_shop_icon', [177, 166], marketStall);
export const TROPHY = icon('bottom_tab_rank_icon', [177, 166], softEmoji('1f3c6'));
export const PARCEL = icon('bottom_tab_packs_icon', [177, 166], () => parcel(GRAND_PARCEL));
export const FARMERS = icon('bottom_tab_team_icon', [177, 166], async () =>
  group(
    halo(2.4, 0.4, '#2B1310'),
    place(30, 0, await emoji('1f468-200d-1f33e', 92)),
    place(-30, 6, await emoji('1f469-200d-1f33e', 92)),
  ),
);
export const HELPING_HANDS = icon('account/helping-hands', [130, 130], softEmoji('1f91d'));
export const GIFT = icon('account/gift', [130, 130], softEmoji('1f381'));

export const LOUDSPEAKER = icon('settings-dialog/loudspeaker', [80, 80], softEmoji('1f50a'));
export const NOTE = icon('settings-dialog/note', [80, 80], softEmoji('1f3b5'));
export const SHAKING_PHONE = icon('settings-dialog/shaking-phone', [80, 80], softEmoji('1f4f3'));

export const TELEVISION = icon('ads-dialog/television', [270, 270], softEmoji('1f4fa'));
export const NO_TELEVISION = icon('home_offer_no_ads_icon', [270, 270], async () => {
  const ring = `<circle cy="4" r="54" fill="none" stroke="${linear(['#FF8A66', '#F9433F', '#C92A4C'])}" stroke-width="13"/>`;
  const bar = stroke('M-36 -32 L36 40', linear(['#FF8A66', '#F9433F', '#C92A4C']), 13);
  return (
    group(halo(2.4, 0.4, '#2B1310'), await emoji('1f4fa', 92)) +
    group(clay(2.6, { halo: 0.5 }), reach(-70, -70, 140, 150), ring, bar)
  );
});

export const BASKET = icon('run-complete/basket', [61, 53], async () => {
  const crop = async (name: 'carrot' | 'corn' | 'tomato', x: number, turn: number): Promise<string> =>
    place(x, -22, await HARVESTED_CROPS[name](), { rotate: turn, scale: 0.52 });
  return (
    (await crop('carrot', -24, 12)) +
    (await crop('corn', 22, 56)) +
    (await crop('tomato', 0, 0)) +
    place(0, 10, clip(box(-60, -8, 120, 70, 0, '#000'), await emoji('1f9fa', 92)))
  );
});

export const THREE_STARS = icon('shared/three-stars', [80, 56], async () => {
  const star = await emoji('2b50', 62);
  const soft = halo(2, 0.5, '#2B1310');
  return (
    place(-30, 8, star, { rotate: -14, filter: soft }) +
    place(30, 8, star, { rotate: 14, filter: soft }) +
    place(0, -8, star, { scale: 1.25, filter: soft })
  );
});

export const GEAR_BUTTON = uiPicture('main-menu/settings', [120, 116], async (w, h) => {
  const gear = await emoji('2699', 32);
  return (
    button([0.6, 0.4, w - 1.2, h - 3], 'blue', { radius: 14 }) +
    place(w / 2, h / 2 - 2.4, gear, { filter: halo(1, 0.5, '#123C74') })
  );
});

export const PLUS_BUTTON = uiPicture(
  'main-menu/plus',
  [64, 64],
  (w, h) =>
    button([0.6, 0.4, w - 1.2, h - 2.4], 'green', { radius: 7.5, lip: 2.4 }) +
    glyph(`M${w / 2} ${h / 2 - 7.2} v11 M${w / 2 - 5.5} ${h / 2 - 1.7} h11`, 3.6, 'green'),
);

export const EDIT_BUTTON = uiPicture('account/edit', [100, 100], async (w, h) => {
  const pencil = await emoji('270f', 23);
  return (
    button([0.6, 0.4, w - 1.2, h - 3], 'blue', { radius: 12 }) +
    place(w / 2, h / 2 - 2, pencil, { filter: halo(1, 0.5, '#123C74') })
  );
});

export const INFO_BUTTON = uiPicture('shared/info', [45, 48], (w, h) => {
  const [x, y] = [w / 2, h / 2 - 0.4];
  return (
    badge(x, y, w / 2 - 0.4, BUTTONS.blue.face) +
    glyph(`M${x} ${y - 0.4} v4`, 2.6, 'blue') +
    ellipse(x, y - 4, 1.7, 1.7, '#123C74') +
    ellipse(x, y - 4, 1.4, 1.4, '#fff')
  );
});
