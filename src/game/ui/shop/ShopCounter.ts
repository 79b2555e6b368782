import type { PointData } from 'pixi.js';
import type { BundleOffer, CoinPackOffer, ShopOffer } from '../../systems/shop/ShopOffers.ts';

export interface ShopAssortment {
  bundleOffers: readonly BundleOffer[];
  coinPackOffers: readonly CoinPackOffer[];
}

/** Provides the offers of a shop page, and sells them. */
export interface ShopCounter {
  /** True while a purchase is waiting for the store's answer. */
  readonly isBusy: boolean;
  listOffers(): ShopAssortment;
  getPriceLabel(offer: ShopOffer): string;
  isSoldOut(offer: ShopOffer): boolean;
  /** Resolves to whether the player has received the items, which fly from `sourceGlobal`. */
  buy(offer: ShopOffer, sourceGlobal: PointData): Promise<boolean>;
}
