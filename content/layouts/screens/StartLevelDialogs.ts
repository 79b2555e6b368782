/*
 * Produces five complete dialog layouts, four for the streak lengths 0 to 3 and one for the locked
 * streak. `startLevel` supplies the common frame, title, boosters and buttons, and its callers
 * pass in the nodes for the upper half. Nothing is hidden or switched here: a state is a layout of
 * its own, told apart by the name given to `startLevel`.
 */
import type { LayoutExport, LayoutNode } from '../../../src/game/ui/layout/LayoutExport.ts';
import { BUTTONS } from '../../art/Palette.ts';
import { deco, group, image, label, layout, text } from '../Layout.ts';
import { HEART, INFO_BUTTON, PADLOCK } from '../pictures/IconPictures.ts';
import { GREY_WELL, SPRIG_LEFT, SPRIG_RIGHT, slotTile, streakBar, WELL } from '../pictures/KitPictures.ts';
import { LOCKED_CHEST, STREAK_CHESTS } from '../pictures/TreasurePictures.ts';
import { closeBelow, faceWords, ON_CREAM, panel, ribbon, sheetIn, skinnedButton } from '../Widgets.ts';

/**
 * The button's own contents count from its corner: the heart at 240, 122 appears at 544, 1592.
 */
const START = [304, 1470, 472, 233] as const;
/**
 * Its lower edge, 632 + 1160 = 1792, is written out as a number in the call of `closeBelow`, so
 * the two must change together.
 */
const PANEL = [16, 632, 1048, 1160] as const;

/** What all states of the streak share; the streak itself stands in the upper half of the sheet. */
const startLevel = (name: string, streak: LayoutNode[]): LayoutExport =>
  layout(
    { name, kind: 'dialog' },
    panel(PANEL),
    sheetIn(PANEL, 700),
    deco([176, 533, 130, 100], SPRIG_LEFT),
    deco([774, 533, 130, 100], SPRIG_RIGHT),
    group(
      'title',
      [190, 558, 700, 176],
      ribbon([0, 0, 700, 176]),
      text('level-number', [130, 28, 440, 118], 'Level 12', { size: 84, ink: BUTTONS.red.ink }),
    ),
    streak,
    label([340, 1176, 400, 55], 'Select Boosters', { size: 50, ...ON_CREAM }),
    group(
      'boosters',
      [277, 1240, 526, 186],
      image('booster-1', [0, 0, 208, 186], slotTile(208, 186)),
      image('booster-1', [318, 0, 208, 186], slotTile(208, 186)),
    ),
    skinnedButton(
      'green-button',
      START,
      'green',
      faceWords('deco-label', START, 'Start', { colour: 'green', size: 86, middle: 72 }),
      label([146, 124, 90, 63], 'x1', { size: 55, ink: BUTTONS.green.ink }),
      deco([240, 122, 64, 67.7], HEART),
    ),
    closeBelow('close-icon', 1792),
  );

/**
 * Measured from the dialog's corner, as the streak nodes are placed straight in the dialog without
 * a group around them.
 */
const STREAK_BOX = [88, 764, 904, 392] as const;

/**
 * One number picks the chest, the bar, the layout's name and the text: 2 gives
 * `start-level-streak-2` and "2/3".
 */
const streakState = (streak: number): LayoutExport => {
  // Undefined for a length that has no chest; the spread below then adds no node.
  const chest = STREAK_CHESTS[streak];
  return startLevel(`start-level-streak-${streak}`, [
    deco(STREAK_BOX, WELL),
    label([390, 770, 300, 73], 'Streak', { size: 62, ...ON_CREAM }),
    image('info-button', [668, 784, 45, 48], INFO_BUTTON),
    ...(chest ? [deco([420, 842, 240, 212], chest)] : []),
    deco([170, 1072, 740, 64], streakBar(streak)),
    text('streak-number', [502, 1074, 76, 55], `${streak}/3`, { size: 46 }),
  ]);
};

/**
 * The locked state has neither bar nor `streak-number`, so those nodes cannot be expected in every
 * layout.
 */
export const startLevelDialogs = [
  ...[0, 1, 2, 3].map(streakState),
  startLevel('start-level-streak-locked', [
    deco(STREAK_BOX, GREY_WELL),
    image('info-button', [668, 784, 45, 48], INFO_BUTTON),
    deco([435, 790, 210, 185.5], LOCKED_CHEST),
    deco([588, 884, 82, 95], PADLOCK),
    text('streak-locked-info', [290, 994, 500, 138], 'Streak unlocks \nat Lvl. 9', { size: 56, ...ON_CREAM }),
  ]),
];
