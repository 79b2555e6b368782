import type { PointData } from 'pixi.js';
import { BOOSTER_DISPLAY_NAMES } from '../../systems/Boosters.ts';
import {
  NO_ADS_OFFER_BOOSTER_COUNT,
  NO_ADS_OFFER_COINS,
  NO_ADS_OFFER_IN_GAME_BOOSTERS,
  NO_ADS_OFFER_INFINITE_DURATION,
  resolveNoAdsPriceLabel,
} from '../../systems/shop/NoAdsOffer.ts';
import type { SelfClosingDialogOptions } from '../layout/SelfClosingDialog.ts';
import { SelfClosingDialog } from '../layout/SelfClosingDialog.ts';
import { setTextFittedToWidth } from '../layout/TextFit.ts';
import { attachOfferItemTooltip } from '../shop/OfferItemTooltip.ts';
import { waitForStore } from '../shop/PriceButton.ts';
import { onBackdropPress, onPress } from '../widgets/ButtonPress.ts';
import { onClosePress } from '../widgets/CloseButton.ts';
import { getGlobalCenter } from '../widgets/HitAreas.ts';

const PRICE_MAX_WIDTH = 360;

/** Tooltips of the items that are no in-game boosters. */
const NO_ADS_OFFER_LABELS = {
  noAds: 'No Ads',
  coins: 'Coins',
  backpack: `${NO_ADS_OFFER_INFINITE_DURATION} Endless ${BOOSTER_DISPLAY_NAMES.backpack}`,
  time: `${NO_ADS_OFFER_INFINITE_DURATION} Endless ${BOOSTER_DISPLAY_NAMES.time}`,
};

export interface NoAdsOfferDialogOptions extends SelfClosingDialogOptions {
  /** As for `setPriceLabel`. */
  priceLabel?: string | null;
  /** Resolves when the player may try again. */
  onPurchase: () => Promise<unknown>;
}

/** Sells the removal of ads, and shows the items that come with it. */
export class NoAdsOfferDialog extends SelfClosingDialog<'no-ads-offer-dialog'> {
  constructor(options: NoAdsOfferDialogOptions) {
    super('no-ads-offer-dialog', options);
    const { screen } = this;
    const coins = screen.get('coin-pack');
    screen.get('amount').text = `x${NO_ADS_OFFER_COINS}`;
    this.setPriceLabel(options.priceLabel);

    attachOfferItemTooltip(screen.get('no-ads-icon'), NO_ADS_OFFER_LABELS.noAds);
    attachOfferItemTooltip(coins, NO_ADS_OFFER_LABELS.coins);
    for (const id of NO_ADS_OFFER_IN_GAME_BOOSTERS) {
      screen.get(`${id}-bonus/count`).text = String(NO_ADS_OFFER_BOOSTER_COUNT);
      attachOfferItemTooltip(screen.get(`${id}-bonus`), BOOSTER_DISPLAY_NAMES[id]);
    }
    for (const id of ['backpack', 'time'] as const) {
      screen.get(`${id}-bonus/duration`).text = NO_ADS_OFFER_INFINITE_DURATION;
      attachOfferItemTooltip(screen.get(`${id}-bonus`), NO_ADS_OFFER_LABELS[id]);
    }
    const buyButton = screen.get('green-button');
    onPress(buyButton, async () => {
      waitForStore(buyButton, true);
      await options.onPurchase();
      if (!this.destroyed) waitForStore(buyButton, false);
    });
    onClosePress(screen.get('close-button'), () => this.close());
    onBackdropPress(this.backdrop, () => this.close());
  }

  /** A missing or blank price shows the usual one. */
  setPriceLabel(label: string | null | undefined): void {
    setTextFittedToWidth(this.screen.get('price'), resolveNoAdsPriceLabel(label), PRICE_MAX_WIDTH);
  }

  /** Returns the position from which the bought items fly. */
  getRewardGlobalCenter(): PointData {
    return getGlobalCenter(this.screen.get('coin-pack'));
  }
}
