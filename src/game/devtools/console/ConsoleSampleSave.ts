import type { SaveData } from '../../systems/SaveData.ts';
import { createDefaultSaveData } from '../../systems/SaveData.ts';
import { createIdleTimedEventProgress } from '../../systems/timedEvents/TimedEventProgress.ts';
import { DEFAULT_TIMED_EVENTS_CONFIG } from '../../systems/timedEvents/TimedEventsConfig.ts';

const HUNT_LEFT_MS = 3 * 24 * 3_600_000;

/** Marks every first gift as claimed and every tutorial as completed. */
export function finishTutorials(save: SaveData): SaveData {
  const flags = Object.keys(save).filter((name) => /^has(Claimed|Completed)/.test(name));
  return { ...save, hasBackpackPatch: true, ...Object.fromEntries(flags.map((name) => [name, true])) };
}

/** Returns the save of an advanced player in a treasure hunt, with one first gift and its tutorial still open. */
export function createConsoleSampleSave(): SaveData {
  const now = Date.now();
  const fresh = createDefaultSaveData(now);
  return {
    ...finishTutorials(fresh),
    hasClaimedTutorialScarecrows: false,
    hasCompletedLevel2Tutorial: false,
    totalCurrency: 236,
    bestExtractedValue: 80,
    totalSuccessfulExtractions: 4,
    winStreak: 1,
    currentLevelUnlocked: 51,
    inGameBoosters: { ...fresh.inGameBoosters, compass: 3 },
    timedEvents: {
      activeEvents: DEFAULT_TIMED_EVENTS_CONFIG.events.map((definition) => ({
        ...createIdleTimedEventProgress(definition),
        endsAtTimestamp: now + HUNT_LEFT_MS,
        collectedCount: 3,
        unlockedMilestoneIndices: [0],
      })),
    },
  };
}
