import { place } from '../../art/Svg.ts';
import { coinChest, coinHeap, coinSack, coinSacks, coinTreasure, coinTub, fewCoins } from '../../drawings/CoinHeaps.ts';
import type { ChestLook } from '../../drawings/Treasures.ts';
import {
  CHESTS,
  GRAND_PARCEL,
  MYSTERY_PARCEL,
  OLD_GREY_CHEST,
  parcel,
  starburst,
  treasureChest,
} from '../../drawings/Treasures.ts';
import type { UiPicture } from '../UiPicture.ts';
import { uiPicture } from '../UiPicture.ts';
import { icon } from './IconPictures.ts';

const chest = (name: string, look: ChestLook): UiPicture =>
  icon(`shared/chest-${name}`, [240, 212], () => treasureChest(look));

/** Chests of a winning streak; the index is the length of the streak. */
export const STREAK_CHESTS = CHESTS.map((look, index) => chest(String(index), look));
export const LOCKED_CHEST = chest('locked', OLD_GREY_CHEST);

const coins = (name: string, draw: () => Promise<string>, scale: number): UiPicture =>
  uiPicture(`shoppage/${name}`, [390, 330], async (w, h) => place(w / 2, h - 8, await draw(), { scale }));

export const COIN_PICTURES = {
  'few-coins': coins('few-coins', fewCoins, 1.25),
  'coin-sack': coins('coin-sack', coinSack, 1.12),
  'coin-sacks': coins('coin-sacks', coinSacks, 0.92),
  'coin-tub': coins('coin-tub', coinTub, 0.92),
  'coin-chest': coins('coin-chest', coinChest, 0.88),
  'coin-treasure': coins('coin-treasure', coinTreasure, 0.91),
};

export const COIN_HEAP = icon('no-ads-offer-dialog/coins', [340, 230], coinHeap);

export const MYSTERY_BOX = icon('daily-rewards/mystery-box', [147, 154], () => parcel(MYSTERY_PARCEL));
export const GRAND_BOX = icon('daily-rewards/grand-box', [243, 256], () => parcel(GRAND_PARCEL));
export const SALE_BURST = icon('shoppage/sale-burst', [164, 164], starburst);
