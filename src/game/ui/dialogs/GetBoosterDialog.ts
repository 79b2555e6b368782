import type { PointData } from 'pixi.js';
import { getBoosterShopEntry } from '../../systems/BoosterShop.ts';
import type { BoosterId } from '../../systems/Boosters.ts';
import { BOOSTERS } from '../../systems/Boosters.ts';
import type { BoosterActionDialogOptions, BoosterSale } from './BoosterActionDialog.ts';
import { BoosterActionDialog } from './BoosterActionDialog.ts';

export interface GetBoosterDialogOptions
  extends Omit<BoosterSale, 'price'>,
    Pick<BoosterActionDialogOptions, 'isFollowing'> {
  boosterId: BoosterId;
  onBuy: (sourceGlobal: PointData) => void;
}

/** Sells a pack of boosters for coins. */
export class GetBoosterDialog extends BoosterActionDialog {
  constructor({ boosterId, isFollowing, onBuy, ...sale }: GetBoosterDialogOptions) {
    const { displayName, description, price, packSize } = getBoosterShopEntry(boosterId);
    super({
      title: 'Get Booster',
      actionLabel: 'Buy',
      isFollowing,
      icon: BOOSTERS[boosterId].icon,
      name: `${displayName} x${packSize}`,
      description,
      sale: { ...sale, price },
      onAction: onBuy,
    });
  }
}
