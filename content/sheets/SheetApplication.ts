import { Application } from 'pixi.js';
import { DESIGN_HEIGHT } from '../../src/game/core/GameConstants.ts';

/** Creates a canvas as high as a phone, which draws only when told to, and whose picture can be taken at any time. */
export async function createSheetApplication(width: number, background = 0x000000): Promise<Application> {
  const app = new Application();
  await app.init({
    width,
    height: DESIGN_HEIGHT,
    background,
    antialias: true,
    resolution: devicePixelRatio,
    autoDensity: true,
    autoStart: false,
    preserveDrawingBuffer: true,
  });
  document.body.append(app.canvas);
  return app;
}
