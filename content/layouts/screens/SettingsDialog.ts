import type { LayoutNode } from '../../../src/game/ui/layout/LayoutData.ts';
import { deco, group, image, label, layout, text } from '../Layout.ts';
import { LOUDSPEAKER, NOTE, SHAKING_PHONE } from '../pictures/IconPictures.ts';
import { SHEET, WELL } from '../pictures/KitPictures.ts';
import { SWITCH_KNOB, SWITCH_OFF, SWITCH_ON } from '../pictures/SwitchPictures.ts';
import type { UiPicture } from '../UiPicture.ts';
import { closeBelow, ON_CREAM, panel, title, wordButton } from '../Widgets.ts';

/** A switch that is on. Code shows the other track and moves the knob when it is turned off. */
const row = (name: string, y: number, icon: UiPicture, caption: string): LayoutNode[] => [
  deco([64, y, 844, 140], WELL),
  deco([94, y + 30, 80, 80], icon),
  label([204, y + 38, 330, 63], caption, { size: 55, ...ON_CREAM, from: 'left' }),
  group(
    name,
    [654, y + 35, 226, 70],
    deco([0, 1, 226, 69], SWITCH_OFF),
    image('on', [0, 1, 226, 69], SWITCH_ON),
    image('knob', [153, 1, 69, 69], SWITCH_KNOB),
  ),
];

const PANEL = [36, 560, 1008, 1240] as const;

/** Below the sheet code writes the player's number, so the panel stays plain there. */
export const settingsDialog = layout(
  { kind: 'dialog' },
  panel(PANEL, 'dialog-back'),
  title(PANEL, 'Settings'),
  group(
    'inner-content',
    [54, 686, 972, 950],
    deco([34, -10, 904, 992], SHEET),
    row('sound-switch', 22, LOUDSPEAKER, 'SOUND'),
    row('music-switch', 190, NOTE, 'MUSIC'),
    row('vibration-switch', 358, SHAKING_PHONE, 'VIBRATION'),
    wordButton('support-button', [258, 672, 456, 205], 'blue', 'Support', 72),
    text('game-version', [336, 890, 300, 46], 'v 0.1.4', { size: 40, ...ON_CREAM }),
  ),
  closeBelow('close-icon', 1800),
);
