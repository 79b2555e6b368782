import type { LayoutNode } from '../../../src/game/ui/layout/LayoutExport.ts';
import { deco, group, hidden, image, label, layout, text } from '../Layout.ts';
import { EDIT_BUTTON, GIFT, HELPING_HANDS, PADLOCK, PENCIL, TROPHY, tick } from '../pictures/IconPictures.ts';
import { ROW, TABS, WELL } from '../pictures/KitPictures.ts';
import { AVATAR_RING, GREEN_OUTLINE, MASK, PALE_TILE, PORTRAIT } from '../pictures/PortraitPictures.ts';
import type { UiPicture } from '../UiPicture.ts';
import { closeBelow, ON_CREAM, panel, sheetIn, tab, title, wordButton } from '../Widgets.ts';

const portrait = (x: number, y: number): LayoutNode[] => [
  image('avatar-icon-1', [x + 19, y + 19, 182, 182], PORTRAIT),
  image('avatar-bg', [x, y, 220, 220], AVATAR_RING),
];

const STATISTICS: readonly (readonly [x: number, caption: string, icon: UiPicture])[] = [
  [92, 'First try wins', TROPHY],
  [398, 'Helps Made', HELPING_HANDS],
  [704, 'Helps Received', GIFT],
];

const ACCOUNT_PANEL = [16, 840, 1048, 880] as const;

export const account = layout(
  { name: 'account', kind: 'dialog' },
  panel(ACCOUNT_PANEL),
  sheetIn(ACCOUNT_PANEL, 906),
  title(ACCOUNT_PANEL, 'Account'),
  portrait(98, 952),
  deco([344, 962, 520, 100], ROW),
  text('player-name', [378, 973, 430, 73], 'Clover Finch', { size: 64, from: 'left' }),
  image('edit-button', [884, 962, 100, 100], EDIT_BUTTON),
  deco([344, 1076, 200, 112], WELL),
  text('Level', [400, 1078, 88, 40], 'Level', { size: 36, ...ON_CREAM, from: 'left' }),
  text('level-number', [418, 1116, 52, 64], '12', { size: 54, from: 'left' }),
  label([340, 1212, 400, 60], 'General Stats', { size: 52, ...ON_CREAM }),
  STATISTICS.flatMap(([x, caption, icon]) => [
    deco([x, 1286, 284, 352], WELL),
    label([x + 8, 1300, 268, 44], caption, { size: 38, ...ON_CREAM }),
    deco([x + 77, 1356, 130, 130], icon),
    group(
      'amount-made',
      [x + 22, 1512, 240, 100],
      deco([0, 0, 240, 100], ROW),
      text('amount', [80, 12, 80, 73], '12', { size: 64, from: 'left' }),
    ),
  ]),
  closeBelow('close-button', 1720),
);

const EDIT_PANEL = [16, 440, 1048, 1280] as const;

/** The page lays its own text field over "player-name"; code fills the list with tiles of its own. */
export const accountEdit = layout(
  { name: 'account-edit', kind: 'dialog' },
  panel(EDIT_PANEL),
  sheetIn(EDIT_PANEL, 506),
  title(EDIT_PANEL, 'Account'),
  group('avatar-widget', [86, 556, 220, 220], ...portrait(0, 0)),
  group(
    'player-name',
    [326, 622, 655, 87],
    deco([0, -6, 662, 100], ROW),
    hidden(text('player-name', [25, 7, 500, 73], 'Username', { size: 58, from: 'left' })),
    image('edit-button', [576, 10, 64, 64], PENCIL),
  ),
  tab('tab-avatar', [92, 806, 436, 100], TABS.blue, 'Avatar'),
  tab('tab-frame-locked', [552, 806, 436, 100], TABS.grey, 'Frame', image('lock-icon', [350, 16, 50, 58], PADLOCK)),
  group(
    'scroll_content',
    [77.5, 926, 925, 478],
    group(
      'scroll_viewport',
      [0, 0, 925, 478],
      group(
        'avatar list',
        [59, 0, 807, 391],
        group('avatar', [0, 0, 183, 183], image('avatar-bg', [0, 0, 183, 183], PALE_TILE)),
      ),
    ),
    hidden(image('mask', [0, 0, 925, 478], MASK)),
    group(
      'avatar-selected-view',
      [59, 0, 183, 183],
      image('selected-box', [0, 0, 183, 183], GREEN_OUTLINE),
      image('checkmark', [136, 138, 61, 53], tick(61, 53)),
    ),
  ),
  wordButton('green-button', [312, 1432, 456, 205], 'green', 'Save'),
  closeBelow('close', 1720),
);
