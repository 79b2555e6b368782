import type { GameSignIn } from '../../services/GameServices.ts';
import { LayoutDialog } from '../layout/LayoutDialog.ts';
import { onPress, playClick } from '../widgets/ButtonPress.ts';
import { onClosePress } from '../widgets/CloseButton.ts';
import { SettingsSignInRow } from './SettingsSignInRow.ts';
import { bindSettingsToggle } from './SettingsToggle.ts';
import { SettingsUserId } from './SettingsUserId.ts';

export interface SettingsDialogOptions {
  sfxEnabled: boolean;
  musicEnabled: boolean;
  hapticsEnabled: boolean;
  clientVersion: string;
  userId: string;
  firebaseAuth: GameSignIn;
  onSfxChange: (isOn: boolean) => void;
  onMusicChange: (isOn: boolean) => void;
  onHapticsChange: (isOn: boolean) => void;
  onSupport: () => void;
  /** True if the dialog replaces the pause dialog, so that the backdrop is dim already. */
  isFollowing?: boolean;
  onClose: () => void;
}

// Sizes are in layout units, in which the screen is 1080 wide.
const SIGN_IN_PLACE = { x: 64, y: 526 };
const SIGN_IN_ROOM = 112;
/** Position in the panel, below its light sheet. */
const USER_ID_PLACE = { x: 162, y: 1008 };

/** Switches for sound, music and vibration, with the game's version, the user id, and sign-in where it is available. */
export class SettingsDialog extends LayoutDialog<'settings-dialog'> {
  private readonly userId: SettingsUserId;

  constructor(private readonly options: SettingsDialogOptions) {
    super('settings-dialog', options);
    const { screen } = this;
    const { clientVersion, onSupport, onClose } = options;
    onClosePress(screen.get('close-icon'), onClose);
    onPress(screen.get('support-button'), onSupport, { peakScale: 1.04 });
    screen.get('game-version').text = `v ${clientVersion}`;
    bindSettingsToggle(screen, 'sound-switch', options.sfxEnabled, options.onSfxChange);
    bindSettingsToggle(screen, 'music-switch', options.musicEnabled, options.onMusicChange);
    bindSettingsToggle(screen, 'vibration-switch', options.hapticsEnabled, options.onHapticsChange);

    const panel = screen.get('dialog-back');
    this.userId = screen.get('dialog').addChild(new SettingsUserId(options.userId));
    this.userId.position.set(panel.x + USER_ID_PLACE.x, panel.y + USER_ID_PLACE.y);
    if (options.firebaseAuth.getState().enabled) this.addSignInRow(options.firebaseAuth);
  }

  protected override onBackdropTap(): void {
    playClick();
    this.options.onClose();
  }

  /** Moves everything below the row down, and keeps the dialog centred on the screen. */
  private addSignInRow(signIn: GameSignIn): void {
    const { screen, userId } = this;
    const row = screen.get('inner-content').addChild(new SettingsSignInRow(signIn));
    row.position.copyFrom(SIGN_IN_PLACE);
    for (const ground of [screen.get('dialog-back'), screen.get('sheet')]) ground.height += SIGN_IN_ROOM;
    for (const below of [screen.get('ending'), userId, screen.get('close-icon')]) below.y += SIGN_IN_ROOM;
    screen.get('dialog').y -= SIGN_IN_ROOM / 2;
  }
}
