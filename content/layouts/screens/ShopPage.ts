import type { LayoutNode } from '../../../src/game/ui/layout/LayoutExport.ts';
import { BUTTONS } from '../../art/Palette.ts';
import { button, deco, group, hidden, image, label, layout, scaled, text } from '../Layout.ts';
import {
  BACKPACK_BOOSTER,
  COMPASS,
  FROZEN_CLOCK,
  HEART,
  INFINITY,
  MARKET_STALL,
  SCARECROW,
  TICK,
  TIME_BOOSTER,
  WINGED_BOOT,
} from '../pictures/IconPictures.ts';
import { BADGE, CLOSE, PILL, SMALL_BUTTON, SOFT_GLOW, slotTile } from '../pictures/KitPictures.ts';
import {
  AWNING,
  FOOT_BOARD,
  HEADER_BOARD,
  LARK,
  NAMED_CARD,
  PLAIN_CARD,
  SHOP_GROUND,
  SPECIAL_CARD,
} from '../pictures/PagePictures.ts';
import { COIN_PICTURES, SALE_BURST } from '../pictures/TreasurePictures.ts';
import type { UiPicture } from '../UiPicture.ts';
import { skinnedButton } from '../Widgets.ts';

/** The price button. Code replaces it with a tick once the offer has been bought. */
const price = (x: number, y: number, name = 'purchase'): LayoutNode[] => [
  button(
    name,
    [x, y, 292, 116],
    deco([-4, -4, 300, 138], SMALL_BUTTON),
    text('price=Continue', [0, 0, 292, 116], '$4.99', { size: 62, ink: BUTTONS.green.ink }),
  ),
  hidden(image('bought', [x + 88, y + 6, 116, 97], TICK)),
];

/** Labels of a booster's pieces, by which tools find them. */
const SHOP_PACK_BOOSTER_ICON_LABEL = 'shop-pack-booster-icon';
const SHOP_BOOSTER_AMOUNT_BADGE_LABEL = 'shop-booster-amount-badge';

/** All boosters that a bundle can contain. Code hides those that it does not. */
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
    `${name}=booster-slot`,
    [(index % 3) * 147, 7 + Math.floor(index / 3) * 137, 132, 136],
    deco([0, 0, 132, 136], slotTile(132, 136)),
    image(`${SHOP_PACK_BOOSTER_ICON_LABEL}=skill-icons`, [8, 18, 106, 106], booster),
    image(`${SHOP_BOOSTER_AMOUNT_BADGE_LABEL}=icon-notif/amount`, [72, -18, 74, 74], BADGE),
    text('count=amount', [72, -19, 74, 74], '3', { size: 46, ink: BUTTONS.red.ink }),
  ),
);

/** An offer of several items. Code shows `special` if it has a badge, and `extra-offer-block` for unlimited energy. */
export const shopBundle = layout(
  { kind: 'part', size: [1030, 600] },
  group(
    '=pack-1',
    [0, 0, 1030, 600],
    deco([0, 0, 1030, 600], NAMED_CARD),
    hidden(image('special', [0, 0, 1030, 600], SPECIAL_CARD)),
    group(
      'goods=art-content',
      [20, 132, 390, 440],
      deco([-5, -10, 400, 400], SOFT_GLOW),
      image('coins', [0, 0, 390, 330], COIN_PICTURES['few-coins']),
      text('coin-amount', [45, 336, 300, 80], 'x1000', { size: 72, colour: '#D6EC3E' }),
    ),
    group('boosters', [566, 136, 426, 280], ...boosterSlots),
    price(633, 430),
    text('pack-name', [196, -30, 638, 191], 'Starter Pack', { size: 84 }),
    scaled(
      1.3,
      group(
        'sale-widget',
        [-18, -30, 164, 164],
        image('=sale-badge', [0, 0, 164, 164], SALE_BURST),
        text('sale-text', [24.5, 42, 115, 77], 'Limited\nOffer', { size: 32, ink: BUTTONS.red.ink }),
      ),
    ),
    group(
      'extra-offer-block',
      [408, 143, 140, 273],
      deco([0, 0, 140, 273], slotTile(140, 273)),
      deco([14, 40, 112, 118], HEART),
      deco([28, 70, 84, 42], INFINITY),
      deco([8, 186, 124, 64], PILL),
      text('time-amount', [10, 188, 120, 58], '5h', { size: 52, colour: '#FFE27A' }),
    ),
  ),
);

export const shopCoins = layout(
  { kind: 'part', size: [1030, 196] },
  group(
    '=coin-pack-1',
    [0, 0, 1030, 196],
    deco([0, 0, 1030, 196], PLAIN_CARD),
    image('coins', [32, -18, 220, 186], COIN_PICTURES['few-coins']),
    text('coin-amount', [250, 6, 450, 167], '10 000', { size: 84 }),
    price(704, 30, 'purchase=btn-primary'),
  ),
);

export const shopPage = layout(
  { kind: 'page' },
  image('=shop-bg', [0, -200, 1080, 2600], SHOP_GROUND),
  group('scroll_content=scroll_viewport', [25, 206, 1030, 2194]),
  // The board starts above the page, because the page moves down below a notch.
  image('=top-panel', [0, -200, 1080, 474], HEADER_BOARD),
  deco([0, 252, 1080, 83], AWNING),
  text('=shop-title', [30, 86, 200, 96], 'Shop', { size: 84 }),
  group('balance=currency-widgets', [242, 84, 611, 152]),
  // The close button replaces the lark when the shop covers another screen.
  image('lark', [890, 92, 150, 146], LARK),
  hidden(image('close-button', [920, 68, 127, 127], CLOSE)),
);

/** Button from the short shop to the full one. Code moves it above the system's navigation bar. */
export const shopFoot = layout(
  { kind: 'page' },
  deco([0, 2092, 1080, 500], FOOT_BOARD),
  skinnedButton(
    'more-offers',
    [219, 2124, 642, 176],
    'green',
    deco([50, 30, 100, 94], MARKET_STALL),
    label([150, 42, 450, 70], 'More Offers?', { size: 66, ink: BUTTONS.green.ink }),
  ),
);
