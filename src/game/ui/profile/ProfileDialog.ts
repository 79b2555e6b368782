import { formatWholeNumber } from '../../core/NumberTexts.ts';
import type { PlayerProfile } from '../../systems/SaveData.ts';
import { LayoutDialog } from '../layout/LayoutDialog.ts';
import { replaceSpriteTextureKeepingSize } from '../layout/SpriteFit.ts';
import { setTextFittedToWidth } from '../layout/TextFit.ts';
import { onPress, playClick } from '../widgets/ButtonPress.ts';
import { onClosePress } from '../widgets/CloseButton.ts';
import { frameTint, profileAvatarTexture } from './ProfileCatalog.ts';

// Sizes are in layout units.
const PROFILE_NAME_MAX_WIDTH = 430;
const PROFILE_LEVEL_MAX_WIDTH = 116;
const PROFILE_STAT_MAX_WIDTH = 220;

export interface ProfileDialogOptions {
  profile: Readonly<PlayerProfile>;
  level: number;
  firstTryWins: number;
  /** True if the dialog replaces the edit dialog, so that the backdrop is dim already. */
  isFollowing: boolean;
  onEditPressed: () => void;
  onClose: () => void;
}

/** Shows the player's profile and statistics. Players cannot help each other yet, so both counts of help are 0. */
export class ProfileDialog extends LayoutDialog<'account'> {
  constructor(private readonly options: ProfileDialogOptions) {
    super('account', options);
    const { screen } = this;
    const { profile, level, firstTryWins, onEditPressed, onClose } = options;
    replaceSpriteTextureKeepingSize(screen.get('avatar-icon'), profileAvatarTexture(profile.avatarId));
    screen.get('avatar-frame').tint = frameTint(profile.frameId);
    setTextFittedToWidth(screen.get('player-name'), profile.username, PROFILE_NAME_MAX_WIDTH);
    setTextFittedToWidth(screen.get('level-number'), formatWholeNumber(level), PROFILE_LEVEL_MAX_WIDTH);
    setTextFittedToWidth(screen.get('first-try-wins'), formatWholeNumber(firstTryWins), PROFILE_STAT_MAX_WIDTH);
    for (const name of ['helps-made', 'helps-received'] as const) screen.get(name).text = '0';
    onPress(screen.get('edit-button'), onEditPressed, { peakScale: 1.04 });
    onClosePress(screen.get('close-button'), onClose, { peakScale: 1.04 });
  }

  protected override onBackdropTap(): void {
    playClick();
    this.options.onClose();
  }
}
