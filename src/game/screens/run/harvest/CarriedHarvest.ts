import { FIELD_WORD_COLORS } from '../../../core/GameConstants.ts';
import { isWalking } from '../../../entities/worker/Walking.ts';
import type { RunBasics } from '../RunBasics.ts';
import { BackpackSpill } from './BackpackSpill.ts';
import type { DroppedBags } from './DroppedBags.ts';

interface CarriedHarvestNeeds
  extends Pick<RunBasics, 'options' | 'state' | 'worker' | 'backpack' | 'awakening' | 'floats'> {
  bags: DroppedBags;
}

/** Applies the effects of the carried harvest: some items wake the field or grow, and a full backpack loses bags. */
export class CarriedHarvest {
  private readonly spill: BackpackSpill;

  constructor(private readonly needs: CarriedHarvestNeeds) {
    this.spill = new BackpackSpill(needs.options.modifiers.backpackSpillChanceMultiplier);
  }

  update(dt: number): void {
    const { state, worker, backpack, awakening, floats, bags } = this.needs;
    const { awakeningGain, messages } = backpack.update(dt);
    if (awakeningGain > 0) awakening.add(awakeningGain);
    for (const message of messages) floats.showFloatingText(message, worker.x, worker.y - 42, FIELD_WORD_COLORS.loss);
    const { usedCells, totalCells } = backpack.getLiveState();
    const isMoving = isWalking(state.playerMovementDelta, dt);
    if (this.spill.update(dt, usedCells / totalCells, isMoving)) bags.dropTopBagFromBackpackSpill();
  }
}
