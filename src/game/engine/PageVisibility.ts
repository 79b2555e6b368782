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
  const tellHidden = (): void => tell(false);
  document.addEventListener('visibilitychange', tellState);
  window.addEventListener('pageshow', tellState);
  window.addEventListener('pagehide', tellHidden);
  tellState();
  return () => {
    document.removeEventListener('visibilitychange', tellState);
    window.removeEventListener('pageshow', tellState);
    window.removeEventListener('pagehide', tellHidden);
  };
}
