import { deco, group, hidden, image, label, layout } from '../Layout.ts';
import { CLOSE, SELECTION, SHEET, SHELF } from '../pictures/KitPictures.ts';
import { banner, ON_CREAM, panel, wordButton } from '../Widgets.ts';

/** Code fills "items" with slots that scroll, and the info with facts about the chosen one. */
export const backpackDialog = layout(
  { kind: 'dialog', size: [1080, 2122] },
  panel([40, 117.5, 1000, 1659]),
  deco([76, 321.5, 928, 909], SHELF),
  banner([190, 41.5, 700, 176], 'Backpack'),
  group('items', [86, 345.5, 908, 861]),
  hidden(image('selected-item', [0, 0, 206, 226], SELECTION)),
  group(
    'info',
    [86, 1236.5, 908, 255],
    deco([0, 0, 908, 255], SHEET),
    label([30, 34, 150, 63], 'Price:', { size: 55, ...ON_CREAM, from: 'left' }),
    label([30, 157, 220, 63], 'Weight:', { size: 55, ...ON_CREAM, from: 'left' }),
  ),
  wordButton('drop-button', [285, 1519.5, 510, 229], 'green', 'Drop'),
  image('close', [469, 1862.5, 142, 142], CLOSE),
);
