import { createLogger } from '../../core/Logger.ts';
import { endSectionTimer, startSectionTimer } from '../../core/ProfilerHooks.ts';
import type { MovementInput } from '../../engine/input/MovementInput.ts';
import type { RunPhase, RunState } from './RunState.ts';

const log = createLogger('run');

/** The hook that every system of a run has; `dt` is in seconds. */
export interface RunSystem {
  update(dt: number): void;
}

/** A step with a `section` is timed under that name while the profiler is on. */
type RunStep = readonly [system: RunSystem, phases: readonly RunPhase[], section?: string];

export interface RunFrameOptions {
  state: RunState;
  input: MovementInput;
  /** Systems in the order of their updates. The order matters, because systems read what earlier ones wrote. */
  steps: readonly RunStep[];
  /** Systems without which the player cannot start, play or leave the run. */
  vital: readonly RunSystem[];
  onBreakdown: () => void;
}

/** Number of consecutive failed updates after which an error counts as permanent. */
const FAULTS_OF_A_BREAKDOWN = 60;

/**
 * Updates the systems of a run that are due in its phase. If one throws, the others are still updated; the run breaks
 * down only if a vital system keeps failing.
 */
export class RunFrame {
  private readonly reported = new Set<RunSystem>();
  /** Number of consecutive failed updates of each system. */
  private readonly faults = new Map<RunSystem, number>();

  constructor(private readonly options: RunFrameOptions) {}

  update(dt: number): void {
    const start = startSectionTimer();
    const { state, steps, input } = this.options;
    const { phase } = state;
    // Set in every frame, because developer tools may have switched the joystick off.
    input.setJoystickEnabled(phase === 'arriving' || phase === 'playing');
    for (const [system, phases, section] of steps) if (phases.includes(phase)) this.step(system, dt, section);
    endSectionTimer('run-update', start);
    // Must come last, because the callback may destroy the run.
    if (this.faults.size > 0 && this.isBrokenDown()) this.options.onBreakdown();
  }

  private step(system: RunSystem, dt: number, section?: string): void {
    const start = startSectionTimer();
    try {
      system.update(dt);
      if (this.faults.size > 0) this.faults.delete(system);
    } catch (error) {
      this.faults.set(system, (this.faults.get(system) ?? 0) + 1);
      // Logged only once, because the system may fail in every frame from now on.
      if (!this.reported.has(system)) log.error('A part of the run has failed. The run goes on without it.', error);
      this.reported.add(system);
    }
    if (section) endSectionTimer(section, start);
  }

  private isBrokenDown(): boolean {
    return this.options.vital.some((system) => (this.faults.get(system) ?? 0) >= FAULTS_OF_A_BREAKDOWN);
  }
}
