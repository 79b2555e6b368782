import type { Container, PointData } from 'pixi.js';
import { answerWithin } from '../../core/TimeLimit.ts';
import type { InterstitialOptOutChoice } from '../../systems/InterstitialOptOut.ts';
import { AdsDialog } from './AdsDialog.ts';
import { NoAdsOfferDialog } from './NoAdsOfferDialog.ts';

export interface NoAdsDialogManagerOptions {
  /** Puts a dialog above the screen. */
  showDialog: (dialog: Container) => void;
  /** Resolves to whether the player now plays without ads. */
  onPurchase: () => Promise<boolean>;
  /** Time after which the player can try again if the store does not answer. A late answer still counts. */
  purchasePatienceMs: number;
  /** Returns nothing until the store has told the price. */
  getPriceLabel?: () => string | null;
  onOfferOpened?: () => void;
}

/** Asks about ads and sells their removal, with at most one dialog of each kind. */
export class NoAdsDialogManager {
  private activeAdsDialog: AdsDialog | null = null;
  private activeOfferDialog: NoAdsOfferDialog | null = null;

  constructor(private readonly options: NoAdsDialogManagerOptions) {}

  get isIdle(): boolean {
    return this.activeAdsDialog === null && this.activeOfferDialog === null;
  }

  openAdsDialog(): void {
    if (this.activeAdsDialog) this.activeAdsDialog.open();
    else void this.askAboutAds();
  }

  /** Resolves to the player's choice, or to null if the dialogs were closed by something else. */
  openAdsOptOutFlow(): Promise<InterstitialOptOutChoice | null> {
    this.dismissAll();
    return this.askAboutAds();
  }

  openOfferDialog(): void {
    if (!this.activeOfferDialog) {
      void this.offerNoAds();
      return;
    }
    const priceLabel = this.options.getPriceLabel?.();
    if (priceLabel) this.activeOfferDialog.setPriceLabel(priceLabel);
    this.activeOfferDialog.open();
    this.options.onOfferOpened?.();
  }

  setOfferPriceLabel(label: string | null): void {
    this.activeOfferDialog?.setPriceLabel(label);
  }

  getOfferRewardGlobalCenter(): PointData | null {
    return this.activeOfferDialog?.getRewardGlobalCenter() ?? null;
  }

  /** Closes both dialogs without an answer. */
  dismissAll(): void {
    this.activeAdsDialog?.destroy();
    this.activeOfferDialog?.destroy();
  }

  private async askAboutAds(): Promise<InterstitialOptOutChoice | null> {
    const answer = await new Promise<'play-with-ads' | 'check-offer' | null>((resolve) => {
      const dialog = new AdsDialog({
        onCheckOffer: () => {
          resolve('check-offer');
          dialog.destroy();
        },
        onClose: () => {
          resolve('play-with-ads');
          dialog.destroy();
        },
      });
      dialog.once('destroyed', () => {
        this.activeAdsDialog = null;
        resolve(null);
      });
      this.activeAdsDialog = dialog;
      this.options.showDialog(dialog);
    });
    return answer === 'check-offer' ? this.offerNoAds({ isFollowing: true }) : answer;
  }

  /** The offer stays open until the player has bought it or closes it. */
  private offerNoAds({ isFollowing = false } = {}): Promise<InterstitialOptOutChoice | null> {
    const { showDialog, onPurchase, purchasePatienceMs, getPriceLabel, onOfferOpened } = this.options;
    this.activeOfferDialog?.destroy();
    return new Promise((resolve) => {
      const choose = (choice: InterstitialOptOutChoice) => {
        resolve(choice);
        if (!dialog.destroyed) dialog.destroy();
      };
      const dialog = new NoAdsOfferDialog({
        isFollowing,
        priceLabel: getPriceLabel?.(),
        onPurchase: () => {
          const purchase = onPurchase().then((isBought) => isBought && choose('no-ads-purchased'));
          return answerWithin(purchasePatienceMs, purchase, false);
        },
        onClose: () => choose('offer-dismissed'),
      });
      dialog.once('destroyed', () => {
        this.activeOfferDialog = null;
        resolve(null);
      });
      this.activeOfferDialog = dialog;
      showDialog(dialog);
      onOfferOpened?.();
    });
  }
}
