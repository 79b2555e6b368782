import { deco, group, layout } from '../Layout.ts';
import { SHEET } from '../pictures/KitPictures.ts';
import { closeBelow, panel, title, wordButton } from '../Widgets.ts';

const PANEL = [36, 652, 1008, 1044] as const;

export const pauseDialog = layout(
  { name: 'pause-dialog', kind: 'dialog' },
  panel(PANEL, 'dialog-back'),
  title(PANEL, 'PAUSED', { name: 'paused', width: 640 }),
  group(
    'inner-content',
    [54, 776, 972, 885],
    deco([34, 0, 904, 862], SHEET),
    wordButton('continue-button', [257.955, 74, 456.091, 205.164], 'green', 'Continue'),
    wordButton('settings-button', [257.955, 339, 456.091, 205.164], 'blue', 'Settings'),
    wordButton('quit-button', [257.955, 605, 456.091, 205.164], 'red', 'Quit'),
  ),
  closeBelow('close-button', 1696),
);
