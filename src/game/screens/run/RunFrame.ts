import { createLogger } from '../../core/Logger.ts';
import type { MovementInput } from '../../engine/MovementInput.ts';
import type { RunPhase, RunState } from './RunState.ts';

const log = createLogger('run');

/** All that a run is made of has this one hook, in seconds. */
export interface RunSystem {
  update(dt: number): void;
}

export interface RunFrameOptions {
  state: RunState;
  input: MovementInput;
  /** Each reads what those before it wrote, so their order is part of the rules. */
  steps: readonly (readonly [system: RunSystem, phases: readonly RunPhase[]])[];
}

/** Steps the systems of a run that belong to its phase. One that fails does not stop those behind it. */
export class RunFrame {
  private readonly failed = new Set<RunSystem>();

  constructor(private readonly options: RunFrameOptions) {}

  update(dt: number): void {
    const { state, steps, input } = this.options;
    const { phase } = state;
    // Others may have switched it off meanwhile.
    input.setJoystickEnabled(phase === 'arriving' || phase === 'playing');
    for (const [system, phases] of steps) if (phases.includes(phase)) this.step(system, dt);
  }

  private step(system: RunSystem, dt: number): void {
    try {
      system.update(dt);
    } catch (error) {
      // It may fail in every frame from now on, which is told once.
      if (!this.failed.has(system)) log.error('A part of the run has failed. The run goes on without it.', error);
      this.failed.add(system);
    }
  }
}
