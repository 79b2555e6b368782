import type { PointData } from 'pixi.js';
import type { InfiniteBoosterOffer } from '../../systems/InfiniteBoosterOffers.ts';
import type { BundleOffer, CoinPackOffer, ShopOffer } from '../../systems/shop/ShopOffers.ts';

/** What is on sale right now. */
export interface ShopAssortment {
  bundles: readonly BundleOffer[];
  coinPacks: readonly CoinPackOffer[];
  /** For coins. */
  endlessBoosters: readonly InfiniteBoosterOffer[];
}

/** Who stands behind the offers of a shop. */
export interface ShopCounter {
  /** True while the store has not answered to the last purchase. */
  readonly isBusy: boolean;
  listOffers(): ShopAssortment;
  getPriceLabel(offer: ShopOffer): string;
  isSoldOut(offer: ShopOffer): boolean;
  /** The goods fly from where the price was tapped. Resolves to true if they are the player's now. */
  buy(offer: ShopOffer, sourceGlobal: PointData): Promise<boolean>;
  askForEndlessBooster(offer: InfiniteBoosterOffer): void;
}
