/*
 * Turns a shop offer into the flat list of rewards it pays out, and builds the fixed list for the
 * no-ads purchase once, at module load. Both lists start with coins and get their booster entries
 * from the same helper, which picks the reward type by booster id. No save is touched here;
 * ShopGrants applies the lists to one in order.
 */
import type { BoosterId } from '../Boosters.ts';
import { BUNDLE_BOOSTER_IDS, isInGameBoosterId } from '../Boosters.ts';
import { formatInfiniteBoosterType } from '../InfiniteBoosters.ts';
import type { Reward } from '../Reward.ts';
import {
  NO_ADS_OFFER_BOOSTER_COUNT,
  NO_ADS_OFFER_COINS,
  NO_ADS_OFFER_IN_GAME_BOOSTERS,
  NO_ADS_OFFER_INFINITE_DURATION,
  NO_ADS_OFFER_INFINITE_KINDS,
} from './NoAdsOffer.ts';
import type { ShopOffer } from './ShopOffers.ts';

/** Returns everything that a purchase gives. The same list decides what is shown flying to the player. */
export function listOfferRewards(offer: ShopOffer): Reward[] {
  const coins: Reward = { type: 'coins', amount: offer.coins };
  if (offer.kind === 'coinPack') return [coins];
  const { boosterQuantity, energyDurationLabel } = offer;
  const boosters = BUNDLE_BOOSTER_IDS.map((id) => boosterReward(id, boosterQuantity));
  // An empty label counts as no energy, just like a missing one.
  if (!energyDurationLabel) return [coins, ...boosters];
  const energy = formatInfiniteBoosterType('energy', energyDurationLabel);
  return [coins, ...boosters, { type: 'infiniteBooster', boosterType: energy }];
}

export const NO_ADS_REWARDS: readonly Reward[] = [
  { type: 'coins', amount: NO_ADS_OFFER_COINS },
  ...NO_ADS_OFFER_IN_GAME_BOOSTERS.map((id) => boosterReward(id, NO_ADS_OFFER_BOOSTER_COUNT)),
  ...NO_ADS_OFFER_INFINITE_KINDS.map((kind): Reward => {
    return { type: 'infiniteBooster', boosterType: formatInfiniteBoosterType(kind, NO_ADS_OFFER_INFINITE_DURATION) };
  }),
];

/**
 * NO_ADS_REWARDS calls this during module load, which works because function declarations are
 * hoisted; a const arrow function here would throw.
 */
function boosterReward(boosterId: BoosterId, amount: number): Reward {
  return isInGameBoosterId(boosterId)
    ? { type: 'inGameBooster', boosterId, amount }
    : { type: 'outerBooster', boosterId, amount };
}
