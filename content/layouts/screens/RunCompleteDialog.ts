import type { LayoutNode } from '../../../src/game/ui/layout/LayoutExport.ts';
import type { Pieces } from '../Layout.ts';
import { button, deco, group, image, layout, text } from '../Layout.ts';
import { TIMER_PANEL } from '../pictures/HudPictures.ts';
import { BASKET, CLOCK, COIN, EYE, GNOME, SMALL_BACKPACK } from '../pictures/IconPictures.ts';
import { ROW } from '../pictures/KitPictures.ts';
import { banner, faceWords, skin } from '../Widgets.ts';

const LIME = '#D6EC3E';
const BUTTON = [285, 1586, 510, 229] as const;

const row = (name: string, y: number, ...content: Pieces): LayoutNode =>
  group(name, [214, y, 668, 90], image('complete-panel', [0, 0, 668, 90], ROW), ...content);

/** Everything stands on the dimmed field; code counts the numbers up and draws the stars. */
export const runCompleteDialog = layout(
  { name: 'run-complete', kind: 'dialog' },
  button(
    'green-button',
    BUTTON,
    skin([-8, -8, 526, 257], 'green'),
    faceWords('deco-label', BUTTON, 'Continue', { colour: 'green', size: 86, middle: 104 }),
  ),
  group('stars', [209, 575, 661, 333]),
  banner('run-complete', [110, 383, 860, 176], 'Run Complete!', 96),
  row(
    'objective',
    1121,
    text('row-label', [100, 15, 260, 55], 'Objective', { size: 48, from: 'left' }),
    image('objective-icon', [19, 16, 61, 53], BASKET),
    text('count', [560, 8, 84, 73], '3/3', { size: 64, colour: LIME }),
  ),
  row(
    'backpack',
    1231,
    text('row-label', [100, 15, 260, 55], 'Backpack ', { size: 48, from: 'left' }),
    image('coin-icon', [427, 14, 58, 58], COIN),
    text('amount', [510, 8, 136, 73], '+491', { size: 64, colour: LIME }),
  ),
  row(
    'awakening',
    1341,
    group(
      'awakening-widget',
      [23, 17, 160, 56],
      image('awakening-icon', [0, 0, 54, 54], EYE),
      text('number', [75, 9, 78, 44], '64%', { size: 38 }),
    ),
    text('row-label', [196, 22, 190, 44], 'Awakening', { size: 38, from: 'left' }),
    image('coin-icon', [427, 14, 58, 58], COIN),
    text('amount', [510, 8, 136, 73], '+120', { size: 64, colour: LIME }),
  ),
  row(
    'Treasure Hunt',
    1451,
    text('amount', [572, 8, 76, 73], '+2', { size: 64, colour: LIME }),
    text('number', [92, 24, 238, 44], 'Treasure Hunt', { size: 38 }),
    image('hunt-quest-gnome-icon', [22, 6, 49.7, 73], GNOME),
  ),
  group(
    'time-widget',
    [402.362, 924, 250.276, 152],
    image('time-bg', [0, 0, 250.276, 152], TIMER_PANEL),
    text('time', [99, 45, 130, 66], '2:05', { size: 58, colour: '#F6C74F' }),
    deco([17, 37, 60, 76], CLOCK),
  ),
  image('backpack-mini-icon', [230, 1244, 68, 63], SMALL_BACKPACK),
);
