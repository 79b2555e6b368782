import { createLogger } from '../core/Logger.ts';
import { inTime } from '../core/TimeLimit.ts';
import { watchPageVisibility } from '../engine/page/PageVisibility.ts';
import type { CompletedPurchase } from '../services/GameServices.ts';
import { isNoAdsProductId } from '../systems/shop/NoAdsOffer.ts';
import { grantPurchasedProduct, isSoldOut, PRODUCT_IDS } from '../systems/shop/ShopGrants.ts';
import { findShopOfferByProductId } from '../systems/shop/ShopOffers.ts';
import type { GameContext } from './GameContext.ts';

const log = createLogger('Shop');

/** Time after which the player can try again if the store does not answer. A late answer still counts. */
export const STORE_PATIENCE_MS = 60_000;

/** What became of a purchase that the store reported later. */
type RecoveryOutcome = 'granted' | 'alreadyGranted' | 'ignored';

/** Sells products for real money. Gives each purchase exactly once, at once or whenever the store reports it. */
export class PurchaseFlow {
  /** Measured by a clock that the player cannot set. */
  private busyUntilMs = 0;

  constructor(private readonly game: Pick<GameContext, 'isSaveLasting' | 'saveData' | 'services' | 'shop' | 'stage'>) {}

  /** Whether a purchase is waiting for the store's answer. */
  get isBusy(): boolean {
    return performance.now() < this.busyUntilMs;
  }

  /**
   * Called once the game has been built. Checks for unfinished purchases now and whenever the player comes back, until the
   * returned function is called.
   */
  start(): () => void {
    return watchPageVisibility((isVisible) => {
      if (isVisible && !this.isBusy) void this.recoverUnfinishedShopPurchases();
    });
  }

  /**
   * Resolves to the id of the product that the player has received, or to null if there is none. A message tells them
   * about a failure.
   */
  async buy(productId: string): Promise<string | null> {
    const { stage, services } = this.game;
    const { store, reports } = services;
    const refusal = this.findRefusal(productId);
    if (refusal) {
      stage.say(refusal);
      return null;
    }
    const givenBefore = this.countGiven();
    const patienceEndsAt = performance.now() + STORE_PATIENCE_MS;
    this.busyUntilMs = patienceEndsAt;
    const recovery = setTimeout(() => void this.recoverUnfinishedShopPurchases(), STORE_PATIENCE_MS);
    try {
      const purchase = await store.purchase(productId);
      // The player has cancelled, and needs no message.
      if (!purchase) return null;
      const isNew = this.give(purchase, purchase.productId);
      const reward = isNoAdsProductId(purchase.productId) ? 'no-ads' : 'shop';
      if (!isNew) log.warn(`IAP ${reward} reward was already granted.`, purchase);
      reports.trackPurchase(purchase.productId, purchase);
      return isNew ? purchase.productId : null;
    } catch (error) {
      log.warn(`Purchase failed for ${findShopOfferByProductId(productId)?.id ?? productId}.`, error);
      // The line may have broken after the payment.
      await inTime(this.recoverUnfinishedShopPurchases(), undefined);
      if (this.countGiven() === givenBefore) stage.say('The purchase did not work');
      return null;
    } finally {
      clearTimeout(recovery);
      // A late answer must not end the waiting for a newer purchase.
      if (this.busyUntilMs === patienceEndsAt) this.busyUntilMs = 0;
    }
  }

  private countGiven(): number {
    return this.game.saveData.validatedPurchaseTransactions.length;
  }

  /** Returns why the purchase cannot start, or null if it can. */
  private findRefusal(productId: string): string | null {
    const { saveData, services } = this.game;
    if (isSoldOut(saveData, productId)) return 'You have bought this already';
    return services.store.unavailableReason ?? (this.isBusy ? 'The store is still busy' : null);
  }

  private async recoverUnfinishedShopPurchases(): Promise<void> {
    try {
      const purchases = await this.game.services.store.findUnfinished(PRODUCT_IDS);
      const outcomes = purchases.map((purchase) => this.recover(purchase));
      const count = (outcome: RecoveryOutcome) => outcomes.filter((one) => one === outcome).length;
      if (outcomes.length > 0) {
        log.info('Recovered unfinished shop purchases.', {
          grantedCount: count('granted'),
          alreadyGrantedCount: count('alreadyGranted'),
          ignoredCount: count('ignored'),
        });
      }
    } catch (error) {
      log.warn('IAP shop purchase recovery failed.', error);
    }
  }

  /** If one purchase cannot be given, the others still are. */
  private recover(purchase: CompletedPurchase): RecoveryOutcome {
    const { stage, shop } = this.game;
    try {
      if (!this.give(purchase, 'iap_restore')) return 'alreadyGranted';
      stage.say('Your purchase has arrived!', 'success');
      shop.showPurchase(purchase.productId);
      return 'granted';
    } catch (error) {
      log.warn(`An earlier purchase of ${purchase.productId} cannot be given.`, error);
      return 'ignored';
    }
  }

  /** Returns false if the purchase was given before. The store may not know that yet, so it is confirmed again. */
  private give(purchase: CompletedPurchase, origin: string): boolean {
    const { game } = this;
    const { productId, transactionId } = purchase;
    const { totalCurrency } = game.saveData;
    const grant = grantPurchasedProduct(game.saveData, productId, { transactionId, now: Date.now() });
    if (!grant) throw new Error(`Nothing here is called "${productId}".`);
    if (grant.saveData !== game.saveData) game.saveData = grant.saveData;
    const coinOrigin = { originType: 'purchase', origin };
    game.services.reports.trackCoinDelta(totalCurrency, game.saveData.totalCurrency, coinOrigin);
    this.confirm(purchase).catch((error: unknown) => {
      log.warn('The store did not hear that a purchase was given. It will be told again.', error);
    });
    return grant.granted;
  }

  /** Confirms only what is safely stored. The store reports all other purchases again. */
  private async confirm(purchase: CompletedPurchase): Promise<void> {
    const { game } = this;
    const isLasting = await game.isSaveLasting();
    // Meanwhile, an older save may have come back from its copy, without this purchase.
    const isKept = game.saveData.validatedPurchaseTransactions.includes(purchase.transactionId.trim());
    if (isLasting && isKept) await game.services.store.confirm(purchase);
  }
}
