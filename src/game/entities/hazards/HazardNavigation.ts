import { DEFAULT_WORLD_HEIGHT, DEFAULT_WORLD_WIDTH } from '../../core/GameConstants.ts';
import type { Point, Rect } from '../../core/Geometry.ts';
import { distanceBetween, normalizeVector } from '../../core/Geometry.ts';
import { clamp } from '../../core/Numbers.ts';
import { clampWithMargin } from '../../levels/WorldSize.ts';

/** Enemies go round a corner with this much room between them and the wall. */
const ELBOW_ROOM = 18;
/** What is farther away does not bear on where to go next. */
const LOOK_AHEAD = 260;
/** A corner that cannot be reached straight away is worth less than any other. */
const BLOCKED_COST = 10000;
/** How much farther round a corner straight ahead may be than one behind. */
const KEEP_GOING = 28;
const TOUCH = 0.1;
const NO_LENGTH = 1e-6;

/** Carries one enemy over the field: straight on, round what is in the way, and off the walls that it runs into. */
export class HazardNavigation {
  /** Always 1 long. */
  readonly heading: Point;
  private worldWidth = DEFAULT_WORLD_WIDTH;
  private worldHeight = DEFAULT_WORLD_HEIGHT;
  private blockers: readonly Readonly<Rect>[] = [];
  private readonly near: Readonly<Rect>[] = [];
  private isNearKnown = false;
  private readonly corner: Point = { x: 0, y: 0 };
  private readonly waypoint: Point = { x: 0, y: 0 };
  private readonly direction: Point = { x: 0, y: 0 };

  /** Moves the position handed in. */
  constructor(
    readonly position: Point,
    private readonly radius: number,
    headingAngle: number,
  ) {
    this.heading = { x: Math.cos(headingAngle), y: Math.sin(headingAngle) };
  }

  setWorldBounds(width: number, height: number): void {
    this.worldWidth = width;
    this.worldHeight = height;
  }

  /** To be told anew on each frame, since the list may change in place. */
  setBlockers(blockers: readonly Readonly<Rect>[]): void {
    this.blockers = blockers;
    this.isNearKnown = false;
  }

  isPathBlocked(target: Readonly<Point>): boolean {
    return this.findBlocker(target) !== null;
  }

  /** Which way to go to get there: straight, or to a corner of what is in the way. The record is reused. */
  getNavigationDirection(target: Readonly<Point>): Readonly<Point> {
    const blocker = this.findBlocker(target);
    const goal = blocker ? this.pickWaypoint(target, blocker) : target;
    this.direction.x = goal.x - this.position.x;
    this.direction.y = goal.y - this.position.y;
    return normalizeVector(this.direction, this.direction);
  }

