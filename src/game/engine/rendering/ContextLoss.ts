import type { Application } from 'pixi.js';
import { GlUniformGroupSystem, WebGLRenderer } from 'pixi.js';

/**
 * Phones restore the graphics context within moments of the player's return; after this time the page offers a restart.
 */
const PATIENCE_MS = 5000;

/**
 * Stops the game while a phone has taken the graphics context away for another app, so that the clock of a run does not
 * go on unseen. If the context stays lost, the page says so and offers to restart.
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
    // Browsers show a broken picture in place of a lost canvas.
    canvas.style.visibility = 'hidden';
    ticker.stop();
    wait();
  });
  canvas.addEventListener('webglcontextrestored', () => {
    // The renderer remembers which uniforms each shader has. A shader that was compiled just as the context was lost
    // seems to have none, and would stay black.
    if (renderer instanceof WebGLRenderer) renderer.uniformGroup = new GlUniformGroupSystem(renderer);
    // The renderer restores its textures, but its cached state still counts some of them as bound.
    renderer.resetState();
    canvas.style.visibility = '';
    ticker.start();
    wait();
  });
  document.addEventListener('visibilitychange', wait);
}
