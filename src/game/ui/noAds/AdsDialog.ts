import { LayoutDialog } from '../layout/LayoutDialog.ts';
import { onPress, playClick } from '../widgets/ButtonPress.ts';

export interface AdsDialogOptions {
  onPlayWithAds: () => void;
  onCheckOffer: () => void;
}

/** Asks whether the player wants to keep ads. Closing the dialog counts as a yes. */
export class AdsDialog extends LayoutDialog<'ads-dialog'> {
  constructor(private readonly options: AdsDialogOptions) {
    super('ads-dialog');
    onPress(this.screen.get('green-button'), options.onPlayWithAds);
    onPress(this.screen.get('red-button'), options.onCheckOffer);
  }

  protected override onBackdropTap(): void {
    playClick();
    this.options.onPlayWithAds();
  }
}
