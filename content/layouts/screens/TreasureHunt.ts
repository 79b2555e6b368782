import type { LayoutNode } from '../../../src/game/ui/layout/LayoutData.ts';
import { BUTTONS } from '../../art/Palette.ts';
import type { Box } from '../../drawings/UiKit.ts';
import { deco, group, image, label, layout, text } from '../Layout.ts';
import { GNOME } from '../pictures/IconPictures.ts';
import { BAR_FILL, BAR_TRACK, CLOSE, ROW, SHELF } from '../pictures/KitPictures.ts';
import { GNOME_GARDEN } from '../pictures/ScenePictures.ts';
import { banner, panel, ribbon, timeLeft } from '../Widgets.ts';

/** Drawn full; code makes the fill as wide as the hunt stands. */
const progress = ([x, y, w, h]: Box): LayoutNode[] => [
  deco([x, y, w, h], BAR_TRACK),
  image('progress-bar', [x + 6, y + 6, w - 12, h - 14], BAR_FILL),
  text('progress', [x + w / 2 - 90, y + h / 2 - 30, 180, 55], '3/6', { size: 48 }),
];

/** The bar of the home screen. */
export const treasureHuntBar = layout(
  { kind: 'part', size: [799, 280] },
  deco([0, 62, 799, 168], ROW),
  deco([34, 82, 88, 129], GNOME),
  progress([142, 109, 498, 77]),
  group('reward', [716, 140, 0, 0]),
  ribbon([159, 0, 480, 108]),
  label([199, 22, 400, 58], 'Treasure Hunt', { size: 46, ink: BUTTONS.red.ink }),
  timeLeft('', 299, 216),
);

export const treasureHuntDialog = layout(
  { kind: 'dialog' },
  group(
    'dialog',
    [21, 409, 1039, 1539],
    panel([-5, 50, 1048, 1300]),
    deco([30, 84, 978, 600], GNOME_GARDEN),
    banner([159.5, -26, 720, 176], 'Treasure Hunt'),
    timeLeft('', 419.5, 656),
    label([69, 742, 901, 63], 'Collect          to earn rewards!', { size: 55, colour: '#FFE7C8' }),
    deco([366, 724, 66, 96.8], GNOME),
    deco([142, 852, 755, 110], ROW),
    text('objective', [167, 870, 705, 69], 'Current Objective: 3/6', { size: 52 }),
    group(
      'event-progress',
      [33, 1004, 972, 249],
      deco([0, 0, 972, 249], SHELF),
      deco([58, 46, 107, 157], GNOME),
      progress([199, 88, 556, 84]),
      group('reward', [862, 126, 0, 0]),
    ),
    image('close-button', [448.5, 1394, 142, 142], CLOSE),
  ),
);
