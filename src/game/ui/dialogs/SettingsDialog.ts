import { Container } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../core/GameConstants.ts';
import type { Rect } from '../../core/Geometry.ts';
import { audioManager } from '../../engine/AudioManager.ts';
import { ScreenNodes } from '../layout/ScreenNodes.ts';
import { BackdropFade, createBackdrop } from '../widgets/BackdropFade.ts';
import { onPress } from '../widgets/ButtonPress.ts';
import { createSettingsDialogScreen } from './SettingsDialogLayout.ts';
import type { SignInService } from './SettingsSignInRow.ts';
import { SettingsSignInRow } from './SettingsSignInRow.ts';
import { bindSettingsToggle } from './SettingsToggle.ts';
import { SettingsUserId } from './SettingsUserId.ts';

export interface SettingsDialogOptions {
  sfxEnabled: boolean;
  musicEnabled: boolean;
  hapticsEnabled: boolean;
  clientVersion: string;
  /** Null when it could not be loaded, left out while it is still unknown. */
  userId?: string | null;
  /** Without it there is no row for signing in. */
  firebaseAuth?: SignInService;
  onSfxChange: (isOn: boolean) => void;
  onMusicChange: (isOn: boolean) => void;
  onHapticsChange: (isOn: boolean) => void;
  onSignedIn?: (uid: string) => void;
  onClose: () => void;
}

const USER_ID_PLACE = { x: 162, y: 1134 };
const SIGN_IN_PLACE = { x: 64, y: 548 };

/** Sounds, music and vibration, the version and the player's number. */
export class SettingsDialog extends Container {
  private readonly screen = createSettingsDialogScreen();
  private readonly userId = new SettingsUserId();
  private readonly backdropFade: BackdropFade;

  constructor(options: SettingsDialogOptions) {
    super({ label: 'settings-dialog', isRenderGroup: true });
    const { clientVersion, userId, firebaseAuth, onSignedIn, onClose } = options;
    const backdrop = createBackdrop({ label: 'settings-dialog-backdrop' });
    backdrop.on('pointertap', () => {
      audioManager.play('button-click');
      onClose();
    });
    this.backdropFade = new BackdropFade(backdrop);
    this.addChild(backdrop, this.screen);

    const nodes = new ScreenNodes(this.screen, 'Settings dialog');
    const panel = nodes.get('dialog-back');
    // Taps beside the controls do not reach the backdrop.
    panel.eventMode = 'static';
    onPress(nodes.get('close-icon'), onClose, 1.05);
    onPress(nodes.get('support-button'), () => {}, 1.04);
    nodes.getText('game-version').text = `v ${clientVersion}`;
    this.bindToggles(options);

    this.userId.position.set(panel.x + USER_ID_PLACE.x, panel.y + USER_ID_PLACE.y);
    this.userId.zIndex = panel.zIndex + 1;
    panel.parent?.addChild(this.userId);
    this.userId.setUserId(userId);
    if (firebaseAuth) {
      const row = new SettingsSignInRow(firebaseAuth, onSignedIn);
      row.position.copyFrom(SIGN_IN_PLACE);
      row.zIndex = 20;
      nodes.get('inner-content').addChild(row);
    }

    this.backdropFade.play();
    this.screen.show();
  }

  override destroy(): void {
    this.backdropFade.dispose();
    super.destroy({ children: true });
  }

  /** Once it has been loaded, or null when that failed. */
  setUserId(id: string | null): void {
    this.userId.setUserId(id);
  }

  setSafeArea(rect?: Readonly<Rect>): void {
    this.screen.resize(DESIGN_WIDTH, DESIGN_HEIGHT, rect);
  }

  /** The layout has places for three switches, in this order. */
  private bindToggles(options: SettingsDialogOptions): void {
    const { sfxEnabled, musicEnabled, hapticsEnabled, onSfxChange, onMusicChange, onHapticsChange } = options;
    const places = this.screen.getAll('switcher');
    const [sfx, music, haptics] = places;
    if (!sfx || !music || !haptics || places.length > 3) {
      throw new Error(`Settings dialog expected 3 switcher nodes, found ${places.length}.`);
    }
    bindSettingsToggle(sfx, sfxEnabled, onSfxChange);
    bindSettingsToggle(music, musicEnabled, onMusicChange);
    bindSettingsToggle(haptics, hapticsEnabled, onHapticsChange);
  }
}
