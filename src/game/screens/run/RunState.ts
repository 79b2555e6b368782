import type { Point } from '../../core/Geometry.ts';
import { tableOf } from '../../core/Tables.ts';
import type { LevelDefinition } from '../../levels/LevelDefinition.ts';
import { IN_GAME_BOOSTER_IDS } from '../../systems/Boosters.ts';
import type { RunEndReason } from './RunResult.ts';

/**
 * How the run stands. The worker arrives, plays, and the run ends; in between it may be held. Which systems step in
 * which phase is told where the run is built.
 */
export type RunPhase = 'arriving' | 'playing' | 'held' | 'ended';

/** Who can hold a run: a dialog over all of it, a lesson, or the open backpack. */
export type RunHolder = 'dialog' | 'lesson' | 'backpack';

/** What several systems of a run read and write. A thing that only one of them needs is that one's own field. */
export class RunState {
  /** Set by whoever ends the run; a Play On clears it. */
  end: RunEndReason | null = null;
  /** The worker stands on the field. */
  hasArrived = false;
  /** The field still comes up around the gate. */
  isFieldGrowing = false;
  /** Thick grass hides the worker from his enemies. */
  isWorkerHidden = false;
  /** The worker stands in an open gate and digs himself in. */
  isDigging = false;

  secondsRemaining: number;
  /** Stands still while the run's timer stands still. */
  elapsedSeconds = 0;
  /** Runs whenever the world moves; all bobbing and blinking follows it. */
  pulseSeconds = 0;
  cropsHarvested = 0;
  /** How long each booster still works. */
  readonly boosterSeconds = tableOf(IN_GAME_BOOSTER_IDS, () => 0);

  /** This frame's steering, at most 1 long. */
  readonly movementVector: Point = { x: 0, y: 0 };
  readonly previousWorkerPosition: Point = { x: 0, y: 0 };
  /** How far the worker really came in this frame. */
  readonly workerMovementDelta: Point = { x: 0, y: 0 };

  private readonly holders = new Set<RunHolder>();

  constructor({ durationSeconds }: Pick<LevelDefinition, 'durationSeconds'>) {
    this.secondsRemaining = durationSeconds;
  }

  get phase(): RunPhase {
    if (this.end) return 'ended';
    // A lesson may begin at once, but the worker does not hang in the air for it.
    const isHeld = this.hasArrived ? this.holders.size > 0 : this.isHeldBy('dialog');
    if (isHeld) return 'held';
    return this.hasArrived ? 'playing' : 'arriving';
  }

  /** Not while he hops out of his burrow, nor once he has fallen. */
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

  /** The first end counts. */
  endWith(reason: RunEndReason): void {
    this.end ??= reason;
  }
}
