import { fitInto } from '../../art/Fit.ts';
import { emoji } from '../../art/Raster.ts';
import { box, clay, clip, ellipse, group, halo, linear, place, reach, stroke } from '../../art/Svg.ts';
import { extraBackpack, extraTime } from '../../drawings/Boosters.ts';
import { HARVESTED_CROPS } from '../../drawings/FieldCrops.ts';
import { awakeningEye, backpack, coin, gnome } from '../../drawings/Icons.ts';
import { badge, button, glyph } from '../../drawings/UiKit.ts';
import type { UiPicture } from '../UiPicture.ts';
import { uiPicture } from '../UiPicture.ts';

/** Things of one glance, each filling its picture. */

type Drawing = () => string | Promise<string>;
type Size = readonly [width: number, height: number];

const icon = (name: string, size: Size, drawing: Drawing, id?: string): UiPicture =>
  uiPicture(
    name,
    size,
    async (w, h) => fitInto(await drawing(), { w, h }, { margin: Math.min(w, h) * 0.025 + 0.4 }),
    id ? { id } : {},
  );

const softEmoji =
  (code: string): Drawing =>
  async () =>
    group(halo(2.4, 0.4, '#2B1310'), await emoji(code));

export const COIN = icon('gameplay-screen/asset-6d44ae30', [92, 92], coin);
export const HEART = icon('start-level-streak-0/asset-f6cef809', [121, 128], softEmoji('2764'));
export const CLOCK = icon('gameplay-screen/asset-2fa4dc16', [60, 76], softEmoji('23f0'));
export const EYE = icon('gameplay-screen/asset-a10bc435', [54, 54], awakeningEye);
export const GNOME = icon('gameplay-screen/asset-35b63155', [110, 161.4], gnome);
export const BACKPACK = icon('gameplay-screen/asset-e7fa59c3', [137, 128], backpack);
export const SMALL_BACKPACK = icon('quit/asset-5292d3b0', [68, 63], backpack);

export const INFINITY = uiPicture('shoppage/asset-9f3c169e', [52, 26], (w, h) => {
  const [x, y] = [w / 2, h / 2];
  const loop = `M${x} ${y} C${x + 4} ${y - 4.5} ${x + 7.2} ${y - 3.4} ${x + 7.2} ${y} S${x + 4} ${y + 4.5} ${x} ${y} S${x - 7.2} ${y - 3.4} ${x - 7.2} ${y} S${x - 4} ${y - 4.5} ${x} ${y}Z`;
  return stroke(loop, '#3B2216', 3.4) + stroke(loop, '#fff', 1.8);
});

export const PADLOCK = icon('shared/padlock', [69, 80], softEmoji('1f512'));
export const PENCIL = icon('shared/pencil', [64, 64], softEmoji('270f'));
export const tick = (width: number, height: number): UiPicture =>
  icon(`shared/tick-${width}`, [width, height], () => {
    const line = 'M-24 2 L-7 19 L26 -17';
    return stroke(line, '#17502A', 27) + stroke(line, '#A6E85A', 15);
  });

/** Stands where code puts a booster's own icon. */
export const sampleBooster = (width: number, height: number): UiPicture =>
  icon(`shared/sample-booster-${width}x${height}`, [width, height], softEmoji('1f9ed'));

export const BACKPACK_BOOSTER = icon('run-failed/backpack-booster', [120, 120], extraBackpack);
export const TIME_BOOSTER = icon('run-failed/time-booster', [120, 120], extraTime);

export const TROPHY = icon('account/trophy', [130, 130], softEmoji('1f3c6'));
export const HELPING_HANDS = icon('account/helping-hands', [130, 130], softEmoji('1f91d'));
export const GIFT = icon('account/gift', [130, 130], softEmoji('1f381'));

export const LOUDSPEAKER = icon('settings-dialog/loudspeaker', [80, 80], softEmoji('1f50a'));
export const NOTE = icon('settings-dialog/note', [80, 80], softEmoji('1f3b5'));
export const SHAKING_PHONE = icon('settings-dialog/shaking-phone', [80, 80], softEmoji('1f4f3'));

export const TELEVISION = icon('ads-dialog/television', [300, 300], softEmoji('1f4fa'));
export const NO_TELEVISION = icon('ads-dialog/no-television', [300, 300], async () => {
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

export const THREE_STARS = icon('knocked-out-info/stars', [80, 56], async () => {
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
    badge(x, y, w / 2 - 0.4, 'blue') +
    glyph(`M${x} ${y - 0.4} v4`, 2.6, 'blue') +
    ellipse(x, y - 4, 1.7, 1.7, '#123C74') +
    ellipse(x, y - 4, 1.4, 1.4, '#fff')
  );
});
