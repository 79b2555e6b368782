import type { RunBoosterController, SavedRunTutorialId } from '../screens/run/RunOptions.ts';
import type { InGameBoosterId } from '../systems/Boosters.ts';
import { BOOSTER_DISPLAY_NAMES, changeBoosterCount } from '../systems/Boosters.ts';
import { BOOSTER_HUD_ORDER, BOOSTER_UNLOCK_LEVELS } from '../systems/RunBoosters.ts';
import type { SaveData } from '../systems/SaveData.ts';
import { boosterIconKey } from '../ui/widgets/HudAssetKeys.ts';
import type { GameContext } from './GameContext.ts';

interface BoosterIntroduction {
  /** Set once the first boosters were given. */
  claimedFlag: keyof SaveData & `hasClaimed${string}`;
  /** The booster may be used in the run that teaches it, claimed or not. */
  tutorialId: SavedRunTutorialId;
}

const INTRODUCTIONS: Readonly<Record<InGameBoosterId, BoosterIntroduction>> = {
  compass: { claimedFlag: 'hasClaimedTutorialCompasses', tutorialId: 'level-3-compass' },
  freeze: { claimedFlag: 'hasClaimedTutorialFreeze', tutorialId: 'level-4-freeze' },
  speed: { claimedFlag: 'hasClaimedTutorialSpeed', tutorialId: 'level-5-speed' },
  scarecrow: { claimedFlag: 'hasClaimedTutorialScarecrows', tutorialId: 'level-6-scarecrow' },
};
const UNLOCK_QUANTITY = 3;

/** Hands out the boosters that a level unlocks, and lets a run use those of the save. */
export class BoosterFlow {
  constructor(private readonly game: GameContext) {}

  /** Gives the first boosters of every kind whose level was reached, once, and shows them. */
  claimUnlockedBoosters(): void {
    const { game } = this;
    for (const id of BOOSTER_HUD_ORDER) {
      const { claimedFlag } = INTRODUCTIONS[id];
      if (game.save[claimedFlag] || game.save.currentLevelUnlocked < BOOSTER_UNLOCK_LEVELS[id]) continue;
      game.save = { ...changeBoosterCount(game.save, id, UNLOCK_QUANTITY), [claimedFlag]: true };
      game.rewards.show({
        icon: boosterIconKey(id),
        count: UNLOCK_QUANTITY,
        target: 'start',
        message: `${BOOSTER_DISPLAY_NAMES[id]} unlocked!`,
      });
    }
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
      isLocked: (id) => {
        const { claimedFlag, tutorialId } = INTRODUCTIONS[id];
        return !game.save[claimedFlag] && !pendingTutorials.includes(tutorialId);
      },
    };
  }
}
