import { takesKeyboard } from '../engine/KeyboardFocus.ts';
import { phoneBridge } from '../engine/PhoneBridge.ts';

/**
 * Keeps `--app-viewport-height` at the largest height seen, so that an on-screen keyboard does not squeeze the game.
 * Only the phone app needs it; a small script in the page writes the first value before this one is loaded.
 */
export function installViewportHeightVariable(): void {
  if (!phoneBridge.isNative) return;
  let largest = readViewportHeight();
  const update = (): void => {
    if (!takesKeyboard(document.activeElement)) largest = Math.max(largest, readViewportHeight());
    document.documentElement.style.setProperty('--app-viewport-height', `${Math.round(largest)}px`);
  };
  update();
  for (const type of ['resize', 'focusin', 'focusout']) window.addEventListener(type, update);
  for (const type of ['resize', 'scroll']) window.visualViewport?.addEventListener(type, update);
}

function readViewportHeight(): number {
  return Math.max(1, window.innerHeight, window.visualViewport?.height ?? 0, window.screen.height);
}
