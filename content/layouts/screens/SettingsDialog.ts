import type { LayoutNode } from '../../../src/game/ui/layout/LayoutData.ts';
import { deco, group, image, label, layout, text } from '../Layout.ts';
import { LOUDSPEAKER, NOTE, SHAKING_PHONE } from '../pictures/IconPictures.ts';
import { SHEET, WELL } from '../pictures/KitPictures.ts';
import { SWITCH_KNOB, SWITCH_OFF, SWITCH_ON } from '../pictures/SwitchPictures.ts';
import type { UiPicture } from '../UiPicture.ts';
import { closeBelow, ON_CREAM, panel, title, wordButton } from '../Widgets.ts';

/** A row with a switch, drawn as on. Code changes track and knob, and accepts taps on the whole row. */
const row = (name: string, y: number, icon: UiPicture, caption: string): LayoutNode =>
  group(
    name,
    [64, y, 844, 140],
    deco([0, 0, 844, 140], WELL),
    deco([30, 30, 80, 80], icon),
    label([140, 38, 330, 63], caption, { size: 55, ...ON_CREAM, from: 'left' }),
    group(
      '',
      [590, 35, 226, 70],
      deco([0, 1, 226, 69], SWITCH_OFF),
      image('on', [0, 1, 226, 69], SWITCH_ON),
      image('knob', [153, 1, 69, 69], SWITCH_KNOB),
    ),
  );

const PANEL = [36, 617, 1008, 1114] as const;

/** Code adds the player's number below the sheet, and a row for signing in where that is possible. */
export const settingsDialog = layout(
  { kind: 'dialog' },
  group(
    'dialog',
    [0, 0, 1080, 2400],
    panel(PANEL, 'dialog-back'),
    title(PANEL, 'Settings'),
    group(
      'inner-content',
      [54, 743, 972, 856],
      image('sheet', [34, -10, 904, 866], SHEET),
      row('sound-switch', 22, LOUDSPEAKER, 'SOUND'),
      row('music-switch', 190, NOTE, 'MUSIC'),
      row('vibration-switch', 358, SHAKING_PHONE, 'VIBRATION'),
      group(
        'ending',
        [0, 546, 972, 264],
        wordButton('support-button', [258, 0, 456, 205], 'blue', 'Support', 72),
        text('game-version', [336, 218, 300, 46], 'v 0.1.4', { size: 40, ...ON_CREAM }),
      ),
    ),
    closeBelow('close-icon', 1731),
  ),
);
