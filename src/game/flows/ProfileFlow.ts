import { getCurrentLevelSelection } from '../systems/LevelSelection.ts';
import type { ProfileChoice } from '../ui/profile/EditProfileDialog.ts';
import { EditProfileDialog } from '../ui/profile/EditProfileDialog.ts';
import { ProfileDialog } from '../ui/profile/ProfileDialog.ts';
import type { GameContext } from './GameContext.ts';

/** Shows the player's profile, and lets him change it. */
export class ProfileFlow {
  constructor(private readonly game: GameContext) {}

  open({ isFollowing = false } = {}): void {
    const { stage, save, levels } = this.game;
    const dialog = stage.openDialog(
      new ProfileDialog({
        profile: save.profile,
        level: getCurrentLevelSelection(levels.numbered, save.currentLevelUnlocked).levelNumber,
        firstTryWins: save.firstTryWins,
        isFollowing,
        onEdit: () => {
          dialog.destroy();
          this.edit();
        },
        onClose: () => dialog.destroy(),
      }),
    );
  }

  private edit(): void {
    const { stage, save } = this.game;
    const dialog = stage.openDialog(
      new EditProfileDialog({
        profile: save.profile,
        onSave: (choice) => {
          dialog.destroy();
          this.change(choice);
          this.open({ isFollowing: true });
        },
        onClose: () => dialog.destroy(),
      }),
    );
  }

  private change(choice: ProfileChoice): void {
    const { game } = this;
    const profile = { ...game.save.profile, ...choice };
    game.save = { ...game.save, profile };
    game.stage.home?.setProfileAppearance(profile);
    game.backendSync.syncProfile();
  }
}
