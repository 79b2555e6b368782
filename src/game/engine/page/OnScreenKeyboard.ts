declare global {
  interface Navigator {
    /** Only in some browsers. */
    readonly virtualKeyboard?: { show(): void };
  }
}

/** Event of the phone app. Its `detail.height` is the keyboard's height in CSS pixels. */
const KEYBOARD_EVENT_NAME = 'vantorel-keyboard-inset-change';

/**
 * Calls `onChange` with the y at which the on-screen keyboard begins, now and on every change; without a keyboard, that
 * is the lower edge of the page. Browsers shrink the visual viewport, and the phone app sends the keyboard's height.
 * Returns a function that stops watching.
 */
export function watchOnScreenKeyboard(onChange: (keyboardTop: number) => void): () => void {
  let nativeHeight = 0;
  const { visualViewport } = window;
  const tell = (): void => {
    const visibleBottom = visualViewport ? visualViewport.offsetTop + visualViewport.height : window.innerHeight;
    onChange(Math.min(visibleBottom, window.innerHeight - nativeHeight));
  };
  const hearNative = (event: Event): void => {
    const detail: unknown = event instanceof CustomEvent ? event.detail : null;
    const height = typeof detail === 'object' && detail !== null && 'height' in detail ? Number(detail.height) : 0;
    nativeHeight = height > 0 && Number.isFinite(height) ? height : 0;
    tell();
  };
  const stop = new AbortController();
  const { signal } = stop;
  window.addEventListener(KEYBOARD_EVENT_NAME, hearNative, { signal });
  for (const type of ['resize', 'scroll']) visualViewport?.addEventListener(type, tell, { signal });
  tell();
  return () => stop.abort();
}

/** Asks for the keyboard of the focused text field, where the browser does not show it by itself. */
export function showVirtualKeyboard(): void {
  navigator.virtualKeyboard?.show();
}
