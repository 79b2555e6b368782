/*
 * Describes the account dialog, the dialog for editing it, and the tile for one choice of portrait
 * or frame. Both dialogs draw the player's picture with `portrait`, and their panels end at the
 * same height, so the close button keeps its place when one follows the other. The statistics come
 * from a table, and a new entry there needs no further code but has to fit the width.
 */
import type { LayoutNode } from '../../../src/game/ui/layout/LayoutExport.ts';
import { deco, group, hidden, image, label, layout, text } from '../Layout.ts';
import { EDIT_BUTTON, GIFT, HELPING_HANDS, PADLOCK, PENCIL, TICK, TROPHY } from '../pictures/IconPictures.ts';
import { ROW, TABS, WELL } from '../pictures/KitPictures.ts';
import { AVATAR_RING, GREEN_OUTLINE, PALE_TILE } from '../pictures/PortraitFrames.ts';
import { PORTRAIT } from '../pictures/PortraitPictures.ts';
import type { UiPicture } from '../UiPicture.ts';
import { closeBelow, ON_CREAM, panel, sheetIn, tab, title, wordButton } from '../Widgets.ts';

/**
 * Returns two loose pieces, placed from whatever parent receives them: `account` passes a position
 * on the page, `accountEdit` passes 0, 0 inside a group of 220. The picture is inset by 19 on each
 * side, since 19 + 182 + 19 = 220, and the ring comes second so that it covers the picture's edge.
 */
const portrait = (x: number, y: number): LayoutNode[] => [
  image('avatar-icon=avatar-icon-1', [x + 19, y + 19, 182, 182], PORTRAIT),
  image('avatar-frame=avatar-bg', [x, y, 220, 220], AVATAR_RING),
];

/**
 * The name goes to the text with the amount, by which the three values are told apart. Tiles are
 * 284 wide and 306 apart, which leaves gaps of 22, and the last one ends at 704 + 284 = 988.
 */
const STATISTICS: readonly (readonly [name: string, x: number, caption: string, icon: UiPicture])[] = [
  ['first-try-wins', 92, 'First try wins', TROPHY],
  ['helps-made', 398, 'Helps Made', HELPING_HANDS],
  ['helps-received', 704, 'Helps Received', GIFT],
];

/**
 * Ends at 840 + 880 = 1720, the number given to `closeBelow`.
 */
const ACCOUNT_PANEL = [16, 840, 1048, 880] as const;

export const account = layout(
  { kind: 'dialog' },
  panel(ACCOUNT_PANEL),
  sheetIn(ACCOUNT_PANEL, 906),
  title(ACCOUNT_PANEL, 'Account'),
  portrait(98, 952),
  deco([344, 952, 520, 114], ROW),
  text('player-name', [378, 972, 430, 73], 'Clover Finch', { size: 58, from: 'left' }),
  image('edit-button', [884, 960, 100, 100], EDIT_BUTTON),
  deco([344, 1076, 200, 112], WELL),
  text('=Level', [400, 1078, 88, 40], 'Level', { size: 36, ...ON_CREAM }),
  text('level-number', [386, 1116, 116, 64], '12', { size: 54 }),
  label([340, 1212, 400, 60], 'General Stats', { size: 52, ...ON_CREAM }),
  STATISTICS.flatMap(([name, x, caption, icon]) => [
    deco([x, 1286, 284, 352], WELL),
    label([x + 8, 1300, 268, 44], caption, { size: 38, ...ON_CREAM }),
    deco([x + 77, 1356, 130, 130], icon),
    image('=amount-made', [x + 22, 1512, 240, 100], ROW),
    text(`${name}=amount`, [x + 32, 1524, 220, 73], '12', { size: 64 }),
  ]),
  closeBelow('close-button', 1720),
);

/**
 * Starts 400 higher than the account panel but also ends at 1720. The sheet begins 66 below the
 * upper edge in both, here at 506.
 */
const EDIT_PANEL = [16, 440, 1048, 1280] as const;

/** A selectable portrait or frame. Code tints the background, and shows `selected` on the chosen one. */
export const profileChoice = layout(
  { kind: 'part', size: [183, 183] },
  image('background=avatar-bg', [0, 0, 183, 183], PALE_TILE),
  image('portrait', [17, 17, 149, 149], PORTRAIT),
  hidden(
    group(
      'selected=avatar-selected-view',
      [0, 0, 183, 183],
      image('=selected-box', [0, 0, 183, 183], GREEN_OUTLINE),
      image('=checkmark', [136, 138, 61, 53], TICK),
    ),
  ),
);

/** Field and pencil of the name are covered by HTML elements. Code fills `choices` with tiles. */
export const accountEdit = layout(
  { kind: 'dialog' },
  panel(EDIT_PANEL),
  sheetIn(EDIT_PANEL, 506),
  title(EDIT_PANEL, 'Account'),
  group('=avatar-widget', [86, 556, 220, 220], portrait(0, 0)),
  deco([326, 616, 662, 100], ROW),
  deco([902, 632, 64, 64], PENCIL),
  group('player-name', [326, 616, 566, 100]),
  group('edit-button', [892, 616, 96, 100]),
  group('tab-avatar', [92, 806, 436, 100], tab([0, 0, 436, 100], TABS.blue, 'Avatar')),
  group(
    'tab-frame-locked',
    [552, 806, 436, 100],
    tab([0, 0, 436, 100], TABS.grey, 'Frame', deco([350, 16, 50, 58], PADLOCK)),
  ),
  group(
    '=scroll_content',
    [77.5, 930, 925, 478],
    group('=scroll_viewport', [0, 0, 925, 478], group('choices=avatar list', [0, 0, 925, 478])),
  ),
  wordButton('green-button', [312, 1432, 456, 205], 'green', 'Save'),
  closeBelow('close-button=close', 1720),
);
