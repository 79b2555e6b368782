/*
 * Shows the state of the sign-in service as a status, a shortened user id and a button, and starts
 * the Google sign-in on a tap. All that changes on screen is set in `draw`, from the service's
 * state together with `isBusy` and `outcome`. The row does not listen for changes of that state:
 * it draws on creation, after `initialize`, and before and after each attempt.
 */
import { Container, Graphics, NineSliceSprite, Rectangle } from 'pixi.js';
import { createLogger } from '../../core/Logger.ts';
import { getPicture } from '../../engine/pictures/Pictures.ts';
import type { GameSignIn, SignInState } from '../../services/GameServices.ts';
import { setTextFittedToWidth } from '../layout/TextFit.ts';
import { onPress } from '../widgets/ButtonPress.ts';
import { createGameText } from '../widgets/GameText.ts';
import { abbreviateIdentifier, createSettingsDialogText } from './SettingsTexts.ts';

const log = createLogger('SettingsDialog');

const WIDTH = 844;
const HEIGHT = 84;
const BUTTON = { x: 676, y: 10, width: 150, height: 64 };
/** Height of the dark edge below the button's face. */
const BUTTON_LIP = 4;
const STATUS_X = 186;
/**
 * 676 - 186 - 16 = 474, which leaves a gap of 16 before the button.
 */
const STATUS_MAX_WIDTH = BUTTON.x - STATUS_X - 16;
/** The status and the user id below it. */
const LINES_Y = [26, 59] as const;

const TEXT_COLOR = 0x634934;
const GREEN = 0x2d7c4d;
const RED = 0xa85b4b;

/** Shows whether the player is signed in, and lets them sign in with their Google account. */
export class SettingsSignInRow extends Container {
  private readonly status = createSettingsDialogText('', 35, TEXT_COLOR);
  private readonly userId = createSettingsDialogText('', 32, TEXT_COLOR);
  private readonly button = new Container({ label: 'settings-firebase-google-button', position: BUTTON });
  private readonly buttonFace = new NineSliceSprite({
    texture: getPicture('shared/tab-grey'),
    width: BUTTON.width,
    height: BUTTON.height,
  });
  private readonly buttonText = createGameText('', { size: 35, outline: { color: 0x3b2216, width: 7 }, anchor: 0.5 });
  private isBusy = false;
  /** Result of the last attempt to sign in, shown until the dialog closes. */
  private outcome: string | null = null;

  constructor(private readonly service: GameSignIn) {
    super({ label: 'settings-firebase-row' });
    const background = new Graphics({ label: 'settings-firebase-row-bg' }).roundRect(0, 0, WIDTH, HEIGHT, 20);
    background.fill({ color: 0xf8e4bf, alpha: 0.24 }).stroke({ color: 0x8d6948, width: 2, alpha: 0.38 });
    const caption = createSettingsDialogText('FIREBASE', 35, TEXT_COLOR);
    caption.position.set(18, HEIGHT / 2);
    this.status.x = STATUS_X;
    this.userId.position.set(STATUS_X, LINES_Y[1]);
    // Centred on the face without its lip: y is (64 - 4) / 2 = 30, not 32.
    this.buttonText.position.set(BUTTON.width / 2, (BUTTON.height - BUTTON_LIP) / 2);
    this.button.hitArea = new Rectangle(0, 0, BUTTON.width, BUTTON.height);
    this.button.addChild(this.buttonFace, this.buttonText);
    this.addChild(background, caption, this.status, this.userId, this.button);

    onPress(this.button, () => void this.signIn(), { pressScale: 0.97, peakScale: 1.03 });
    this.draw();
    // The first drawing shows the state before initialization, and this one replaces it when the
    // service is ready.
    void service.initialize().then(() => this.draw());
  }

  private async signIn(): Promise<void> {
    if (this.isBusy || !this.service.getState().enabled) return;
    this.isBusy = true;
    this.outcome = 'CONNECTING';
    // Drawn before the wait, so that the button turns grey and takes no second tap meanwhile.
    this.draw();
    try {
      const result = await this.service.signInOrLinkWithGoogle();
      this.outcome = !result ? 'NOT CONFIGURED' : result.linked ? 'GOOGLE LINKED' : 'GOOGLE SIGNED IN';
    } catch (error) {
      log.warn('Firebase Google sign-in failed from settings.', error);
      this.outcome = 'SIGN-IN FAILED';
    }
    // Reached after a failure too, because the error is caught above; otherwise the button would
    // stay grey.
    this.isBusy = false;
    this.draw();
  }

  private draw(): void {
    // The service may answer after the dialog is gone, when the texts can no longer be changed.
    if (this.destroyed) return;
    const state = this.service.getState();
    const { enabled, uid, isAnonymous } = state;
    // An anonymous player has a uid as well, so the uid alone does not prove a Google sign-in.
    const isSignedIn = uid !== null && !isAnonymous;
    const takesTaps = enabled && !this.isBusy;

    setTextFittedToWidth(this.status, this.outcome ?? describeFirebaseAuthStatus(state), STATUS_MAX_WIDTH);
    // With an id, the status moves up to 26 to make room for the id at 59; without one, it is
    // centred at 42.
    this.status.y = uid ? LINES_Y[0] : HEIGHT / 2;
    // The colour follows the service's state, not `outcome`: after a failed attempt, an anonymous
    // player sees the failure in brown.
    this.status.style.fill = isSignedIn ? GREEN : enabled ? TEXT_COLOR : RED;
    setTextFittedToWidth(this.userId, uid ? abbreviateIdentifier(uid) : '', STATUS_MAX_WIDTH);
    setTextFittedToWidth(this.buttonText, isSignedIn ? 'SIGNED' : 'GOOGLE', BUTTON.width - 24);
    const face = !takesTaps ? 'shared/tab-grey' : isSignedIn ? 'shared/tab-green' : 'shared/tab-blue';
    this.buttonFace.texture = getPicture(face);
    this.button.eventMode = takesTaps ? 'static' : 'none';
    this.button.cursor = takesTaps ? 'pointer' : 'default';
  }
}

/**
 * The order matters: a disabled service is reported as such even if it never initialized, and a
 * missing id counts only after initialization.
 */
export function describeFirebaseAuthStatus({ enabled, initialized, uid, isAnonymous }: SignInState): string {
  if (!enabled) return 'NOT CONFIGURED';
  if (!initialized) return 'CONNECTING';
  if (!uid) return 'NO ID';
  return isAnonymous ? 'ANONYMOUS' : 'GOOGLE';
}
