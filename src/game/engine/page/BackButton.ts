import type { AppPlugin } from '@capacitor/app';
import { phoneBridge } from './PhoneBridge.ts';

export interface BackButtonOptions {
  /** Whether the game handles going back; otherwise the player leaves the page as usual. */
  isCaught: () => boolean;
  /** Whether something has changed just now, so that a press meant something else and does nothing. */
  isTooSoon: () => boolean;
  onPress: () => void;
}

const APP_PLUGIN = 'App';
const app = phoneBridge.registerPlugin<AppPlugin>(APP_PLUGIN);

/** Marks the history entry that the game adds, so that going back reaches the game first. */
const MARK = 'catchesBack';

/**
 * Handles the phone's back button, and the back swipe from the edge of the screen that happens easily while steering.
 * Both would end the game in the middle of a run.
 */
export class BackButton {
  private readonly listeners = new AbortController();
  private wasCaught = false;

  constructor(private readonly options: BackButtonOptions) {
    const { signal } = this.listeners;
    // Browsers skip history entries added before the player's first touch. A run may begin without one, so each touch
    // adds the entry if it is missing.
    window.addEventListener('pointerdown', this.catchNext, { capture: true, passive: true, signal });
    window.addEventListener('popstate', this.handlePress, { signal });
    // In the phone app, Android's back button does not go through the page's history.
    if (!phoneBridge.isPluginAvailable(APP_PLUGIN)) return;
    const listening = app.addListener('backButton', this.handlePhonePress);
    signal.addEventListener('abort', () => void listening.then((listener) => listener.remove()));
  }

  dispose(): void {
    this.listeners.abort();
  }

  /** Must be called every frame, to catch the button from the first moment of a run. */
  update(): void {
    const isCaught = this.options.isCaught();
    if (isCaught && !this.wasCaught) this.catchNext();
    this.wasCaught = isCaught;
  }

  private readonly catchNext = (): void => {
    if (this.options.isCaught() && !isMarked()) history.pushState({ ...history.state, [MARK]: true }, '');
  };

  private readonly handlePhonePress = (): void => {
    if (!this.take()) void app.minimizeApp();
  };

  private readonly handlePress = (): void => {
    // The player went forward, not back.
    if (isMarked()) return;
    // Returns to the game's entry. A new one would be skipped by browsers, because the player has touched nothing since.
    if (this.take()) history.forward();
    else history.back();
  };

  /** Returns whether the press was for the game. */
  private take(): boolean {
    const { isCaught, isTooSoon, onPress } = this.options;
    if (isTooSoon()) return true;
    if (!isCaught()) return false;
    onPress();
    return true;
  }
}

function isMarked(): boolean {
  return Boolean(history.state?.[MARK]);
}
