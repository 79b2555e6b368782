import { Application } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH, GAME_COLORS } from '../core/GameConstants.ts';
import { fitSizeWithin } from '../core/Geometry.ts';
import { takesKeyboard } from '../engine/KeyboardFocus.ts';
import { releaseLostTouches } from '../engine/PointerMemory.ts';
import { SafeAreaTracker } from '../engine/SafeAreaTracker.ts';
import { appServices } from '../services/AppServices.ts';
import { startGame } from './GameStart.ts';
import { installLiveUpdateRecheck } from './LiveUpdate.ts';
import { loadSplashParts } from './SplashParts.ts';

const MAX_RESOLUTION = 2;

/** Creates the renderer, fits its canvas into the window and keeps it there, and starts the game in it. */
export async function bootGame(root: HTMLElement): Promise<void> {
  // On their way while the renderer comes up.
  const loadingSplashParts = loadSplashParts();
  const application = new Application();
  await application.init({
    width: DESIGN_WIDTH,
    height: DESIGN_HEIGHT,
    preference: ['webgl'],
    background: GAME_COLORS.canvas,
    antialias: true,
    autoDensity: true,
    resolution: Math.min(window.devicePixelRatio || 1, MAX_RESOLUTION),
    eventFeatures: { click: true, move: true, globalMove: true, wheel: true },
  });
  const { canvas } = application;
  canvas.setAttribute('aria-label', 'Burrowlark game canvas');
  for (const type of ['contextmenu', 'selectstart']) canvas.addEventListener(type, (event) => event.preventDefault());
  releaseLostTouches(application);

  const safeArea = new SafeAreaTracker({ designWidth: DESIGN_WIDTH, designHeight: DESIGN_HEIGHT });
  fitCanvasToWindow(canvas);
  for (const type of ['resize', 'orientationchange']) window.addEventListener(type, () => fitCanvasToWindow(canvas));

  const splashParts = await loadingSplashParts;
  // From here on the canvas hides the page's first picture, and the loading screen is drawn at once.
  root.append(canvas);
  const game = await startGame(application, { safeArea: safeArea.current, splashParts });
  if (!game) {
    safeArea.dispose();
    return;
  }
  document.getElementById('first-screen')?.remove();
  safeArea.subscribe((rect) => game.setSafeArea(rect));
  installLiveUpdateRecheck(appServices.logger, appServices.runtime.clientVersion, () => !game.isInRun);
}

/** The page centres the canvas, so bars are split evenly. An on-screen keyboard makes no smaller game. */
function fitCanvasToWindow(canvas: HTMLCanvasElement): void {
  if (takesKeyboard(document.activeElement)) return;
  const { width, height } = fitSizeWithin(DESIGN_WIDTH, DESIGN_HEIGHT, window.innerWidth, window.innerHeight);
  canvas.style.width = `${width}px`;
  canvas.style.height = `${height}px`;
}
