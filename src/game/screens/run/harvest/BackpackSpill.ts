import { backpackSpillChance } from '../rules/DroppedBagRules.ts';

const BACKPACK_SPILL_CHECK_SECONDS = 4.5;
/** Time until the next roll after a bag has been dropped. */
const BACKPACK_SPILL_COOLDOWN_SECONDS = 6;

/** Decides when a nearly full backpack loses an item while the worker walks. */
export class BackpackSpill {
  private secondsToRoll = BACKPACK_SPILL_CHECK_SECONDS;

  /** `chanceMultiplier` is the share of the usual chance that remains after the player's upgrades. */
  constructor(private readonly chanceMultiplier: number) {
    if (!(Number.isFinite(chanceMultiplier) && chanceMultiplier >= 0)) {
      throw new Error('Backpack spill chance multiplier must be a finite non-negative number.');
    }
  }

  /** Returns whether the top bag falls off now; `fullness` is used cells / all cells. */
  update(dt: number, fullness: number, isMoving: boolean): boolean {
    const chance = backpackSpillChance(fullness);
    if (chance === 0) this.secondsToRoll = BACKPACK_SPILL_CHECK_SECONDS;
    if (chance === 0 || !isMoving) return false;
    this.secondsToRoll -= dt;
    if (this.secondsToRoll > 0) return false;
    const isLoose = Math.random() < chance * this.chanceMultiplier;
    this.secondsToRoll = isLoose ? BACKPACK_SPILL_COOLDOWN_SECONDS : BACKPACK_SPILL_CHECK_SECONDS;
    return isLoose;
  }
}
