import { BackdropDialog } from '../layout/BackdropDialog.ts';
import { onBackdropPress, onPress } from '../widgets/ButtonPress.ts';

/** How the player closed the dialog: by a tap on its backdrop, or by the button for playing with ads. */
export type AdsDialogCloseReason = 'dismiss' | 'play-with-ads';

export interface AdsDialogOptions {
  /** The dialog stays open until its owner destroys it. */
  onCheckOffer: () => void;
  onClose?: (reason: AdsDialogCloseReason) => void;
}

/** Asks whether the player wants to keep ads. */
export class AdsDialog extends BackdropDialog<'ads-dialog'> {
  constructor(private readonly options: AdsDialogOptions) {
    super('ads-dialog');
    onPress(this.screen.get('green-button'), () => this.close('play-with-ads'));
    onPress(this.screen.get('red-button'), options.onCheckOffer);
    onBackdropPress(this.backdrop, () => this.close());
  }

  /** Without `notify`, the owner is not told. */
  override close(reason: AdsDialogCloseReason = 'dismiss', notify = true): void {
    super.close();
    if (notify) this.options.onClose?.(reason);
  }
}
