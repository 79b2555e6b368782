import { BUTTONS } from '../../art/Palette.ts';
import { deco, group, image, label, layout, text } from '../Layout.ts';
import { CLOCK, GNOME } from '../pictures/IconPictures.ts';
import { BAR_FILL, BAR_TRACK, CLOSE, PILL, ROW, SHELF } from '../pictures/KitPictures.ts';
import { GNOME_GARDEN } from '../pictures/ScenePictures.ts';
import { panel, ribbon } from '../Widgets.ts';

/** The bar of the home screen. Its progress is drawn full; code makes it as wide as it stands. */
export const treasureHuntBar = layout(
  { kind: 'page' },
  group(
    'event-panel',
    [141, 376, 799, 167.851],
    deco([0, 0, 799, 168], ROW),
    deco([34, 20, 88, 129], GNOME),
    deco([142, 47, 498, 77], BAR_TRACK),
    image('progress-bar', [148, 53, 486, 63], BAR_FILL),
    text('quest-item-amount', [349, 59.851, 103, 55], '3/6', { size: 48 }),
    group('treasure-hunt-reward', [666, 32.851, 97, 102]),
  ),
  ribbon([300, 314, 480, 108]),
  label([340, 336, 400, 58], 'Treasure Hunt', { size: 46, ink: BUTTONS.red.ink }),
  group(
    'timer-widget',
    [442, 550, 192, 48],
    image('timer-bg', [0, 0, 192, 48], PILL),
    deco([14, 5, 30, 38], CLOCK),
    text('timer', [58, 4, 127, 36], '3d 4h', { size: 34, colour: '#FFE27A' }),
  ),
);

export const treasureHuntDialog = layout(
  { kind: 'dialog' },
  group(
    'dialog',
    [21, 409, 1039, 1539],
    panel([-5, 50, 1048, 1300]),
    deco([30, 84, 978, 600], GNOME_GARDEN),
    ribbon([159.5, -26, 720, 176]),
    text('title', [248, 20, 545, 110], 'Treasure Hunt', { size: 84, ink: BUTTONS.red.ink }),
    group(
      'timer-widget',
      [425.5, 656, 188, 57],
      image('timer-bg', [0, 0, 188, 57], PILL),
      deco([12, 5, 37, 47], CLOCK),
      text('timer', [58, 4.614, 123, 49.943], '3d 4h', { size: 42, colour: '#FFE27A' }),
    ),
    label([69, 742, 901, 63], 'Collect          to earn rewards!', { size: 55, colour: '#FFE7C8' }),
    deco([366, 724, 66, 96.8], GNOME),
    deco([142, 852, 755, 110], ROW),
    text('objective', [167, 870, 705, 69], 'Current Objective: 3/6', { size: 52 }),
    group(
      'event-progress',
      [33, 1004, 972, 249],
      deco([0, 0, 972, 249], SHELF),
      deco([58, 46, 107, 157], GNOME),
      deco([199, 88, 556, 84], BAR_TRACK),
      image('progress-bar', [205, 94, 544, 70], BAR_FILL),
      text('quest-item-amount', [419, 99.5, 116, 55], '3/6', { size: 48 }),
      group('hunt-reward', [786, 66, 148.114, 125.672]),
    ),
    image('close-button', [448.5, 1394, 142, 142], CLOSE),
  ),
);
