import { place } from '../../art/Svg.ts';
import type { ChestLook } from '../../drawings/Treasures.ts';
import {
  CHESTS,
  coinPile,
  GRAND_PARCEL,
  MYSTERY_PARCEL,
  moneySack,
  OLD_GREY_CHEST,
  parcel,
  starburst,
  treasureChest,
} from '../../drawings/Treasures.ts';
import type { UiPicture } from '../UiPicture.ts';
import { icon } from './IconPictures.ts';

const chest = (name: string, look: ChestLook): UiPicture =>
  icon(`shared/chest-${name}`, [240, 212], () => treasureChest(look));

/** Of a winning streak: its number is the index. */
export const STREAK_CHESTS = CHESTS.map((look, index) => chest(String(index), look));
export const LOCKED_CHEST = chest('locked', OLD_GREY_CHEST);

export const FEW_COINS = icon('shoppage/few-coins', [200, 172], () => coinPile(2));
export const MANY_COINS = icon('shoppage/many-coins', [200, 172], () => coinPile(4));
export const COIN_CHEST = icon('shoppage/coin-chest', [200, 172], async () =>
  treasureChest({ ...(CHESTS[1] ?? OLD_GREY_CHEST), isOpen: true }),
);

/** What bundles bring: a sack among coins. */
export const SACK_AND_COINS = icon(
  'shoppage/sack-and-coins',
  [390, 330],
  async () =>
    place(0, -12, await moneySack(), { scale: 1.1 }) +
    place(-46, 40, await coinPile(3), { scale: 0.62 }) +
    place(46, 42, await coinPile(3), { scale: 0.62 }) +
    place(0, 52, await coinPile(2), { scale: 0.62 }),
);
export const COIN_PILE = icon('no-ads-offer-dialog/coins', [340, 230], () => coinPile(4));

export const MYSTERY_BOX = icon('daily-rewards/mystery-box', [147, 154], () => parcel(MYSTERY_PARCEL));
export const GRAND_BOX = icon('daily-rewards/grand-box', [243, 256], () => parcel(GRAND_PARCEL));
export const SALE_BURST = icon('shoppage/sale-burst', [164, 164], starburst);
