/*
 * Builds the pause dialog from three buttons of equal size, stacked on a sheet that must precede
 * them to lie behind.
 */
import { image, layout } from '../Layout.ts';
import { SHEET } from '../pictures/KitPictures.ts';
import { closeBelow, panel, title, wordButton } from '../Widgets.ts';

/**
 * Its lower edge, 652 + 1044 = 1696, is the number given to `closeBelow`.
 */
const PANEL = [36, 652, 1008, 1044] as const;

export const pauseDialog = layout(
  { kind: 'dialog' },
  panel(PANEL, '=dialog-back'),
  title(PANEL, 'PAUSED', { name: 'paused', width: 640 }),
  image('=inner-content', [88, 776, 904, 862], SHEET),
  wordButton('continue-button=red-button', [312, 850, 456, 205], 'green', 'Continue'),
  wordButton('settings-button=blue-button', [312, 1115, 456, 205], 'blue', 'Settings'),
  wordButton('quit-button=red-button', [312, 1381, 456, 205], 'red', 'Quit'),
  closeBelow('close-button', 1696),
);