  turnToward(target: Readonly<Point>, share: number): void {
    const { x, y } = this.getNavigationDirection(target);
    this.heading.x += (x - this.heading.x) * share;
    this.heading.y += (y - this.heading.y) * share;
    normalizeVector(this.heading, this.heading);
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
  resolveBlockerCollision({ x, y, width, height }: Readonly<Rect>): boolean {
    const { position, radius } = this;
    const dx = position.x - clamp(position.x, x, x + width);
    const dy = position.y - clamp(position.y, y, y + height);
    if (dx * dx + dy * dy >= radius * radius) return false;
    const distance = Math.hypot(dx, dy);
    if (distance > NO_LENGTH) {
      this.leave(dx / distance, dy / distance, radius - distance);
      return true;
    }
    const left = position.x - x;
    const right = width - left;
    const top = position.y - y;
    const bottom = height - top;
    const least = Math.min(left, right, top, bottom);
    if (least === left) this.leave(-1, 0, left + radius);
    else if (least === right) this.leave(1, 0, right + radius);
    else if (least === top) this.leave(0, -1, top + radius);
    else this.leave(0, 1, bottom + radius);
    return true;
  }

  private leave(normalX: number, normalY: number, depth: number): void {
    this.position.x += normalX * (depth + 0.5);
    this.position.y += normalY * (depth + 0.5);
    this.slideAlong(normalX, normalY);
    this.clampToWorld();
  }

  private slideAlong(normalX: number, normalY: number): void {
    const { heading } = this;
    const into = heading.x * normalX + heading.y * normalY;
    if (into >= 0) return;
    const slideX = heading.x - into * normalX;
    const slideY = heading.y - into * normalY;
    const isHeadOn = Math.hypot(slideX, slideY) <= NO_LENGTH;
    heading.x = isHeadOn ? -heading.x : slideX;
    heading.y = isHeadOn ? -heading.y : slideY;
    normalizeVector(heading, heading);
  }

  private clampToWorld(): void {
    this.position.x = this.clampX(this.position.x);
    this.position.y = this.clampY(this.position.y);
  }

  private clampX(x: number): number {
    return clampWithMargin(x, this.worldWidth, this.radius);
  }

  private clampY(y: number): number {
    return clampWithMargin(y, this.worldHeight, this.radius);
  }

  /** The first thing on the straight way there. */
  private findBlocker(target: Readonly<Point>): Readonly<Rect> | null {
    const { position } = this;
    let first: Readonly<Rect> | null = null;
    let least = Infinity;
    for (const rect of this.nearBlockers()) {
      const progress = pathContact(position, target, rect, this.radius + ELBOW_ROOM);
      if (progress === null || progress >= least) continue;
      first = rect;
      least = progress;
    }
    return first;
  }

  /** The corner of the blocker that makes the shortest way round. */
  private pickWaypoint(target: Readonly<Point>, blocker: Readonly<Rect>): Readonly<Point> {
    const { position, heading, corner, waypoint } = this;
    const room = this.radius + ELBOW_ROOM;
    const left = this.clampX(blocker.x - room);
    const right = this.clampX(blocker.x + blocker.width + room);
    const top = this.clampY(blocker.y - room);
    const bottom = this.clampY(blocker.y + blocker.height + room);
    let least = Infinity;
    for (let i = 0; i < 4; i++) {
      corner.x = i % 2 === 0 ? left : right;
      corner.y = i < 2 ? top : bottom;
      const dx = corner.x - position.x;
      const dy = corner.y - position.y;
      const distance = Math.hypot(dx, dy) || 1;
      const onwards =
        pathContact(corner, target, blocker, room) === null
          ? distanceBetween(corner, target)
          : Math.min(
              right - left + Math.hypot(target.x - (left + right - corner.x), target.y - corner.y),
              bottom - top + Math.hypot(target.x - corner.x, target.y - (top + bottom - corner.y)),
            );
      const cost =
        distance +
        onwards +
        (this.isPathBlocked(corner) ? BLOCKED_COST : 0) -
        (KEEP_GOING * (dx * heading.x + dy * heading.y)) / distance;
      if (cost >= least) continue;
      least = cost;
      waypoint.x = corner.x;
      waypoint.y = corner.y;
    }
    return waypoint;
  }

  /** A level has hundreds of blockers: those far away are sorted out once a frame. */
  private nearBlockers(): readonly Readonly<Rect>[] {
    const { near, position } = this;
    if (this.isNearKnown) return near;
    this.isNearKnown = true;
    near.length = 0;
    for (const rect of this.blockers) {
      const isNear =
        rect.x < position.x + LOOK_AHEAD &&
        rect.x + rect.width > position.x - LOOK_AHEAD &&
        rect.y < position.y + LOOK_AHEAD &&
        rect.y + rect.height > position.y - LOOK_AHEAD;
      if (isNear) near.push(rect);
    }
    return near;
  }
}

/**
 * The part of the way (0..1) after which it comes closer to the rectangle than the room wanted, or null. Whoever
 * already stands closer, or wants to go closer, needs no more room than that.
 */
function pathContact(from: Readonly<Point>, to: Readonly<Point>, rect: Readonly<Rect>, room: number): number | null {
  const clearance = Math.min(room, roomBetween(from, rect), roomBetween(to, rect)) - TOUCH;
  if (clearance <= 0) return null;
  const left = rect.x - clearance;
  const top = rect.y - clearance;
  const right = rect.x + rect.width + clearance;
  const bottom = rect.y + rect.height + clearance;
  const dx = to.x - from.x;
  const dy = to.y - from.y;
  let enter = 0;
  let leave = 1;
  if (Math.abs(dx) < NO_LENGTH) {
    if (from.x <= left || from.x >= right) return null;
  } else {
    enter = Math.max(enter, ((dx > 0 ? left : right) - from.x) / dx);
    leave = Math.min(leave, ((dx > 0 ? right : left) - from.x) / dx);
  }
  if (Math.abs(dy) < NO_LENGTH) {
    if (from.y <= top || from.y >= bottom) return null;
  } else {
    enter = Math.max(enter, ((dy > 0 ? top : bottom) - from.y) / dy);
    leave = Math.min(leave, ((dy > 0 ? bottom : top) - from.y) / dy);
  }
  return enter <= leave ? enter : null;
}

/** Along the axis on which the point is farther off; below 0 inside the rectangle. */
function roomBetween({ x, y }: Readonly<Point>, rect: Readonly<Rect>): number {
  return Math.max(rect.x - x, x - rect.x - rect.width, rect.y - y, y - rect.y - rect.height);
}
