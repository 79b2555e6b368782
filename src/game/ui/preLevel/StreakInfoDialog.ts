import { LayoutDialog } from '../layout/LayoutDialog.ts';
import { onClosePress } from '../widgets/CloseButton.ts';

/** Explains the win streak, and what the chest of each step contains. */
export class StreakInfoDialog extends LayoutDialog<'streak-info'> {
  constructor(onClose: () => void) {
    super('streak-info', { isFollowing: true });
    onClosePress(this.screen.get('close-icon'), onClose);
  }
}
