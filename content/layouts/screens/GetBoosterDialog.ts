/*
 * Builds a single dialog as data: `layout` gets the pieces in drawing order, so panel, sheet and
 * glow come before the icon and texts that lie on them. Pieces inside `button` and `group` are
 * placed from the corner of that parent, the others from the corner of the page. The empty group
 * `infinity` has no size and marks 540, 1077, the shared centre of the glow and the booster icon.
 */
import { BUTTONS } from '../../art/Palette.ts';
import { button, deco, group, image, layout, text } from '../Layout.ts';
import { COIN, COMPASS } from '../pictures/IconPictures.ts';
import { BALANCE_PILL, SOFT_GLOW, WELL } from '../pictures/KitPictures.ts';
import { closeBelow, faceWords, ON_CREAM, panel, ribbon, sheetIn, skin } from '../Widgets.ts';

/**
 * The lower edge, 720 + 1000 = 1720, is repeated as a plain number in `closeBelow`, so both must
 * change together.
 */
const PANEL = [36, 720, 1008, 1000] as const;
/**
 * Centred on the page of 1080, as 304 + 472 + 304. Only the size goes into the skin, which starts
 * at 0, 14 inside the button.
 */
const BUTTON = [304, 1394, 472, 233] as const;

/** Sells boosters. It also serves for claiming them and for unlimited ones: code sets all texts and the price. */
export const getBoosterDialog = layout(
  { kind: 'dialog' },
  panel(PANEL),
  sheetIn(PANEL, 786),
  ribbon([180, 642, 720, 176]),
  text('title=shop', [301, 676, 478, 110], 'Get Booster', { size: 83, ink: BUTTONS.red.ink }),
  deco([260, 912, 560, 330], WELL),
  image('=booster', [330, 867, 420, 420], SOFT_GLOW),
  image('booster-icon', [415, 952, 250, 250], COMPASS),
  group('infinity', [540, 1077, 0, 0]),
  text('booster-name', [260, 828, 560, 70], 'Compass x3', { size: 60, ...ON_CREAM }),
  text('booster-info', [116, 1265, 848, 110], 'Points to goal crops for 15 seconds.', { size: 44, ...ON_CREAM }),
  button(
    'green-button',
    BUTTON,
    skin([0, 14, BUTTON[2], BUTTON[3]], 'green'),
    faceWords('action=start', BUTTON, 'Buy', { colour: 'green', size: 68, middle: 64 }),
    image('coin-icon', [120, 108, 74, 74], COIN),
    text('price=amount', [214, 106, 155, 80], '900', { size: 64, ink: BUTTONS.green.ink }),
  ),
  closeBelow('close-button', 1720),
  group(
    'balance',
    [398, 524, 284, 100],
    deco([0, 0, 284, 100], BALANCE_PILL),
    deco([6, 4, 92, 92], COIN),
    text('coins', [108, 22, 160, 55], '2450', { size: 48 }),
  ),
);
