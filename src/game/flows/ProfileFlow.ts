import { getCurrentLevelSelection } from '../systems/LevelSelection.ts';
import type { ProfileChoice } from '../ui/profile/EditProfileDialog.ts';
import { EditProfileDialog } from '../ui/profile/EditProfileDialog.ts';
import { ProfileDialog } from '../ui/profile/ProfileDialog.ts';
import type { GameContext } from './GameContext.ts';

/** Shows the player's profile, and lets him change it. */
export class ProfileFlow {
  constructor(private readonly game: GameContext) {}

  open({ isFollowing = false } = {}): void {
    const { stage, saveData, levels } = this.game;
    const dialog = stage.openDialog(
      new ProfileDialog({
        profile: saveData.profile,
        level: getCurrentLevelSelection(levels.numbered, saveData.currentLevelUnlocked).levelNumber,
        firstTryWins: saveData.firstTryWins,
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
        onSave: (choice) => {
          dialog.destroy();
          this.saveProfile(choice);
          this.open({ isFollowing: true });
        },
        onClose: () => dialog.destroy(),
      }),
    );
  }

  private saveProfile(choice: ProfileChoice): void {
    const { game } = this;
    const profile = { ...game.saveData.profile, ...choice };
    game.saveData = { ...game.saveData, profile };
    game.stage.home?.setProfileAppearance(profile);
    game.backendSync.syncBackendProfile();
  }
}
