import { DEFAULT_WORLD_HEIGHT, DEFAULT_WORLD_WIDTH } from '../../core/GameConstants.ts';
import type { Point, Rect } from '../../core/Geometry.ts';
import { distanceBetween, NO_LENGTH, normalizeVector, vectorLength } from '../../core/Geometry.ts';
import type { WayOut } from '../../core/SweptCollision.ts';
import { writeWayOut } from '../../core/SweptCollision.ts';
import { clampWithMargin } from '../../levels/WorldSize.ts';
import { HazardPathfinder } from './HazardPathfinder.ts';

/** Two walls that it touches within this distance make a corner, if the way along one leads this much into the other. */
const CORNER_SIZE = 2;
const CORNER_SHARPNESS = 0.25;

/** Carries one enemy over the field: round what is in the way, and off the walls that it runs into. */
export class HazardNavigation {
  /** Always 1 long. */
  readonly heading: Point;
  private readonly pathfinder: HazardPathfinder;
  private readonly direction: Point = { x: 0, y: 0 };
  /** Where it last ran into a wall, and which way that wall faces. */
  private readonly lastWall = { x: 0, y: 0, normalX: 0, normalY: 0 };
  private readonly wayOut: WayOut = { normalX: 0, normalY: 0, depth: 0 };
  private worldWidth = 0;
  private worldHeight = 0;

  /** Moves the position handed in. */
  constructor(
    readonly position: Point,
    private readonly radius: number,
    headingAngle: number,
  ) {
    this.heading = { x: Math.cos(headingAngle), y: Math.sin(headingAngle) };
    this.pathfinder = new HazardPathfinder(position, radius);
    this.setWorldBounds(DEFAULT_WORLD_WIDTH, DEFAULT_WORLD_HEIGHT);
  }

  setWorldBounds(width: number, height: number): void {
    this.worldWidth = width;
    this.worldHeight = height;
    this.pathfinder.setWorldBounds(width, height);
  }

  /** To be told anew on each frame, since the list may change in place. */
  setBlockers(blockers: readonly Readonly<Rect>[]): void {
    this.pathfinder.setBlockers(blockers);
  }

  isPathBlocked(target: Readonly<Point>): boolean {
    return this.pathfinder.isBlocked(target);
  }

  /** Which way to go to get there. The record is reused. */
  getNavigationDirection(target: Readonly<Point>): Readonly<Point> {
    const { position, direction, heading } = this;
    const { x, y } = this.pathfinder.findWaypoint(target, heading);
    direction.x = x - position.x;
    direction.y = y - position.y;
    return normalizeVector(direction, direction);
  }

  /** A share of 1 turns it all the way. */
  turnToward(target: Readonly<Point>, share: number): void {
    const { heading } = this;
    const { x, y } = this.getNavigationDirection(target);
    const turnedX = heading.x + (x - heading.x) * share;
    const turnedY = heading.y + (y - heading.y) * share;
    // Half way to the point straight behind it there is no direction: it goes on.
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

  /** Turns back at the world's edge. */
  move(distance: number): void {
    const { position, heading, radius } = this;
    position.x += heading.x * distance;
    position.y += heading.y * distance;
    if (position.x <= radius || position.x >= this.worldWidth - radius) heading.x *= -1;
    if (position.y <= radius || position.y >= this.worldHeight - radius) heading.y *= -1;
    this.clampToWorld();
  }

  /** Steps out of a rectangle that it stands in and turns along its side. Whether it did. */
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
      // Between the two it would slide to and fro for ever.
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
    this.position.x = clampWithMargin(this.position.x, this.worldWidth, this.radius);
    this.position.y = clampWithMargin(this.position.y, this.worldHeight, this.radius);
  }
}
