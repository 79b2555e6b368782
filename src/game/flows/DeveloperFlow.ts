import type { Application } from 'pixi.js';
import { trackGameAllocation } from '../core/ProfilerHooks.ts';
import { createDevConsoleCommands } from '../devtools/console/ConsoleCommands.ts';
import { DevConsole } from '../devtools/console/DevConsole.ts';
import { LayoutPreview } from '../devtools/LayoutPreview.ts';
import type { PerformanceScenarioActions } from '../devtools/profiler/AuditScenarios.ts';
import { runAuditScenario, runCurrentGameplayScenario } from '../devtools/profiler/AuditScenarios.ts';
import { PerformanceInstrumentation } from '../devtools/profiler/PerformanceInstrumentation.ts';
import { parsePerformanceProfileMode } from '../devtools/profiler/ProfileMode.ts';
import { openGameplayHudTuner } from '../devtools/tuners/GameplayHudTuner.ts';
import { openHeartUiTuner } from '../devtools/tuners/HeartUiTuner.ts';
import { PERF_AUDIT_LEVEL_ID } from '../levels/LevelIds.ts';
import { appServices } from '../services/AppServices.ts';
import { getCurrentLevelSelection } from '../systems/LevelSelection.ts';
import type { ConsoleNeeds } from './ConsoleOperations.ts';
import { ConsoleOperations } from './ConsoleOperations.ts';

declare global {
  /** Functions for the browser's console, while there is a developer console. */
  interface Window {
    BurrowlarkPerf?: ReturnType<DeveloperFlow['createDebugApi']>;
    setDailyRewardDay?: (day: number) => boolean;
    passDailyRewardDay?: () => boolean;
  }
}

/** Connects the developer tools with the game. */
export class DeveloperFlow {
  private readonly profiler: PerformanceInstrumentation;
  private readonly scenarioActions: PerformanceScenarioActions;
  private closeHeartTuner: (() => void) | null = null;
  private readonly layoutPreview: LayoutPreview;
  private devConsole: DevConsole | null = null;
  private consoleOperations: ConsoleOperations | null = null;
  private closeHudTuner: (() => void) | null = null;

  constructor(
    private readonly game: ConsoleNeeds,
    application: Application,
  ) {
    this.profiler = new PerformanceInstrumentation(application, game.stage.ui);
    this.scenarioActions = this.createPerformanceScenarioActions();
    this.layoutPreview = new LayoutPreview(game.stage.ui);
    if (appServices.runtime.debug.devConsoleEnabled) this.addConsole();
  }

  async startPerformanceInstrumentationFromSearch(): Promise<void> {
    const mode = parsePerformanceProfileMode(new URLSearchParams(window.location.search));
    if (mode === 'on') this.profiler.start();
    if (mode === 'auto') await runAuditScenario(this.profiler, this.scenarioActions);
  }

  toggleHudTuner(): void {
    if (this.closeHudTuner) {
      this.closeHudTuner();
      this.closeHudTuner = null;
    } else {
      this.closeHudTuner = openGameplayHudTuner(this.game);
    }
  }

  openHeartTuner(): void {
    this.closeHeartTuner = openHeartUiTuner();
  }

  /** Shows the layout that the page's address names, such as "?panelith_ui=pause-dialog&panelith_debug=1". */
  async mountPanelithUiPreviewFromSearch(): Promise<void> {
    const search = new URLSearchParams(window.location.search);
    const isDebug = search.get('panelith_debug') === '1';
    await this.layoutPreview.mountPanelithUiPreview(search.get('panelith_ui') ?? '', isDebug);
  }

  destroy(): void {
    this.profiler.stop();
    this.closeHudTuner?.();
    this.closeHeartTuner?.();
    this.layoutPreview.destroy();
    this.devConsole?.destroy({ children: true });
    this.consoleOperations?.destroy();
    delete window.BurrowlarkPerf;
    delete window.setDailyRewardDay;
    delete window.passDailyRewardDay;
  }

  private addConsole(): void {
    const { stage, input } = this.game;
    const profiler = this.createDebugApi();
    const context = new ConsoleOperations(this.game, profiler);
    this.consoleOperations = context;
    window.BurrowlarkPerf = profiler;
    window.setDailyRewardDay = (day) => context.setDailyRewardDay(day);
    window.passDailyRewardDay = () => context.passDailyRewardDay();
    const onShown = (isShown: boolean): void => {
      stage.isDevConsoleBlockingInput = isShown;
      input.clearPressedKeys();
      if (isShown) input.setJoystickEnabled(false);
    };
    this.devConsole = stage.ui.addChild(new DevConsole({ commands: createDevConsoleCommands(), context, onShown }));
  }

  private createDebugApi() {
    const { profiler, scenarioActions } = this;
    // The game stands still while the console is open, so it would seem to cost nothing.
    const play = (runScenario: typeof runAuditScenario): Promise<string[]> => {
      this.devConsole?.setOpen(false);
      return runScenario(profiler, scenarioActions);
    };
    return {
      start: () => profiler.start(),
      stop: () => profiler.stop(),
      toggle: () => profiler.toggle(),
      auto: () => play(runAuditScenario),
      current: () => play(runCurrentGameplayScenario),
      phase: (label: string) => profiler.setPhase(label),
      alloc: trackGameAllocation,
    };
  }

  private createPerformanceScenarioActions(): PerformanceScenarioActions {
    const { stage, home, levels } = this.game;
    return {
      showMainMenu: () => home.showBaseScreen({ skipUnlockRewards: true }),
      showShop: () => {
        if (!stage.home) home.showBaseScreen({ skipUnlockRewards: true });
        if (!stage.home) throw new Error('Performance audit shop phase requires the base screen.');
        stage.home.selectHomeTabForDebug('shop');
      },
      startGameplay: async () => {
        await levels.read(PERF_AUDIT_LEVEL_ID).catch((cause: unknown) => {
          throw new Error(`Performance audit could not load ${PERF_AUDIT_LEVEL_ID}.`, { cause });
        });
        this.startScriptedRun(PERF_AUDIT_LEVEL_ID, 'collection');
      },
      startCurrentGameplay: async () => {
        const { levelId } = getCurrentLevelSelection(levels.numbered, this.game.saveData.currentLevelUnlocked);
        await levels.read(levelId);
        this.startScriptedRun(levelId, 'current gameplay');
      },
    };
  }

  /** The level must be loaded. */
  private startScriptedRun(levelId: string, phase: string): void {
    const { run, stage } = this.game;
    run.showRunScreen(levelId);
    if (!stage.run) throw new Error(`Performance audit ${phase} phase requires the run screen.`);
    stage.run.parts.driver.startPerformanceCollectionDriver();
  }
}
