import { box, linear } from '../../art/Svg.ts';
import { badge, button, dropShadow, pauseBars, plate, WOOD_FRAME } from '../../drawings/UiKit.ts';
import { uiPicture } from '../UiPicture.ts';

/** Plates and buttons of a run. The run draws icons and numbers over them, at places it knows. */

const hud = (name: string, size: readonly [number, number], draw: (w: number, h: number) => string) =>
  uiPicture(`gameplay-screen/${name}`, size, draw);

/** A pill whose ends stay round at any length; code tints or squeezes it. */
const barBody = (colours: readonly string[]) => (w: number, h: number) =>
  box(0, 0, w, h, h / 2, linear(colours, 'down'));

const bar = (inset: number) => (w: number, h: number) =>
  plate([0.4, 0.2, w - 0.8, h - 1.8], { fill: ['#2B1418', '#2B1418'], rim: inset });

export const TIMER_PANEL = hud('asset-64c82e1d', [250, 152], (w, h) =>
  plate([12, 6, w - 12.8, h - 14], { radius: 17.5 }),
);

export const HUD_PICTURES = [
  TIMER_PANEL,
  hud('asset-96e7a4fb', [191, 116], (w, h) => plate([10, 3, w - 10.8, h - 7.6], { radius: 15.5 })),
  hud('asset-c9a2c4e1', [191, 184], (w, h) => button([0.8, 0.4, w - 1.6, h - 3], 'gold', { radius: 21, lip: 6 })),
  hud('asset-fb88ce96', [191, 92], (w, h) => plate([8, 1.2, w - 8.8, h - 6], { radius: 13.5 })),
  hud('asset-d006ccc9', [113, 48], (w, h) => plate([0.5, 0.3, w - 1, h - 2], { rim: 2 })),
  hud('asset-de5ad7a6', [189, 195], (w, h) => button([0.8, 0.4, w - 1.6, h - 3], 'pearl', { radius: 19 })),
  hud('asset-c17fc0c7', [60, 60], (w, h) => badge(w / 2, h / 2 - 0.5, w / 2 - 0.8)),
  hud('asset-2d84ae70', [188, 47], bar(12 * 0.36)),
  hud('asset-5f357556', [40, 20], barBody(['#FFFFFF', '#E2DCEB'])),
  hud('asset-77918b04', [155, 38], bar(10 * 0.36)),
  hud('asset-ca0a0bf6', [40, 20], barBody(['#FF9C8C', '#EE3F55'])),
  hud(
    'asset-12cb4e4a',
    [120, 116],
    (w, h) => button([0.6, 0.4, w - 1.2, h - 3], 'blue', { radius: 14 }) + pauseBars(w / 2, h / 2 - 2.4, 0.92),
  ),
  hud('asset-e512eb7e', [191, 208], questCard),
  hud('asset-42bc51ea', [191, 138], (w, h) => plate([8, 5, w - 8.8, h - 10], { radius: 17 })),
];

/** A cream card for the crop; its count stands on the dark plate across the lower edge. */
function questCard(w: number, h: number): string {
  const [x, y, width, height] = [0.8, 0.6, w - 1.6, h - 6];
  return (
    dropShadow([x, y, width, height], 15, 2) +
    box(x, y, width, height, 15, linear(WOOD_FRAME, 'down')) +
    box(x + 3.4, y + 3.4, width - 6.8, height - 6.8, 11.8, linear(['#FFF6E2', '#FBDDB4'], 'down')) +
    plate([2.4, h - 18, w - 4.8, 16.6], { rim: 2 })
  );
}
