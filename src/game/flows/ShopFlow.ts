import type { PointData } from 'pixi.js';
import { createLogger } from '../core/Logger.ts';
import { NO_ADS_PRODUCT_ID } from '../systems/shop/NoAdsOffer.ts';
import { listOfferRewards, NO_ADS_REWARDS } from '../systems/shop/OfferContents.ts';
import {
  findShopOffer,
  findShopOfferByProductId,
  isShopOfferAvailable,
  listAvailableBundles,
  listAvailableCoinPacks,
  listFeaturedBundles,
  listFeaturedCoinPacks,
} from '../systems/shop/ShopOffers.ts';
import { purchaseUpgrade } from '../systems/Upgrades.ts';
import type { BalanceCounters } from '../ui/home/BalanceCounters.ts';
import type { ShopAssortment, ShopCounter } from '../ui/shop/ShopCounter.ts';
import type { ShopModalMode } from '../ui/shop/ShopModalOverlay.ts';
import { ShopModalOverlay } from '../ui/shop/ShopModalOverlay.ts';
import { tapRest } from '../ui/widgets/TapRest.ts';
import type { GameContext } from './GameContext.ts';
import { getPurchaseFlyouts } from './RewardFeedback.ts';

const log = createLogger('Shop');

/** Speed factor for rewards that still fly when the player leaves the shop, which waits for them. */
const HASTE = 4;

/** Runs the shop: the tab of the home screen, and the overlay that opens when the player lacks coins. */
export class ShopFlow {
  /** Serves the shop tab of the home screen. */
  readonly counter: ShopCounter;
  private readonly modal: ShopModalOverlay;
  private onModalClosed = (): void => {};
  private isLeavingModal = false;

  constructor(
    private readonly game: Pick<
      GameContext,
      'energy' | 'home' | 'noAds' | 'purchases' | 'rewards' | 'saveData' | 'services' | 'stage'
    >,
  ) {
    this.counter = this.createCounter(() => ({
      bundleOffers: listAvailableBundles(game.saveData),
      coinPackOffers: listAvailableCoinPacks(game.saveData),
    }));
    this.modal = game.stage.addOverlay(
      new ShopModalOverlay({
        getBalance: () => ({ totalCurrency: game.saveData.totalCurrency, energy: game.energy.getEnergyView() }),
        shops: {
          limited: this.createCounter(() => ({
            bundleOffers: listFeaturedBundles(game.saveData),
            coinPackOffers: listFeaturedCoinPacks(),
          })),
          full: this.counter,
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
    else this.dismissShopModal();
  }

  openShopModal(mode: ShopModalMode, onClosed = (): void => {}): void {
    this.onModalClosed = onClosed;
    this.isLeavingModal = false;
    this.modal.setMode(mode);
  }

  /** Sells an offer for real money. Resolves to whether the player has received something, which flies to them. */
  async purchaseShopOffer(offerId: string, { sourceGlobal }: { sourceGlobal?: PointData } = {}): Promise<boolean> {
    const { productId } = findShopOffer(offerId);
    log.info('Shop offer selected.', { offerId, productId });
    return this.purchase(productId, sourceGlobal);
  }

  /** Resolves to whether the player now plays without ads. */
  async handleNoAdsOfferPurchase(sourceGlobal: PointData | null): Promise<boolean> {
    log.info('No-ads offer selected.', { productId: NO_ADS_PRODUCT_ID });
    await this.purchase(NO_ADS_PRODUCT_ID, sourceGlobal ?? undefined);
    return this.game.saveData.noAds;
  }

  /** Lets the bought items fly to the player's counters. */
  showPurchase(productId: string, sourceGlobal?: PointData): void {
    const offer = findShopOfferByProductId(productId);
    const { rewards, home } = this.game;
    rewards.showAtOnce(...getPurchaseFlyouts(offer ? listOfferRewards(offer) : NO_ADS_REWARDS, sourceGlobal));
    // Some offers are sold once only.
    home.syncBalance();
  }

  purchaseUpgrade(id: string): void {
    const { game } = this;
    const { totalCurrency } = game.saveData;
    const bought = purchaseUpgrade(game.saveData, id);
    if (!bought) return;
    game.saveData = bought;
    const origin = { originType: 'upgrade', origin: id };
    game.services.reports.trackCoinDelta(totalCurrency, bought.totalCurrency, origin);
    game.home.showBaseScreen();
  }

  /** Asks the player whether they want to keep ads, unless they have bought them off. */
  openAdsDialog(): void {
    const { saveData, noAds } = this.game;
    if (!saveData.noAds) noAds.openAdsDialog();
  }

  /** Updates prices and sold-out offers of the shop overlay, and the price for the removal of ads. */
  syncShopModal(): void {
    const { services, noAds } = this.game;
    this.modal.refresh();
    noAds.setOfferPriceLabel(services.store.getPriceLabel(NO_ADS_PRODUCT_ID));
  }

  /** The store may have sold another product than the one it was asked for. */
  private async purchase(productId: string, sourceGlobal?: PointData): Promise<boolean> {
    const givenId = await this.game.purchases.buy(productId);
    if (givenId) this.showPurchase(givenId, sourceGlobal);
    return givenId !== null;
  }

  /** Closes the shop overlay when all rewards that fly to its counters have landed. */
  private leaveModal(): void {
    tapRest.begin();
    this.isLeavingModal = true;
  }

  private dismissShopModal(): void {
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
      buy: ({ id }, sourceGlobal) => this.purchaseShopOffer(id, { sourceGlobal }),
    };
  }
}
