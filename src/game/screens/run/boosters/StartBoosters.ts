import { BACKPACK_BOOSTER_CELLS, TIME_BOOSTER_SECONDS } from '../../../systems/Boosters.ts';
import type { RunBasics } from '../RunBasics.ts';
import type { HudBoostKind, HudFlyouts } from './HudFlyouts.ts';

/** Half the distance between two boosters that start together. */
const HALF_GAP = 9;

interface StartBoostersNeeds extends Pick<RunBasics, 'facts' | 'backpack' | 'hud' | 'clock'> {
  flyouts: HudFlyouts;
}

/** Applies the boosters that were chosen before the run, when the worker has landed. */
export class StartBoosters {
  constructor(private readonly needs: StartBoostersNeeds) {}

  /** The boosters take effect when they arrive at the HUD. */
  showStartBoosterFlyouts(): void {
    const { facts, flyouts } = this.needs;
    const { backpackActive, timeActive } = facts.outerBoosters;
    const apart = backpackActive && timeActive ? HALF_GAP : 0;
    const start = (kind: HudBoostKind, offsetX: number): void =>
      flyouts.startBoosterFlyout(kind, offsetX, () => this.applyStartBoosterFlyoutArrival(kind));
    if (backpackActive) start('backpack', -apart);
    if (timeActive) start('time', apart);
  }

  /** Adds the extra time. The extra cells have existed since the start of the run, but the HUD shows them only now. */
  private applyStartBoosterFlyoutArrival(kind: HudBoostKind): void {
    const { backpack, hud, clock } = this.needs;
    if (kind === 'time') {
      clock.addSeconds(TIME_BOOSTER_SECONDS);
    } else {
      const { totalCells } = backpack.getLiveState();
      hud.playBackpackBonusFeedback(totalCells - BACKPACK_BOOSTER_CELLS, totalCells);
    }
  }
}
