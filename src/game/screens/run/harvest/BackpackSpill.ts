import { backpackSpillChance } from '../rules/DroppedBagRules.ts';

const BACKPACK_SPILL_CHECK_SECONDS = 4.5;
/** Until the next roll, after one that dropped a bag. */
const BACKPACK_SPILL_COOLDOWN_SECONDS = 6;

/** Decides when a walk shakes something out of a backpack that is nearly full. */
export class BackpackSpill {
  private secondsToRoll = BACKPACK_SPILL_CHECK_SECONDS;

  /** Fullness is used cells / all cells. The multiplier is what the player's upgrades leave of the chance. */
  constructor(private readonly chanceMultiplier: number) {
    if (!(Number.isFinite(chanceMultiplier) && chanceMultiplier >= 0)) {
      throw new Error('Backpack spill chance multiplier must be a finite non-negative number.');
    }
  }

  /** True when the top bag comes loose now. */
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
