import { BUTTONS } from '../../art/Palette.ts';
import type { Pieces } from '../Layout.ts';
import { button, deco, group, hidden, image, label, layout, text } from '../Layout.ts';
import {
  BACKPACK_BOOSTER,
  COIN,
  COMPASS,
  FROZEN_CLOCK,
  HEART,
  INFINITY,
  MARKET_STALL,
  SCARECROW,
  TIME_BOOSTER,
  WINGED_BOOT,
} from '../pictures/IconPictures.ts';
import { BADGE, CLOSE, PILL, ROW, SMALL_BUTTON, slotTile } from '../pictures/KitPictures.ts';
import { AWNING, COIN_CARD, HEADER_BOARD, OFFER_CARD, SHOP_BOARD, SHOP_GROUND } from '../pictures/PagePictures.ts';
import { COIN_CHEST, FEW_COINS, MANY_COINS, SACK_AND_COINS, SALE_BURST } from '../pictures/TreasurePictures.ts';
import type { UiPicture } from '../UiPicture.ts';
import { skinnedButton } from '../Widgets.ts';

const price = (): Pieces => [
  deco([-4, -4, 300, 138], SMALL_BUTTON),
  text('price', [0, 0, 292, 116], '$4.99', { size: 58, ink: BUTTONS.green.ink }),
];

/** What a bundle may hold; code hides what it does not. */
const SLOTS: readonly (readonly [name: string, booster: UiPicture])[] = [
  ['compass', COMPASS],
  ['scarecrow', SCARECROW],
  ['freeze', FROZEN_CLOCK],
  ['speed', WINGED_BOOT],
  ['time', TIME_BOOSTER],
  ['backpack', BACKPACK_BOOSTER],
];

const boosterSlots = SLOTS.map(([name, booster], index) =>
  group(
    name,
    [(index % 3) * 147, 7 + Math.floor(index / 3) * 137, 132, 136],
    deco([0, 0, 132, 136], slotTile(132, 136)),
    deco([12, 12, 108, 112], booster),
    deco([71, 0, 61, 61], BADGE),
    text('count', [81, 10, 41, 41], '3', { size: 36 }),
  ),
);

/** One offer of several things. Some are on sale, some bring endless energy for a while. */
export const shopBundle = layout(
  { kind: 'part', size: [1030, 600] },
  deco([0, 0, 1030, 600], OFFER_CARD),
  deco([24, 156, 390, 330], SACK_AND_COINS),
  text('coin-amount', [116, 492, 206, 71], 'x1000', { size: 62, colour: '#D6EC3E' }),
  group('boosters', [566, 147, 426, 280], ...boosterSlots),
  button('purchase', [633, 436, 292, 116], ...price()),
  text('pack-name', [196, -22, 638, 191], 'Starter Pack', { size: 84, ink: BUTTONS.plum.ink }),
  group(
    'sale-widget',
    [-11, -24, 164, 164],
    deco([0, 0, 164, 164], SALE_BURST),
    text('sale-text', [24.5, 42, 115, 77], 'Limited\nOffer', { size: 28, ink: BUTTONS.red.ink }),
  ),
  group(
    'extra-offer-block',
    [404, 154, 148, 273],
    deco([0, 0, 148, 273], ROW),
    deco([24, 40, 100, 105.8], HEART),
    text('time-amount', [29.5, 168, 89, 57], '5h', { size: 50, colour: '#D6EC3E' }),
  ),
);

/** An offer of coins alone; code shows the picture that fits their number. */
export const shopCoins = layout(
  { kind: 'part', size: [1030, 196] },
  deco([0, 0, 1030, 196], COIN_CARD),
  image('few-coins', [34, 8, 200, 172], FEW_COINS),
  hidden(image('many-coins', [34, 8, 200, 172], MANY_COINS)),
  hidden(image('coin-chest', [34, 8, 200, 172], COIN_CHEST)),
  text('coin-amount', [244, 6, 450, 167], '10 000', { size: 84 }),
  button('purchase', [702, 32, 292, 116], ...price()),
);

/** A booster that is endless for a while, sold for coins. Two of them stand side by side. */
export const shopEndless = layout(
  { kind: 'part', size: [505, 300] },
  deco([0, 0, 505, 300], COIN_CARD),
  image('booster', [52, 30, 130, 130], BACKPACK_BOOSTER),
  deco([212, 62, 240, 66], PILL),
  deco([228, 74, 84, 42], INFINITY),
  text('duration', [322, 68, 120, 54], '15m', { size: 50, colour: '#D6EC3E' }),
  button(
    'purchase',
    [106, 158, 292, 116],
    deco([-4, -4, 300, 138], SMALL_BUTTON),
    deco([28, 22, 72, 72], COIN),
    text('price', [104, 18, 164, 80], '4500', { size: 58, ink: BUTTONS.green.ink }),
  ),
);

export const shopPage = layout(
  { kind: 'page' },
  deco([0, 0, 1080, 2400], SHOP_GROUND),
  group('scroll_content', [25, 206, 1030, 2194]),
  // The board reaches above the page, which moves down below a notch.
  deco([0, -200, 1080, 474], HEADER_BOARD),
  deco([1, 0, 1078, 206], SHOP_BOARD),
  deco([0, 252, 1080, 83], AWNING),
  label([30, 106, 200, 96], 'Shop', { size: 84 }),
  // The upper right corner belongs to a close button.
  group('balance', [242, 104, 611, 152]),
);

/** Lies over the shop where that opens over something else. Code moves head and foot clear of notches. */
export const shopOverlay = layout(
  { kind: 'page' },
  group('head', [0, 0, 1080, 200], image('close-button', [920, 39, 127, 127], CLOSE)),
  group(
    'foot',
    [0, 0, 1080, 2337],
    skinnedButton(
      'more-offers',
      [219, 2120, 642, 176],
      'green',
      deco([50, 30, 100, 94], MARKET_STALL),
      label([150, 42, 450, 70], 'More Offers?', { size: 66, ink: BUTTONS.green.ink }),
    ),
  ),
);
