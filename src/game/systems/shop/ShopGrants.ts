import { markNoAdsPurchased } from '../InterstitialOptOut.ts';
import type { Reward } from '../Reward.ts';
import { applyDailyReward } from '../Reward.ts';
import type { SaveData } from '../SaveData.ts';
import { isNoAdsProductId, NO_ADS_PRODUCT_ID } from './NoAdsOffer.ts';
import { listOfferRewards, NO_ADS_REWARDS } from './OfferContents.ts';
import type { ShopOffer } from './ShopOffers.ts';
import { findShopOfferByProductId, isLimitedShopOffer, isShopOfferAvailable, SHOP_OFFERS } from './ShopOffers.ts';

// The store may report one purchase several times. The transaction id is saved together with the reward, so each
// purchase is rewarded exactly once. Every paid purchase is rewarded, even of an offer that is sold only once: a slow
// store or a second page of the game may have sold it again.

/** Ids of everything that is sold for real money. */
export const PRODUCT_IDS: readonly string[] = [...SHOP_OFFERS.map(({ productId }) => productId), NO_ADS_PRODUCT_ID];

export interface PurchaseGrant {
  /** The same save object as before if nothing was granted. */
  saveData: SaveData;
  granted: boolean;
  /** Whether the transaction was rewarded before. */
  alreadyGranted: boolean;
}

export interface PaidTransaction {
  transactionId: string;
  now: number;
}

/** Whether the product is sold only once and the player has already bought it. */
export function isSoldOut(save: SaveData, productId: string): boolean {
  if (isNoAdsProductId(productId)) return save.noAds;
  const offer = findShopOfferByProductId(productId);
  return offer !== null && !isShopOfferAvailable(save, offer);
}

/** Returns null for a product that this game does not sell. */
export function grantPurchasedProduct(save: SaveData, productId: string, paid: PaidTransaction): PurchaseGrant | null {
  if (isNoAdsProductId(productId)) return grantNoAdsOfferReward(save, paid);
  const offer = findShopOfferByProductId(productId);
  return offer && grantShopOfferPurchase(save, offer, paid);
}

export function grantShopOfferPurchase(
  save: SaveData,
  offer: ShopOffer,
  { transactionId, now }: PaidTransaction,
): PurchaseGrant {
  const id = requireTransactionId(transactionId, offer.productId);
  if (save.validatedPurchaseTransactions.includes(id)) return { saveData: save, granted: false, alreadyGranted: true };
  let next = recordTransaction(save, id);
  if (isLimitedShopOffer(offer.id) && isShopOfferAvailable(save, offer)) {
    next = { ...next, purchasedLimitedShopOfferIds: [...next.purchasedLimitedShopOfferIds, offer.id] };
  }
  return { saveData: addRewards(next, listOfferRewards(offer), now), granted: true, alreadyGranted: false };
}

export function grantNoAdsOfferReward(save: SaveData, { transactionId, now }: PaidTransaction): PurchaseGrant {
  const id = requireTransactionId(transactionId, NO_ADS_PRODUCT_ID);
  if (save.validatedPurchaseTransactions.includes(id)) return { saveData: save, granted: false, alreadyGranted: true };
  const next = markNoAdsPurchased(recordTransaction({ ...save, noAds: true }, id));
  return { saveData: addRewards(next, NO_ADS_REWARDS, now), granted: true, alreadyGranted: false };
}

function addRewards(save: SaveData, rewards: readonly Reward[], now: number): SaveData {
  return rewards.reduce((next, reward) => applyDailyReward(next, reward, { now }), save);
}

function requireTransactionId(transactionId: string, productId: string): string {
  const id = transactionId.trim();
  if (!id) throw new Error(`IAP reward for ${productId} requires a transaction id.`);
  return id;
}

function recordTransaction(save: SaveData, id: string): SaveData {
  return { ...save, validatedPurchaseTransactions: [...save.validatedPurchaseTransactions, id] };
}
