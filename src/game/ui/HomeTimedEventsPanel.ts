import type { PointData } from 'pixi.js';
import { Container, Rectangle } from 'pixi.js';
import type { TimedEventsState } from '../systems/timedEvents/TimedEventService.ts';
import { TimedEventProgressView } from './events/TimedEventProgressView.ts';
import { createLayout, LAYOUT_SCALE } from './layout/Layouts.ts';
import { TutorialOverlay } from './tutorial/TutorialOverlay.ts';
import { onPress } from './widgets/ButtonPress.ts';

/** Size of the bar in layout units. `PLACE` is in design pixels. */
const BAR = { width: 799, height: 274 };
const PLACE = { x: 14, y: 214 };

export interface HomeTimedEventsPanelOptions {
  getState: () => TimedEventsState;
  onPress: (rewardGlobal: PointData) => void;
}

export interface TreasureHuntTutorialRequest {
  message: string;
  /** Called when the player has tapped the bar. The tap does not trigger `onPress`. */
  onComplete: () => void;
}

/** The home screen's bar for the timed event. It shows the first running event. */
export class HomeTimedEventsPanel extends Container {
  private readonly bar = createLayout('treasure-hunt-event');
  private readonly progress = new TimedEventProgressView(this.bar);
  private spotlight: (TreasureHuntTutorialRequest & { overlay: TutorialOverlay }) | null = null;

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

  getRewardGlobalCenter(): PointData {
    return this.bar.get('reward').getGlobalPosition();
  }

  /** Returns whether more than the remaining time has changed. */
  update(dt: number): boolean {
    const event = this.options.getState().events[0];
    this.bar.visible = event !== undefined;
    this.spotlight?.overlay.update(dt);
    return event !== undefined && this.progress.update(event);
  }

  /** Dims everything except the bar until the player taps it. */
  showTreasureHuntTutorial(tutorial: TreasureHuntTutorialRequest): void {
    this.spotlight = { ...tutorial, overlay: this.addChild(new TutorialOverlay()) };
    this.renderSpotlight();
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
    const { spotlight } = this;
    if (!spotlight) {
      this.options.onPress(this.getRewardGlobalCenter());
      return;
    }
    this.spotlight = null;
    spotlight.overlay.destroy({ children: true });
    spotlight.onComplete();
  }
}
