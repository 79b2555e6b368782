import { Container, Rectangle } from 'pixi.js';
import type { TimedEventsState, TimedEventView } from '../systems/timedEvents/TimedEventService.ts';
import { currentTimedEventMilestone } from '../systems/timedEvents/TimedEventService.ts';
import type { ClaimMilestone } from './events/TimedEventDialog.ts';
import { TimedEventDialog } from './events/TimedEventDialog.ts';
import { TimedEventProgressView } from './events/TimedEventProgressView.ts';
import { createLayout, LAYOUT_SCALE } from './layout/Layouts.ts';
import { TutorialOverlay } from './tutorial/TutorialOverlay.ts';
import { onPress } from './widgets/ButtonPress.ts';

/** Size of the bar in layout units. `PLACE` is in design pixels. */
const BAR = { width: 799, height: 274 };
const PLACE = { x: 14, y: 214 };

export interface HomeTimedEventsPanelOptions {
  getState: () => TimedEventsState;
  onClaimMilestone: ClaimMilestone;
  /** Puts the dialog above the screen. The panel destroys it when it closes. */
  showDialog: (dialog: TimedEventDialog) => void;
  onDialogVisibilityChanged?: (isVisible: boolean) => void;
}

export interface TreasureHuntTutorialRequest {
  message: string;
  /** Called when the player has tapped the bar. The tap also opens the dialog. */
  onComplete: () => void;
}

interface Spotlight extends TreasureHuntTutorialRequest {
  overlay: TutorialOverlay;
}

/** The home screen's bar for the timed event. It shows the first running event. */
export class HomeTimedEventsPanel extends Container {
  private readonly bar = createLayout('treasure-hunt-event');
  private readonly progress = new TimedEventProgressView(this.bar);
  private spotlight: Spotlight | null = null;

  constructor(private readonly options: HomeTimedEventsPanelOptions) {
    super({ label: 'home-timed-events-panel' });
    const { bar } = this;
    bar.scale.set(LAYOUT_SCALE);
    bar.position.copyFrom(PLACE);
    bar.visible = false;
    bar.hitArea = new Rectangle(0, 0, BAR.width, BAR.height);
    onPress(bar, () => this.press(), { peakScale: 1.03 });
    this.addChild(bar);
  }

  shiftBar(down: number): void {
    this.bar.y = PLACE.y + down;
    this.renderSpotlight();
  }

  /** Returns whether more than the remaining time has changed. */
  update(dt: number): boolean {
    const { event } = this;
    this.bar.visible = event !== undefined;
    this.spotlight?.overlay.update(dt);
    return event !== undefined && this.progress.update(event);
  }

  /** Claims a milestone as if the player had tapped the bar. Returns false if the bar does not offer this milestone. */
  claimHomeBarMilestoneById(eventId: string, milestoneIndex: number): boolean {
    const event = this.options.getState().events.find((candidate) => candidate.eventId === eventId);
    if (!event) return false;
    const { claimable, index } = currentTimedEventMilestone(event);
    if (!claimable || index !== milestoneIndex) return false;
    this.options.onClaimMilestone(eventId, index, { sourceGlobal: this.bar.get('reward').getGlobalPosition() });
    return true;
  }

  /** Dims everything except the bar until the player taps it. */
  showTreasureHuntTutorial(tutorial: TreasureHuntTutorialRequest): void {
    if (!tutorial.message.trim()) throw new Error('Treasure Hunt tutorial requires non-empty message text.');
    if (!this.event) throw new Error('Treasure Hunt tutorial requires an active Treasure Hunt event.');
    this.spotlight = { ...tutorial, overlay: this.addChild(new TutorialOverlay()) };
    this.renderSpotlight();
  }

  isTreasureHuntTutorialActive(): boolean {
    return this.spotlight !== null;
  }

  private get event(): TimedEventView | undefined {
    return this.options.getState().events[0];
  }

  private renderSpotlight(): void {
    if (!this.spotlight) return;
    const { overlay, message } = this.spotlight;
    const { x, y } = this.bar;
    const rect = { x, y, width: BAR.width * LAYOUT_SCALE, height: BAR.height * LAYOUT_SCALE };
    const targetShape = { kind: 'rect', rect } as const;
    overlay.render(
      {
        message,
        targetShape,
        // Leaves out the buttons beside the bar.
        highlightPadding: 5,
        blockInput: true,
        finger: 'below',
        // The game's title is above the bar.
        messagePlacement: 'belowTarget',
      },
      null,
    );
  }

  private press(): void {
    const { event } = this;
    if (!event) return;
    if (this.spotlight) this.completeTutorial(this.spotlight);
    else if (this.claimHomeBarMilestoneById(event.eventId, currentTimedEventMilestone(event).index)) return;
    this.openDialog(event);
  }

  private completeTutorial({ overlay, onComplete }: Spotlight): void {
    this.spotlight = null;
    overlay.destroy({ children: true });
    onComplete();
  }

  private openDialog({ spawnableId }: TimedEventView): void {
    const { getState, onClaimMilestone, showDialog, onDialogVisibilityChanged } = this.options;
    const dialog = new TimedEventDialog({
      getState,
      onClaimMilestone,
      onVisibilityChanged: (isVisible) => {
        onDialogVisibilityChanged?.(isVisible);
        if (!isVisible) dialog.destroy();
      },
    });
    showDialog(dialog);
    dialog.open(spawnableId);
  }
}
