import type { Application } from 'pixi.js';

/** Phones give the graphics back within a moment of the player's return. */
const PATIENCE_MS = 5000;

/**
 * A phone takes the graphics away when another app needs them. All stands still until they are back, the clock of a run
 * included: the player sees nothing. If they stay away, the page says so and offers to start anew.
 */
export function waitOutContextLoss({ canvas, renderer, ticker }: Application): void {
  let patience: ReturnType<typeof setTimeout> | undefined;
  const showTrouble = (isShown: boolean) => document.documentElement.toggleAttribute('data-graphics-lost', isShown);
  const wait = () => {
    clearTimeout(patience);
    showTrouble(false);
    if (!ticker.started) patience = setTimeout(showTrouble, PATIENCE_MS, true);
  };
  canvas.addEventListener('webglcontextlost', () => {
    // Browsers show a broken picture in its place.
    canvas.style.visibility = 'hidden';
    ticker.stop();
    wait();
  });
  canvas.addEventListener('webglcontextrestored', () => {
    // The renderer brings its pictures back, but still takes some of them for ready to be drawn.
    renderer.resetState();
    canvas.style.visibility = '';
    ticker.start();
    wait();
  });
  document.addEventListener('visibilitychange', wait);
}
