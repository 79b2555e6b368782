import type { Point } from '../../core/Geometry.ts';
import { tableOf } from '../../core/Tables.ts';
import type { LevelDefinition } from '../../levels/LevelDefinition.ts';
import { IN_GAME_BOOSTER_IDS } from '../../systems/Boosters.ts';
import type { RunEndReason } from '../../systems/RunResult.ts';

/**
 * Phase of the run, from the worker's arrival to the end; `held` interrupts the first two. `RunScreen.ts` lists the
 * systems that are updated in each phase.
 */
export type RunPhase = 'arriving' | 'playing' | 'held' | 'ended';

/** What can hold a run: a dialog of the game, a tutorial step, or the open backpack. */
export type RunHolder = 'dialog' | 'lesson' | 'backpack';

/** State that several systems of a run share. What only one system needs is a field of that system. */
export class RunState {
  /** Why the run has ended. Set by the system that ends the run; cleared by a Play On. */
  end: RunEndReason | null = null;
  /** Whether the worker has landed on the field. */
  hasArrived = false;
  /** True while the field is still appearing around the gate. */
  isFieldGrowing = false;
  /** Whether thick grass hides the worker from the enemies. */
  playerHiddenByGrass = false;
  /** True while the worker digs in an open gate. */
  isDigging = false;

  secondsRemaining: number;
  /** Time that the run's timer has counted; stops whenever the timer stops. */
  runElapsedSeconds = 0;
  /** Animation clock for everything that bobs or blinks; stops only while the run is held. */
  pulseSeconds = 0;
  cropsHarvested = 0;
  /** Whether the guided path's rare crop has been collected. */
  ftueRareFound = false;
  /** Remaining time of each booster. */
  readonly boosterSeconds = tableOf(IN_GAME_BOOSTER_IDS, () => 0);

  /** Steering of this frame, with a length of at most 1. */
  readonly movementVector: Point = { x: 0, y: 0 };
  readonly previousPlayerPosition: Point = { x: 0, y: 0 };
  /** Distance that the worker actually moved in this frame. */
  readonly playerMovementDelta: Point = { x: 0, y: 0 };

  /** Whether the worker may leave now. Set by `RunScreen`, because the goals decide it. */
  canEscape = (): boolean => true;
  private readonly holders = new Set<RunHolder>();

  constructor({ durationSeconds }: Pick<LevelDefinition, 'durationSeconds'>) {
    this.secondsRemaining = durationSeconds;
  }

  get phase(): RunPhase {
    if (this.end) return 'ended';
    // A tutorial may hold the run from its start, but not while the worker is still in the air.
    const isHeld = this.hasArrived ? this.holders.size > 0 : this.isHeldBy('dialog');
    if (isHeld) return 'held';
    return this.hasArrived ? 'playing' : 'arriving';
  }

  get canLookIntoBackpack(): boolean {
    return this.hasArrived && !this.end;
  }

  isHeldBy(holder: RunHolder): boolean {
    return this.holders.has(holder);
  }

  hold(holder: RunHolder, isHeld: boolean): void {
    if (isHeld) this.holders.add(holder);
    else this.holders.delete(holder);
  }

  /** Ignored if the run has already ended, and for an escape while the worker may not leave. */
  finishRun(reason: RunEndReason, { forceGoalMet = false } = {}): void {
    if (reason === 'extracted' && !forceGoalMet && !this.canEscape()) return;
    this.end ??= reason;
  }
}
