import { FIELD_WORD_COLORS } from '../../../core/GameConstants.ts';
import type { AwakeningMeter } from '../../../entities/mechanics/AwakeningMeter.ts';
import type { RunContext } from '../RunContext.ts';
import type { RunFloatEffects } from '../RunFloatEffects.ts';
import { BackpackSpill } from './BackpackSpill.ts';
import type { DroppedBags } from './DroppedBags.ts';

/** A worker who came less far than this in a frame stands still. */
const LEAST_MOVE = 0.8;

interface CarriedHarvestNeeds extends Pick<RunContext, 'options' | 'state' | 'worker' | 'backpack'> {
  awakening: AwakeningMeter;
  floats: RunFloatEffects;
  bags: DroppedBags;
}

/** What the harvest does by itself while it is carried: it smells, it grows, and a full load slips out. */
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
    const { x, y } = state.workerMovementDelta;
    if (this.spill.update(dt, usedCells / totalCells, Math.hypot(x, y) > LEAST_MOVE)) bags.dropTopBagFromWalk();
  }
}
