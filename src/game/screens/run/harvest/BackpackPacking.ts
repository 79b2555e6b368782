import { FIELD_WORD_COLORS } from '../../../core/GameConstants.ts';
import { hapticsService } from '../../../engine/page/HapticsService.ts';
import { audioManager } from '../../../engine/sound/AudioManager.ts';
import { backpackFullReason } from '../../../entities/backpack/Backpack.ts';
import type { BackpackItem } from '../../../entities/backpack/BackpackItem.ts';
import type { RunBasics } from '../RunBasics.ts';
import type { WindmillPointerRules } from '../rules/WindmillPointerRules.ts';

interface BackpackPackingNeeds extends Pick<RunBasics, 'backpack' | 'hud' | 'floats'> {
  windmillRules: WindmillPointerRules;
}

/** Adds items to the backpack, with sound and feedback. */
export class BackpackPacking {
  constructor(private readonly needs: BackpackPackingNeeds) {}

  /** Returns false if there is no room for the item. */
  tryAddItemWithBagSfx(item: Readonly<BackpackItem>): boolean {
    const { backpack, hud, windmillRules } = this.needs;
    const usedCells = backpack.getUsedCells();
    if (!backpack.tryAddItem(item)) return false;
    windmillRules.recordCollectedItem(item);
    if (backpack.getUsedCells() > usedCells) {
      audioManager.play('bag');
      hud.playBackpackFillFeedback();
    }
    return true;
  }

  showBackpackFitBlockedFeedback(x: number, y: number): void {
    const { backpack, floats } = this.needs;
    const isFull = backpackFullReason(backpack.getLiveState()) === 'full';
    floats.showFloatingText(isFull ? 'Backpack full!' : 'No room!', x, y, FIELD_WORD_COLORS.loss);
    if (isFull) hapticsService.backpackFull();
  }
}
