import { BUNDLE_BOOSTER_IDS, changeBoosterCount } from '../Boosters.ts';
import { addInfiniteBoosterWindow, formatInfiniteBoosterType } from '../InfiniteBoosters.ts';
import { markNoAdsPurchased } from '../InterstitialOptOut.ts';
import type { SaveData } from '../SaveData.ts';
import {
  NO_ADS_OFFER_BOOSTER_COUNT,
  NO_ADS_OFFER_COINS,
  NO_ADS_OFFER_IN_GAME_BOOSTERS,
  NO_ADS_OFFER_INFINITE_DURATION,
  NO_ADS_OFFER_INFINITE_KINDS,
  NO_ADS_PRODUCT_ID,
} from './NoAdsOffer.ts';
import type { ShopOffer } from './ShopOffers.ts';
import { isLimitedShopOffer, isShopOfferAvailable } from './ShopOffers.ts';

// The store may report one purchase several times. Its transaction id goes into the same new save as the reward, so
// that a purchase is rewarded exactly once.

export interface PurchaseGrant {
  /** The very save handed in when nothing changed. */
  saveData: SaveData;
  /** The reward was given now. */
  granted: boolean;
  /** The transaction was rewarded before, or what it buys was owned already. */
  alreadyGranted: boolean;
}

export interface CompletedPurchase {
  transactionId: string;
  now: number;
}

export function grantShopOfferPurchase(
  save: SaveData,
  offer: ShopOffer,
  { transactionId, now }: CompletedPurchase,
): PurchaseGrant {
  const id = requireTransactionId(transactionId, offer.productId);
  if (save.validatedPurchaseTransactions.includes(id)) return { saveData: save, granted: false, alreadyGranted: true };
  if (!isShopOfferAvailable(save, offer)) throw new Error(`Shop offer is no longer available: ${offer.id}.`);

  let next = recordTransaction({ ...save, totalCurrency: save.totalCurrency + offer.coins }, id);
  if (isLimitedShopOffer(offer.id)) {
    next = { ...next, purchasedLimitedShopOfferIds: [...next.purchasedLimitedShopOfferIds, offer.id] };
  }
  if (offer.kind === 'bundle') {
    next = grantBundleBoosters(next, offer.boosterQuantity);
    const label = offer.energyDurationLabel;
    if (label) {
      const withEnergy = addInfiniteBoosterWindow(next, formatInfiniteBoosterType('energy', label), now);
      if (!withEnergy) throw new Error(`Shop offer ${offer.id} has an invalid energy duration: ${label}.`);
      next = withEnergy;
    }
  }
  return { saveData: next, granted: true, alreadyGranted: false };
}

export function grantNoAdsOfferReward(save: SaveData, { transactionId, now }: CompletedPurchase): PurchaseGrant {
  const id = requireTransactionId(transactionId, NO_ADS_PRODUCT_ID);
  if (save.validatedPurchaseTransactions.includes(id)) return { saveData: save, granted: false, alreadyGranted: true };

  let next = markNoAdsPurchased(recordTransaction(save, id));
  if (save.noAds) return { saveData: next, granted: false, alreadyGranted: true };

  next = { ...next, noAds: true, totalCurrency: next.totalCurrency + NO_ADS_OFFER_COINS };
  for (const booster of NO_ADS_OFFER_IN_GAME_BOOSTERS) {
    next = changeBoosterCount(next, booster, NO_ADS_OFFER_BOOSTER_COUNT);
  }
  for (const kind of NO_ADS_OFFER_INFINITE_KINDS) {
    const type = formatInfiniteBoosterType(kind, NO_ADS_OFFER_INFINITE_DURATION);
    const withWindow = addInfiniteBoosterWindow(next, type, now);
    if (!withWindow) throw new Error(`No-ads offer has an invalid timed booster kind: ${kind}.`);
    next = withWindow;
  }
  return { saveData: next, granted: true, alreadyGranted: false };
}

export function grantBundleBoosters(save: SaveData, quantity: number): SaveData {
  const count = Math.max(0, Math.floor(quantity));
  return BUNDLE_BOOSTER_IDS.reduce((next, id) => changeBoosterCount(next, id, count), save);
}

function requireTransactionId(transactionId: string, productId: string): string {
  const id = transactionId.trim();
  if (!id) throw new Error(`IAP reward for ${productId} requires a transaction id.`);
  return id;
}

function recordTransaction(save: SaveData, id: string): SaveData {
  return { ...save, validatedPurchaseTransactions: [...save.validatedPurchaseTransactions, id] };
}
