import type { Application, Container } from 'pixi.js';
import { publishPlayReport } from './devtools/PlayReport.ts';
import { MovementInput } from './engine/input/MovementInput.ts';
import { BackButton } from './engine/page/BackButton.ts';
import { OpenPages } from './engine/page/OpenPages.ts';
import { watchPageVisibility } from './engine/page/PageVisibility.ts';
import { offerDeveloperTools } from './flows/DeveloperTools.ts';
import { GameContext } from './flows/GameContext.ts';
import { GameFrame } from './flows/GameFrame.ts';
import { GameStage } from './flows/GameStage.ts';
import type { LevelLibrary } from './levels/LevelLibrary.ts';
import { appServices, offerGameServices } from './services/AppServices.ts';
import { createRandomId } from './services/backend/InstallationIdStore.ts';
import { LiveSave } from './systems/LiveSave.ts';
import { subscribeHeartUiTuning } from './ui/home/HeartUiTuning.ts';
import { tapRest } from './ui/widgets/TapRest.ts';

export interface GameOptions {
  levels: LevelLibrary;
  /** Level to open with, whose file must be loaded already; null for the home screen. */
  firstLevelId: string | null;
  /** Repair of the stored save, which may still be running. */
  saveRepair: Promise<void>;
}

/** Builds the game, opens its first screen and steps it every frame. The flows control everything around the runs. */
export class Game {
  /** Public for the tests only; the page uses the other members. */
  readonly context: GameContext;
  /** Whether the level editor opened the game. The browser's back button then leads back to the editor. */
  private readonly isOpenedByEditor = document.referrer.includes('/editor.html');
  private readonly backButton = new BackButton({
    isCaught: () => {
      const { stage } = this.context;
      return (stage.isInRun || stage.isCovered) && !this.isOpenedByEditor;
    },
    isTooSoon: () => tapRest.isOn && !this.isOpenedByEditor,
    onPress: () => {
      const { stage } = this.context;
      if (!stage.pressCloseButton()) stage.run?.requestPause();
    },
  });
  private readonly frame: GameFrame;
  /** Functions that end what the game does on the page besides its frames. */
  private readonly endings: readonly (() => void)[];

  constructor(
    private readonly application: Application,
    { levels, firstLevelId, saveRepair }: GameOptions,
  ) {
    const context = new GameContext({
      liveSave: new LiveSave({
        onTakenOver: (replaced) => context.home.showNewerSave(replaced),
        onRefused: () => context.home.warnOfLostProgress(),
        repair: saveRepair,
      }),
      pages: new OpenPages(createRandomId('page-')),
      levels,
      services: offerGameServices(appServices),
      input: new MovementInput(),
      stage: new GameStage(application),
    });
    this.context = context;

    const { stage, services, home, energy, rewards, run, runFailure, shop, interstitials } = context;
    const { reports } = services;
    // Counts the whole length of a frame. The frame's `deltaMs` ends at 100 ms, so slow phones would lose play time.
    const { ticker } = application;
    const playTime = { update: (_: number, now: number) => reports.updateActiveTime(ticker.elapsedMS / 1000, now) };
    const { backButton } = this;
    this.frame = new GameFrame([playTime, energy, rewards, run, runFailure, shop, interstitials, stage, backButton]);
    const endReport = publishPlayReport({
      application,
      ui: stage.ui,
      getRun: () => stage.run,
      getLastResult: () => run.lastResult,
    });
    energy.recomputeRegen();
    context.timedEvents.ensureInitialized();
    const endSync = context.backendSync.start();
    if (firstLevelId) run.showRunScreen(firstLevelId);
    else home.showBaseScreen();
    void run.refundLostRuns();
    // A late repair may restore a save that lists further interrupted runs.
    void saveRepair.then(() => run.refundLostRuns());
    const endPurchases = context.purchases.start();
    // Players must find their worker as they left him, after a phone call too. A worker who is still arriving goes on
    // doing so, since a hidden page shows no frames.
    const endPauses = watchPageVisibility((isVisible) => {
      if (!isVisible && stage.run?.parts.state.phase === 'playing') stage.run.requestPause();
    });
    const endTuning = subscribeHeartUiTuning(() => {
      energy.update(0, Date.now());
      home.syncBalance();
    });
    application.ticker.add(this.frame.update);
    const endTools = offerDeveloperTools(context, application);
    this.endings = [endTools, endTuning, endPauses, endPurchases, endSync, endReport];
  }

  get mayReload(): boolean {
    return this.context.mayReload;
  }

  /** The loading screen must be in one of the render pipeline's roots, because nothing else is drawn. */
  attachStartupOverlay(overlay: Container): void {
    // Above the dialogs, because one may open with the home screen.
    overlay.zIndex = Number.MAX_SAFE_INTEGER;
    this.context.stage.ui.addChild(overlay);
  }

  /** Leaves nothing of the game on the page but its application. */
  destroy(): void {
    this.application.ticker.remove(this.frame.update);
    for (const end of this.endings) end();
    this.backButton.dispose();
    this.context.input.dispose();
    this.context.stage.destroy();
  }
}
