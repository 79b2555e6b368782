import { createLogger } from '../../core/Logger.ts';
import { endSectionTimer, startSectionTimer } from '../../core/ProfilerHooks.ts';
import type { MovementInput } from '../../engine/MovementInput.ts';
import type { RunPhase, RunState } from './RunState.ts';

const log = createLogger('run');

/** All that a run is made of has this one hook, in seconds. */
export interface RunSystem {
  update(dt: number): void;
}

/** One with a section is timed under that name while the profiler is on. */
type RunStep = readonly [system: RunSystem, phases: readonly RunPhase[], section?: string];

export interface RunFrameOptions {
  state: RunState;
  input: MovementInput;
  /** Each reads what those before it wrote, so their order is part of the rules. */
  steps: readonly RunStep[];
  /** Without them the player cannot get into the run, play it, or get out of it. */
  vital: readonly RunSystem[];
  onBreakdown: () => void;
}

/** A fault may pass. One that comes back in so many frames on end does not. */
const FAULTS_OF_A_BREAKDOWN = 60;

/**
 * Steps the systems of a run that belong to its phase. One that fails does not stop those behind it, and if it can, the
 * run goes on without it.
 */
export class RunFrame {
  private readonly reported = new Set<RunSystem>();
  /** In how many frames on end each has failed. */
  private readonly faults = new Map<RunSystem, number>();

  constructor(private readonly options: RunFrameOptions) {}

  update(dt: number): void {
    const start = startSectionTimer();
    const { state, steps, input } = this.options;
    const { phase } = state;
    // Others may have switched it off meanwhile.
    input.setJoystickEnabled(phase === 'arriving' || phase === 'playing');
    for (const [system, phases, section] of steps) if (phases.includes(phase)) this.step(system, dt, section);
    endSectionTimer('run-update', start);
    // The run may be gone after this.
    if (this.faults.size > 0 && this.isBrokenDown()) this.options.onBreakdown();
  }

  private step(system: RunSystem, dt: number, section?: string): void {
    const start = startSectionTimer();
    try {
      system.update(dt);
      if (this.faults.size > 0) this.faults.delete(system);
    } catch (error) {
      this.faults.set(system, (this.faults.get(system) ?? 0) + 1);
      // It may fail in every frame from now on, which is told once.
      if (!this.reported.has(system)) log.error('A part of the run has failed. The run goes on without it.', error);
      this.reported.add(system);
    }
    if (section) endSectionTimer(section, start);
  }

  private isBrokenDown(): boolean {
    return this.options.vital.some((system) => (this.faults.get(system) ?? 0) >= FAULTS_OF_A_BREAKDOWN);
  }
}
