import type { Container, Text } from 'pixi.js';
import type { LayoutScreen } from '../layout/Layouts.ts';
import { setTextFittedToWidth } from '../layout/TextFit.ts';
import { onPress } from '../widgets/ButtonPress.ts';
import type { RetryBoosterSuggestion } from './RunFailureRules.ts';

/** Offers one kind of booster for the next try. A tap chooses it, or lets go of it again. */
export class RetryBoosterSlot {
  readonly root: Container;
  isChosen = false;
  private ownedCount = 0;
  private readonly countText: Text;
  private readonly marks: readonly Container[];

  /** `onTap` hears whether the player has such a booster at all. */
  constructor(
    screen: LayoutScreen<'run-failed'>,
    name: 'backpack-slot' | 'time-slot',
    onTap: (isOwned: boolean) => void,
  ) {
    this.root = screen.get(name);
    this.countText = screen.get(`${name}/count`);
    this.marks = [screen.get(`${name}/selection`), screen.get(`${name}/checkmark`)];
    onPress(this.root, () => {
      const isOwned = this.ownedCount > 0;
      this.choose(isOwned && !this.isChosen);
      onTap(isOwned);
    });
  }

  offer({ count, unlocked }: Readonly<RetryBoosterSuggestion>): void {
    this.ownedCount = count;
    this.root.visible = unlocked;
    setTextFittedToWidth(this.countText, count > 0 ? String(count) : '+', 42);
    this.choose(false);
  }

  private choose(isChosen: boolean): void {
    this.isChosen = isChosen;
    for (const mark of this.marks) mark.visible = isChosen;
  }
}
