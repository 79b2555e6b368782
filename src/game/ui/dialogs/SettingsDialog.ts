import type { GameSignIn } from '../../services/GameServices.ts';
import { BackdropDialog } from '../layout/BackdropDialog.ts';
import { onBackdropPress, onPress } from '../widgets/ButtonPress.ts';
import { onClosePress } from '../widgets/CloseButton.ts';
import { SettingsSignInRow } from './SettingsSignInRow.ts';
import { SettingsToggle } from './SettingsToggle.ts';
import { SettingsUserId } from './SettingsUserId.ts';

export interface SettingsDialogOptions {
  sfxEnabled: boolean;
  musicEnabled: boolean;
  hapticsEnabled: boolean;
  clientVersion: string;
  /** As for `setUserId`. */
  userId?: string | null;
  firebaseAuth: GameSignIn;
  onSfxChange: (isOn: boolean) => void;
  onMusicChange: (isOn: boolean) => void;
  onHapticsChange: (isOn: boolean) => void;
  onSupport: () => void;
  /** True if the dialog replaces the pause dialog, so that the backdrop is dim already. */
  isFollowing?: boolean;
  onClose: () => void;
}

/** Switches for sound, music and vibration, with sign-in, the game's version and the player's user id. */
export class SettingsDialog extends BackdropDialog<'settings-dialog'> {
  private readonly userId: SettingsUserId;

  constructor(options: SettingsDialogOptions) {
    super('settings-dialog', options);
    const { screen } = this;
    const { sfxEnabled, musicEnabled, hapticsEnabled, onSfxChange, onMusicChange, onHapticsChange } = options;
    onClosePress(screen.get('close-icon'), options.onClose);
    onBackdropPress(this.backdrop, options.onClose);
    onPress(screen.get('support-button'), options.onSupport, { peakScale: 1.04 });
    screen.get('game-version').text = `v ${options.clientVersion}`;
    new SettingsToggle(screen, 'sound-switch', { enabled: sfxEnabled, onChange: onSfxChange });
    new SettingsToggle(screen, 'music-switch', { enabled: musicEnabled, onChange: onMusicChange });
    new SettingsToggle(screen, 'vibration-switch', { enabled: hapticsEnabled, onChange: onHapticsChange });
    screen.get('sign-in').addChild(new SettingsSignInRow(options.firebaseAuth));
    this.userId = screen.get('user-id').addChild(new SettingsUserId(options.userId));
  }

  /** Undefined stands for an id that is still being loaded, and null for one that could not be. */
  setUserId(id: string | null | undefined): void {
    this.userId.setUserId(id);
  }
}
