/**
 * Calls `onChange` now and whenever the game becomes visible or hidden. Phones may end a hidden page without notice.
 */
export function watchPageVisibility(onChange: (isVisible: boolean) => void): void {
  let lastTold: boolean | null = null;
  const tell = (isVisible: boolean): void => {
    if (isVisible === lastTold) return;
    lastTold = isVisible;
    onChange(isVisible);
  };
  const tellState = (): void => tell(document.visibilityState !== 'hidden');
  document.addEventListener('visibilitychange', tellState);
  window.addEventListener('pageshow', tellState);
  window.addEventListener('pagehide', () => tell(false));
  tellState();
}
