import { box, linear } from '../../art/Svg.ts';
import { button, dropShadow, pauseBars, plate, WOOD_FRAME } from '../../drawings/UiKit.ts';
import type { Insets } from '../../pictures/Picture.ts';
import { uiPicture } from '../UiPicture.ts';

/** Plates and buttons of the HUD. Code draws icons and numbers on them at fixed positions. */

const hud = (name: string, size: readonly [number, number], draw: (w: number, h: number) => string, insets?: Insets) =>
  uiPicture(`gameplay_${name}`, size, draw, insets);

/** Fill of a bar. Its ends stay round at any length, and code tints it. */
const barBody = (name: string, colours: readonly string[]) =>
  hud(name, [56, 28], (w, h) => box(0, 0, w, h, h / 2, linear(colours, 'down')), [14, 14, 14, 14]);

const bar = (inset: number) => (w: number, h: number) =>
  plate([0.4, 0.2, w - 0.8, h - 1.8], { fill: ['#2B1418', '#2B1418'], rim: inset });

export const TIMER_PANEL = hud('time_bg', [250, 152], (w, h) => plate([12, 6, w - 12.8, h - 14], { radius: 17.5 }));

export const HUD_PICTURES = [
  TIMER_PANEL,
  hud('awakening_bg', [191, 116], (w, h) => plate([10, 3, w - 10.8, h - 7.6], { radius: 15.5 })),
  hud('backpack_bg', [191, 184], (w, h) => button([0.8, 0.4, w - 1.6, h - 3], 'gold', { radius: 21, lip: 6 })),
  hud('backpack_price_bg', [191, 92], (w, h) => plate([8, 1.2, w - 8.8, h - 6], { radius: 13.5 })),
  hud('backpack_quantity_bg', [113, 48], (w, h) => plate([0.5, 0.3, w - 1, h - 2], { rim: 2 })),
  hud('booster_bg', [189, 195], (w, h) => button([0.8, 0.4, w - 1.6, h - 3], 'pearl', { radius: 19 })),
  hud('booster_progress_bg', [188, 47], bar(12 * 0.36)),
  barBody('booster_progress_fill', ['#FFFFFF', '#E2DCEB']),
  hud('hp_bg', [155, 38], bar(10 * 0.36)),
  barBody('hp_fill', ['#FF9C8C', '#EE3F55']),
  hud(
    'pause_button',
    [120, 116],
    (w, h) => button([0.6, 0.4, w - 1.2, h - 3], 'blue', { radius: 14 }) + pauseBars(w / 2, h / 2 - 2.4, 0.92),
  ),
  hud('quest_bg', [191, 208], questCard),
  // Covers the lower end of the green fill that rises in a quest card.
  hud('quest_plate', [191, 56], countPlate),
  hud('treasure_hunt_bg', [191, 138], (w, h) => plate([8, 5, w - 8.8, h - 10], { radius: 17 })),
];

/** A cream card for the crop of a quest, with a dark plate for the count across its lower edge. */
function questCard(w: number, h: number): string {
  const [x, y, width, height] = [0.8, 0.6, w - 1.6, h - 6];
  return (
    dropShadow([x, y, width, height], 15, 2) +
    box(x, y, width, height, 15, linear(WOOD_FRAME, 'down')) +
    box(x + 3.4, y + 3.4, width - 6.8, height - 6.8, 11.8, linear(['#FFF6E2', '#FBDDB4'], 'down')) +
    countPlate(w, h)
  );
}

/** The dark plate at the lower edge of a quest card. */
function countPlate(w: number, h: number): string {
  return plate([2.4, h - 18, w - 4.8, 16.6], { rim: 2 });
}
