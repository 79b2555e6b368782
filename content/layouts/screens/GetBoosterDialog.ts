import { BUTTONS } from '../../art/Palette.ts';
import { button, deco, image, layout, text } from '../Layout.ts';
import { COIN, COMPASS } from '../pictures/IconPictures.ts';
import { SOFT_GLOW, WELL } from '../pictures/KitPictures.ts';
import { closeBelow, faceWords, ON_CREAM, panel, ribbon, sheetIn, skin } from '../Widgets.ts';

const PANEL = [36, 720, 1008, 1000] as const;
const BUTTON = [304, 1394, 472, 233] as const;

/** Also claims a booster and sells endless ones: code writes title, name, words and price into their boxes. */
export const getBoosterDialog = layout(
  { kind: 'dialog' },
  panel(PANEL),
  sheetIn(PANEL, 786),
  ribbon([180, 642, 720, 176]),
  text('title', [301, 676, 478, 110], 'Get Booster', { size: 83, ink: BUTTONS.red.ink }),
  deco([260, 912, 560, 330], WELL),
  deco([370, 915, 325, 325], SOFT_GLOW),
  image('booster-icon', [440, 969, 185, 190], COMPASS),
  text('booster-name', [378, 831, 325, 66], 'Compass x3', { size: 50 }),
  text('booster-info', [96, 1265, 888, 132], 'Points to rare crops for 15 seconds.', { size: 50, ...ON_CREAM }),
  button(
    'green-button',
    BUTTON,
    skin([0, 14, BUTTON[2], BUTTON[3]], 'green'),
    faceWords('action', BUTTON, 'Buy', { colour: 'green', size: 72, middle: 60 }),
    image('coin-icon', [120, 107, 80, 80], COIN),
    text('price', [214, 104, 155, 87], '900', { size: 70, ink: BUTTONS.green.ink }),
  ),
  closeBelow('close-button', 1720),
);
