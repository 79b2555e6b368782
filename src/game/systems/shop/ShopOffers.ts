/*
 * Holds the fixed catalogue of bundles and coin packs and tells which of them a save may still
 * buy. Two small builders derive the product ids, and the two lists are joined into one for
 * lookups by id. Availability depends on the limited ids listed here and on the purchased ids in
 * the save. The save is only read, so recording a purchase is up to the caller.
 */
import type { SaveData } from '../SaveData.ts';

interface OfferBasics {
  id: string;
  productId: string;
  coins: number;
  /** Shown until the store reports the price. */
  priceLabel: string;
}

export interface BundleOffer extends OfferBasics {
  kind: 'bundle';
  name: string;
  /** Number of each booster in the bundle. */
  boosterQuantity: number;
  /** Duration of the infinite energy in the bundle, such as "5h". */
  energyDurationLabel?: string;
  /** Text of the corner badge, on two lines. */
  badge?: string;
}

export interface CoinPackOffer extends OfferBasics {
  kind: 'coinPack';
}

/**
 * Checking `kind` for 'coinPack' narrows the other branch to a bundle with its booster fields.
 */
export type ShopOffer = BundleOffer | CoinPackOffer;

export const BUNDLE_OFFERS: readonly BundleOffer[] = [
  bundle('starter_pack', {
    name: 'Starter Pack',
    coins: 5000,
    boosterQuantity: 1,
    priceLabel: '$4.99',
    badge: 'Limited\nOffer',
  }),
  bundle('small_bundle', { name: 'Small Bundle', coins: 5000, boosterQuantity: 1, priceLabel: '$9.99' }),
  bundle('medium_bundle', { name: 'Medium Bundle', coins: 12_500, boosterQuantity: 2, priceLabel: '$19.99' }),
  bundle('large_bundle', {
    name: 'Large Bundle',
    coins: 25_000,
    boosterQuantity: 5,
    energyDurationLabel: '5h',
    priceLabel: '$39.99',
  }),
  bundle('ultra_bundle', {
    name: 'Ultra Bundle',
    coins: 50_000,
    boosterQuantity: 10,
    energyDurationLabel: '10h',
    priceLabel: '$79.99',
  }),
  bundle('ultimate_bundle', {
    name: 'Ultimate Bundle',
    coins: 75_000,
    boosterQuantity: 25,
    energyDurationLabel: '24h',
    priceLabel: '$99.99',
    badge: 'Best\nValue',
  }),
];

export const COIN_PACK_OFFERS: readonly CoinPackOffer[] = [
  coinPack(1000, '$1.99'),
  coinPack(5000, '$7.99'),
  coinPack(10_000, '$14.99'),
  coinPack(25_000, '$29.99'),
  coinPack(50_000, '$54.99'),
  coinPack(100_000, '$99.99'),
];

export const SHOP_OFFERS: readonly ShopOffer[] = [...BUNDLE_OFFERS, ...COIN_PACK_OFFERS];

/** Offers that can be bought only once per save. */
export const LIMITED_OFFER_IDS: readonly string[] = ['starter_pack'];
/** Offers in the short version of the shop that opens over a run or a dialog. */
export const FEATURED_BUNDLE_IDS: readonly string[] = ['starter_pack', 'small_bundle'];
/**
 * These must match the ids that coinPack derives from the amounts. If the 5000 pack became 6000,
 * its id would be coin_pack_6000 and it would drop out of the featured list without an error.
 */
export const FEATURED_COIN_PACK_IDS: readonly string[] = ['coin_pack_1000', 'coin_pack_5000'];

export function findShopOffer(id: string): ShopOffer {
  const offer = SHOP_OFFERS.find((known) => known.id === id);
  if (!offer) throw new Error(`Shop offer is not registered: ${id}.`);
  return offer;
}

/**
 * Trims the given id before comparing. An unknown product gives null, while findShopOffer throws
 * for an unknown id.
 */
export function findShopOfferByProductId(productId: string): ShopOffer | null {
  return SHOP_OFFERS.find((offer) => offer.productId === productId.trim()) ?? null;
}

export function isLimitedShopOffer(id: string): boolean {
  return LIMITED_OFFER_IDS.includes(id);
}

/**
 * An offer outside LIMITED_OFFER_IDS stays available even if the save lists its id as purchased.
 */
export function isShopOfferAvailable(save: SaveData, offer: ShopOffer): boolean {
  return !isLimitedShopOffer(offer.id) || !save.purchasedLimitedShopOfferIds.includes(offer.id);
}

export function listAvailableBundles(save: SaveData): BundleOffer[] {
  return BUNDLE_OFFERS.filter((offer) => isShopOfferAvailable(save, offer));
}

export function listAvailableCoinPacks(save: SaveData): CoinPackOffer[] {
  return COIN_PACK_OFFERS.filter((offer) => isShopOfferAvailable(save, offer));
}

export function listFeaturedBundles(save: SaveData): BundleOffer[] {
  return listAvailableBundles(save).filter((offer) => FEATURED_BUNDLE_IDS.includes(offer.id));
}

export function listFeaturedCoinPacks(): CoinPackOffer[] {
  return COIN_PACK_OFFERS.filter((offer) => FEATURED_COIN_PACK_IDS.includes(offer.id));
}

/** Keeps only ids of limited offers, without duplicates. */
export function normalizeLimitedOfferIds(stored: unknown): string[] {
  if (!Array.isArray(stored)) return [];
  // Entries that are not strings fail the strict comparison and are dropped too. For example,
  // ['starter_pack', 'small_bundle', 'starter_pack'] becomes ['starter_pack'].
  return [...new Set(stored.filter((id) => isLimitedShopOffer(id)))];
}

function bundle(id: string, offer: Omit<BundleOffer, 'id' | 'productId' | 'kind'>): BundleOffer {
  return { id, productId: `burrowlark.${id}`, kind: 'bundle', ...offer };
}

/**
 * The amount becomes part of both ids, so 10_000 gives coin_pack_10000. Two packs with equal coins
 * would share their ids, and lookups would find only the first.
 */
function coinPack(coins: number, priceLabel: string): CoinPackOffer {
  const id = `coin_pack_${coins}`;
  return { id, productId: `burrowlark.${id}`, kind: 'coinPack', coins, priceLabel };
}
