/*
 * Sets up a renderer and its pipeline for pages that step the frames themselves, since the ticker
 * stands still.
 */
import type { WebGLRenderer } from 'pixi.js';
import { Application } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../src/game/core/GameConstants.ts';
import { RenderPipeline } from '../../src/game/engine/rendering/RenderPipeline.ts';
import { preloadGameAssets } from '../../src/game/startup/AssetPreload.ts';

export interface SilentDrawing {
  application: Application<WebGLRenderer>;
  pipeline: RenderPipeline;
}

/** Prepares the renderer without its final draw calls, so that only the script's time counts. */
export async function prepareSilentDrawing(): Promise<SilentDrawing> {
  const application = new Application<WebGLRenderer>();
  await application.init({ width: DESIGN_WIDTH, height: DESIGN_HEIGHT, preference: ['webgl'], autoStart: false });
  // These empty functions hide the context's own ones, so the script still prepares every draw but
  // nothing gets drawn. `renderer.gl` exists only after `init`, so this cannot move up.
  for (const name of ['drawElements', 'drawArrays', 'drawElementsInstanced', 'drawArraysInstanced'])
    Object.assign(application.renderer.gl, { [name]: () => {} });
  await preloadGameAssets();
  const pipeline = new RenderPipeline(application);
  pipeline.install();
  application.ticker.stop();
  return { application, pipeline };
}
