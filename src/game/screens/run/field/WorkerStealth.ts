import type { RunBasics } from '../RunBasics.ts';
import type { RunHazards } from '../threats/RunHazards.ts';
import { anyEnemyPresence, isPlayerHiddenByThickGrass, STEALTH_RADIUS } from './GrassStealth.ts';
import type { RunGrass } from './RunGrass.ts';

interface WorkerStealthNeeds extends Pick<RunBasics, 'state' | 'worker' | 'tiers'> {
  grass: RunGrass;
  hazards: RunHazards;
}

/** Hides the worker in thick grass, but only in levels that have enemies. */
export class WorkerStealth {
  constructor(private readonly needs: WorkerStealthNeeds) {}

  update(): void {
    const { state, worker, grass, tiers, hazards } = this.needs;
    const { pendingEnemyCount } = tiers;
    state.playerHiddenByGrass =
      anyEnemyPresence({ activeHazardCount: hazards.list.length, pendingEnemyCount }) &&
      isPlayerHiddenByThickGrass(worker, grass.findAround(worker, STEALTH_RADIUS));
    worker.setSneakingOverlay(state.playerHiddenByGrass);
  }
}
