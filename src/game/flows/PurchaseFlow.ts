import { createLogger } from '../core/Logger.ts';
import { watchPageVisibility } from '../engine/PageVisibility.ts';
import type { CompletedPurchase } from '../services/GameServices.ts';
import { grantPurchasedProduct, PRODUCT_IDS } from '../systems/shop/ShopGrants.ts';
import type { GameContext } from './GameContext.ts';

const log = createLogger('PurchaseFlow');

/** After so long, a store that does not answer keeps nobody from another try. Its late answer still counts. */
const STORE_PATIENCE_MS = 60_000;

/** Buys for real money, and gives what was paid for exactly once: right away, or whenever the store tells of it. */
export class PurchaseFlow {
  private busyUntilMs = 0;
  private isRecovering = false;

  constructor(private readonly game: GameContext) {}

  /** Once the game stands. What was cut off is asked for again whenever the player comes back. */
  start(): void {
    watchPageVisibility((isVisible) => {
      if (isVisible) void this.recoverUnfinished();
    });
  }

  /** True when the player got his goods just now. Why not, he has read. */
  async buy(productId: string): Promise<boolean> {
    const { stage, services } = this.game;
    const { store, reports } = services;
    const isBusy = Date.now() < this.busyUntilMs;
    if (store.unavailableReason !== null || isBusy) {
      stage.say(store.unavailableReason ?? 'The store is still busy');
      return false;
    }
    this.busyUntilMs = Date.now() + STORE_PATIENCE_MS;
    try {
      const purchase = await store.purchase(productId);
      // Who changed his mind needs no message.
      if (!purchase) return false;
      const isNew = this.give(purchase, productId);
      reports.trackPurchase(productId, purchase);
      return isNew;
    } catch (error) {
      log.warn(`The purchase of ${productId} failed.`, error);
      stage.say('The purchase did not work');
      return false;
    } finally {
      this.busyUntilMs = 0;
    }
  }

  private async recoverUnfinished(): Promise<void> {
    if (this.isRecovering || Date.now() < this.busyUntilMs) return;
    this.isRecovering = true;
    try {
      for (const purchase of await this.game.services.store.findUnfinished(PRODUCT_IDS)) this.recover(purchase);
    } catch (error) {
      log.warn('The store did not tell of earlier purchases.', error);
    }
    this.isRecovering = false;
  }

  /** One that cannot be given does not stop those beside it. */
  private recover(purchase: CompletedPurchase): void {
    const { stage, shop } = this.game;
    try {
      if (!this.give(purchase, 'iap_restore')) return;
      stage.say('Your purchase has arrived!', 'success');
      shop.showPurchase(purchase.productId);
    } catch (error) {
      log.warn(`An earlier purchase of ${purchase.productId} cannot be given.`, error);
    }
  }

  /**
   * False when it was given before, which the store may not have heard. What the device could not store, the store is to
   * tell of again.
   */
  private give(purchase: CompletedPurchase, origin: string): boolean {
    const { game } = this;
    const { store, reports } = game.services;
    const { productId, transactionId } = purchase;
    const { totalCurrency } = game.save;
    const grant = grantPurchasedProduct(game.save, productId, { transactionId, now: Date.now() });
    if (!grant) throw new Error(`Nothing here is called "${productId}".`);
    if (grant.saveData !== game.save) game.save = grant.saveData;
    reports.trackCoinDelta(totalCurrency, game.save.totalCurrency, { originType: 'purchase', origin });
    if (game.isSaveKept) {
      store.confirm(purchase).catch((error: unknown) => {
        log.warn('The store did not hear that a purchase was given. It will be told again.', error);
      });
    }
    return grant.granted;
  }
}
