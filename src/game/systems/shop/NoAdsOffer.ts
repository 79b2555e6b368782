import type { InGameBoosterId } from '../Boosters.ts';
import type { InfiniteBoosterKind } from '../InfiniteBoosters.ts';

export const NO_ADS_PRODUCT_ID = 'burrowlark.no_ads';
/** Shown until the store reports the price. */
export const NO_ADS_FALLBACK_PRICE_LABEL = '$3.99';

export const NO_ADS_OFFER_COINS = 2500;
/** Number of each in-game booster in the offer. */
export const NO_ADS_OFFER_BOOSTER_COUNT = 1;
export const NO_ADS_OFFER_IN_GAME_BOOSTERS = [
  'compass',
  'scarecrow',
  'freeze',
  'speed',
] as const satisfies readonly InGameBoosterId[];
export const NO_ADS_OFFER_INFINITE_KINDS: readonly InfiniteBoosterKind[] = ['backpack', 'time'];
export const NO_ADS_OFFER_INFINITE_DURATION = '1h';

export function isNoAdsProductId(productId: string): boolean {
  return productId.trim() === NO_ADS_PRODUCT_ID;
}

/** Returns the store's price, or the fallback as long as the store has told none. */
export function resolveNoAdsPriceLabel(label: string | null | undefined): string {
  return label?.trim() || NO_ADS_FALLBACK_PRICE_LABEL;
}
