import { LayoutDialog } from '../layout/LayoutDialog.ts';
import { onPress } from '../widgets/ButtonPress.ts';

/** Explains the win streak, and what the chest of each step contains. */
export class StreakInfoDialog extends LayoutDialog<'streak-info'> {
  constructor(onClose: () => void) {
    super('streak-info', { isFollowing: true });
    onPress(this.screen.get('close-icon'), onClose, { peakScale: 1.05 });
  }
}
