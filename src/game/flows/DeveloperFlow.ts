import type { Application } from 'pixi.js';
import { trackGameAllocation } from '../core/ProfilerHooks.ts';
import { DEV_CONSOLE_COMMANDS } from '../devtools/console/ConsoleCommands.ts';
import { DevConsole } from '../devtools/console/DevConsole.ts';
import type { PerformanceScenarioActions } from '../devtools/profiler/AuditScenarios.ts';
import { runAuditScenario, runCurrentGameplayScenario } from '../devtools/profiler/AuditScenarios.ts';
import { PerformanceInstrumentation } from '../devtools/profiler/PerformanceInstrumentation.ts';
import { parsePerformanceProfileMode } from '../devtools/profiler/ProfileMode.ts';
import { GameplayHudTuner } from '../devtools/tuners/GameplayHudTuner.ts';
import { HeartUiTuner } from '../devtools/tuners/HeartUiTuner.ts';
import { PERF_AUDIT_LEVEL_ID } from '../levels/LevelIds.ts';
import { appServices } from '../services/AppServices.ts';
import { getCurrentLevelSelection } from '../systems/LevelSelection.ts';
import { ConsoleOperations } from './ConsoleOperations.ts';
import type { GameContext } from './GameContext.ts';

declare global {
  /** Functions for the browser's console, in builds with a developer console. */
  interface Window {
    BurrowlarkPerf?: ReturnType<DeveloperFlow['createProfilerApi']>;
    setDailyRewardDay?: (day: number) => boolean;
    passDailyRewardDay?: () => boolean;
  }
}

/** Connects the developer tools with the game. */
export class DeveloperFlow {
  private readonly profiler: PerformanceInstrumentation;
  private readonly scenarioActions: PerformanceScenarioActions;
  private readonly hudTuner: GameplayHudTuner;
  private readonly heartTuner: HeartUiTuner;
  private devConsole: DevConsole | null = null;

  constructor(
    private readonly game: GameContext,
    application: Application,
  ) {
    this.profiler = new PerformanceInstrumentation(application, game.stage.ui);
    this.scenarioActions = this.createPerformanceScenarioActions();
    this.hudTuner = new GameplayHudTuner(game);
    this.heartTuner = new HeartUiTuner(game.stage);
    if (appServices.runtime.debug.devConsoleEnabled) this.addConsole();
  }

  startPerformanceInstrumentationFromSearch(): void {
    const mode = parsePerformanceProfileMode(new URLSearchParams(window.location.search));
    if (mode === 'on') this.profiler.start();
    if (mode === 'auto') runAuditScenario(this.profiler, this.scenarioActions);
  }

  toggleHudTuner(): void {
    this.hudTuner.toggle();
  }

  openHeartTuner(): void {
    this.heartTuner.open();
  }

  private addConsole(): void {
    const { stage, input } = this.game;
    const profiler = this.createProfilerApi();
    const context = new ConsoleOperations(this.game, profiler);
    window.BurrowlarkPerf = profiler;
    window.setDailyRewardDay = (day) => context.setDailyRewardDay(day);
    window.passDailyRewardDay = () => context.passDailyRewardDay();
    const onShown = (isShown: boolean): void => {
      stage.holdsScreen = isShown;
      input.clearPressedKeys();
      if (isShown) input.setJoystickEnabled(false);
    };
    this.devConsole = stage.ui.addChild(new DevConsole({ commands: DEV_CONSOLE_COMMANDS, context, onShown }));
  }

  private createProfilerApi() {
    const { profiler, scenarioActions } = this;
    // The game stands still while the console is open, so it would seem to cost nothing.
    const play = (runScenario: typeof runAuditScenario): string[] => {
      this.devConsole?.close();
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
        stage.home?.selectTab('shop');
      },
      startGameplay: () => this.startScriptedRun(PERF_AUDIT_LEVEL_ID),
      startCurrentGameplay: () => {
        const { levelId } = getCurrentLevelSelection(levels.numbered, this.game.saveData.currentLevelUnlocked);
        return this.startScriptedRun(levelId);
      },
    };
  }

  private async startScriptedRun(levelId: string): Promise<void> {
    const { levels, run, stage } = this.game;
    await levels.read(levelId);
    run.showRunScreen(levelId);
    stage.run?.parts.driver.startPerformanceCollectionDriver();
  }
}
