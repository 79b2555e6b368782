import type { Text } from 'pixi.js';
import { Container } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../core/GameConstants.ts';
import { attachDialogOpenAnimation } from '../widgets/DialogOpenAnimation.ts';
import { RetryBoosterSlot } from './RetryBoosterSlot.ts';
import type { RetryBoosterSuggestion } from './RunFailureRules.ts';
import type { ScreenNodes } from './ScreenNodes.ts';
import { onPress } from './ScreenNodes.ts';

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
  private readonly boosterOffer: readonly Container[];
  private readonly slots: Readonly<Record<RetryBoosterSuggestion['id'], RetryBoosterSlot>>;

  constructor(nodes: ScreenNodes, { onRetry, onClose }: RetryViewOptions) {
    super({ label: 'run-failed-view', visible: false });
    this.retryText = nodes.getText('Start');
    this.lostEnergy = nodes.getText('minusone');
    this.status = nodes.getText('status');
    this.boosterOffer = [nodes.get('select-boosters'), nodes.get('boosters')];
    const choose = (slot: RetryBoosterSlot) => this.choose(slot);
    this.slots = {
      backpack: new RetryBoosterSlot(nodes, 'tool-1', choose),
      time: new RetryBoosterSlot(nodes, 'tool-2', choose),
    };
    onPress(nodes.get('close-button'), onClose, 1.05);
    onPress(nodes.get('green-button'), () => {
      onRetry({ backpackActive: this.slots.backpack.chosen, timeActive: this.slots.time.chosen });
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
    const hasOffer = suggestions.some(({ unlocked }) => unlocked);
    for (const node of this.boosterOffer) node.visible = hasOffer;
    this.status.visible = false;
    this.visible = true;
  }

  /** The word on the button breathes. */
  setBreath(scale: number): void {
    this.retryText.scale.set(scale);
  }

  private choose(slot: RetryBoosterSlot): void {
    this.status.visible = slot.isEmpty;
    if (!slot.isEmpty) slot.chosen = !slot.chosen;
  }
}
