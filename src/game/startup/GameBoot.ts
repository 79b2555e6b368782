import { Application } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH, GAME_COLORS } from '../core/GameConstants.ts';
import { fitSizeWithin } from '../core/Geometry.ts';
import { releaseLostTouches } from '../engine/input/PointerMemory.ts';
import { readPageSize } from '../engine/page/PageSize.ts';
import { safeArea } from '../engine/page/SafeAreaTracker.ts';
import { waitOutContextLoss } from '../engine/rendering/ContextLoss.ts';
import { PageColors } from '../engine/rendering/PageColors.ts';
import { appServices } from '../services/AppServices.ts';
import { startGame } from './GameStart.ts';
import { installLiveUpdateRecheck } from './LiveUpdate.ts';
import { loadSplashParts } from './SplashParts.ts';

/** Pictures have this many pixels per design pixel, so a higher resolution would show no more detail. */
const MAX_RESOLUTION = 2;

/** Creates the renderer, keeps its canvas fitted to the window, and starts the game in it. */
export async function bootGame(root: HTMLElement): Promise<void> {
  const loadingSplashParts = loadSplashParts();
  const application = new Application();
  await application.init({
    width: DESIGN_WIDTH,
    height: DESIGN_HEIGHT,
    preference: ['webgl'],
    background: GAME_COLORS.canvas,
    antialias: true,
    eventFeatures: { click: true, move: true, globalMove: true, wheel: true },
  });
  const { canvas } = application;
  canvas.setAttribute('aria-label', 'Burrowlark game canvas');
  for (const type of ['contextmenu', 'selectstart']) canvas.addEventListener(type, (event) => event.preventDefault());
  canvas.addEventListener('wheel', (event) => {
    // With Ctrl, the wheel zooms the page.
    if (!event.ctrlKey) event.preventDefault();
  });
  releaseLostTouches(application);
  waitOutContextLoss(application);
  PageColors.follow(application);

  const fitCanvas = () => {
    fitCanvasToWindow(application);
    safeArea.refresh();
  };
  fitCanvas();
  for (const type of ['resize', 'orientationchange']) window.addEventListener(type, fitCanvas);

  const splashParts = await loadingSplashParts;
  const starting = startGame(application, splashParts);
  // From here on, the canvas covers the page's first picture. It already shows the loading screen.
  application.render();
  root.append(canvas);
  const game = await starting;
  if (!game) {
    safeArea.dispose();
    return;
  }
  document.getElementById('first-screen')?.remove();
  installLiveUpdateRecheck(appServices.logger, appServices.runtime.clientVersion, () => game.mayReload);
}

/** Makes the canvas as large as the page allows, with one canvas pixel per display pixel up to `MAX_RESOLUTION`. */
export function fitCanvasToWindow({ canvas, renderer }: Application): void {
  const page = readPageSize();
  const { scale } = fitSizeWithin(DESIGN_WIDTH, DESIGN_HEIGHT, page.width, page.height);
  const resolution = Math.min(scale * (window.devicePixelRatio || 1), MAX_RESOLUTION);
  renderer.resize(DESIGN_WIDTH, DESIGN_HEIGHT, resolution);
  canvas.style.width = `${(canvas.width * scale) / resolution}px`;
  canvas.style.height = `${(canvas.height * scale) / resolution}px`;
}
