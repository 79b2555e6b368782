import { DEFAULT_WORLD_HEIGHT, DEFAULT_WORLD_WIDTH } from '../../core/GameConstants.ts';
import type { Point, Rect, Size } from '../../core/Geometry.ts';
import { distanceBetween, NO_LENGTH, normalizeVector, vectorLength } from '../../core/Geometry.ts';
import type { WayOut } from '../../core/SweptCollision.ts';
import { writeWayOut } from '../../core/SweptCollision.ts';
import { clampWithMargin } from '../../levels/WorldSize.ts';
import { HazardPathfinder } from './HazardPathfinder.ts';

/**
 * Two walls touched within this distance form a corner if sliding along one leads into the other by `CORNER_SHARPNESS`.
 */
const CORNER_SIZE = 2;
const CORNER_SHARPNESS = 0.25;

/** Moves one enemy over the field, around obstacles and along the walls it runs into. */
export class HazardNavigation {
  /** Unit vector. */
  readonly heading: Point;
  private readonly pathfinder: HazardPathfinder;
  private readonly direction: Point = { x: 0, y: 0 };
  private readonly lastWall = { x: 0, y: 0, normalX: 0, normalY: 0 };
  private readonly wayOut: WayOut = { normalX: 0, normalY: 0, depth: 0 };
  private readonly world: Size = { width: DEFAULT_WORLD_WIDTH, height: DEFAULT_WORLD_HEIGHT };

  /** Moves the given `position` in place. */
  constructor(
    readonly position: Point,
    private readonly radius: number,
    headingAngle: number,
  ) {
    this.heading = { x: Math.cos(headingAngle), y: Math.sin(headingAngle) };
    this.pathfinder = new HazardPathfinder(position, radius, this.world);
  }

  setWorldBounds(width: number, height: number): void {
    this.world.width = width;
    this.world.height = height;
  }

  setBlockers(blockers: readonly Readonly<Rect>[]): void {
    this.pathfinder.setBlockers(blockers);
  }

  isNavigationPathBlocked(target: Readonly<Point>): boolean {
    return this.pathfinder.isBlocked(target);
  }

  /** The returned record is reused by the next call. */
  getNavigationDirection(target: Readonly<Point>): Readonly<Point> {
    const { position, direction, heading } = this;
    const { x, y } = this.pathfinder.pickNavigationWaypoint(target, heading);
    direction.x = x - position.x;
    direction.y = y - position.y;
    return normalizeVector(direction, direction);
  }

  blendVelocityToward(target: Readonly<Point>, share: number): void {
    const { heading } = this;
    const { x, y } = this.getNavigationDirection(target);
    const turnedX = heading.x + (x - heading.x) * share;
    const turnedY = heading.y + (y - heading.y) * share;
    // Halfway to a target straight behind, the new heading would have no length: keep the old one.
    if (Math.abs(turnedX) + Math.abs(turnedY) <= NO_LENGTH) return;
    heading.x = turnedX;
    heading.y = turnedY;
    normalizeVector(heading, heading);
  }

  turnBy(angle: number): void {
    const { x, y } = this.heading;
    this.heading.x = x * Math.cos(angle) - y * Math.sin(angle);
    this.heading.y = x * Math.sin(angle) + y * Math.cos(angle);
  }

  /** Moves along the heading and bounces off the edge of the world. */
  move(distance: number): void {
    const { position, heading, radius, world } = this;
    position.x += heading.x * distance;
    position.y += heading.y * distance;
    if (position.x <= radius || position.x >= world.width - radius) heading.x *= -1;
    if (position.y <= radius || position.y >= world.height - radius) heading.y *= -1;
    this.clampToWorld();
  }

  /** Pushes the enemy out of the rectangle and turns it along the wall. Returns whether it was inside. */
  resolveBlockerCollision(rect: Readonly<Rect>): boolean {
    const { wayOut } = this;
    if (!writeWayOut(wayOut, this.position, this.radius, rect)) return false;
    this.leave(wayOut);
    return true;
  }

  private leave({ normalX, normalY, depth }: Readonly<WayOut>): void {
    this.position.x += normalX * (depth + 0.5);
    this.position.y += normalY * (depth + 0.5);
    this.clampToWorld();
    const { heading, position, lastWall } = this;
    const into = heading.x * normalX + heading.y * normalY;
    if (into >= 0) return;
    heading.x -= into * normalX;
    heading.y -= into * normalY;
    const isHeadOn = vectorLength(heading) <= NO_LENGTH;
    normalizeVector(heading, heading);
    const intoLastWall = -heading.x * lastWall.normalX - heading.y * lastWall.normalY;
    if (isHeadOn) {
      heading.x = normalX;
      heading.y = normalY;
    } else if (intoLastWall > CORNER_SHARPNESS && distanceBetween(position, lastWall) < CORNER_SIZE) {
      // Sliding along either wall would make the enemy swing to and fro in the corner forever.
      heading.x = normalX + lastWall.normalX;
      heading.y = normalY + lastWall.normalY;
      normalizeVector(heading, heading);
    }
    lastWall.x = position.x;
    lastWall.y = position.y;
    lastWall.normalX = normalX;
    lastWall.normalY = normalY;
  }

  private clampToWorld(): void {
    this.position.x = clampWithMargin(this.position.x, this.world.width, this.radius);
    this.position.y = clampWithMargin(this.position.y, this.world.height, this.radius);
  }
}
