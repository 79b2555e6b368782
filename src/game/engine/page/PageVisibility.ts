/**
 * Calls `onChange` now and whenever the game becomes visible or hidden, until the returned function is called. Phones may
 * end a hidden page without notice.
 */
export function watchPageVisibility(onChange: (isVisible: boolean) => void): () => void {
  let lastTold: boolean | null = null;
  const tell = (isVisible: boolean): void => {
    if (isVisible === lastTold) return;
    lastTold = isVisible;
    onChange(isVisible);
  };
  const tellState = (): void => tell(document.visibilityState !== 'hidden');
  const stop = new AbortController();
  const { signal } = stop;
  document.addEventListener('visibilitychange', tellState, { signal });
  window.addEventListener('pageshow', tellState, { signal });
  window.addEventListener('pagehide', () => tell(false), { signal });
  tellState();
  return () => stop.abort();
}
