/*
 * Fills a layout with the player's portrait, frame, name, level and three statistics, and passes
 * presses on to its owner. It changes no profile data: setProfile writes everything to the screen,
 * once from the constructor and again whenever the owner calls it with a newer profile.
 */
import { wholeCount } from '../../core/Numbers.ts';
import { formatWholeNumber } from '../../core/NumberTexts.ts';
import { BackdropDialog } from '../layout/BackdropDialog.ts';
import { replaceSpriteTextureKeepingSize } from '../layout/SpriteFit.ts';
import { setTextFittedToWidth } from '../layout/TextFit.ts';
import { showPlayerName } from '../leaderboard/PlayerName.ts';
import { onBackdropPress, onPress } from '../widgets/ButtonPress.ts';
import { onClosePress } from '../widgets/CloseButton.ts';
import type { HomeProfileState } from './HomeProfileState.ts';
import { frameTint, profileAvatarTexture } from './ProfileCatalog.ts';

// Sizes are in layout units.
const PROFILE_NAME_MAX_WIDTH = 430;
const PROFILE_LEVEL_MAX_WIDTH = 116;
const PROFILE_STAT_MAX_WIDTH = 220;

export interface ProfileDialogOptions {
  profile: Readonly<HomeProfileState>;
  /** True if the dialog replaces the edit dialog, so that the backdrop is dim already. */
  isFollowing: boolean;
  onEditPressed: () => void;
  onClose: () => void;
}

/** Shows the player's profile and statistics. */
export class ProfileDialog extends BackdropDialog<'account'> {
  constructor(options: ProfileDialogOptions) {
    // The options are passed on whole so that the base class also gets isFollowing.
    super('account', options);
    const { profile, onEditPressed, onClose } = options;
    this.setProfile(profile);
    onPress(this.screen.get('edit-button'), onEditPressed, { peakScale: 1.04 });
    onClosePress(this.screen.get('close-button'), onClose, { peakScale: 1.04 });
    onBackdropPress(this.backdrop, onClose);
  }

  setProfile({ username, avatarId, frameId, level, stats }: Readonly<HomeProfileState>): void {
    const { screen } = this;
    // Ids need no check beforehand, because the catalog falls back to its first entry: an unknown
    // portrait shows avatar-icon-1, and an unknown frame gets the tint 0xffffff.
    replaceSpriteTextureKeepingSize(screen.get('avatar-icon'), profileAvatarTexture(avatarId));
    screen.get('avatar-frame').tint = frameTint(frameId);
    showPlayerName(screen.get('player-name'), username, PROFILE_NAME_MAX_WIDTH);
    setTextFittedToWidth(screen.get('level-number'), formatWholeNumber(level), PROFILE_LEVEL_MAX_WIDTH);
    // Each name is the key of a text in the layout, so a further statistic needs an element with
    // the same name there.
    for (const [name, count] of [
      ['first-try-wins', stats.firstTryWins],
      ['helps-made', stats.helpsMade],
      ['helps-received', stats.helpsReceived],
    ] as const) {
      setTextFittedToWidth(screen.get(name), formatWholeNumber(wholeCount(count)), PROFILE_STAT_MAX_WIDTH);
    }
  }
}
