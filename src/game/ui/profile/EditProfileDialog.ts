import type { PlayerProfile } from '../../systems/SaveData.ts';
import { FeatureUnlockToast } from '../feedback/FeatureUnlockToast.ts';
import { LayoutDialog } from '../layout/LayoutDialog.ts';
import { replaceSpriteTextureKeepingSize } from '../layout/SpriteFit.ts';
import { onPress, playClick } from '../widgets/ButtonPress.ts';
import { onClosePress } from '../widgets/CloseButton.ts';
import { frameTint, normalizeAvatarId, PROFILE_AVATARS, profileAvatarTexture } from './ProfileCatalog.ts';
import { UsernameInput } from './UsernameInput.ts';

export type ProfileChoice = Pick<PlayerProfile, 'username' | 'avatarId'>;

export interface EditProfileDialogOptions {
  profile: Readonly<PlayerProfile>;
  onSave: (choice: ProfileChoice) => void;
  onClose: () => void;
}

/** Replaces the profile dialog, and lets the player choose his name and portrait. Frames are shown, but locked. */
export class EditProfileDialog extends LayoutDialog<'account-edit'> {
  private readonly username: UsernameInput;
  private avatarId: ReturnType<typeof normalizeAvatarId>;

  constructor(private readonly options: EditProfileDialogOptions) {
    super('account-edit', { isFollowing: true });
    const { screen } = this;
    const { profile, onSave, onClose } = options;
    this.avatarId = normalizeAvatarId(profile.avatarId);
    this.username = new UsernameInput({
      value: profile.username,
      dialog: screen,
      lowestNeeded: screen.get('green-button'),
    });
    screen.get('player-name').addChild(this.username);
    screen.get('avatar-frame').tint = frameTint(profile.frameId);
    for (const { id } of PROFILE_AVATARS) onPress(screen.get(id), () => this.choose(id), { peakScale: 1.04 });
    onPress(screen.get('green-button'), () => onSave({ username: this.username.read(), avatarId: this.avatarId }));
    onClosePress(screen.get('close-button'), onClose, { peakScale: 1.04 });
    const toast = this.addChild(new FeatureUnlockToast());
    const frameTab = screen.get('frame-tab');
    onPress(frameTab, () => toast.showBelow(frameTab, 'Frames coming soon'));
    this.choose(this.avatarId);
  }

  protected override onBackdropTap(): void {
    playClick();
    this.options.onClose();
  }

  private choose(chosen: EditProfileDialog['avatarId']): void {
    this.avatarId = chosen;
    replaceSpriteTextureKeepingSize(this.screen.get('avatar-icon'), profileAvatarTexture(chosen));
    for (const { id } of PROFILE_AVATARS) this.screen.get(`${id}/chosen`).visible = id === chosen;
  }
}
