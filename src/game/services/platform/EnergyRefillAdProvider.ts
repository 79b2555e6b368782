/*
 * Narrows the game's ads to the two calls that an energy refill needs, and fixes the placement to
 * "energy_refill" when showing one.
 */
import type { GameAds } from '../GameServices.ts';

/** Ads that the player can watch for energy. */
export interface EnergyRefillAdProvider {
  isRewardedAdReady(): Promise<boolean>;
  showRewardedAd(): Promise<{ rewarded: boolean }>;
}

export function createEnergyRefillAdProvider(ads: GameAds): EnergyRefillAdProvider {
  return {
    isRewardedAdReady: () => ads.isRewardedReady(),
    showRewardedAd: () => ads.showRewarded('energy_refill'),
  };
}
