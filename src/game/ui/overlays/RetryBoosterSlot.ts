import type { Container, Text } from 'pixi.js';
import { setTextFittedToWidth } from '../layout/TextFit.ts';
import type { RetryBoosterSuggestion } from './RunFailureRules.ts';
import type { ScreenNodes } from './ScreenNodes.ts';
import { onPress } from './ScreenNodes.ts';

/** Offers one booster for the next try. */
export class RetryBoosterSlot {
  private isChosen = false;
  private ownedCount = 0;
  private readonly root: Container;
  private readonly count: Text;
  private readonly marks: readonly Container[];

  constructor(nodes: ScreenNodes, slotName: string, onTap: (slot: RetryBoosterSlot) => void) {
    this.root = nodes.get(slotName);
    this.count = nodes.getText('count', slotName);
    this.marks = [nodes.get('selection', slotName), nodes.get('checkmark', slotName)];
    onPress(this.root, () => onTap(this));
  }

  /** With none owned it shows a "+". */
  get isEmpty(): boolean {
    return this.ownedCount === 0;
  }

  get chosen(): boolean {
    return this.isChosen;
  }

  set chosen(isChosen: boolean) {
    this.isChosen = isChosen;
    for (const mark of this.marks) mark.visible = isChosen;
  }

  offer({ count, unlocked }: Readonly<RetryBoosterSuggestion>): void {
    this.ownedCount = count;
    this.root.visible = unlocked;
    setTextFittedToWidth(this.count, count > 0 ? String(count) : '+', 42);
    this.chosen = false;
  }
}
