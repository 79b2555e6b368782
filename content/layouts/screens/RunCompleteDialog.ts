/*
 * Describes the summary after a finished run. The rays come first and stay behind the panel, and
 * the title follows the stars because it overlaps their lower edge. Several groups keep their own
 * unscaled size and are enlarged by `scaled`, so positions inside them are in small units while
 * the group's corner is in units of the page. The result rows share `row` and `caption`, and
 * differ in their icons and amounts.
 */
import type { LayoutNode } from '../../../src/game/ui/layout/LayoutExport.ts';
import { BUTTONS } from '../../art/Palette.ts';
import type { Pieces } from '../Layout.ts';
import { deco, group, image, label, layout, scaled, text } from '../Layout.ts';
import { TIMER_PANEL } from '../pictures/HudPictures.ts';
import { BACKPACK, BASKET, CLOCK, COIN, EYE, GNOME, HEART, TICK } from '../pictures/IconPictures.ts';
import { PALE_ROW, SELECTION } from '../pictures/KitPictures.ts';
import { SUN_RAYS } from '../pictures/ScenePictures.ts';
import { banner, ON_CREAM, panel, wordButton } from '../Widgets.ts';

/**
 * Options for the numbers at the right of a row. `LOSS` also sets the ink of the red button, while
 * `GAIN` leaves the ink to `text`.
 */
const GAIN = { size: 50, colour: '#D6EC3E' };
const LOSS = { size: 50, colour: '#FF300B', ink: BUTTONS.red.ink };

/** Rows have the size that code expects, and are scaled to the width of the panel. */
const ROW_SCALE = 1.32;
/**
 * `y` is a position on the page and is not multiplied. A row of 90 becomes 118.8 high, so with
 * rows 134 apart about 15 remain between them. Across, 668 becomes 881.76, which centres the row
 * on the page from its left edge at 99. The background goes in first, so that the content lies on
 * it.
 */
const row = (name: string, y: number, ...content: Pieces): LayoutNode =>
  scaled(ROW_SCALE, group(name, [99, y, 668, 90], deco([0, 0, 668, 90], PALE_ROW), ...content));

/**
 * Starts at 100 because the icons end before that; the furthest is the tick of the objective, at
 * 42 + 46 = 88.
 */
const caption = (words: string): LayoutNode =>
  label([100, 15, 260, 55], words, { size: 42, from: 'left', ...ON_CREAM });

/**
 * Code animates the numbers, draws the stars, and hides the last row if the run had no gnomes. The rows for energy and
 * backpack share one position: if energy was lost, code moves the backpack row and all rows below it down.
 */
export const runCompleteDialog = layout(
  { kind: 'dialog' },
  scaled(2, group('rays', [-100, -80, 640, 640], deco([0, 0, 640, 640], SUN_RAYS))),
  panel([36, 836, 1008, 870], 'panel'),
  scaled(1.4, group('stars', [77, 330, 661, 333])),
  group('title', [110, 760, 860, 176], banner([0, 0, 860, 176], 'Run Complete!', { name: 'run-complete', size: 92 })),
  scaled(
    1.2,
    group(
      'time-widget',
      [390, 936, 250.276, 152],
      deco([0, 0, 250.276, 152], TIMER_PANEL),
      text('time', [99, 45, 130, 66], '2:05', { size: 58, colour: '#F6C74F' }),
      deco([17, 37, 60, 76], CLOCK),
    ),
  ),
  row(
    'objective',
    1110,
    image('objective-glow', [0, 0, 668, 88], SELECTION),
    image('objective-icon', [19, 16, 61, 53], BASKET),
    image('objective-check', [42, 36, 46, 42], TICK),
    caption('Objective'),
    text('count', [560, 8, 84, 73], '3/3', GAIN),
  ),
  row(
    'lost-energy',
    1244,
    image('lost-energy-icon', [17, 8, 68, 71.9], HEART),
    caption('Energy'),
    text('lost-energy-amount', [584, 8, 66, 73], '-1', LOSS),
  ),
  row(
    'backpack',
    1244,
    image('backpack-mini-icon', [16, 11, 68, 63], BACKPACK),
    caption('Backpack'),
    image('coin-icon', [427, 14, 58, 58], COIN),
    text('amount', [510, 8, 136, 73], '+491', GAIN),
  ),
  row(
    'awakening',
    1378,
    image('awakening-icon', [23, 15, 54, 54], EYE),
    caption('Awakening'),
    text('number', [319, 22, 92, 44], '64%', { size: 38, ...ON_CREAM }),
    image('coin-icon', [427, 14, 58, 58], COIN),
    text('amount', [510, 8, 136, 73], '+120', GAIN),
  ),
  row(
    'treasure-hunt=Treasure Hunt',
    1512,
    image('gnome-icon=hunt-quest-gnome-icon', [25, 6, 49.7, 73], GNOME),
    caption('Treasure Hunt'),
    text('amount', [510, 8, 136, 73], '+2', GAIN),
  ),
  scaled(
    1.15,
    group('continue', [247, 1766, 510, 229], wordButton('green-button', [0, 0, 510, 229], 'green', 'Continue')),
  ),
);
