import type { LayoutNode } from '../../../src/game/ui/layout/LayoutExport.ts';
import { BUTTONS } from '../../art/Palette.ts';
import type { Pieces } from '../Layout.ts';
import { button, deco, group, image, layout, text } from '../Layout.ts';
import { HEART } from '../pictures/IconPictures.ts';
import { BADGE, ROW, SMALL_BUTTON, slotTile } from '../pictures/KitPictures.ts';
import { AWNING, COIN_CARD, HEADER_BOARD, OFFER_CARD, SHOP_BOARD, SHOP_GROUND } from '../pictures/PagePictures.ts';
import { COIN_CHEST, FEW_COINS, MANY_COINS, SACK_AND_COINS, SALE_BURST } from '../pictures/TreasurePictures.ts';
import type { UiPicture } from '../UiPicture.ts';

const price = (): Pieces => [
  // Code writes the price into the middle of the button's box: the skin stands so that this is its face's middle.
  deco([-4, -4, 300, 138], SMALL_BUTTON),
  text('Continue', [0, 0, 291.942, 115.907], '$4.99', { size: 58, ink: BUTTONS.green.ink }),
];

const SLOT_COLUMNS = [0, 147, 294];
const SLOT_ROWS = [7, 144];

const boosterSlots = (): LayoutNode[] =>
  SLOT_ROWS.flatMap((y) =>
    SLOT_COLUMNS.map((x) =>
      group(
        'booster-slot',
        [x, y, 132, 136],
        deco([0, 0, 132, 136], slotTile(132, 136)),
        group('skill-icons', [0, 0, 132, 136]),
        group(
          'icon-notif/amount',
          [71, 0, 61, 61],
          deco([0, 0, 61, 61], BADGE),
          text('amount', [10, 10, 41, 41], '3', { size: 36 }),
        ),
      ),
    ),
  );

/** Cards are templates: code fills copies of them and lays them out one below the other. */
const bundleCard = (name: string, y: number, ...extras: Pieces): LayoutNode =>
  group(
    name,
    [0, y, 1030, 600],
    deco([0, 0, 1030, 600], OFFER_CARD),
    group(
      'art-content',
      [24, 150, 390, 430],
      deco([0, 6, 390, 330], SACK_AND_COINS),
      text('coin-amount', [92, 342, 206, 71], 'x1000', { size: 62, colour: '#D6EC3E', from: 'corner' }),
    ),
    group('boosters', [566, 147, 426, 280], ...boosterSlots()),
    button('purchase', [633, 436, 292, 116], ...price()),
    text('pack-name', [196, -22, 638, 191], 'Starter Pack', { size: 84, ink: BUTTONS.plum.ink, from: 'corner' }),
    ...extras,
  );

const coinCard = (number: number, y: number, coins: UiPicture): LayoutNode =>
  group(
    `coin-pack-${number}`,
    [0, y, 1030, 196],
    deco([0, 0, 1030, 196], COIN_CARD),
    deco([34, 8, 200, 172], coins),
    text('coin-amount', [244, 6, 450, 167], '10 000', { size: 84, from: 'corner' }),
    group('btn-primary', [702, 32, 292, 116], ...price()),
  );

export const shopPage = layout(
  { name: 'shoppage', kind: 'screen' },
  image('shop-bg', [0, 0, 1080, 2400], SHOP_GROUND),
  group(
    'scroll_content',
    [25, 206, 1030, 2194],
    group(
      'scroll_viewport',
      [0, 0, 1030, 2194],
      bundleCard(
        'pack-1',
        166,
        group(
          'sale-widget',
          [-11, -24, 164, 164],
          image('sale-badge', [0, 0, 164, 164], SALE_BURST),
          text('sale-text', [24.5, 42, 115, 77], 'Limited\nOffer', { size: 28, ink: BUTTONS.red.ink, from: 'corner' }),
        ),
      ),
      bundleCard(
        'pack-2',
        785,
        group(
          'extra-offer-block',
          [404, 154, 148, 273],
          deco([0, 0, 148, 273], ROW),
          deco([24, 40, 100, 105.8], HEART),
          text('time-amount', [29.5, 168, 89, 57], '5h', { size: 50, colour: '#D6EC3E', from: 'corner' }),
        ),
      ),
      coinCard(1, 1404, FEW_COINS),
      coinCard(2, 1616, MANY_COINS),
      coinCard(3, 1828, COIN_CHEST),
    ),
  ),
  deco([0, 0, 1080, 274], HEADER_BOARD),
  image('top-panel', [1, 0, 1078, 206], SHOP_BOARD),
  deco([0, 252, 1080, 83], AWNING),
  text('shop-title', [30, 142, 200, 96], 'Shop', { size: 84 }),
  // The home screen's own balances take this place; the upper right corner belongs to a close button.
  group('currency-widgets', [242, 140, 611, 152]),
);
