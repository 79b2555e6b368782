import type { Application } from 'pixi.js';

/**
 * A phone takes the graphics away when another app needs them. All stands still until they are back, the clock of a run
 * included: the player sees nothing.
 */
export function waitOutContextLoss({ canvas, renderer, ticker }: Application): void {
  canvas.addEventListener('webglcontextlost', () => ticker.stop());
  canvas.addEventListener('webglcontextrestored', () => {
    // The renderer brings its pictures back, but still takes some of them for ready to be drawn.
    renderer.resetState();
    ticker.start();
  });
}
