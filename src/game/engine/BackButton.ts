export interface BackButtonOptions {
  /** Whether the game has something to go back from; else the page is left as always. */
  isCaught: () => boolean;
  onPress: () => void;
}

/** Marks the page's own entry in the browser's history: going back from it comes to the game first. */
const MARK = 'catchesBack';

/**
 * The phone's back button, and the swipe from the edge of its screen, which happens easily while the player steers.
 * Both would end the game in the middle of a run.
 */
export class BackButton {
  private readonly listeners = new AbortController();
  private wasCaught = false;

  constructor(private readonly options: BackButtonOptions) {
    const { signal } = this.listeners;
    // Browsers skip history entries made before the player's first touch. A run may begin without one, so each touch
    // makes up for it.
    window.addEventListener('pointerdown', this.catchNext, { capture: true, passive: true, signal });
    window.addEventListener('popstate', this.handlePress, { signal });
  }

  dispose(): void {
    this.listeners.abort();
  }

  /** To be called every frame: catches the button from the first moment of a run. */
  update(): void {
    const isCaught = this.options.isCaught();
    if (isCaught && !this.wasCaught) this.catchNext();
    this.wasCaught = isCaught;
  }

  private readonly catchNext = (): void => {
    if (this.options.isCaught() && !isMarked()) history.pushState({ ...history.state, [MARK]: true }, '');
  };

  private readonly handlePress = (): void => {
    // He came forward.
    if (isMarked()) return;
    if (this.options.isCaught()) {
      this.catchNext();
      this.options.onPress();
    } else history.back();
  };
}

function isMarked(): boolean {
  return Boolean(history.state?.[MARK]);
}
