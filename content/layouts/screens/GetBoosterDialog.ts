import { BUTTONS } from '../../art/Palette.ts';
import { button, deco, group, image, layout, scaled, text } from '../Layout.ts';
import { COIN, sampleBooster } from '../pictures/IconPictures.ts';
import { SOFT_GLOW, WELL } from '../pictures/KitPictures.ts';
import { closeBelow, faceWords, ON_CREAM, panel, ribbon, sheetIn, skin } from '../Widgets.ts';

const PANEL = [36, 720, 1008, 1000] as const;
const BUTTON = [304, 1394, 472, 233] as const;

/** Also claims a booster and sells endless ones: code writes title, name, words and price into their boxes. */
export const getBoosterDialog = layout(
  { name: 'get-booster-dialog', kind: 'dialog' },
  panel(PANEL, 'dialog-back'),
  sheetIn(PANEL, 786),
  ribbon([180, 642, 720, 176]),
  scaled(
    1.5,
    group(
      'shop-title',
      [78.75, 649, 615, 109],
      text('shop', [148, 18, 319, 73], 'Get Booster', { size: 55, ink: BUTTONS.red.ink }),
    ),
  ),
  group(
    'inner-info',
    [73, 806, 934, 600],
    deco([187, 106, 560, 330], WELL),
    group(
      'booster',
      [327, 139, 280, 264],
      image('booster-bg', [-30, -30, 325, 325], SOFT_GLOW),
      image('booster-icon', [42, 23.868, 181, 190], sampleBooster(181, 190)),
    ),
    text('booster-name', [305, 25, 325, 66], 'Compass x3', { size: 50 }),
    text('booster-info', [23, 459, 888, 132], 'Points to rare crops for 15 seconds.', { size: 50, ...ON_CREAM }),
  ),
  button(
    'green-button',
    BUTTON,
    // Code knows the heights of word and price, and that a word alone stands in the middle.
    skin([0, 14, BUTTON[2], BUTTON[3]], 'green'),
    faceWords('start', BUTTON, 'Buy', { colour: 'green', size: 72, middle: 60 }),
    image('coin-icon', [120, 107, 80, 80], COIN),
    text('amount', [214, 104, 155, 87], '900', { size: 70, ink: BUTTONS.green.ink }),
  ),
  closeBelow('close-button', 1720),
);
