import type { Application } from 'pixi.js';
import { trackGameAllocation } from '../core/ProfilerHooks.ts';
import type { PerformanceScenarioActions } from '../devtools/profiler/AuditScenarios.ts';
import { runAuditScenario, runCurrentGameplayScenario } from '../devtools/profiler/AuditScenarios.ts';
import { PerformanceInstrumentation } from '../devtools/profiler/PerformanceInstrumentation.ts';
import { parsePerformanceProfileMode } from '../devtools/profiler/ProfileMode.ts';
import { PERF_AUDIT_LEVEL_ID } from '../levels/LevelIds.ts';
import { appServices } from '../services/AppServices.ts';
import { getCurrentLevelSelection } from '../systems/LevelSelection.ts';
import { isHudDragMode, setHudDragMode } from '../ui/hud/HudTuning.ts';
import type { GameContext } from './GameContext.ts';

declare global {
  interface Window {
    /** The profiler at hand in the page's console, in builds that have a developer console. */
    BurrowlarkPerf?: ReturnType<DeveloperFlow['createProfilerApi']>;
  }
}

/** Lends the developers' tools the operations of the game. */
export class DeveloperFlow {
  private readonly profiler: PerformanceInstrumentation;
  private readonly scenarioActions: PerformanceScenarioActions;

  constructor(
    private readonly game: GameContext,
    application: Application,
  ) {
    this.profiler = new PerformanceInstrumentation(application, game.stage.ui);
    this.scenarioActions = this.createScenarioActions();
    if (appServices.runtime.debug.devConsoleEnabled) window.BurrowlarkPerf = this.createProfilerApi();
  }

  /** As the page's address asks for it. */
  openProfiler(): void {
    const mode = parsePerformanceProfileMode(new URLSearchParams(window.location.search));
    if (mode === 'on') this.profiler.start();
    if (mode === 'auto') runAuditScenario(this.profiler, this.scenarioActions);
  }

  /** While it is open, the pieces of the HUD can be dragged. They stay where they were put. */
  toggleHudTuner(): void {
    setHudDragMode(!isHudDragMode());
  }

  private createProfilerApi() {
    const { profiler, scenarioActions } = this;
    return {
      start: () => profiler.start(),
      stop: () => profiler.stop(),
      auto: () => runAuditScenario(profiler, scenarioActions),
      current: () => runCurrentGameplayScenario(profiler, scenarioActions),
      phase: (label: string) => profiler.setPhase(label),
      alloc: trackGameAllocation,
    };
  }

  private createScenarioActions(): PerformanceScenarioActions {
    const { stage, home, levels } = this.game;
    return {
      showMainMenu: () => home.showQuietScreen(),
      showShop: () => {
        if (!stage.home) home.showQuietScreen();
        stage.home?.selectTab('shop');
      },
      startGameplay: () => this.startScriptedRun(PERF_AUDIT_LEVEL_ID),
      startCurrentGameplay: () => {
        const { levelId } = getCurrentLevelSelection(levels.numbered, this.game.save.currentLevelUnlocked);
        return this.startScriptedRun(levelId);
      },
    };
  }

  private async startScriptedRun(levelId: string): Promise<void> {
    const { levels, run, stage } = this.game;
    await levels.read(levelId);
    run.showRunScreen(levelId);
    stage.run?.parts.driver.start();
  }
}
