import { LayoutDialog } from '../layout/LayoutDialog.ts';
import { onPress, playClick } from '../widgets/ButtonPress.ts';

export interface AdsDialogOptions {
  onPlayWithAds: () => void;
  onCheckOffer: () => void;
}

/** Asks the player how he feels about ads. Who just closes it can live with them. */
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
