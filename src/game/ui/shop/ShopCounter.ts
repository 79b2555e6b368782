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
  listOffers(): ShopAssortment;
  getPriceLabel(offer: ShopOffer): string;
  /** Hears where the price was tapped: from there the goods will fly. */
  buy(offer: ShopOffer, sourceGlobal: PointData): void;
  askForEndlessBooster(offer: InfiniteBoosterOffer): void;
}
