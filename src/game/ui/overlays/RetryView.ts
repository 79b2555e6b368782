import { Container } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../core/GameConstants.ts';
import type { LayoutScreen } from '../layout/Layouts.ts';
import { onPress } from '../widgets/ButtonPress.ts';
import { attachDialogOpenAnimation } from '../widgets/DialogOpenAnimation.ts';
import { breathe, standOnFeet, sway } from './IdleMotion.ts';
import { RetryBoosterSlot } from './RetryBoosterSlot.ts';
import type { RetryBoosterSuggestion } from './RunFailureRules.ts';

const EAGER = { angle: 0.03, periodMs: 900 };
/** What the boosters take up of the panel, in the layout's units. */
const BOOSTERS_HEIGHT = 286;

export interface RetryBoosters {
  backpackActive: boolean;
  timeActive: boolean;
}

export interface RetryViewOptions {
  onRetry: (boosters: RetryBoosters) => void;
  onClose: () => void;
}

/** The end of a failed run: what it cost, and the way into the next try. */
export class RetryView extends Container {
  private readonly panelHeight: number;
  private readonly endingY: number;
  private readonly slots: Readonly<Record<RetryBoosterSuggestion['id'], RetryBoosterSlot>>;
  private readonly firstSlotX: number;

  constructor(
    private readonly screen: LayoutScreen<'run-failed'>,
    { onRetry, onClose }: RetryViewOptions,
  ) {
    super({ label: 'run-failed-view', visible: false });
    standOnFeet(screen.get('worker'));
    this.panelHeight = screen.get('panel').height;
    this.endingY = screen.get('ending').y;
    const tellIfNone = (isOwned: boolean) => {
      screen.get('status').visible = !isOwned;
    };
    this.slots = {
      backpack: new RetryBoosterSlot(screen, 'backpack-slot', tellIfNone),
      time: new RetryBoosterSlot(screen, 'time-slot', tellIfNone),
    };
    this.firstSlotX = this.slots.backpack.root.x;
    onPress(screen.get('close-button'), onClose, { peakScale: 1.05 });
    onPress(screen.get('green-button'), () => {
      onRetry({ backpackActive: this.slots.backpack.isChosen, timeActive: this.slots.time.isChosen });
    });
    this.addChild(screen);
    attachDialogOpenAnimation(this, {
      panel: this,
      panelBounds: { x: 0, y: 0, width: DESIGN_WIDTH, height: DESIGN_HEIGHT },
      startScale: 0.86,
      peakScale: 1.085,
      durationMs: 255,
    });
  }

  show(lostEnergy: number, suggestions: readonly RetryBoosterSuggestion[]): void {
    const { screen } = this;
    screen.get('lost-energy').text = lostEnergy > 0 ? `-${lostEnergy}` : '0';
    for (const suggestion of suggestions) this.slots[suggestion.id].offer(suggestion);
    const hasBoosters = suggestions.some(({ unlocked }) => unlocked);
    screen.get('boosters').visible = hasBoosters;
    // The backpack is unlocked first. As long as it is alone, it stands in the middle.
    const { backpack, time } = this.slots;
    backpack.root.x = time.root.visible ? this.firstSlotX : (this.firstSlotX + time.root.x) / 2;
    const saved = hasBoosters ? 0 : BOOSTERS_HEIGHT;
    screen.get('panel').height = this.panelHeight - saved;
    screen.get('ending').y = this.endingY - saved;
    screen.get('status').visible = false;
    this.visible = true;
  }

  animate(elapsedMs: number): void {
    breathe(this.screen.get('retry'), elapsedMs);
    sway(this.screen.get('worker'), elapsedMs, EAGER);
  }
}
