import type { SavedRunTutorialId } from '../screens/run/RunOptions.ts';
import { SAVED_RUN_TUTORIAL_IDS } from '../screens/run/RunOptions.ts';
import type { SaveData } from '../systems/SaveData.ts';
import type { GameContext } from './GameContext.ts';

interface RunTutorialMark {
  flag: keyof SaveData & `hasCompleted${string}`;
  /** The only level on which it runs; else it may run on any. */
  levelId?: string;
}

const MARKS: Readonly<Record<SavedRunTutorialId, RunTutorialMark>> = {
  'level-2-run': { flag: 'hasCompletedLevel2Tutorial', levelId: 'level-2' },
  'level-3-compass': { flag: 'hasCompletedLevel3Tutorial', levelId: 'level-3' },
  'level-4-freeze': { flag: 'hasCompletedLevel4Tutorial', levelId: 'level-4' },
  'level-5-speed': { flag: 'hasCompletedLevel5Tutorial', levelId: 'level-5' },
  'level-6-scarecrow': { flag: 'hasCompletedLevel6Tutorial', levelId: 'level-6' },
  'backpack-dropping': { flag: 'hasCompletedBackpackDroppingTutorial' },
};

/** Remembers which run tutorials the player went through. */
export class TutorialFlow {
  constructor(private readonly game: GameContext) {}

  getPendingRunTutorials(levelId: string): SavedRunTutorialId[] {
    const { save } = this.game;
    return SAVED_RUN_TUTORIAL_IDS.filter((id) => {
      const mark = MARKS[id];
      return !save[mark.flag] && (mark.levelId ?? levelId) === levelId;
    });
  }

  markRunTutorialComplete(id: SavedRunTutorialId): void {
    const { game } = this;
    const { flag } = MARKS[id];
    if (!game.save[flag]) game.save = { ...game.save, [flag]: true };
  }
}
