import { followShare } from '../../core/Easing.ts';
import { DEFAULT_WORLD_HEIGHT, DEFAULT_WORLD_WIDTH, PLAYER_RADIUS } from '../../core/GameConstants.ts';
import type { Point } from '../../core/Geometry.ts';
import { vectorLength } from '../../core/Geometry.ts';
import { clamp, lerp } from '../../core/Numbers.ts';
import { clampWithMargin } from '../../levels/WorldSize.ts';
import { WorkerFigure } from './WorkerFigure.ts';

export const PLAYER_SPEED = 170;

/** How fast the worker follows the steering, and how fast his velocity fades after a stop; per second. */
const STEERING_RATE = 14;
const STOPPING_RATE = 12;
/** Playback speed of the walk animation at normal speed; keeps the feet from sliding. */
const USUAL_PACE = 1.4;
/** Limits of the playback speed, beyond which the steps look wrong. */
const SLOWEST_PACE = 0.45;
const FASTEST_PACE = 1.85;
const BACKPACK_OFFSET = { x: -6, y: -4 };

/** The farmer whom the player steers over the field. */
export class PlayerWorker extends WorkerFigure {
  /** Share of the full speed in each direction, like the steering. */
  private readonly velocity: Point = { x: 0, y: 0 };
  private worldWidth = DEFAULT_WORLD_WIDTH;
  private worldHeight = DEFAULT_WORLD_HEIGHT;

  setWorldBounds(width: number, height: number): void {
    this.worldWidth = width;
    this.worldHeight = height;
  }

  /** `steering` is at most 1 long; `speed` is in pixels per second. The worker stops at once when the steering ends. */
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

  getBackpackTarget(): Point {
    return this.writeBackpackTarget({ x: 0, y: 0 });
  }

  writeBackpackTarget<T extends Point>(out: T): T {
    out.x = this.x + BACKPACK_OFFSET.x;
    out.y = this.y + BACKPACK_OFFSET.y;
    return out;
  }
}
