/*
 * Lays out the treasure hunt twice, as a bar and as a full dialog. Both draw their bar of progress
 * with `progress`, so its nodes have the same names in each, and both hold a hidden `next-hunt`
 * group for the time after the hunt. The reward groups have no size and only mark a point.
 */
import type { LayoutNode } from '../../../src/game/ui/layout/LayoutExport.ts';
import { BUTTONS } from '../../art/Palette.ts';
import type { Box } from '../../drawings/UiKit.ts';
import { deco, group, hidden, image, label, layout, text } from '../Layout.ts';
import { CLOCK, GNOME } from '../pictures/IconPictures.ts';
import { BAR_FILL, BAR_TRACK, CLOSE, PILL, ROW, SHELF } from '../pictures/KitPictures.ts';
import { GNOME_GARDEN } from '../pictures/ScenePictures.ts';
import { banner, panel, ribbon, timeLeft } from '../Widgets.ts';

/**
 * Sets the wait for the next hunt apart from other words, in the bar and in the dialog alike.
 */
const TIME = '#FFE27A';
/**
 * Shared by the two headings that stand in the same place, so that one can replace the other
 * without a change of style.
 */
const WORDS = { size: 55, colour: '#FFE7C8' } as const;

/** A progress bar, drawn full. Code sets the width of `progress-bar`. */
const progress = ([x, y, w, h]: Box): LayoutNode[] => [
  deco([x, y, w, h], BAR_TRACK),
  image('progress-bar', [x + 6, y + 6, w - 12, h - 14], BAR_FILL),
  text('progress=quest-item-amount', [x + w / 2 - 90, y + h / 2 - 30, 180, 55], '3/6', { size: 48 }),
];

/** The treasure hunt on the home screen. Once all gnomes are found, code shows `next-hunt` in place of `time-left`. */
export const treasureHuntBar = layout(
  { kind: 'part', size: [799, 280] },
  deco([0, 62, 799, 168], ROW),
  deco([34, 82, 88, 129], GNOME),
  progress([142, 109, 480, 77]),
  group('reward=treasure-hunt-reward', [716, 140, 0, 0]),
  ribbon([159, 0, 480, 108]),
  label([199, 22, 400, 58], 'Treasure Hunt', { size: 46, ink: BUTTONS.red.ink }),
  timeLeft('time-left=timer-widget', 299, 216),
  hidden(
    group(
      'next-hunt',
      [174.5, 216, 450, 57],
      deco([0, 0, 450, 57], PILL),
      deco([14, 5, 37, 47], CLOCK),
      text('next-hunt-time', [56, 3, 380, 50], 'Next hunt in 2d 23h', { size: 40, colour: TIME }),
    ),
  ),
);

export const treasureHuntDialog = layout(
  { kind: 'dialog' },
  group(
    'dialog',
    [21, 409, 1039, 1539],
    panel([-5, 50, 1048, 1300]),
    deco([30, 84, 978, 600], GNOME_GARDEN),
    banner([159.5, -26, 720, 176], 'Treasure Hunt', { name: '=title-text' }),
    timeLeft('time-left=timer-widget', 419.5, 656),
    deco([142, 852, 755, 110], ROW),
    group(
      'task',
      [69, 724, 901, 215],
      label([0, 18, 901, 63], 'Collect          to earn rewards!', WORDS),
      deco([303, 0, 66, 96.8], GNOME),
      text('objective=info-block', [98, 146, 705, 69], 'Current Objective: 3/6', { size: 52 }),
    ),
    hidden(
      group(
        'next-hunt',
        [69, 724, 901, 215],
        label([0, 18, 901, 63], 'You have found them all!', WORDS),
        text('next-hunt-time', [98, 146, 705, 69], 'Next hunt in 2d 23h', { size: 52, colour: TIME }),
      ),
    ),
    group(
      'event-progress',
      [33, 1004, 972, 249],
      deco([0, 0, 972, 249], SHELF),
      deco([58, 46, 107, 157], GNOME),
      progress([199, 88, 556, 84]),
      group('reward=hunt-reward', [862, 126, 0, 0]),
    ),
    image('close-button', [448.5, 1394, 142, 142], CLOSE),
  ),
);
