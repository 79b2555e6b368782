import type { PointData } from 'pixi.js';
import { getInfiniteBoosterOffers } from '../systems/InfiniteBoosterOffers.ts';
import { NO_ADS_PRODUCT_ID } from '../systems/shop/NoAdsOffer.ts';
import { listOfferRewards, NO_ADS_REWARDS } from '../systems/shop/OfferContents.ts';
import {
  findShopOfferByProductId,
  isShopOfferAvailable,
  listAvailableBundles,
  listAvailableCoinPacks,
  listFeaturedBundles,
  listFeaturedCoinPacks,
} from '../systems/shop/ShopOffers.ts';
import type { BalanceCounters } from '../ui/home/BalanceCounters.ts';
import type { ShopAssortment, ShopCounter } from '../ui/shop/ShopCounter.ts';
import type { ShopModalMode } from '../ui/shop/ShopModalOverlay.ts';
import { ShopModalOverlay } from '../ui/shop/ShopModalOverlay.ts';
import { tapRest } from '../ui/widgets/TapRest.ts';
import type { GameContext } from './GameContext.ts';
import { planRewardFlyouts } from './RewardFeedback.ts';

/** Speed factor for rewards that still fly when the player leaves the shop, which waits for them. */
const HASTE = 4;

/** Runs the shop: the tab of the home screen, and the overlay that opens when the player lacks coins. */
export class ShopFlow {
  /** Serves the shop tab of the home screen. */
  readonly counter: ShopCounter;
  private readonly modal: ShopModalOverlay;
  private onModalClosed = (): void => {};
  private isLeavingModal = false;

  constructor(private readonly game: GameContext) {
    this.counter = this.createCounter(() => this.listEverything());
    const withoutEndless = () => ({ ...this.listEverything(), endlessBoosters: [] });
    this.modal = game.stage.addOverlay(
      new ShopModalOverlay({
        getBalance: () => ({ totalCurrency: game.saveData.totalCurrency, energy: game.energy.getEnergyView() }),
        shops: {
          limited: this.createCounter(() => this.listFeatured()),
          full: this.createCounter(withoutEndless),
        },
        onOpenEnergyPopup: () => game.energy.showEnergyGatingPopup(),
        onClose: () => this.leaveModal(),
      }),
    );
  }

  /** Coin and energy counters of the shop overlay; null while it is closed. */
  get counters(): BalanceCounters | null {
    return this.modal.counters;
  }

  update(deltaMs: number, now: number): void {
    this.modal.tick(now, deltaMs / 1000);
    if (!this.isLeavingModal) return;
    const { rewards } = this.game;
    if (rewards.isFlying) rewards.update((HASTE - 1) * deltaMs);
    else this.closeModal();
  }

  openShopModal(mode: ShopModalMode, onClosed = (): void => {}): void {
    this.onModalClosed = onClosed;
    this.isLeavingModal = false;
    this.modal.show(mode);
  }

  /** Resolves to whether the player now plays without ads. */
  async handleNoAdsOfferPurchase(sourceGlobal: PointData): Promise<boolean> {
    const { game } = this;
    if (await game.purchases.buy(NO_ADS_PRODUCT_ID)) this.showPurchase(NO_ADS_PRODUCT_ID, sourceGlobal);
    return game.saveData.noAds;
  }

  /** Lets the bought items fly to the player's counters. */
  showPurchase(productId: string, sourceGlobal?: PointData): void {
    const offer = findShopOfferByProductId(productId);
    this.game.rewards.show(...planRewardFlyouts(offer ? listOfferRewards(offer) : NO_ADS_REWARDS, sourceGlobal));
  }

  /** Updates prices and sold-out offers wherever the shop is open. */
  syncShopModal(): void {
    const { stage, saveData } = this.game;
    stage.home?.refreshOffers(saveData.noAds);
    this.modal.refresh();
  }

  /** Closes the shop overlay when all rewards that fly to its counters have landed. */
  private leaveModal(): void {
    tapRest.begin();
    this.isLeavingModal = true;
  }

  private closeModal(): void {
    this.isLeavingModal = false;
    // A new screen may have closed the shop already.
    if (!this.modal.visible) return;
    this.modal.hide();
    this.onModalClosed();
  }

  private createCounter(listOffers: () => ShopAssortment): ShopCounter {
    const { game } = this;
    return {
      listOffers,
      getPriceLabel: ({ productId, priceLabel }) => game.services.store.getPriceLabel(productId) ?? priceLabel,
      get isBusy() {
        return game.purchases.isBusy;
      },
      isSoldOut: (offer) => !isShopOfferAvailable(game.saveData, offer),
      buy: async ({ productId }, sourceGlobal) => {
        const isBought = await game.purchases.buy(productId);
        if (isBought) this.showPurchase(productId, sourceGlobal);
        return isBought;
      },
      askForEndlessBooster: (offer) => game.boosters.openInfiniteBoosterBuyDialog(offer),
    };
  }

  private listEverything(): ShopAssortment {
    const { saveData, boosters } = this.game;
    return {
      bundleOffers: listAvailableBundles(saveData),
      coinPackOffers: listAvailableCoinPacks(saveData),
      // Endless boosters expire after a fixed time, so those that are still locked are not sold.
      endlessBoosters: getInfiniteBoosterOffers().filter(
        ({ kind }) => kind === 'energy' || boosters.stocks[kind].isUnlocked,
      ),
    };
  }

  private listFeatured(): ShopAssortment {
    return {
      bundleOffers: listFeaturedBundles(this.game.saveData),
      coinPackOffers: listFeaturedCoinPacks(),
      endlessBoosters: [],
    };
  }
}
