import type { LevelSelection } from '../systems/LevelSelection.ts';
import { isWinStreakUnlocked } from '../systems/PreLevelFeatureUnlocks.ts';
import {
  completePreLevelLesson,
  findPreLevelGifts,
  findPreLevelLessons,
  givePreLevelGift,
  PRE_LEVEL_GIFT_QUANTITY,
} from '../systems/PreLevelIntroductions.ts';
import { clampWinStreak } from '../systems/WinStreak.ts';
import { PreLevelBoosterDialog } from '../ui/preLevel/PreLevelBoosterDialog.ts';
import type { GameContext } from './GameContext.ts';

/** Lets the player select boosters before a level, and introduces new ones. */
export class PreLevelFlow {
  constructor(private readonly game: GameContext) {}

  open({ levelId, levelNumber }: LevelSelection): void {
    const { game } = this;
    const { stage, save, boosters, energy, run, infiniteBoosters } = game;
    const dialog = stage.openDialog(
      new PreLevelBoosterDialog({
        levelNumber,
        winStreak: isWinStreakUnlocked(save.currentLevelUnlocked) ? clampWinStreak(save.winStreak) : null,
        stocks: boosters.stocks,
        isEnergyEndless: () => infiniteBoosters.isKindActive('energy'),
        onLessonDone: (lesson) => {
          game.save = completePreLevelLesson(game.save, lesson);
        },
        onNeedBooster: (id, targetGlobal) => boosters.openBuyDialog(id, { targetGlobal, askedBy: dialog }),
        onPlay: (choice) => {
          if (!energy.canStartLevel()) {
            energy.showEnergyGatingPopup();
            return;
          }
          dialog.destroy();
          run.startRunWithMenuTransition(levelId, choice);
        },
        onClose: () => dialog.destroy(),
      }),
    );
    this.giveGifts(dialog, levelNumber);
    const lessons = findPreLevelLessons(save, levelNumber);
    game.rewards.enqueue({ takesTaps: true, start: () => dialog.teach(lessons), isOver: () => true });
  }

  /** Saves the gifts at once. They then fly into their slots, or to the start button if the dialog was closed. */
  private giveGifts(dialog: PreLevelBoosterDialog, levelNumber: number): void {
    const { game } = this;
    for (const id of findPreLevelGifts(game.save, levelNumber)) {
      game.save = givePreLevelGift(game.save, id);
      const present = game.boosterClaims.present((home) => ({
        boosterId: id,
        quantity: PRE_LEVEL_GIFT_QUANTITY,
        findTarget: () => (dialog.destroyed ? home.getStartButtonGlobalCenter() : dialog.getSlotGlobalCenter(id)),
      }));
      game.rewards.enqueue(present);
    }
  }
}
