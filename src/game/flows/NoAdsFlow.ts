import type { Container } from 'pixi.js';
import { answerWithin } from '../core/TimeLimit.ts';
import type { InterstitialOptOutChoice } from '../systems/InterstitialOptOut.ts';
import { NO_ADS_FALLBACK_PRICE_LABEL, NO_ADS_PRODUCT_ID } from '../systems/shop/NoAdsOffer.ts';
import { AdsDialog } from '../ui/noAds/AdsDialog.ts';
import { NoAdsOfferDialog } from '../ui/noAds/NoAdsOfferDialog.ts';
import type { GameContext } from './GameContext.ts';
import { STORE_PATIENCE_MS } from './PurchaseFlow.ts';

/** Offers the removal of ads. */
export class NoAdsFlow {
  constructor(private readonly game: GameContext) {}

  /** Returns null if the dialog was closed without an answer. */
  async openAdsOptOutFlow(): Promise<InterstitialOptOutChoice | null> {
    const answer = await this.ask<'play-with-ads' | 'check-offer'>(
      (choose) =>
        new AdsDialog({
          onPlayWithAds: () => choose('play-with-ads'),
          onCheckOffer: () => choose('check-offer'),
        }),
    );
    return answer === 'check-offer' ? this.openOfferDialog({ isFollowing: true }) : answer;
  }

  /** The offer stays open until the player has bought it or closes it. */
  openOfferDialog({ isFollowing = false } = {}): Promise<InterstitialOptOutChoice | null> {
    const { shop, services } = this.game;
    return this.ask<InterstitialOptOutChoice>(
      (choose) =>
        new NoAdsOfferDialog({
          isFollowing,
          priceLabel: services.store.getPriceLabel(NO_ADS_PRODUCT_ID) ?? NO_ADS_FALLBACK_PRICE_LABEL,
          onPurchase: (sourceGlobal) => {
            const purchase = shop
              .handleNoAdsOfferPurchase(sourceGlobal)
              .then((isBought) => isBought && choose('no-ads-purchased'));
            return answerWithin(STORE_PATIENCE_MS, purchase, false);
          },
          onClose: () => choose('offer-dismissed'),
        }),
    );
  }

  private ask<Answer>(createDialog: (choose: (answer: Answer) => void) => Container): Promise<Answer | null> {
    return new Promise((resolve) => {
      const choose = (answer: Answer) => {
        resolve(answer);
        if (!dialog.destroyed) dialog.destroy();
      };
      const dialog = this.game.stage.openDialog(createDialog(choose));
      dialog.once('destroyed', () => resolve(null));
    });
  }
}
