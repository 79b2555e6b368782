import { deco, group, hidden, image, label, layout, scaled } from '../Layout.ts';
import { SELECTION, SHEET, slotTile } from '../pictures/KitPictures.ts';
import { closeBelow, ON_CREAM, panel, title, wordButton } from '../Widgets.ts';

const PANEL = [40, 238, 1000, 1518] as const;
const [, TOP, , HEIGHT] = PANEL;

const SLOT_SIZE = [206, 226] as const;

/** The first two rows of slots. Code adds further ones, which look like the first. */
const slots = Array.from({ length: 8 }, (_, index) => {
  const place = [234 * (index % 4), 254 * Math.floor(index / 4), ...SLOT_SIZE] as const;
  return group(`carrotSlot_0${index + 1}`, place, image('itembg', [0, 0, ...SLOT_SIZE], slotTile(...SLOT_SIZE)));
});

/** Code makes the slots in `items` scrollable, and fills `info` with details of the selected item. */
export const backpackDialog = layout(
  { kind: 'dialog', size: [1080, 2122] },
  panel(PANEL, '=dialog-back'),
  title(PANEL, 'Backpack', { name: '=title' }),
  deco([92, TOP + 116, 896, 822], SHEET),
  scaled(0.92, group('items=itemss', [116, TOP + 140, 908, 861], ...slots)),
  hidden(image('selected-item', [0, 0, ...SLOT_SIZE], SELECTION)),
  group(
    'info=dialog-front',
    [92, TOP + 956, 896, 255],
    image('=bp_info', [0, 0, 896, 255], SHEET),
    label([30, 34, 150, 63], 'Price:', { size: 55, ...ON_CREAM, from: 'left' }),
    label([30, 157, 220, 63], 'Weight:', { size: 55, ...ON_CREAM, from: 'left' }),
  ),
  wordButton('drop-button=startButton', [285, TOP + 1229, 510, 229], 'green', 'Drop'),
  closeBelow('close', TOP + HEIGHT),
);
