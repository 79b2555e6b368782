/** Sent by the phone app; its detail holds the keyboard's height in CSS pixels. */
const KEYBOARD_EVENT_NAME = 'vantorel-keyboard-inset-change';

/**
 * Tells where in the page an on-screen keyboard begins, whenever that changes: at the page's lower edge while there is
 * none. Browsers show a smaller part of the page above it, and the phone app tells its height. The result stops it.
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
