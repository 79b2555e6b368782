import { LayoutDialog } from '../layout/LayoutDialog.ts';
import { onPress } from '../widgets/ButtonPress.ts';

/** Explains the win streak: what lies in the chest of each step. */
export class StreakInfoDialog extends LayoutDialog<'streak-info'> {
  constructor(onClose: () => void) {
    super('streak-info', { isFollowing: true });
    onPress(this.screen.get('close-icon'), onClose, { peakScale: 1.05 });
  }
}
