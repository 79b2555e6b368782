import type { Logger } from '../../core/Logger.ts';
import { phoneBridge } from '../../engine/page/PhoneBridge.ts';
import type { CompletedPurchase, GameStore } from '../GameServices.ts';

/** The app's own plugin for the store of the phone. */
interface StorePlugin {
  getProducts(query: ProductQuery): Promise<{ products: { productId: string; priceLabel: string }[] }>;
  /** Returns no purchase if the player cancelled. */
  purchase(product: { productId: string }): Promise<{ purchase?: CompletedPurchase | null }>;
  getUnfinishedPurchases(query: ProductQuery): Promise<{ purchases: CompletedPurchase[] }>;
  finishPurchase(purchase: { transactionId: string }): Promise<void>;
}

interface ProductQuery {
  productIds: readonly string[];
}

const STORE_PLUGIN = 'VantorelStore';
const plugin = phoneBridge.registerPlugin<StorePlugin>(STORE_PLUGIN);

/** Sells products through the phone's store. */
export class PurchaseProvider implements GameStore {
  private readonly priceLabels = new Map<string, string>();

  constructor(private readonly logger: Logger) {}

  get unavailableReason(): string | null {
    return phoneBridge.isPluginAvailable(STORE_PLUGIN) ? null : 'There is no store on this device';
  }

  async loadPriceLabels(productIds: readonly string[]): Promise<void> {
    if (this.unavailableReason) return;
    try {
      const { products } = await plugin.getProducts({ productIds });
      for (const { productId, priceLabel } of products) this.priceLabels.set(productId, priceLabel);
    } catch (error) {
      this.logger.warn('The store told no prices.', error);
    }
  }

  getPriceLabel(productId: string): string | null {
    return this.priceLabels.get(productId) ?? null;
  }

  async purchase(productId: string): Promise<CompletedPurchase | null> {
    return (await plugin.purchase({ productId })).purchase ?? null;
  }

  async findUnfinished(productIds: readonly string[]): Promise<readonly CompletedPurchase[]> {
    return this.unavailableReason ? [] : (await plugin.getUnfinishedPurchases({ productIds })).purchases;
  }

  confirm({ transactionId }: Readonly<CompletedPurchase>): Promise<void> {
    return plugin.finishPurchase({ transactionId });
  }
}
