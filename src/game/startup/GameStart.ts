import type { Spine } from '@esotericsoftware/spine-pixi-v8';
import type { Application, Texture, Ticker } from 'pixi.js';
import { Assets } from 'pixi.js';
import { audioManager } from '../engine/AudioManager.ts';
import type { SafeAreaRect } from '../engine/SafeArea.ts';
import type { Game } from '../Game.ts';
import { appServices } from '../services/AppServices.ts';
import { startNativeIntegrations } from '../services/NativeStartup.ts';
import { loadSplashSpineAssets } from '../world/spine/SpineAssets.ts';
import { createSplashSpine } from '../world/spine/SpineFactories.ts';
import { loadGameFont } from './GameFont.ts';
import { checkLiveUpdateOnStartup } from './LiveUpdate.ts';
import { StartupLoadingScreen } from './StartupLoadingScreen.ts';

const GAME_LOGO_PATH = '/assets/ui/game-logo.png';
/** Long enough for the full bar to be seen. */
const STARTUP_READY_DELAY_MS = 80;

interface StartupPhase {
  phase: string;
  progress: number;
  status: string;
}

/** Brings the game up behind its loading screen; null when a live update replaces the page. */
export async function startGame(application: Application, safeArea: SafeAreaRect): Promise<Game | null> {
  // The loading screen already writes in the game's font, so that loads first too.
  const [logoTexture, splash] = await Promise.all([loadLogo(), loadSplash(), loadGameFont()]);
  const { logger, runtime } = appServices;
  const { clientVersion } = runtime;
  const screen = new StartupLoadingScreen({ logoTexture, splash, clientVersion });
  const animate = ({ deltaMS }: Ticker): void => screen.update(deltaMS / 1000);
  const show = ({ phase, progress, status }: StartupPhase): void => {
    screen.setPhase(phase);
    screen.setProgress(progress);
    screen.setStatus(status);
  };
  application.stage.addChild(screen);
  application.ticker.add(animate);

  let reloading = false;
  try {
    show({ phase: 'Checking updates', progress: 0.14, status: 'Live update: checking' });
    const update = await checkLiveUpdateOnStartup(logger, clientVersion, {
      onStatus: ({ message, progress }) => {
        screen.setStatus(message);
        screen.setProgress(progress);
      },
    });
    reloading = update.reloading;
    if (reloading) {
      show({ phase: 'Applying update', progress: 0.36, status: 'Live update: reloading' });
      return null;
    }

    const updateStatus = update.checked ? 'Live update: ready' : 'Live update: skipped';
    show({ phase: 'Loading assets', progress: 0.36, status: updateStatus });
    // The game's own script is large, so it too comes only now that there is something to see.
    const [{ Game }, { preloadGameAssets }] = await Promise.all([import('../Game.ts'), import('./AssetPreload.ts')]);
    await preloadGameAssets();

    show({ phase: 'Starting services', progress: 0.78, status: 'Native integrations: starting' });
    await startNativeIntegrations();

    show({ phase: 'Starting game', progress: 0.92, status: 'Launching run' });
    audioManager.initialize();
    const game = new Game(application, { safeArea });
    game.attachStartupOverlay(screen);

    show({ phase: 'Ready', progress: 1, status: '' });
    await new Promise((resolve) => setTimeout(resolve, STARTUP_READY_DELAY_MS));
    return game;
  } finally {
    // While the page reloads the loading screen stays, so that no empty frame is seen.
    if (!reloading) {
      application.ticker.remove(animate);
      screen.destroy({ children: true });
    }
  }
}

async function loadSplash(): Promise<Spine | null> {
  try {
    await loadSplashSpineAssets();
    return createSplashSpine();
  } catch (error) {
    console.warn('Splash Spine assets failed to load. Using fallback splash visual.', error);
    return null;
  }
}

async function loadLogo(): Promise<Texture | null> {
  try {
    return await Assets.load<Texture>(GAME_LOGO_PATH);
  } catch {
    return null;
  }
}
