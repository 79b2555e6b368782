import { getBoosterShopEntry } from '../../systems/BoosterShop.ts';
import type { BoosterId } from '../../systems/Boosters.ts';
import { BOOSTERS } from '../../systems/Boosters.ts';
import { BoosterActionDialog } from './BoosterActionDialog.ts';

export interface ClaimBoosterDialogOptions {
  boosterId: BoosterId;
  quantity: number;
  onClaim: () => void;
}

/** Gives the player his first boosters of a kind. He gets them even if he closes the dialog. */
export class ClaimBoosterDialog extends BoosterActionDialog {
  constructor({ boosterId, quantity, onClaim }: ClaimBoosterDialogOptions) {
    const { displayName, description } = getBoosterShopEntry(boosterId);
    super({
      title: 'Claim Booster',
      actionLabel: 'Claim',
      icon: BOOSTERS[boosterId].icon,
      name: `${displayName} x${quantity}`,
      description,
      onAction: onClaim,
    });
  }
}
