import type { PointData } from 'pixi.js';
import type { TimedEventsState } from '../../systems/timedEvents/TimedEventService.ts';
import { currentTimedEventMilestone } from '../../systems/timedEvents/TimedEventService.ts';
import { LayoutDialog } from '../layout/LayoutDialog.ts';
import { setTextFittedToWidth } from '../layout/TextFit.ts';
import { MotionClock } from '../motion/MotionClock.ts';
import { onPress, playClick } from '../widgets/ButtonPress.ts';
import { onClosePress } from '../widgets/CloseButton.ts';
import { formatTreasureHuntProgress, TimedEventProgressView } from './TimedEventProgressView.ts';

const OBJECTIVE_MAX_WIDTH = 705;

export interface TimedEventDialogOptions {
  getState: () => TimedEventsState;
  onClaimMilestone: (rewardGlobal: PointData) => void;
  /** Called when the player closes the dialog, and when the event has ended. */
  onClose: () => void;
}

/** Explains the running event, shows the player's progress, and lets him claim his rewards. */
export class TimedEventDialog extends LayoutDialog<'treasure-hunt'> {
  private readonly progress = new TimedEventProgressView(this.screen);

  constructor(private readonly options: TimedEventDialogOptions) {
    super('treasure-hunt');
    const { screen } = this;
    onClosePress(screen.get('close-button'), options.onClose, { peakScale: 1.04 });
    const claim = () => options.onClaimMilestone(screen.get('reward').getGlobalPosition());
    onPress(screen.get('event-progress'), claim, { peakScale: 1.025 });
    MotionClock.join(this, this);
  }

  update(): boolean {
    if (this.destroyed) return true;
    const event = this.options.getState().events[0];
    if (!event) {
      this.options.onClose();
      return true;
    }
    if (this.progress.update(event)) {
      const { milestone, claimable } = currentTimedEventMilestone(event);
      const objective = `Current Objective: ${formatTreasureHuntProgress(event.collectedCount, milestone.count)}`;
      setTextFittedToWidth(this.screen.get('objective'), objective, OBJECTIVE_MAX_WIDTH);
      this.screen.get('task').visible = event.nextMilestoneCount !== null;
      this.screen.get('event-progress').eventMode = claimable ? 'static' : 'none';
    }
    return false;
  }

  protected override onBackdropTap(): void {
    playClick();
    this.options.onClose();
  }
}
