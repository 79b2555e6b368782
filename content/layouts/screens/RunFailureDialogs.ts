import type { LayoutNode } from '../../../src/game/ui/layout/LayoutExport.ts';
import { BUTTONS } from '../../art/Palette.ts';
import type { Pieces } from '../Layout.ts';
import { deco, group, hidden, image, label, layout, text } from '../Layout.ts';
import {
  BACKPACK_BOOSTER,
  COIN,
  GNOME,
  HEART,
  SMALL_BACKPACK,
  THREE_STARS,
  TIME_BOOSTER,
  tick,
} from '../pictures/IconPictures.ts';
import { BADGE, CLOSE, PALE_ROW, SELECTION, STRIP, slotTile } from '../pictures/KitPictures.ts';
import {
  DUSK_FIELD,
  EAGER_WORKER,
  GREAT_CHEST,
  KNOCKED_OUT_WORKER,
  LATE_WORKER,
  MORNING_FIELD,
  SUNSET_FIELD,
} from '../pictures/ScenePictures.ts';
import { CRY_BUBBLE } from '../pictures/SpeechPictures.ts';
import type { UiPicture } from '../UiPicture.ts';
import { faceWords, ON_CREAM, panel, ribbon, skinnedButton, skinnedGroup, wordButton } from '../Widgets.ts';

/**
 * A failed run is told in steps, all in the dialog "knocked-out": code moves pictures and words of the next three
 * layouts into it. Each keeps its place in the order of drawing, so the first seven pieces are the same in all four.
 */

const LOSS = '#FF300B';
const SAND = '#FFE7C8';
const PLAY_ON = [277, 1490, 526, 257] as const;
const RETRY = [0, 0, 526, 257] as const;

const body = (): LayoutNode[] => [
  panel([36, 705, 1008, 1086], 'dialog-back'),
  image('close-icon', [469, 1877, 142, 142], CLOSE),
];

/** Stand for the body where only what follows it is used. */
const noBody = (): LayoutNode[] => [
  group('dialog-back', [36, 705, 1008, 1086]),
  group('close-icon', [469, 1877, 142, 142]),
  group('btn-primary', PLAY_ON),
];

const scene = (field: UiPicture, heading: string, hasRibbon: boolean): LayoutNode[] => [
  image('knocked-out-art', [44, 713, 992, 718], field),
  hasRibbon ? ribbon([130, 621, 820, 176]) : group('deco-no-ribbon', [130, 621, 820, 176]),
  text('knocked-out-title', [264, 654, 552, 110], heading, { size: 92, ink: BUTTONS.red.ink }),
  image('border-panel', [23, 1394, 1034, 73], STRIP),
];

const info = (y: number, words: string): LayoutNode =>
  text('knocked-out-info', [208, y, 662, 63], words, { size: 52, colour: SAND });

/** Says on the wooden strip why a tap had no effect. */
const status = (y: number, words: string): LayoutNode =>
  hidden(text('status', [170, y - 28, 740, 56], words, { size: 44, colour: '#FFDF6D' }));

export const knockedOutDialog = layout(
  { name: 'knocked-out', kind: 'dialog' },
  body(),
  skinnedGroup(
    'btn-primary',
    PLAY_ON,
    'green',
    faceWords('play-on', PLAY_ON, 'Play on', { colour: 'green', size: 64, middle: 74 }),
    image('coin-icon', [137, 122, 80, 80], COIN),
    text('coin-amount', [231, 114, 170, 96], '900', { size: 80, ink: BUTTONS.green.ink, from: 'left' }),
  ),
  scene(DUSK_FIELD, 'Knocked Out!', true),
  image('char-knocked', [242, 846, 593, 540], KNOCKED_OUT_WORKER),
  info(800, 'You took too much damage...'),
  status(1430, 'Need more coins'),
);

export const timeIsUpDialog = layout(
  { name: 'time-is-up', kind: 'dialog' },
  noBody(),
  scene(SUNSET_FIELD, 'Time is up!', false),
  image('Group 1 7', [325, 842, 521, 552], LATE_WORKER),
  image('bubble - Smart Object Group 1', [109, 932, 352, 311], CRY_BUBBLE),
  text('+30s', [144, 1051, 200, 87], '+30s', { size: 76, colour: '#D6EC3E' }),
  info(800, 'It took you too long...'),
);

