/*
 * Describes the dialog for refilling hearts, with a paid and a free button side by side.
 * Everything except the close button sits in the group `dialog`, so the constants below are
 * measured from its corner at 16, 612 and not from the page.
 */
import { BUTTONS } from '../../art/Palette.ts';
import { deco, group, image, layout, scaled, text } from '../Layout.ts';
import { CLOCK, COIN, HEART } from '../pictures/IconPictures.ts';
import { PILL } from '../pictures/KitPictures.ts';
import { THREE_HEARTS } from '../pictures/ScenePictures.ts';
import { closeBelow, faceWords, ON_CREAM, panel, sheetIn, skinnedGroup, title } from '../Widgets.ts';

/**
 * Ends at 104 + 1000 = 1104, the height of the group. On the page that is 612 + 1104 = 1716, the
 * number given to `closeBelow`.
 */
const PANEL = [0, 104, 1048, 1000] as const;
/**
 * At full size this button would reach 70 + 472 = 542 and overlap the free one, which starts at
 * 534. Scaled by 0.94 it is 443.68 wide and ends at 513.68, which leaves a gap of about 20.
 */
const PAID = [70, 788, 472, 233] as const;
const FREE = [534, 788, 472, 233] as const;
/** Scale of the two buttons. Code expects them to be 472 wide, which is too wide for the sheet. */
const SMALLER = 0.94;

export const refillEnergyDialog = layout(
  { kind: 'dialog' },
  group(
    'dialog',
    [16, 612, 1048, 1104],
    panel(PANEL),
    sheetIn(PANEL, 170),
    title(PANEL, 'Refill Energy', { name: 'title', width: 760 }),
    image('refill-picture', [324, 186, 400, 382.6], THREE_HEARTS),
    text('message', [124, 586, 800, 66], 'Refill all your hearts!', { size: 58, ...ON_CREAM }),
    group(
      'next-heart',
      [324, 672, 400, 76],
      deco([0, 0, 400, 76], PILL),
      deco([26, 9, 46, 58.3], CLOCK),
      text('time-left', [86, 11, 290, 54], 'Next in 12:40', { size: 44, colour: '#FFE27A' }),
    ),
    scaled(
      SMALLER,
      skinnedGroup(
        'green-button',
        PAID,
        'green',
        faceWords('button-text', PAID, 'Buy', { colour: 'green', size: 72, middle: 58 }),
        image('=coin-icon', [120, 99, 80, 80], COIN),
        text('coin-amount', [214, 99, 146, 80], '900', { size: 70, ink: BUTTONS.green.ink, from: 'left' }),
      ),
    ),
    scaled(
      SMALLER,
      skinnedGroup(
        'blue-button',
        FREE,
        'blue',
        faceWords('button-text', FREE, 'Free', { colour: 'blue', size: 72, middle: 58 }),
        text('energy-amount', [140, 99, 100, 80], '+1', { size: 70, ink: BUTTONS.blue.ink, from: 'left' }),
        image('=energy-icon', [248, 101, 72, 76.2], HEART),
      ),
    ),
  ),
  closeBelow('close-button', 1716),
);
