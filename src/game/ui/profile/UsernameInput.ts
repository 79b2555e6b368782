import type { Container } from 'pixi.js';
import { easeOutCubic } from '../../core/Easing.ts';
import { GAME_FONT_FAMILY } from '../../core/GameConstants.ts';
import { lerp } from '../../core/Numbers.ts';
import { watchOnScreenKeyboard } from '../../engine/OnScreenKeyboard.ts';
import { DEFAULT_PROFILE } from '../../systems/SaveData.ts';
import { TimedMotion } from '../motion/TimedMotion.ts';
import { CanvasTextField } from '../widgets/CanvasTextField.ts';
import { computeKeyboardLiftY } from './KeyboardLift.ts';

const USERNAME_MAX_LENGTH = 18;
const LIFT_SECONDS = 0.2;

/** Imitates the dark outline of the game's other texts. */
const OUTLINE = [
  [0, -3],
  [0, 4],
  [-3, 0],
  [3, 0],
  [-2, -2],
  [2, -2],
  [-2, 3],
  [2, 3],
]
  .map(([x, y]) => `${x}px ${y}px 0 #3b2216`)
  .join(', ');

const STYLE: Partial<CSSStyleDeclaration> = {
  width: '662px',
  height: '94px',
  // The padding keeps the text off the pencil, but a tap on the pencil still focuses the field.
  padding: '0 96px 0 34px',
  color: '#fff',
  caretColor: '#fff',
  fontFamily: GAME_FONT_FAMILY,
  fontSize: '58px',
  lineHeight: '94px',
  letterSpacing: '0',
  textShadow: OUTLINE,
};

export interface UsernameInputOptions {
  value: string;
  /** Moves up with the field while the on-screen keyboard would cover `lowestNeeded`. */
  dialog: Container;
  /** The lowest element that must stay visible while the player types. */
  lowestNeeded: Container;
}

/** The text field for the player's name. It keeps itself and its dialog above the on-screen keyboard. */
export class UsernameInput extends CanvasTextField {
  private readonly lift: TimedMotion;
  private keyboardTop = Number.POSITIVE_INFINITY;

  constructor(private readonly options: UsernameInputOptions) {
    super({
      label: 'edit-profile-username-input',
      accessibleName: 'Player name',
      maxLength: USERNAME_MAX_LENGTH,
      attributes: { id: 'edit-profile-player-name-input', name: 'player-display-name', enterkeyhint: 'done' },
      style: STYLE,
      onKeyDown: ({ key }) => {
        if (key === 'Enter' || key === 'Escape') this.blur();
      },
      onFocusChanged: (isFocused) => {
        if (!isFocused) this.value = this.read();
        this.moveDialog();
      },
    });
    this.value = options.value;
    this.lift = new TimedMotion(options.dialog);
    this.once(
      'destroyed',
      watchOnScreenKeyboard((keyboardTop) => {
        this.keyboardTop = keyboardTop;
        this.moveDialog();
      }),
    );
  }

  /** Returns the default name if the field is empty. */
  read(): string {
    return this.value.slice(0, USERNAME_MAX_LENGTH).trim() || DEFAULT_PROFILE.username;
  }

  private moveDialog(): void {
    const { dialog } = this.options;
    const from = dialog.y;
    const to = this.isFocused ? -this.computeLift() : 0;
    if (from === to) return;
    this.lift.play({
      seconds: LIFT_SECONDS,
      onStep: (t) => {
        dialog.y = lerp(from, to, easeOutCubic(t));
      },
    });
  }

  private computeLift(): number {
    const canvas = document.querySelector('canvas')?.getBoundingClientRect();
    if (!canvas) return 0;
    const { dialog, lowestNeeded } = this.options;
    const { y, height } = lowestNeeded.getLocalBounds();
    return computeKeyboardLiftY({
      canvas,
      keyboardTop: this.keyboardTop,
      top: dialog.toLocal({ x: 0, y: 0 }, this).y,
      bottom: dialog.toLocal({ x: 0, y: y + height }, lowestNeeded).y,
    });
  }
}
