import type { Application, Ticker } from 'pixi.js';
import { lerp } from '../core/Numbers.ts';
import { inTime } from '../core/TimeLimit.ts';
import { loadedFileShare } from '../engine/pictures/AssetFiles.ts';
import { audioManager } from '../engine/sound/AudioManager.ts';
import { Game } from '../Game.ts';
import { readEditorPlayLevelId } from '../levels/EditorPlayLink.ts';
import { LevelLibrary } from '../levels/LevelLibrary.ts';
import { appServices } from '../services/AppServices.ts';
import { startNativeIntegrations } from '../services/NativeStartup.ts';
import { getCurrentLevelSelection } from '../systems/LevelSelection.ts';
import { repairStoredSave } from '../systems/SaveRepair.ts';
import { loadSaveData } from '../systems/SaveStore.ts';
import { preloadGameAssets } from './AssetPreload.ts';
import { loadGameFont } from './GameFont.ts';
import type { LiveUpdateResult } from './LiveUpdate.ts';
import { checkLiveUpdateOnStartup, isLiveUpdateDisabledForPerf } from './LiveUpdate.ts';
import type { SplashParts } from './SplashParts.ts';
import { StartupLoadingScreen } from './StartupLoadingScreen.ts';

/** Keeps the full progress bar visible for a moment. */
const STARTUP_READY_DELAY_MS = 80;
/** Progress at which the assets begin to load, and at which the services start. The bar moves between with each file. */
const ASSETS_PROGRESS = 0.36;
const SERVICES_PROGRESS = 0.78;

/** Starts the game behind its loading screen. Returns null if a live update reloads the page. */
export async function startGame(application: Application, splashParts: SplashParts): Promise<Game | null> {
  const { logger, runtime } = appServices;
  const { clientVersion } = runtime;
  // The repair usually ends long before the save is read. One that is later than the start is taken over like a change
  // by another page.
  const saveRepair = repairStoredSave();
  const repairing = inTime(saveRepair, undefined);
  const screen = new StartupLoadingScreen({ ...splashParts, clientVersion });
  let isLoadingAssets = false;
  const animate = ({ deltaMS }: Ticker): void => {
    if (isLoadingAssets) screen.setProgress(lerp(ASSETS_PROGRESS, SERVICES_PROGRESS, loadedFileShare()));
    screen.update(deltaMS / 1000);
  };
  const show = ({ phase, progress, status }: { phase: string; progress: number; status: string }): void => {
    screen.setPhase(phase);
    screen.setProgress(progress);
    screen.setStatus(status);
  };
  application.stage.addChild(screen);
  application.ticker.add(animate);

  let reloading = false;
  try {
    show({ phase: 'Loading fonts', progress: 0.08, status: 'Preparing display' });
    await inTime(loadGameFont(), undefined);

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

    show({ phase: 'Loading assets', progress: ASSETS_PROGRESS, status: describeUpdate(update) });
    const levels = new LevelLibrary();
    // Small files are requested first. Otherwise, they would wait behind the pictures on a slow line and count as
    // unanswered.
    readFirstLevel(levels).catch(() => {});
    const loading = Promise.all([repairing.then(() => readFirstLevel(levels)), preloadGameAssets()]);
    isLoadingAssets = true;
    await loading;
    isLoadingAssets = false;

    show({ phase: 'Starting services', progress: SERVICES_PROGRESS, status: 'Native integrations: starting' });
    await startNativeIntegrations();

    show({ phase: 'Starting game', progress: 0.92, status: 'Launching run' });
    audioManager.initialize();
    // A slow repair may have restored the save meanwhile, so only now is it certain which screen opens.
    const firstLevelId = await readFirstLevel(levels);
    const game = new Game(application, { levels, firstLevelId, saveRepair });
    game.attachStartupOverlay(screen);

    show({ phase: 'Ready', progress: 1, status: '' });
    await new Promise((resolve) => setTimeout(resolve, STARTUP_READY_DELAY_MS));
    return game;
  } finally {
    // The loading screen stays while the page reloads, so that no empty frame shows.
    if (!reloading) {
      application.ticker.remove(animate);
      screen.destroy({ children: true });
    }
  }
}

function describeUpdate({ checked }: LiveUpdateResult): string {
  if (isLiveUpdateDisabledForPerf) return 'Live update: disabled for perf';
  return checked ? 'Live update: ready' : 'Live update: skipped';
}

/**
 * Reads the level that the game opens with and returns its id: the first level for a new player, or the one that the
 * level editor wants to play. Returns null for the home screen.
 */
async function readFirstLevel(levels: LevelLibrary): Promise<string | null> {
  const first = loadSaveData().hasCompletedFTUE ? null : getCurrentLevelSelection(levels.numbered, 1).levelId;
  const levelId = readEditorPlayLevelId(window.location.search) ?? first;
  if (levelId) await levels.read(levelId);
  return levelId;
}
