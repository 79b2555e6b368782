/*
 * Lays out an explanation of the streak: a description above a well with one column for each chest
 * after the first. `reward` builds a column from a chest and its place in the list, and calls
 * `boosters` twice to fill the bubble above it.
 */
import type { LayoutNode } from '../../../src/game/ui/layout/LayoutExport.ts';
import { deco, group, image, label, layout, text } from '../Layout.ts';
import { BACKPACK_BOOSTER, TIME_BOOSTER } from '../pictures/IconPictures.ts';
import { WELL } from '../pictures/KitPictures.ts';
import { REWARD_BUBBLE } from '../pictures/SpeechPictures.ts';
import { STREAK_CHESTS } from '../pictures/TreasurePictures.ts';
import type { UiPicture } from '../UiPicture.ts';
import { closeBelow, ON_CREAM, panel, sheetIn, title } from '../Widgets.ts';
import { START_LEVEL_PANEL } from './StartLevelDialog.ts';

/** Covers the dialog before a level, over which this one opens. */
const PANEL = START_LEVEL_PANEL;

/**
 * `y` counts from the top of the bubble. The calls with 22 and 162 leave 18 pixels between two
 * pictures 122 high.
 */
const boosters = (y: number, booster: UiPicture, count: number): LayoutNode[] => [
  deco([36, y, 116, 122], booster),
  label([142, y + 42, 100, 72], `x${count}`, { size: 64, colour: '#D6EC3E' }),
];

/** A chest with a bubble that shows the two boosters in it. */
function reward(chest: UiPicture, index: number): LayoutNode {
  // The first chest, for a streak of 0, is cut off before the mapping, so index 0 means streak 1.
  // The step is also the count of both boosters. Index 2 gives streak 3, "x3" and a column at 94 +
  // 2 * 306 = 706.
  const step = index + 1;
  return group(
    `reward-${step}`,
    [94 + index * 306, 968, 280, 680],
    image(`chest=chest-${step}`, [20, 376, 240, 212], chest),
    label([20, 616, 240, 60], `Streak ${step}`, { size: 50, ...ON_CREAM }),
    group(
      'bubble',
      [0, 0, 280, 330],
      image('=dialog-tooltip', [0, 0, 280, 330], REWARD_BUBBLE),
      ...boosters(22, TIME_BOOSTER, step),
      ...boosters(162, BACKPACK_BOOSTER, step),
    ),
  );
}

/**
 * Three columns reach from 94 to 986, 10 pixels inside the well on either side; a fourth would not
 * fit.
 */
export const streakInfoDialog = layout(
  { kind: 'dialog' },
  panel(PANEL),
  sheetIn(PANEL, 700),
  title(PANEL, 'Streak'),
  text(
    '=streak-description',
    [103, 754, 874, 132],
    'Complete levels on the first try and\nreceive bonuses on the next level!',
    { size: 50, ...ON_CREAM },
  ),
  image('=rewards', [84, 930, 912, 770], WELL),
  STREAK_CHESTS.slice(1).map(reward),
  closeBelow('close-icon', PANEL[1] + PANEL[3]),
);
