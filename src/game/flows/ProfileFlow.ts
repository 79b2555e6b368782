import { getCurrentLevelSelection } from '../systems/LevelSelection.ts';
import { EditProfileDialog } from '../ui/profile/EditProfileDialog.ts';
import type { EditedProfile } from '../ui/profile/HomeProfileState.ts';
import { ProfileDialog } from '../ui/profile/ProfileDialog.ts';
import type { GameContext } from './GameContext.ts';

/** Shows the player's profile, and lets them change it. */
export class ProfileFlow {
  constructor(private readonly game: Pick<GameContext, 'backendSync' | 'levels' | 'saveData' | 'stage'>) {}

  get isOpen(): boolean {
    const { stage } = this.game;
    return stage.hasDialog(ProfileDialog) || stage.hasDialog(EditProfileDialog);
  }

  open({ isFollowing = false } = {}): void {
    const { stage, saveData, levels } = this.game;
    const dialog = stage.openDialog(
      new ProfileDialog({
        profile: {
          ...saveData.profile,
          level: getCurrentLevelSelection(levels.numbered, saveData.currentLevelUnlocked).levelNumber,
          stats: { firstTryWins: saveData.firstTryWins, helpsMade: 0, helpsReceived: 0 },
        },
        isFollowing,
        onEditPressed: () => {
          dialog.destroy();
          this.edit();
        },
        onClose: () => dialog.destroy(),
      }),
    );
  }

  private edit(): void {
    const { stage, saveData } = this.game;
    const dialog = stage.openDialog(
      new EditProfileDialog({
        profile: saveData.profile,
        onSave: (edited) => {
          dialog.destroy();
          this.saveProfile(edited);
          this.open({ isFollowing: true });
        },
        onClose: () => dialog.destroy(),
      }),
    );
  }

  private saveProfile(edited: EditedProfile): void {
    const { game } = this;
    const profile = { ...game.saveData.profile, ...edited };
    game.saveData = { ...game.saveData, profile };
    game.stage.home?.setProfileAppearance(profile);
    game.backendSync.syncBackendProfile();
  }
}