export const streakLossDialog = layout(
  { name: 'knocked-out-streak', kind: 'dialog' },
  noBody(),
  scene(DUSK_FIELD, 'Knocked Out!', false),
  image('streak-chest', [303, 987, 473, 419], GREAT_CHEST),
  text('Chest progress', [387, 1321, 304, 55], 'Chest progress', { size: 48 }),
  info(840, 'You will lose'),
);

const lossRow = (name: string, y: number, caption: string, icon: LayoutNode, ...amount: Pieces): LayoutNode =>
  group(
    name,
    [0, y, 668, 90],
    image('info-row-panel', [0, 0, 668, 90], PALE_ROW),
    icon,
    text('row-label', [119, 15, 190, 55], caption, { size: 44, from: 'left', ...ON_CREAM }),
    ...amount,
  );

/** Code lets all amounts end on one line. */
const amount = (name: string, words: string): LayoutNode =>
  text(name, [480, 8, 160, 73], words, { size: 62, colour: LOSS, ink: null });

/** Amounts end at 640. Also the layout of "Quit Run?". */
export const lossesDialog = layout(
  { name: 'knocked-out-info', kind: 'dialog' },
  body(),
  group('btn-primary', PLAY_ON),
  scene(DUSK_FIELD, 'Quit Run?', true),
  group(
    'info-rows',
    [205, 993, 668, 290],
    lossRow('row-3', 0, 'Energy', deco([26, 7, 68, 71.9], HEART), amount('energy-amount', '-1')),
    lossRow(
      'row-2',
      100,
      'Loot',
      image('bag-icon', [23, 13, 68, 63], SMALL_BACKPACK),
      deco([412, 14, 58, 58], COIN),
      amount('coin-amount', '1250'),
    ),
    lossRow('row-1', 200, 'Progress', deco([20, 15, 80, 56], THREE_STARS), amount('Reset', 'Reset')),
    lossRow('row-0', 300, 'Gnomes', deco([36, 6, 49.7, 73], GNOME), amount('gnome-amount', '-2')),
  ),
  info(889, 'You will lose'),
  wordButton('continue-button', [108, 1524, 418, 196], 'green', 'Continue', 78),
  wordButton('quit-button', [554, 1524, 418, 196], 'red', 'Quit', 78),
  text('streak-warning', [150, 1459, 780, 56], 'You will lose your 3 win streak!', { size: 44, colour: '#FFDF6D' }),
);

const boosterSlot = (name: string, x: number, booster: UiPicture): LayoutNode =>
  group(
    name,
    [x, 72, 208, 186],
    deco([0, 0, 208, 186], slotTile(208, 186)),
    hidden(image('selection', [0, 0, 208, 180], SELECTION)),
    deco([44, 32, 120, 120], booster),
    deco([144, 6, 56, 56], BADGE),
    text('count', [144, 6, 56, 54], '2', { size: 34, ink: BUTTONS.red.ink }),
    hidden(image('checkmark', [12, 12, 46, 42], tick(46, 42))),
  );

/** Code takes the boosters away until one is unlocked, and moves up what stands below them. */
export const runFailedDialog = layout(
  { name: 'run-failed', kind: 'dialog' },
  panel([36, 505, 1008, 1386], 'panel'),
  image('deco-scene', [44, 513, 992, 718], MORNING_FIELD),
  image('worker', [420, 640, 480, 540], EAGER_WORKER),
  group(
    'energy',
    [170, 770, 200, 211.6],
    deco([0, 0, 200, 211.6], HEART),
    text('minusone', [80, 100, 160, 120], '-1', { size: 110, colour: LOSS }),
  ),
  ribbon([130, 421, 820, 176]),
  label([264, 454, 552, 110], 'Run Failed', { size: 92, ink: BUTTONS.red.ink }),
  deco([23, 1194, 1034, 73], STRIP),
  group(
    'boosters',
    [270, 1282, 540, 270],
    label([0, 0, 540, 60], 'Select Boosters', { size: 50 }),
    boosterSlot('tool-1', 26, BACKPACK_BOOSTER),
    boosterSlot('tool-2', 306, TIME_BOOSTER),
  ),
  group(
    'ending',
    [277, 1590, 526, 560],
    skinnedButton('green-button', RETRY, 'green', faceWords('retry', RETRY, 'Retry', { colour: 'green', size: 86 })),
    image('close-button', [192, 345, 142, 142], CLOSE),
  ),
  status(1230, 'No boosters'),
);
