import type { SelfClosingDialogOptions } from '../layout/SelfClosingDialog.ts';
import { SelfClosingDialog } from '../layout/SelfClosingDialog.ts';
import { onClosePress } from '../widgets/CloseButton.ts';

export type StreakInfoDialogOptions = Pick<SelfClosingDialogOptions, 'onClose'>;

/** Explains the win streak, and what the chest of each step contains. */
export class StreakInfoDialog extends SelfClosingDialog<'streak-info'> {
  constructor(options: StreakInfoDialogOptions = {}) {
    super('streak-info', { ...options, backdropAlpha: 0.58 });
    onClosePress(this.screen.get('close-icon'), () => this.close());
  }
}
