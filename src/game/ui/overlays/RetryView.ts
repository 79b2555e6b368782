import type { Text } from 'pixi.js';
import { Container } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../core/GameConstants.ts';
import type { ScreenNodes } from '../layout/ScreenNodes.ts';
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
  private readonly retryText: Text;
  private readonly lostEnergy: Text;
  private readonly status: Text;
  private readonly worker: Container;
  private readonly boosters: Container;
  private readonly panel: Container;
  private readonly panelHeight: number;
  /** The buttons below the boosters. */
  private readonly ending: Container;
  private readonly endingY: number;
  private readonly slots: Readonly<Record<RetryBoosterSuggestion['id'], RetryBoosterSlot>>;
  private readonly firstSlotX: number;

  constructor(nodes: ScreenNodes, { onRetry, onClose }: RetryViewOptions) {
    super({ label: 'run-failed-view', visible: false });
    this.retryText = nodes.getText('retry');
    this.lostEnergy = nodes.getText('minusone');
    this.status = nodes.getText('status');
    this.worker = standOnFeet(nodes.get('worker'));
    this.boosters = nodes.get('boosters');
    this.panel = nodes.get('panel');
    this.panelHeight = this.panel.height;
    this.ending = nodes.get('ending');
    this.endingY = this.ending.y;
    const tellIfNone = (isOwned: boolean) => {
      this.status.visible = !isOwned;
    };
    this.slots = {
      backpack: new RetryBoosterSlot(nodes, 'tool-1', tellIfNone),
      time: new RetryBoosterSlot(nodes, 'tool-2', tellIfNone),
    };
    this.firstSlotX = this.slots.backpack.root.x;
    onPress(nodes.get('close-button'), onClose, 1.05);
    onPress(nodes.get('green-button'), () => {
      onRetry({ backpackActive: this.slots.backpack.isChosen, timeActive: this.slots.time.isChosen });
    });
    this.addChild(nodes.screen);
    attachDialogOpenAnimation(this, {
      panel: this,
      panelBounds: { x: 0, y: 0, width: DESIGN_WIDTH, height: DESIGN_HEIGHT },
      startScale: 0.86,
      peakScale: 1.085,
      durationMs: 255,
    });
  }

  show(lostEnergy: number, suggestions: readonly RetryBoosterSuggestion[]): void {
    this.lostEnergy.text = lostEnergy > 0 ? `-${lostEnergy}` : '0';
    for (const suggestion of suggestions) this.slots[suggestion.id].offer(suggestion);
    this.boosters.visible = suggestions.some(({ unlocked }) => unlocked);
    // The backpack is unlocked first. As long as it is alone, it stands in the middle.
    const { backpack, time } = this.slots;
    backpack.root.x = time.root.visible ? this.firstSlotX : (this.firstSlotX + time.root.x) / 2;
    const saved = this.boosters.visible ? 0 : BOOSTERS_HEIGHT;
    this.panel.height = this.panelHeight - saved;
    this.ending.y = this.endingY - saved;
    this.status.visible = false;
    this.visible = true;
  }

  animate(elapsedMs: number): void {
    breathe(this.retryText, elapsedMs);
    sway(this.worker, elapsedMs, EAGER);
  }
}
