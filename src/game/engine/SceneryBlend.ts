import type { BLEND_MODES, Renderer, WebGLRenderer } from 'pixi.js';
import { RendererType } from 'pixi.js';

/**
 * Draws like "normal", but takes the alpha below it away instead of adding its own. The world's picture is opaque, so
 * its alpha is free: where scenery was drawn last it ends at 0, and where a figure was, at 1. The grade reads it and
 * leaves figures their colours.
 */
export const SCENERY_BLEND = 'scenery' as BLEND_MODES;

export function installSceneryBlend(renderer: Renderer): void {
  if (renderer.type !== RendererType.WEBGL) return;
  const { state, gl, runners } = renderer as WebGLRenderer;
  const addMode = (): void => {
    const modes = (state as unknown as { blendModesMap: Record<string, number[]> }).blendModesMap;
    modes[SCENERY_BLEND] = [gl.ONE, gl.ONE_MINUS_SRC_ALPHA, gl.ZERO, gl.ONE_MINUS_SRC_ALPHA];
  };
  addMode();
  // A context that was lost comes back with the usual modes only.
  runners.contextChange.add({ contextChange: addMode });
}
