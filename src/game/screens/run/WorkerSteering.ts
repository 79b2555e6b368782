import type { Point } from '../../core/Geometry.ts';
import { PLAYER_SPEED } from '../../entities/worker/PlayerWorker.ts';
import type { BoosterUse } from './boosters/BoosterUse.ts';
import type { RunBasics } from './RunBasics.ts';

const STANDING: Readonly<Point> = { x: 0, y: 0 };

interface WorkerSteeringNeeds
  extends Pick<RunBasics, 'options' | 'level' | 'state' | 'worker' | 'events' | 'movement'> {
  boosts: BoosterUse;
}

/** Moves the worker where the player steers, up to the first blocker. He stands still after the end of the run. */
export class WorkerSteering {
  /** Payload of `run:player-moved`, created once because the event is sent every frame. */
  private readonly place: Readonly<{ levelId: string }>;

  constructor(private readonly needs: WorkerSteeringNeeds) {
    this.place = { levelId: needs.level.id };
  }

  update(dt: number): void {
    const { state, worker } = this.needs;
    const { previousPlayerPosition: previous, playerMovementDelta: delta } = state;
    previous.x = worker.x;
    previous.y = worker.y;
    if (state.end) worker.update(dt, STANDING);
    else this.steer(dt);
    delta.x = worker.x - previous.x;
    delta.y = worker.y - previous.y;
  }

  private steer(dt: number): void {
    const { options, state, worker, events, movement, boosts } = this.needs;
    const { movementVector } = state;
    options.input.writeMovementVector(movementVector);
    worker.update(dt, movementVector, PLAYER_SPEED * boosts.getEffectiveMovementSpeedMultiplier());
    if (movementVector.x !== 0 || movementVector.y !== 0) events.emit('run:player-moved', this.place);
    movement.resolveWorldCollision(state.previousPlayerPosition);
  }
}
