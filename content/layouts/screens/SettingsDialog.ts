import type { LayoutNode } from '../../../src/game/ui/layout/LayoutExport.ts';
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
      '=switcher',
      [590, 35, 226, 70],
      deco([0, 1, 226, 69], SWITCH_OFF),
      image('on', [0, 1, 226, 69], SWITCH_ON),
      image('knob', [153, 1, 69, 69], SWITCH_KNOB),
    ),
  );

const PANEL = [36, 561, 1008, 1226] as const;

/** Code adds the row for signing in, and the player's user id below the sheet. */
export const settingsDialog = layout(
  { kind: 'dialog' },
  panel(PANEL, '=dialog-back'),
  title(PANEL, 'Settings'),
  group(
    'inner-content',
    [54, 687, 972, 968],
    deco([34, -10, 904, 978], SHEET),
    row('sound-switch', 22, LOUDSPEAKER, 'SOUND'),
    row('music-switch', 190, NOTE, 'MUSIC'),
    row('vibration-switch', 358, SHAKING_PHONE, 'VIBRATION'),
    group('sign-in', [64, 526, 844, 84]),
    wordButton('support-button', [258, 658, 456, 205], 'blue', 'Support', 72),
    text('game-version', [336, 876, 300, 46], 'v 0.1.4', { size: 40, ...ON_CREAM }),
  ),
  group('user-id', [198, 1681, 684, 48]),
  closeBelow('close-icon', 1787),
);
