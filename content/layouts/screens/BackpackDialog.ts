import type { LayoutNode } from '../../../src/game/ui/layout/LayoutExport.ts';
import { deco, group, image, label, layout } from '../Layout.ts';
import { CLOSE, SELECTION, SHEET, SHELF, slotTile } from '../pictures/KitPictures.ts';
import { banner, ON_CREAM, panel, wordButton } from '../Widgets.ts';

const slot = (index: number): LayoutNode =>
  group(
    `carrotSlot_0${index + 1}`,
    [(index % 4) * 234, Math.floor(index / 4) * 254, 206, 226],
    image('itembg', [0, 0, 206, 226], slotTile(206, 226)),
    ...(index === 0 ? [image('selected-item', [0, 0, 206, 226], SELECTION)] : []),
  );

/**
 * Code makes room for three and a half rows of slots and moves what is below them down. It knows only the named
 * pieces, so the ground of the slots hangs on the title, already as high as it will be.
 */
export const backpackDialog = layout(
  { name: 'backpack-dialog', kind: 'dialog', size: [1080, 2122] },
  panel([40, 477, 1000, 1278], 'dialog-back'),
  group(
    'title',
    [232, 477, 616, 144],
    deco([-156, 204, 928, 909], SHELF),
    ...banner('deco-title', [-42, -76, 700, 176], 'Backpack'),
  ),
  group('itemss', [86, 705, 908, 480], ...Array.from({ length: 8 }, (_, index) => slot(index))),
  group(
    'dialog-front',
    [86, 1215, 908, 255],
    image('bp_info', [0, 0, 908, 255], SHEET),
    label([30, 34, 150, 63], 'Price:', { size: 55, ...ON_CREAM, from: 'left' }),
    label([30, 157, 220, 63], 'Weight:', { size: 55, ...ON_CREAM, from: 'left' }),
  ),
  wordButton('startButton', [285, 1498, 510, 229], 'green', 'Drop'),
  image('close', [469, 1841, 142, 142], CLOSE),
);
