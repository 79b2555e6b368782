/*
 * Works out which run tutorials a level still has to show, and records finished ones in the save.
 * Both steps read one table that ties a tutorial to its save flag, level and analytics step.
 * Setting the flag takes the tutorial out of later lists.
 */
import type { SaveData } from '../systems/SaveData.ts';
import type { SavedRunTutorialId } from '../systems/SavedRunTutorials.ts';
import { SAVED_RUN_TUTORIAL_IDS } from '../systems/SavedRunTutorials.ts';
import type { GameContext } from './GameContext.ts';

interface RunTutorialMark {
  flag: keyof SaveData & `hasCompleted${string}`;
  /** The only level with this tutorial. If it is missing, the tutorial can run on any level. */
  levelId?: string;
  /** Number and name under which analytics reports the tutorial. */
  step: [step: number, name: string];
}

/**
 * The `Record` type makes a new tutorial id fail to compile until it has an entry here.
 */
const MARKS: Readonly<Record<SavedRunTutorialId, RunTutorialMark>> = {
  'level-2-run': { flag: 'hasCompletedLevel2Tutorial', levelId: 'level-2', step: [2, 'level_2_booster_complete'] },
  'level-3-compass': { flag: 'hasCompletedLevel3Tutorial', levelId: 'level-3', step: [3, 'level_3_compass_complete'] },
  'level-4-freeze': { flag: 'hasCompletedLevel4Tutorial', levelId: 'level-4', step: [4, 'level_4_freeze_complete'] },
  'level-5-speed': { flag: 'hasCompletedLevel5Tutorial', levelId: 'level-5', step: [5, 'level_5_speed_complete'] },
  'level-6-scarecrow': {
    flag: 'hasCompletedLevel6Tutorial',
    levelId: 'level-6',
    step: [6, 'level_6_scarecrow_complete'],
  },
  'backpack-dropping': { flag: 'hasCompletedBackpackDroppingTutorial', step: [7, 'backpack_dropping_complete'] },
};

/** Remembers which run tutorials the player has completed. */
export class TutorialFlow {
  constructor(private readonly game: Pick<GameContext, 'saveData' | 'services'>) {}

  getPendingRunTutorials(levelId: string): SavedRunTutorialId[] {
    const { saveData } = this.game;
    return SAVED_RUN_TUTORIAL_IDS.filter((id) => {
      const mark = MARKS[id];
      // Without a `levelId` the comparison matches itself, so "backpack-dropping" is pending on
      // "level-9" too, while "level-3-compass" needs "level-3".
      return !saveData[mark.flag] && (mark.levelId ?? levelId) === levelId;
    });
  }

  markRunTutorialComplete(id: SavedRunTutorialId): void {
    const { game } = this;
    const { flag, step } = MARKS[id];
    // A repeated call ends here, so the step is not reported twice.
    if (game.saveData[flag]) return;
    game.saveData = { ...game.saveData, [flag]: true };
    game.services.reports.trackTutorialStep(...step);
  }
}
