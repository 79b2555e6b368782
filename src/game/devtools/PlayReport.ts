import type { Point } from '../core/Geometry.ts';
import type { RunContext } from '../screens/run/RunContext.ts';
import type { RunResult } from '../screens/run/RunResult.ts';
import type { GoalProgressRow } from '../ui/hud/GameplayHudState.ts';

/** The page parameter that asks a built game for its report; while it is developed it always gives one. */
export const PLAY_REPORT_PARAM = 'playReport';

/** How the run that is on stands now. */
export interface RunReport {
  levelId: string;
  phase: 'arriving' | 'playing' | 'held' | 'finished';
  worker: Point & { health: number; isInGate: boolean };
  gate: Point;
  secondsRemaining: number;
  awakening: number;
  goals: GoalProgressRow[];
  /** What a tutorial tells the player to do. */
  tutorialMessage: string | null;
  /** Those that can still be harvested. */
  crops: (Point & { id: string; itemType: string })[];
  enemies: (Point & { kind: string })[];
}

export interface PlayReport {
  /** Null while none is on. */
  readonly run: RunReport | null;
  readonly lastResult: RunResult | null;
}

interface PlayReportSources {
  getRun: () => RunContext | null;
  getLastResult: () => RunResult | null;
}

declare global {
  interface Window {
    burrowlark?: PlayReport;
  }
}

/** Lets tests and curious developers read, in the page's console, how the game stands. Nothing can be changed here. */
export function publishPlayReport({ getRun, getLastResult }: PlayReportSources): void {
  const isAskedFor = new URLSearchParams(window.location.search).has(PLAY_REPORT_PARAM);
  if (!import.meta.env.DEV && !isAskedFor) return;
  window.burrowlark = {
    get run() {
      const run = getRun();
      return run && describeRun(run);
    },
    get lastResult() {
      return getLastResult();
    },
  };
}

function describeRun(run: RunContext): RunReport {
  const { level, state, player, health, extraction, awakening, goals, crops, hazards, tutorials } = run;
  return {
    levelId: level.id,
    phase: findPhase(run),
    worker: { x: player.x, y: player.y, health: health.current, isInGate: extraction.isPlayerInGate() },
    gate: { x: level.gate.x + level.gate.width / 2, y: level.gate.y + level.gate.height / 2 },
    secondsRemaining: state.secondsRemaining,
    awakening: awakening.getPoints(),
    goals: goals.createGoalProgressSnapshot(),
    tutorialMessage: tutorials.overlay.shownMessage,
    crops: crops.list
      .filter((node) => !node.isFullyHarvested())
      .map((node) => ({ ...node.getPoolCenter(), id: node.spawn.id, itemType: crops.getHarvestedItemType(node) })),
    enemies: hazards.list.map(({ x, y, kind }) => ({ x, y, kind })),
  };
}

function findPhase({ state, intro, hud }: RunContext): RunReport['phase'] {
  if (state.finished) return 'finished';
  if (state.paused || state.tutorialPaused || hud.isBackpackOverlayVisible()) return 'held';
  return intro.isHopping ? 'arriving' : 'playing';
}
