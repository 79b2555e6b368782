import { DOMContainer } from 'pixi.js';

export interface CanvasTextFieldOptions {
  /** Names the display object; the page element is found by its own `id` attribute. */
  label: string;
  /** What screen readers call the field. */
  accessibleName: string;
  maxLength: number;
  /** Any further attributes of the element, such as `id`, `name` or `type`. */
  attributes: Readonly<Record<string, string>>;
  /** The look, in units of the display object that the field lies over. */
  style: Partial<CSSStyleDeclaration>;
  onInput?: (text: string) => void;
  onKeyDown?: (event: KeyboardEvent) => void;
  onFocusChanged?: (focused: boolean) => void;
}

/** Not for names, mail addresses or passwords: neither browser nor password manager is to help. */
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

/** Page elements over the canvas are part of the page: without this, what happens in them would bubble to the game. */
const EVENTS_KEPT_FROM_GAME = ['pointerdown', 'pointerup', 'keydown', 'keyup', 'keypress'] as const;

/**
 * A text field of the page that lies over the canvas and follows the place, size and visibility of this display
 * object. What is typed or tapped in it does not reach the game.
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
      // A focused element also blurs while it is taken off the page for good.
      if (!this.destroyed) options.onFocusChanged?.(false);
    });
    for (const event of EVENTS_KEPT_FROM_GAME) input.addEventListener(event, (happened) => happened.stopPropagation());
  }

  get value(): string {
    return this.input.value;
  }

  /** Leaves the cursor alone when nothing changes. */
  set value(text: string) {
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
