import type { MainMenuScreen } from '../screens/MainMenuScreen.ts';
import type { InGameBoosterId } from '../systems/Boosters.ts';
import { changeBoosterCount, IN_GAME_BOOSTERS } from '../systems/Boosters.ts';
import { BOOSTER_HUD_ORDER } from '../systems/RunBoosters.ts';
import { ClaimBoosterDialog } from '../ui/dialogs/ClaimBoosterDialog.ts';
import type { BoosterClaimTokenAnimationOptions } from '../ui/feedback/BoosterClaimTokenAnimation.ts';
import { BoosterClaimTokenAnimation } from '../ui/feedback/BoosterClaimTokenAnimation.ts';
import type { GameContext } from './GameContext.ts';
import type { HomeRewardAction } from './HomeRewardFlow.ts';

const UNLOCK_QUANTITY = 3;

/** Gives the player new boosters on the home screen. */
export class BoosterClaimFlow {
  constructor(private readonly game: Pick<GameContext, 'rewards' | 'saveData' | 'stage'>) {}

  /** Offers the first boosters of each kind that the player has unlocked, on every home screen until they are claimed. */
  maybeShowLevel2Tutorial(): void {
    const { saveData, rewards } = this.game;
    for (const id of BOOSTER_HUD_ORDER) {
      const { claimedFlag, unlockLevel } = IN_GAME_BOOSTERS[id];
      if (saveData[claimedFlag] || saveData.currentLevelUnlocked < unlockLevel) continue;
      rewards.enqueueHomeRewardActions(
        this.createClaim(id),
        this.startBoosterClaimAnimation((home) => ({
          boosterId: id,
          quantity: UNLOCK_QUANTITY,
          isDimAlready: true,
          getTargetGlobalPoint: () => home.getStartButtonGlobalCenter(),
          onTokenArrived: () => home.playStartButtonRewardImpact(),
        })),
      );
    }
  }

  /** Shows boosters that are already in the save, and lets them fly to where they will be used. */
  startBoosterClaimAnimation(
    describe: (home: MainMenuScreen) => Omit<BoosterClaimTokenAnimationOptions, 'onFinished'>,
  ): HomeRewardAction {
    let animation: BoosterClaimTokenAnimation | null = null;
    let isFinished = false;
    const onFinished = () => {
      isFinished = true;
    };
    return {
      takesTaps: true,
      start: (home) => {
        animation = this.game.stage.openDialog(new BoosterClaimTokenAnimation({ ...describe(home), onFinished }));
      },
      // The animation is destroyed here, not when it finishes, so that the next gift or lesson appears in the same frame.
      // Otherwise a tap between the two could start the level.
      isOver: () => {
        if (isFinished) animation?.destroy();
        return animation?.destroyed ?? true;
      },
    };
  }

  /** The reward queue continues when the dialog is destroyed, whatever the reason. */
  private createClaim(boosterId: InGameBoosterId): HomeRewardAction {
    let dialog: ClaimBoosterDialog | null = null;
    return {
      takesTaps: true,
      start: () => {
        dialog = new ClaimBoosterDialog({
          boosterId,
          quantity: UNLOCK_QUANTITY,
          onClaim: () => this.claimBoosterUnlockReward(boosterId),
          onClose: () => dialog?.destroy(),
        });
        this.game.stage.openDialog(dialog);
      },
      isOver: () => dialog?.destroyed ?? true,
    };
  }

  private claimBoosterUnlockReward(id: InGameBoosterId): void {
    const { game } = this;
    const { claimedFlag } = IN_GAME_BOOSTERS[id];
    // The player may have claimed the boosters in another open page.
    if (game.saveData[claimedFlag]) return;
    game.saveData = { ...changeBoosterCount(game.saveData, id, UNLOCK_QUANTITY), [claimedFlag]: true };
  }
}
