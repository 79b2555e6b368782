/*
 * Builds the dialog that precedes a level, a slot that fills its two empty booster groups, and a
 * table of five named states made from both. The streak and its locked counterpart stand in one
 * tree with the same box, and what is not wanted at first is wrapped in `hidden`. A state comes
 * about by naming the groups to show, not by building another layout. Group names thus link the
 * tree to `startLevelStates`, which repeats them as plain strings, so a group renamed in one place
 * must be renamed in the other.
 */
import { BUTTONS } from '../../art/Palette.ts';
import type { LayoutTable, UnnamedLayout } from '../Layout.ts';
import { deco, group, hidden, image, label, layout, text } from '../Layout.ts';
import type { LayoutState } from '../LayoutState.ts';
import { inState } from '../LayoutState.ts';
import { BACKPACK_BOOSTER, HEART, INFINITY, INFO_BUTTON, PADLOCK, TICK } from '../pictures/IconPictures.ts';
import { BADGE, GREY_WELL, PILL, SELECTION, slotTile, streakBar, WELL } from '../pictures/KitPictures.ts';
import { LOCKED_CHEST, STREAK_CHESTS } from '../pictures/TreasurePictures.ts';
import { banner, closeBelow, faceWords, ON_CREAM, panel, sheetIn, skinnedButton } from '../Widgets.ts';

/**
 * Goes both to the button and to `faceWords`, so that the word is fitted to the same box. The
 * middle is 304 + 472 / 2 = 540, that of the panel.
 */
const START = [304, 1470, 472, 233] as const;
/**
 * Left, top, width and height. The lower edge is therefore a sum, 632 + 1160 = 1792, from which
 * the close button is placed. The streak info dialog takes this same box, so a change here moves
 * both.
 */
export const START_LEVEL_PANEL = [16, 632, 1048, 1160] as const;
/**
 * Starts at 0, 0 because it is used inside groups that already stand at 88, 764. A chest at 332,
 * 78 in it thus appears at 420, 842 in the dialog.
 */
const STREAK_BOX = [0, 0, 904, 392] as const;

/** Chest and progress bar for each length of the streak. Code shows the current one. */
const streakStates = STREAK_CHESTS.map((chest, streak) =>
  group(`streak-${streak}`, STREAK_BOX, deco([332, 78, 240, 212], chest), deco([82, 308, 740, 64], streakBar(streak))),
);

/** Lets the player choose boosters before a level. The upper half shows the streak, or when streaks unlock. */
export const startLevelDialog = layout(
  { kind: 'dialog' },
  panel(START_LEVEL_PANEL),
  sheetIn(START_LEVEL_PANEL, 700),
  group('=title', [190, 556, 700, 176], banner([0, 0, 700, 176], 'Level 12', { name: 'level-number' })),
  group(
    'streak',
    [88, 764, 904, 392],
    deco(STREAK_BOX, WELL),
    label([302, 6, 300, 73], 'Streak', { size: 62, ...ON_CREAM }),
    streakStates.map((state, streak) => (streak === 0 ? state : hidden(state))),
    text('streak-number', [414, 310, 76, 55], '0/3', { size: 46 }),
  ),
  hidden(
    group(
      'streak-locked',
      [88, 764, 904, 392],
      deco(STREAK_BOX, GREY_WELL),
      deco([347, 26, 210, 185.5], LOCKED_CHEST),
      deco([500, 120, 82, 95], PADLOCK),
      text('streak-locked-info', [202, 230, 500, 138], 'Streak unlocks\nat Lvl. 9', { size: 56, ...ON_CREAM }),
    ),
  ),
  image('info-button', [664, 774, 66, 70.4], INFO_BUTTON),
  label([340, 1176, 400, 55], 'Select Boosters', { size: 50, ...ON_CREAM }),
  group('backpack-slot=booster-1', [277, 1240, 208, 186]),
  group('time-slot=booster-1', [595, 1240, 208, 186]),
  skinnedButton(
    'green-button',
    START,
    'green',
    faceWords('', START, 'Start', { colour: 'green', size: 86, middle: 72 }),
    text('energy-cost', [146, 124, 90, 63], 'x1', { size: 55, ink: BUTTONS.green.ink }),
    hidden(image('endless-energy', [146, 135, 84, 42], INFINITY)),
    deco([240, 122, 64, 67.7], HEART),
  ),
  closeBelow('close-icon', START_LEVEL_PANEL[1] + START_LEVEL_PANEL[3]),
);

/** A selectable booster, with its count or the time for which it is unlimited. */
export const boosterSlot = layout(
  { kind: 'part', size: [208, 186] },
  deco([0, 0, 208, 186], slotTile(208, 186)),
  hidden(image('selection', [0, 0, 208, 180], SELECTION)),
  image('booster', [44, 28, 120, 120], BACKPACK_BOOSTER),
  group(
    'stock',
    [144, 6, 56, 56],
    deco([0, 0, 56, 56], BADGE),
    text('count', [0, 0, 56, 54], '2', { size: 34, ink: BUTTONS.red.ink }),
  ),
  hidden(
    group(
      'endless',
      [9, 130, 190, 48],
      deco([0, 0, 190, 48], PILL),
      group('infinity', [40, 24, 0, 0]),
      text('time-left', [74, 4, 104, 40], '14:59', { size: 34 }),
    ),
  ),
  hidden(
    group(
      'lock',
      [9, 0, 190, 180],
      deco([128, 4, 58, 67], PADLOCK),
      deco([0, 130, 190, 48], PILL),
      text('unlock-level', [10, 134, 170, 40], 'Level 8', { size: 34, colour: '#FFDFA0' }),
    ),
  ),
  hidden(image('checkmark', [10, 10, 56, 46.7], TICK)),
);

/** Returns the dialog with each length of the streak, and before streaks unlock. */
export function startLevelStates(dialog: UnnamedLayout): LayoutTable {
  // `inTurn` names the groups that take turns, and `shown` those that a state wants. It goes up to
  // `streak-3`, while the groups themselves come from `STREAK_CHESTS`, so a longer list of chests
  // needs further names here. The keys of `parts` are the slot names before the equals sign.
  const showing = (shown: readonly string[], texts: LayoutState['texts'] = {}): UnnamedLayout =>
    inState(dialog, {
      inTurn: ['streak', 'streak-0', 'streak-1', 'streak-2', 'streak-3', 'streak-locked'],
      shown,
      texts,
      parts: { 'backpack-slot': boosterSlot, 'time-slot': boosterSlot },
    });
  // A streak state names two groups, since `streak-2`, say, lies inside `streak`. The number
  // stands beside these inner groups and is shared by them, so each state sets its own text.
  return {
    'start-level-streak-0': showing(['streak', 'streak-0'], { 'streak-number': '0/3' }),
    'start-level-streak-1': showing(['streak', 'streak-1'], { 'streak-number': '1/3' }),
    'start-level-streak-2': showing(['streak', 'streak-2'], { 'streak-number': '2/3' }),
    'start-level-streak-3': showing(['streak', 'streak-3'], { 'streak-number': '3/3' }),
    'start-level-streak-locked': showing(['streak-locked']),
  };
}
