import { tableOf } from '../core/Tables.ts';
import type { InGameBoosterId } from '../systems/Boosters.ts';
import { BOOSTERS, IN_GAME_BOOSTER_IDS } from '../systems/Boosters.ts';
import type { LevelSelection } from '../systems/LevelSelection.ts';
import { isWinStreakUnlocked } from '../systems/PreLevelFeatureUnlocks.ts';
import type { Level4ClaimId } from '../systems/PreLevelIntroductions.ts';
import {
  completePreLevelLesson,
  findPreLevelGifts,
  findPreLevelLessons,
  givePreLevelGift,
  LEVEL_4_CLAIM_IDS,
  PRE_LEVEL_GIFT_QUANTITY,
} from '../systems/PreLevelIntroductions.ts';
import { clampWinStreak } from '../systems/WinStreak.ts';
import { PreLevelBoosterDialog } from '../ui/preLevel/PreLevelBoosterDialog.ts';
import type { GameContext } from './GameContext.ts';

/** Lets the player select boosters before a level, and introduces new ones. */
export class PreLevelFlow {
  constructor(
    private readonly game: Pick<
      GameContext,
      'boosterClaims' | 'boosters' | 'energy' | 'infiniteBoosters' | 'rewards' | 'run' | 'saveData' | 'stage'
    >,
  ) {}

  showPreLevelBoosterDialog({ levelId, levelNumber }: LevelSelection): void {
    const { game } = this;
    const { stage, saveData, boosters, energy, run, infiniteBoosters } = game;
    const dialog = stage.openDialog(
      new PreLevelBoosterDialog({
        levelNumber,
        winStreak: isWinStreakUnlocked(saveData.currentLevelUnlocked) ? clampWinStreak(saveData.winStreak) : null,
        stocks: boosters.stocks,
        toolCounts: saveData.inGameBoosters,
        toolLocks: this.getInGameBoosterLocks(),
        claimedFlags: this.getLevel4ClaimFlags(),
        onClaimTutorialBooster: (id) => this.applyLevel4Claim(id),
        isEnergyInfinite: () => infiniteBoosters.isKindActive('energy'),
        onLessonDone: (lesson) => {
          game.saveData = completePreLevelLesson(game.saveData, lesson);
        },
        onBuyBooster: (id, targetGlobal) => boosters.openOuterBoosterBuyDialog(id, { targetGlobal, askedBy: dialog }),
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
    const lessons = findPreLevelLessons(saveData, levelNumber);
    game.rewards.enqueueHomeRewardActions({ takesTaps: true, start: () => dialog.teach(lessons), isOver: () => true });
  }

  /** Gives the first pack of a booster, once. */
  applyLevel4Claim(id: Level4ClaimId): void {
    const { game } = this;
    game.saveData = givePreLevelGift(game.saveData, id);
  }

  getLevel4ClaimFlags(): Record<Level4ClaimId, boolean> {
    return tableOf(LEVEL_4_CLAIM_IDS, (id) => this.game.saveData[BOOSTERS[id].claimedFlag]);
  }

  /** A booster is locked until the player has claimed its first pack. */
  getInGameBoosterLocks(): Record<InGameBoosterId, boolean> {
    return tableOf(IN_GAME_BOOSTER_IDS, (id) => !this.game.saveData[BOOSTERS[id].claimedFlag]);
  }

  /** Saves the gifts at once. They then fly into their slots, or to the start button if the dialog was closed. */
  private giveGifts(dialog: PreLevelBoosterDialog, levelNumber: number): void {
    const { game } = this;
    for (const [index, id] of findPreLevelGifts(game.saveData, levelNumber).entries()) {
      game.saveData = givePreLevelGift(game.saveData, id);
      const present = game.boosterClaims.startBoosterClaimAnimation((home) => ({
        boosterId: id,
        quantity: PRE_LEVEL_GIFT_QUANTITY,
        isOverDialog: !dialog.destroyed,
        isDimAlready: !dialog.destroyed && index > 0,
        getTargetGlobalPoint: () =>
          dialog.destroyed ? home.getStartButtonGlobalCenter() : dialog.getSlotGlobalCenter(id),
        onTokenArrived: () => game.boosters.showOneMore(id),
      }));
      game.rewards.enqueueHomeRewardActions(present);
    }
  }
}
