import { Container } from 'pixi.js';
import type { GameSignIn } from '../../services/GameServices.ts';
import { createLayout } from '../layout/Layouts.ts';
import { BackdropFade, createBackdrop } from '../widgets/BackdropFade.ts';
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
export class SettingsDialog extends Container {
  private readonly screen = createLayout('settings-dialog');
  private readonly backdropFade: BackdropFade;

  constructor(options: SettingsDialogOptions) {
    super({ label: 'settings-dialog', isRenderGroup: true });
    const { clientVersion, onClose } = options;
    const backdrop = createBackdrop({ label: 'settings-dialog-backdrop' });
    backdrop.on('pointertap', () => {
      playClick();
      onClose();
    });
    this.backdropFade = new BackdropFade(backdrop);
    this.addChild(backdrop, this.screen);

    const { screen } = this;
    const panel = screen.get('dialog-back');
    // Taps beside the controls do not reach the backdrop.
    panel.eventMode = 'static';
    onPress(screen.get('close-icon'), onClose, { peakScale: 1.05 });
    onPress(screen.get('support-button'), () => {}, { peakScale: 1.04 });
    screen.get('game-version').text = `v ${clientVersion}`;
    bindSettingsToggle(screen, 'sound-switch', options.sfxEnabled, options.onSfxChange);
    bindSettingsToggle(screen, 'music-switch', options.musicEnabled, options.onMusicChange);
    bindSettingsToggle(screen, 'vibration-switch', options.hapticsEnabled, options.onHapticsChange);

    const userId = new SettingsUserId(options.userId);
    userId.position.set(panel.x + USER_ID_PLACE.x, panel.y + USER_ID_PLACE.y);
    panel.parent?.addChild(userId);
    const signInRow = new SettingsSignInRow(options.signIn);
    signInRow.position.copyFrom(SIGN_IN_PLACE);
    screen.get('inner-content').addChild(signInRow);

    this.backdropFade.play();
    this.screen.show();
  }

  override destroy(): void {
    super.destroy({ children: true });
  }
}
