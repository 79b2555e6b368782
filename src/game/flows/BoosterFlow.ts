import type { OuterBoosterOptions, RunBoosterController, SavedRunTutorialId } from '../screens/run/RunOptions.ts';
import type { InGameBoosterId } from '../systems/Boosters.ts';
import { changeBoosterCount, IN_GAME_BOOSTERS } from '../systems/Boosters.ts';
import { BOOSTER_HUD_ORDER } from '../systems/RunBoosters.ts';
import type { GameContext } from './GameContext.ts';

const UNLOCK_QUANTITY = 3;

/** Hands out the boosters that a level unlocks, and lets a run use those of the save. */
export class BoosterFlow {
  constructor(private readonly game: GameContext) {}

  /** Gives the first boosters of every kind whose level was reached, once, and shows them. */
  claimUnlockedBoosters(): void {
    const { game } = this;
    for (const id of BOOSTER_HUD_ORDER) {
      const { claimedFlag, unlockLevel, icon, displayName } = IN_GAME_BOOSTERS[id];
      if (game.save[claimedFlag] || game.save.currentLevelUnlocked < unlockLevel) continue;
      game.save = { ...changeBoosterCount(game.save, id, UNLOCK_QUANTITY), [claimedFlag]: true };
      game.rewards.show({
        icon,
        count: UNLOCK_QUANTITY,
        target: 'start',
        message: `${displayName} unlocked!`,
      });
    }
  }

  /** For a run that has begun with them. */
  spend({ backpackActive, timeActive }: Partial<OuterBoosterOptions>): void {
    const { game } = this;
    if (backpackActive) game.save = changeBoosterCount(game.save, 'backpack', -1);
    if (timeActive) game.save = changeBoosterCount(game.save, 'time', -1);
  }

  createRunBoosterController(pendingTutorials: readonly SavedRunTutorialId[]): RunBoosterController {
    const { game } = this;
    const changeCount = (id: InGameBoosterId, change: number) => {
      game.save = changeBoosterCount(game.save, id, change);
    };
    return {
      getCount: (id) => game.save.inGameBoosters[id],
      consume: (id) => changeCount(id, -1),
      grant: (id, count) => {
        if (count > 0) changeCount(id, count);
      },
      requestBuy: (id) => game.missingPages.openInGameBoosterBuyDialog(id),
      // In the run that teaches it, a booster may be used before it was claimed.
      isLocked: (id) => {
        const { claimedFlag, tutorialId } = IN_GAME_BOOSTERS[id];
        return !game.save[claimedFlag] && !pendingTutorials.includes(tutorialId);
      },
    };
  }
}
