import type { RunResult } from '../../../src/game/systems/RunResult.ts';

/** An escape with the goals met and enough time left for three stars. */
export function sampleRunResult(changes: Partial<RunResult> = {}): RunResult {
  return {
    escaped: true,
    reason: 'extracted',
    carriedValue: 491.7,
    storedValue: 491.7,
    cropsHarvested: 12,
    completionTimeSeconds: 125,
    secondsRemaining: 60,
    starThresholds: { threeStarsRemainingSeconds: 50, twoStarsRemainingSeconds: 20 },
    level: 3,
    levelId: 'level-3',
    rareCropFound: false,
    goalMet: true,
    goalProgress: [{ cropType: 'Carrot', held: 3, required: 3, met: true }],
    awakening: { points: 64, progress: 0.64, message: '' },
    awakeningRewardValue: 12,
    timedEventCollections: [],
    ...changes,
  };
}

/** Two gnomes, and another item that does not count as a gnome. */
export const GNOME_COLLECTIONS: RunResult['timedEventCollections'] = [
  { spawnableId: 'gnome', displayName: 'Gnome', levelId: 'level-3', collectedSlotIndices: [0, 2] },
  { spawnableId: 'egg', displayName: 'Egg', levelId: 'level-3', collectedSlotIndices: [1] },
];
