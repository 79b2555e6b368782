import { followShare } from '../../core/Easing.ts';
import { DEFAULT_WORLD_HEIGHT, DEFAULT_WORLD_WIDTH, PLAYER_RADIUS } from '../../core/GameConstants.ts';
import type { Point } from '../../core/Geometry.ts';
import { vectorLength } from '../../core/Geometry.ts';
import { clamp, lerp } from '../../core/Numbers.ts';
import { clampWithMargin } from '../../levels/WorldSize.ts';
import { WorkerFigure } from './WorkerFigure.ts';

export const PLAYER_SPEED = 170;

/** How fast he takes up the steering, and how fast his load swings out after a stop; per second. */
const STEERING_RATE = 14;
const STOPPING_RATE = 12;
/** So many times as fast as they are drawn his steps cover the ground at his usual speed. */
const USUAL_PACE = 1.4;
/** Steps slower or faster than this look wrong. */
const SLOWEST_PACE = 0.45;
const FASTEST_PACE = 1.85;
/** Where collected items land on his back. */
const BACKPACK_OFFSET = { x: -6, y: -4 };

/** The farmer whom the player steers over the field. His position is that of his feet. */
export class PlayerWorker extends WorkerFigure {
  /** In parts of his speed, as the steering is. */
  private readonly velocity: Point = { x: 0, y: 0 };
  private worldWidth = DEFAULT_WORLD_WIDTH;
  private worldHeight = DEFAULT_WORLD_HEIGHT;

  setWorldBounds(width: number, height: number): void {
    this.worldWidth = width;
    this.worldHeight = height;
  }

  /** The steering is at most 1 long; the speed is in pixels a second. He stops at once when it ends. */
  update(dt: number, steering: Readonly<Point>, speed = PLAYER_SPEED): void {
    const { velocity } = this;
    this.updateLoad(dt, velocity);
    if (steering.x === 0 && steering.y === 0) {
      const rest = Math.exp(-STOPPING_RATE * dt);
      velocity.x *= rest;
      velocity.y *= rest;
      this.showStanding(velocity.x);
      return;
    }
    const follow = followShare(STEERING_RATE, dt);
    velocity.x = lerp(velocity.x, steering.x, follow);
    velocity.y = lerp(velocity.y, steering.y, follow);
    this.x = clampWithMargin(this.x + velocity.x * speed * dt, this.worldWidth, PLAYER_RADIUS);
    this.y = clampWithMargin(this.y + velocity.y * speed * dt, this.worldHeight, PLAYER_RADIUS);
    const pace = (USUAL_PACE * vectorLength(velocity) * speed) / PLAYER_SPEED;
    this.showWalking(steering.x, clamp(pace, SLOWEST_PACE, FASTEST_PACE));
  }

  writeBackpackTarget<T extends Point>(out: T): T {
    out.x = this.x + BACKPACK_OFFSET.x;
    out.y = this.y + BACKPACK_OFFSET.y;
    return out;
  }
}
