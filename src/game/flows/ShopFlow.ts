import type { PointData } from 'pixi.js';
import { getInfiniteBoosterOffers } from '../systems/InfiniteBoosterOffers.ts';
import { NO_ADS_PRODUCT_ID } from '../systems/shop/NoAdsOffer.ts';
import { listOfferRewards, NO_ADS_REWARDS } from '../systems/shop/OfferContents.ts';
import {
  findShopOfferByProductId,
  listAvailableBundles,
  listAvailableCoinPacks,
  listFeaturedBundles,
  listFeaturedCoinPacks,
} from '../systems/shop/ShopOffers.ts';
import type { BalanceCounters } from '../ui/home/BalanceCounters.ts';
import type { ShopAssortment, ShopCounter } from '../ui/shop/ShopCounter.ts';
import type { ShopModalMode } from '../ui/shop/ShopModalOverlay.ts';
import { ShopModalOverlay } from '../ui/shop/ShopModalOverlay.ts';
import type { GameContext } from './GameContext.ts';
import { planRewardFlyouts } from './RewardFeedback.ts';

/** Keeps the shop: the tab of the home screen, and the short one that opens wherever coins are missing. */
export class ShopFlow {
  /** For the tab of the home screen. */
  readonly counter: ShopCounter;
  private readonly modal: ShopModalOverlay;
  private onModalClosed = (): void => {};

  constructor(private readonly game: GameContext) {
    this.counter = this.createCounter(() => this.listEverything());
    const withoutEndless = () => ({ ...this.listEverything(), endlessBoosters: [] });
    this.modal = game.stage.addOverlay(
      new ShopModalOverlay({
        getBalance: () => ({ totalCurrency: game.save.totalCurrency, energy: game.energy.getEnergyView() }),
        shops: {
          limited: this.createCounter(() => this.listFeatured()),
          full: this.createCounter(withoutEndless),
        },
        onOpenEnergyPopup: () => game.energy.showEnergyGatingPopup(),
        onClose: () => this.closeModal(),
      }),
    );
  }

  /** Those of the shop that lies over everything else; null while there is none. */
  get counters(): BalanceCounters | null {
    return this.modal.counters;
  }

  update(deltaMs: number, now: number): void {
    this.modal.tick(now, deltaMs / 1000);
  }

  openShopModal(mode: ShopModalMode, onClosed = (): void => {}): void {
    this.onModalClosed = onClosed;
    this.modal.show(mode);
  }

  /** True when ads are gone from now on. */
  async buyNoAds(sourceGlobal: PointData): Promise<boolean> {
    const { game } = this;
    if (await game.purchases.buy(NO_ADS_PRODUCT_ID)) this.showPurchase(NO_ADS_PRODUCT_ID, sourceGlobal);
    return game.save.noAds;
  }

  /** What was bought flies to the player. */
  showPurchase(productId: string, sourceGlobal?: PointData): void {
    const offer = findShopOfferByProductId(productId);
    this.game.rewards.show(...planRewardFlyouts(offer ? listOfferRewards(offer) : NO_ADS_REWARDS, sourceGlobal));
  }

  /** What is sold out goes. */
  syncOffers(): void {
    const { stage, save } = this.game;
    stage.home?.refreshOffers(save.noAds);
    this.modal.refresh();
  }

  private closeModal(): void {
    this.modal.hide();
    this.onModalClosed();
  }

  private createCounter(listOffers: () => ShopAssortment): ShopCounter {
    const { game } = this;
    return {
      listOffers,
      getPriceLabel: ({ productId, priceLabel }) => game.services.store.getPriceLabel(productId) ?? priceLabel,
      buy: async ({ productId }, sourceGlobal) => {
        if (await game.purchases.buy(productId)) this.showPurchase(productId, sourceGlobal);
      },
      askForEndlessBooster: (offer) => game.boosters.openEndlessBoosterDialog(offer),
    };
  }

  private listEverything(): ShopAssortment {
    const { save, boosters } = this.game;
    return {
      bundles: listAvailableBundles(save),
      coinPacks: listAvailableCoinPacks(save),
      // What cannot be used yet would run out unseen.
      endlessBoosters: getInfiniteBoosterOffers().filter(
        ({ kind }) => kind === 'energy' || boosters.stocks[kind].isUnlocked,
      ),
    };
  }

  private listFeatured(): ShopAssortment {
    return { bundles: listFeaturedBundles(this.game.save), coinPacks: listFeaturedCoinPacks(), endlessBoosters: [] };
  }
}
