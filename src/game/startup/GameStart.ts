import type { Application, Ticker } from 'pixi.js';
import { audioManager } from '../engine/AudioManager.ts';
import { Game } from '../Game.ts';
import { readEditorPlayLevelId } from '../levels/EditorPlayLink.ts';
import { FIRST_LEVEL_ID } from '../levels/LevelIds.ts';
import { LevelLibrary } from '../levels/LevelLibrary.ts';
import { appServices } from '../services/AppServices.ts';
import { startNativeIntegrations } from '../services/NativeStartup.ts';
import type { SaveData } from '../systems/SaveData.ts';
import { loadSaveData } from '../systems/SaveStore.ts';
import { preloadGameAssets } from './AssetPreload.ts';
import { checkLiveUpdateOnStartup } from './LiveUpdate.ts';
import type { SplashParts } from './SplashParts.ts';
import { StartupLoadingScreen } from './StartupLoadingScreen.ts';

/** Long enough for the full bar to be seen. */
const STARTUP_READY_DELAY_MS = 80;

interface StartupPhase {
  phase: string;
  progress: number;
  status: string;
}

/** Brings the game up behind its loading screen; null when a live update replaces the page. */
export async function startGame(application: Application, splashParts: SplashParts): Promise<Game | null> {
  const { logger, runtime } = appServices;
  const { clientVersion } = runtime;
  const screen = new StartupLoadingScreen({ ...splashParts, clientVersion });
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
    const levels = new LevelLibrary();
    const firstLevelId = findFirstLevelId(loadSaveData());
    await Promise.all([firstLevelId && levels.read(firstLevelId), preloadGameAssets()]);

    show({ phase: 'Starting services', progress: 0.78, status: 'Native integrations: starting' });
    await startNativeIntegrations();

    show({ phase: 'Starting game', progress: 0.92, status: 'Launching run' });
    audioManager.initialize();
    const game = new Game(application, { levels, firstLevelId });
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

/** A new player starts right in the first level, and the level editor in its own; null leads to the home screen. */
function findFirstLevelId({ hasCompletedFTUE }: SaveData): string | null {
  const editorLevelId = readEditorPlayLevelId(window.location.search);
  return editorLevelId ?? (hasCompletedFTUE ? null : FIRST_LEVEL_ID);
}
