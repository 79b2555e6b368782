import { getBoosterShopEntry } from '../../systems/BoosterShop.ts';
import type { BoosterActionDialogOptions } from './BoosterActionDialog.ts';
import { BoosterActionDialog } from './BoosterActionDialog.ts';

export interface GetBoosterDialogOptions
  extends Pick<BoosterActionDialogOptions, 'boosterId' | 'isFollowing' | 'onInsufficientCurrency' | 'onClose'> {
  getCurrency: () => number;
  /** Called at most once. The owner then closes the dialog. */
  onBuy: BoosterActionDialogOptions['onAction'];
}

/** Sells a pack of boosters for coins. */
export class GetBoosterDialog extends BoosterActionDialog {
  constructor({ onBuy, ...options }: GetBoosterDialogOptions) {
    const { price, packSize } = getBoosterShopEntry(options.boosterId);
    super({ ...options, title: 'Get Booster', actionLabel: 'Buy', price, quantity: packSize, onAction: onBuy });
  }
}
