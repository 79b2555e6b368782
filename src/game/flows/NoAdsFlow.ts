import { NO_ADS_PRODUCT_ID } from '../systems/shop/NoAdsOffer.ts';
import { PRODUCT_IDS } from '../systems/shop/ShopGrants.ts';
import { NoAdsDialogManager } from '../ui/noAds/NoAdsDialogManager.ts';
import type { GameContext } from './GameContext.ts';
import { STORE_PATIENCE_MS } from './PurchaseFlow.ts';

/** Offers the removal of ads. */
export class NoAdsFlow extends NoAdsDialogManager {
  constructor(game: Pick<GameContext, 'home' | 'services' | 'shop' | 'stage'>) {
    super({
      showDialog: (dialog) => game.stage.openDialog(dialog),
      onPurchase: () => game.shop.handleNoAdsOfferPurchase(this.getOfferRewardGlobalCenter()),
      purchasePatienceMs: STORE_PATIENCE_MS,
      getPriceLabel: () => game.services.store.getPriceLabel(NO_ADS_PRODUCT_ID),
      // The phone may have been offline when the game started.
      onOfferOpened: async () => {
        await game.services.store.loadPriceLabels(PRODUCT_IDS);
        game.home.syncBalance();
      },
    });
  }
}
