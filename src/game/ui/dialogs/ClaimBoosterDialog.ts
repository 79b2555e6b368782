import type { InGameBoosterId } from '../../systems/Boosters.ts';
import { BoosterActionDialog } from './BoosterActionDialog.ts';

export interface ClaimBoosterDialogOptions {
  boosterId: InGameBoosterId;
  quantity: number;
  onClaim: () => void;
  /** Called after `onClaim`. */
  onClose: () => void;
}

/** Gives the player the first boosters of a kind, even if they close the dialog. */
export class ClaimBoosterDialog extends BoosterActionDialog {
  constructor({ boosterId, quantity, onClaim, onClose }: ClaimBoosterDialogOptions) {
    super({
      boosterId,
      title: 'Claim Booster',
      actionLabel: 'Claim',
      quantity,
      actionButtonScale: 0.8,
      closeTapBehavior: 'action',
      backdropTapBehavior: 'action',
      onAction: () => {
        onClaim();
        onClose();
      },
      onClose,
    });
  }
}
