import { GAME_FONT_FAMILY } from '../../core/GameConstants.ts';
import type { Logger } from '../../core/Logger.ts';
import { StoredRecord } from '../../core/StoredRecord.ts';
import { createRandomId } from '../backend/InstallationIdStore.ts';
import type { CompletedPurchase, GameAds, GameStore } from '../GameServices.ts';

// Stand-ins for developers, whose browsers have neither store nor ads. No build contains them.

const AD_MS = 1000;
const AD_STYLE = `position: fixed; inset: 0; z-index: 20; display: grid; place-items: center; padding: 40px;
  background: linear-gradient(#2a1b5c, #8a4a86 60%, #e98a5b); color: #fff; font: 34px ${GAME_FONT_FAMILY};
  -webkit-text-stroke: 7px #3b2216; paint-order: stroke fill; text-align: center; text-wrap: balance`;

/** Every ad is ready at once and covers the page for a second. */
export function createStandInAds(logger: Logger): GameAds {
  const show = async (placement: string): Promise<void> => {
    logger.info(`Pretending to show an ad for "${placement}".`);
    const ad = document.createElement('div');
    ad.textContent = 'This is a pretend ad';
    ad.style.cssText = AD_STYLE;
    document.body.append(ad);
    await new Promise((resolve) => setTimeout(resolve, AD_MS));
    ad.remove();
  };
  return {
    isRewardedReady: async () => true,
    showRewarded: async (placement) => show(placement).then(() => ({ rewarded: true })),
    loadInterstitial: async () => true,
    isInterstitialReady: async () => true,
    showInterstitial: async (placement) => show(placement).then(() => ({ shown: true })),
  };
}

/**
 * Every purchase succeeds and costs nothing. Like a real store, this one remembers purchases that were never confirmed.
 */
export function createStandInStore(logger: Logger): GameStore {
  const unfinished = new StoredRecord({
    key: 'burrowlark:stand-in-purchases',
    parse: (stored) => stored as CompletedPurchase[],
    logger,
  });
  const read = () => unfinished.read() ?? [];
  return {
    unavailableReason: null,
    loadPriceLabels: async () => {},
    getPriceLabel: () => null,
    async purchase(productId) {
      logger.info(`Pretending to sell "${productId}".`);
      const purchase = { productId, transactionId: createRandomId('stand-in-'), isTest: true };
      unfinished.write([...read(), purchase]);
      return purchase;
    },
    findUnfinished: async (productIds) => read().filter(({ productId }) => productIds.includes(productId)),
    async confirm({ transactionId }) {
      unfinished.write(read().filter((purchase) => purchase.transactionId !== transactionId));
    },
  };
}
