import type { GameSignIn } from '../../services/GameServices.ts';
import { LayoutDialog } from '../layout/LayoutDialog.ts';
import { onPress, playClick } from '../widgets/ButtonPress.ts';
import { SettingsSignInRow } from './SettingsSignInRow.ts';
import { bindSettingsToggle } from './SettingsToggle.ts';
import { SettingsUserId } from './SettingsUserId.ts';

export interface SettingsDialogOptions {
  sfxEnabled: boolean;
  musicEnabled: boolean;
  hapticsEnabled: boolean;
  clientVersion: string;
  userId: string;
  signIn: GameSignIn;
  onSfxChange: (isOn: boolean) => void;
  onMusicChange: (isOn: boolean) => void;
  onHapticsChange: (isOn: boolean) => void;
  onClose: () => void;
}

const USER_ID_PLACE = { x: 162, y: 1134 };
const SIGN_IN_PLACE = { x: 64, y: 548 };

/** Sounds, music and vibration, the version and the player's number. */
export class SettingsDialog extends LayoutDialog<'settings-dialog'> {
  constructor(private readonly options: SettingsDialogOptions) {
    super('settings-dialog');
    const { screen } = this;
    const { clientVersion, onClose } = options;
    onPress(screen.get('close-icon'), onClose, { peakScale: 1.05 });
    onPress(screen.get('support-button'), () => {}, { peakScale: 1.04 });
    screen.get('game-version').text = `v ${clientVersion}`;
    bindSettingsToggle(screen, 'sound-switch', options.sfxEnabled, options.onSfxChange);
    bindSettingsToggle(screen, 'music-switch', options.musicEnabled, options.onMusicChange);
    bindSettingsToggle(screen, 'vibration-switch', options.hapticsEnabled, options.onHapticsChange);

    const panel = screen.get('dialog-back');
    const userId = new SettingsUserId(options.userId);
    userId.position.set(panel.x + USER_ID_PLACE.x, panel.y + USER_ID_PLACE.y);
    panel.parent?.addChild(userId);
    const signInRow = new SettingsSignInRow(options.signIn);
    signInRow.position.copyFrom(SIGN_IN_PLACE);
    screen.get('inner-content').addChild(signInRow);
  }

  protected override onBackdropTap(): void {
    playClick();
    this.options.onClose();
  }
}
