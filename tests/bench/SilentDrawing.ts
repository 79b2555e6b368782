import type { WebGLRenderer } from 'pixi.js';
import { Application } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../src/game/core/GameConstants.ts';
import { RenderPipeline } from '../../src/game/engine/RenderPipeline.ts';
import { preloadGameAssets } from '../../src/game/startup/AssetPreload.ts';

export interface SilentDrawing {
  application: Application<WebGLRenderer>;
  pipeline: RenderPipeline;
}

/** All that draws the game, but for the last step: only the script counts, not what stands in for a graphics card. */
export async function prepareSilentDrawing(): Promise<SilentDrawing> {
  const application = new Application<WebGLRenderer>();
  await application.init({ width: DESIGN_WIDTH, height: DESIGN_HEIGHT, preference: ['webgl'], autoStart: false });
  for (const name of ['drawElements', 'drawArrays', 'drawElementsInstanced', 'drawArraysInstanced'])
    Object.assign(application.renderer.gl, { [name]: () => {} });
  await preloadGameAssets();
  const pipeline = new RenderPipeline(application);
  pipeline.install();
  application.ticker.stop();
  return { application, pipeline };
}
