import type { RunContext } from '../RunContext.ts';
import type { LevelTiers } from '../threats/LevelTiers.ts';
import type { RunHazards } from '../threats/RunHazards.ts';
import { isPlayerHiddenByThickGrass, STEALTH_RADIUS } from './GrassStealth.ts';
import type { RunGrass } from './RunGrass.ts';

interface WorkerStealthNeeds extends Pick<RunContext, 'state' | 'worker'> {
  grass: RunGrass;
  tiers: LevelTiers;
  hazards: RunHazards;
}

/** Hides the worker in thick grass, but only in levels that have enemies. */
export class WorkerStealth {
  constructor(private readonly needs: WorkerStealthNeeds) {}

  update(): void {
    const { state, worker, grass, tiers, hazards } = this.needs;
    const isAnyoneLooking = hazards.list.length + tiers.pendingEnemyCount > 0;
    state.playerHiddenByGrass =
      isAnyoneLooking && isPlayerHiddenByThickGrass(worker, grass.findAround(worker, STEALTH_RADIUS));
    worker.setSneakingOverlay(state.playerHiddenByGrass);
  }
}
