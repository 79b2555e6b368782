import { DOMContainer } from 'pixi.js';

export interface CanvasTextFieldOptions {
  label: string;
  accessibleName: string;
  maxLength: number;
  attributes: Readonly<Record<string, string>>;
  /** CSS of the element. Its pixels are units of this display object. */
  style: Partial<CSSStyleDeclaration>;
  onInput?: (text: string) => void;
  onKeyDown?: (event: KeyboardEvent) => void;
  onFocusChanged?: (focused: boolean) => void;
}

/** Turns off autocomplete, spell checking and password managers. */
const PLAIN_TEXT_ATTRIBUTES = {
  type: 'text',
  inputmode: 'text',
  autocapitalize: 'off',
  autocomplete: 'off',
  autocorrect: 'off',
  spellcheck: 'false',
  'data-lpignore': 'true',
  'data-1p-ignore': 'true',
  'data-bwignore': 'true',
  'data-protonpass-ignore': 'true',
  'data-form-type': 'other',
};

const BARE_STYLE: Partial<CSSStyleDeclaration> = {
  margin: '0',
  padding: '0',
  border: '0',
  outline: 'none',
  boxShadow: 'none',
  boxSizing: 'border-box',
  background: 'transparent',
  appearance: 'none',
  userSelect: 'text',
};

/** Events that must not bubble from the field to the game, which listens to the same page. */
const EVENTS_KEPT_FROM_GAME = ['pointerdown', 'pointerup', 'keydown', 'keyup', 'keypress'] as const;

/**
 * A text field of the page that lies over the canvas and follows the position, scale and visibility of this display
 * object. Keys and taps in the field do not reach the game.
 */
export class CanvasTextField extends DOMContainer {
  readonly input: HTMLInputElement;

  constructor(options: CanvasTextFieldOptions) {
    const input = document.createElement('input');
    super({ element: input, label: options.label });
    this.input = input;
    input.maxLength = options.maxLength;
    input.setAttribute('aria-label', options.accessibleName);
    for (const [name, value] of Object.entries({ ...PLAIN_TEXT_ATTRIBUTES, ...options.attributes })) {
      input.setAttribute(name, value);
    }
    Object.assign(input.style, BARE_STYLE, options.style);
    input.style.setProperty('-webkit-tap-highlight-color', 'transparent');

    input.addEventListener('input', () => options.onInput?.(this.value));
    input.addEventListener('keydown', (event) => options.onKeyDown?.(event));
    input.addEventListener('focus', () => options.onFocusChanged?.(true));
    input.addEventListener('blur', () => {
      // Removing a focused element from the page also triggers this event.
      if (!this.destroyed) options.onFocusChanged?.(false);
    });
    keepEventsFromGame(input);
  }

  get value(): string {
    return this.input.value;
  }

  /** Skips equal texts, because setting the value moves the cursor. */
  syncValue(text: string): void {
    if (this.input.value !== text) this.input.value = text;
  }

  get isFocused(): boolean {
    return document.activeElement === this.input;
  }

  focus(): void {
    this.input.focus();
  }

  blur(): void {
    this.input.blur();
  }
}

/** For page elements over the canvas, so that the game does not react to taps and keys in them. */
export function keepEventsFromGame(element: HTMLElement): void {
  for (const event of EVENTS_KEPT_FROM_GAME) element.addEventListener(event, (happened) => happened.stopPropagation());
}
