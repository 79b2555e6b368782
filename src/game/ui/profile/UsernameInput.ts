import { DOMContainer } from 'pixi.js';
import { GAME_FONT_FAMILY } from '../../core/GameConstants.ts';
import { DEFAULT_PROFILE } from '../../systems/SaveData.ts';
import { CanvasTextField, keepEventsFromGame } from '../widgets/CanvasTextField.ts';

const USERNAME_MAX_LENGTH = 18;
const FIELD_ID = 'edit-profile-player-name-input';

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
  width: '566px',
  height: '94px',
  padding: '0 0 0 34px',
  color: '#fff',
  caretColor: '#fff',
  fontFamily: GAME_FONT_FAMILY,
  fontSize: '58px',
  lineHeight: '94px',
  letterSpacing: '0',
  textShadow: OUTLINE,
};

/** Covers the pencil. */
const EDIT_BUTTON_STYLE: Partial<CSSStyleDeclaration> = {
  display: 'block',
  width: '96px',
  height: '94px',
  cursor: 'pointer',
  touchAction: 'manipulation',
};

export interface UsernameInputOptions {
  onInput: (text: string) => void;
  /** Called when the player presses Enter. */
  onSubmit: () => void;
  /** Called when the player presses Escape. */
  onCancel: () => void;
  onFocusChanged: (isFocused: boolean) => void;
}

/** The text field for the player's name. */
export class UsernameInput extends CanvasTextField {
  /** An invisible button over the pencil, which focuses the field. Its place is next to the field. */
  readonly hitContainer = createEditButton();

  constructor({ onInput, onSubmit, onCancel, onFocusChanged }: UsernameInputOptions) {
    super({
      label: 'edit-profile-username-input',
      accessibleName: 'Player name',
      maxLength: USERNAME_MAX_LENGTH,
      attributes: { type: 'search', id: FIELD_ID, name: 'player-display-name', enterkeyhint: 'done' },
      style: STYLE,
      onInput,
      onKeyDown: (event) => {
        if (event.key !== 'Enter' && event.key !== 'Escape') return;
        event.preventDefault();
        if (event.key === 'Enter') onSubmit();
        else onCancel();
      },
      onFocusChanged,
    });
  }
}

/** Returns the name as it is saved: without outer blanks, and never empty. */
export function normalizeUsername(text: string): string {
  return text.slice(0, USERNAME_MAX_LENGTH).trim() || DEFAULT_PROFILE.username;
}

function createEditButton(): DOMContainer {
  const button = document.createElement('label');
  button.htmlFor = FIELD_ID;
  button.setAttribute('aria-label', 'Edit player name');
  Object.assign(button.style, EDIT_BUTTON_STYLE);
  keepEventsFromGame(button);
  return new DOMContainer({ element: button, label: 'edit-profile-username-edit-hit' });
}
