import { formatAuditTable } from './AuditTable.ts';
import type { PerformanceInstrumentation } from './PerformanceInstrumentation.ts';
import { PERF_LOG_PREFIX } from './ProfilerReports.ts';

export interface PerformanceScenarioActions {
  showMainMenu(): void;
  showShop(): void;
  startGameplay(): Promise<void>;
  startCurrentGameplay(): Promise<void>;
}

type Recorder = Pick<PerformanceInstrumentation, 'beginRecording' | 'setPhase' | 'logRecording'>;

/** A screen to be measured, after it had `warmUpMs` to settle. */
interface Scene {
  name: string;
  action: keyof PerformanceScenarioActions;
  warmUpMs: number;
  measureMs: number;
}

const AUDIT_SCENES: readonly Scene[] = [
  { name: 'main-menu', action: 'showMainMenu', warmUpMs: 1500, measureMs: 8000 },
  { name: 'shop', action: 'showShop', warmUpMs: 1500, measureMs: 8000 },
  { name: 'gameplay', action: 'startGameplay', warmUpMs: 2000, measureMs: 10_000 },
];
const CURRENT_GAMEPLAY_SCENES: readonly Scene[] = [
  { name: 'current-gameplay', action: 'startCurrentGameplay', warmUpMs: 2000, measureMs: 10_000 },
];

/**
 * Measures the home screen, the shop and one level, always in the same way, so that builds can be compared. Rejects if
 * the first screen cannot be shown.
 */
export async function runAuditScenario(profiler: Recorder, actions: PerformanceScenarioActions): Promise<string[]> {
  await startScenario({ profiler, actions, name: 'audit', scenes: AUDIT_SCENES });
  return ['perf audit started', 'scenario: main-menu -> shop -> level-2 gameplay'];
}

export async function runCurrentGameplayScenario(
  profiler: Recorder,
  actions: PerformanceScenarioActions,
): Promise<string[]> {
  await startScenario({ profiler, actions, name: 'current gameplay', scenes: CURRENT_GAMEPLAY_SCENES });
  return ['perf current gameplay started', 'scenario: selected-level gameplay'];
}

interface Scenario {
  profiler: Recorder;
  actions: PerformanceScenarioActions;
  name: string;
  scenes: readonly Scene[];
}

/** Ends early if the profiler stops or another recording begins. */
function startScenario(scenario: Scenario): Promise<void> {
  return runScenarioStep(scenario, scenario.profiler.beginRecording(), scenario.scenes);
}

/** Resolves as soon as the first of the scenes is shown; the others follow by themselves. */
async function runScenarioStep(
  scenario: Scenario,
  recording: AbortSignal,
  [scene, ...laterScenes]: readonly Scene[],
): Promise<void> {
  const { profiler, actions, name } = scenario;
  if (!scene) {
    profiler.setPhase(`${name.replace(' ', '-')}-complete`, false);
    const phases = profiler.logRecording(`${name} complete`);
    console.info(`${PERF_LOG_PREFIX} ${name}\n${formatAuditTable(phases)}`);
    return;
  }
  profiler.setPhase(`${scene.name}-warmup`, false);
  await actions[scene.action]();
  const measure = async (): Promise<void> => {
    await pause(scene.warmUpMs);
    if (recording.aborted) return;
    profiler.setPhase(scene.name);
    await pause(scene.measureMs);
    if (!recording.aborted) await runScenarioStep(scenario, recording, laterScenes);
  };
  measure().catch((error: unknown) => console.error(`${PERF_LOG_PREFIX} ${name} stopped`, error));
}

function pause(ms: number): Promise<void> {
  return new Promise((resolve) => setTimeout(resolve, ms));
}
