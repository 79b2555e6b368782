import type { BoosterId, BoosterPouch } from '../src/game/systems/Boosters.ts';
import { IN_GAME_BOOSTER_IDS, normalizeBoosterCounts, OUTER_BOOSTER_IDS } from '../src/game/systems/Boosters.ts';

/** Returns the fields of a save whose player has these boosters and no others. */
export function ownedBoosters(counts: Partial<Record<BoosterId, number>>): BoosterPouch {
  return {
    inGameBoosters: normalizeBoosterCounts(IN_GAME_BOOSTER_IDS, counts),
    outerBoosters: normalizeBoosterCounts(OUTER_BOOSTER_IDS, counts),
  };
}
