import type { PointData } from 'pixi.js';
import type { TimedEventsState, TimedEventView } from '../../systems/timedEvents/TimedEventService.ts';
import { currentTimedEventMilestone } from '../../systems/timedEvents/TimedEventService.ts';
import type { SpawnableId } from '../../systems/timedEvents/TimedEventsConfig.ts';
import { BackdropDialog } from '../layout/BackdropDialog.ts';
import { setTextFittedToWidth } from '../layout/TextFit.ts';
import { MotionClock } from '../motion/MotionClock.ts';
import { onBackdropPress, onPress } from '../widgets/ButtonPress.ts';
import { onClosePress } from '../widgets/CloseButton.ts';
import { formatTreasureHuntProgress, TimedEventProgressView } from './TimedEventProgressView.ts';

const OBJECTIVE_MAX_WIDTH = 705;

/** Claims a milestone, whose reward flies from `sourceGlobal`. Returns false if the milestone cannot be claimed. */
export type ClaimMilestone = (eventId: string, milestoneIndex: number, source: { sourceGlobal: PointData }) => boolean;

export interface TimedEventDialogOptions {
  getState: () => TimedEventsState;
  onClaimMilestone: ClaimMilestone;
  /** Called when the player has claimed a reward in the dialog. */
  onChanged?: () => void;
  /** Called when the dialog opens and when it closes, by the player or because its event has ended. */
  onVisibilityChanged: (isVisible: boolean) => void;
}

/** Explains a running event, shows the player's progress, and lets them claim their rewards. */
export class TimedEventDialog extends BackdropDialog<'treasure-hunt'> {
  private readonly progress = new TimedEventProgressView(this.screen);
  /** The event that is shown; null until `open` is called, and after `close`. */
  private spawnableId: SpawnableId | null = null;

  constructor(private readonly options: TimedEventDialogOptions) {
    super('treasure-hunt', { backdropAlpha: 0.52 });
    const { screen } = this;
    onClosePress(screen.get('close-button'), () => this.close(), { peakScale: 1.04 });
    onBackdropPress(this.backdrop, () => this.close());
    onPress(screen.get('event-progress'), () => this.claim(), { peakScale: 1.025 });
    MotionClock.follow(this, () => this.update());
  }

  override open(spawnableId = this.spawnableId): void {
    const isNew = this.spawnableId === null;
    this.spawnableId = spawnableId;
    super.open();
    if (isNew) this.options.onVisibilityChanged(true);
  }

  override close(): void {
    if (this.spawnableId === null) return;
    this.spawnableId = null;
    super.close();
    this.options.onVisibilityChanged(false);
  }

  update(): void {
    const { event } = this;
    if (!event) {
      this.close();
      return;
    }
    if (!this.progress.update(event)) return;
    const { milestone, claimable } = currentTimedEventMilestone(event);
    const objective = `Current Objective: ${formatTreasureHuntProgress(event.collectedCount, milestone.count)}`;
    setTextFittedToWidth(this.screen.get('objective'), objective, OBJECTIVE_MAX_WIDTH);
    this.screen.get('task').visible = event.nextMilestoneCount !== null;
    this.screen.get('event-progress').eventMode = claimable ? 'static' : 'none';
  }

  private get event(): TimedEventView | undefined {
    return this.options.getState().events.find(({ spawnableId }) => spawnableId === this.spawnableId);
  }

  private claim(): void {
    const { event } = this;
    const { onClaimMilestone, onChanged } = this.options;
    if (!event) return;
    const sourceGlobal = this.screen.get('reward').getGlobalPosition();
    const { index } = currentTimedEventMilestone(event);
    if (onClaimMilestone(event.eventId, index, { sourceGlobal })) onChanged?.();
  }
}
