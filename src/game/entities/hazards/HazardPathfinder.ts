import type { Point, Rect, Size } from '../../core/Geometry.ts';
import { distanceBetween, NO_LENGTH } from '../../core/Geometry.ts';
import { clampWithMargin } from '../../levels/WorldSize.ts';

/** Distance that enemies keep from walls when they go around a corner. */
const ELBOW_ROOM = 18;
/** Obstacles farther away than this do not affect the next waypoint. */
const LOOK_AHEAD = 260;
/** How much longer a way may be if it starts straight ahead; keeps enemies from turning back and forth. */
const KEEP_GOING = 28;
/** Search limit, after which the most promising first corner is used. */
const MOST_STEPS = 12;
const MOST_CORNERS = 40;
/** Frames until the next search, unless the waypoint is reached before. */
const SEARCH_FRAMES = 10;
const REACHED = 4;
const TOUCH = 0.1;

/** A corner of an obstacle, used as a node of the search. */
interface Corner extends Point {
  /** Length of the way from the enemy to this corner. */
  cost: number;
  /** First corner on the way here; may be this corner itself. */
  first: Corner | null;
  isOpen: boolean;
}

/** Finds one enemy's way around nearby obstacles, from corner to corner. */
export class HazardPathfinder {
  private blockers: readonly Readonly<Rect>[] = [];
  private readonly near: Readonly<Rect>[] = [];
  private isNearKnown = false;
  private readonly start = createCorner();
  private readonly corners = Array.from({ length: MOST_CORNERS }, createCorner);
  private cornerCount = 0;
  private readonly waypoint: Point = { x: 0, y: 0 };
  private framesUntilSearch = 0;

  constructor(
    private readonly position: Readonly<Point>,
    private readonly radius: number,
    private readonly world: Readonly<Size>,
  ) {}

  /** Starts a new frame: the list may have changed in place. */
  setBlockers(blockers: readonly Readonly<Rect>[]): void {
    this.blockers = blockers;
    this.isNearKnown = false;
    this.framesUntilSearch--;
  }

  isBlocked(target: Readonly<Point>): boolean {
    return this.findBlocker(this.position, target) !== null;
  }

  /** Returns the next point on the way: the target itself, or a corner in front of it. */
  pickNavigationWaypoint(target: Readonly<Point>, heading: Readonly<Point>): Readonly<Point> {
    const { position, waypoint } = this;
    const blocker = this.findBlocker(position, target);
    if (!blocker) {
      this.framesUntilSearch = 0;
      return target;
    }
    if (this.framesUntilSearch > 0 && distanceBetween(position, waypoint) > REACHED) return waypoint;
    this.framesUntilSearch = SEARCH_FRAMES;
    const { x, y } = this.search(target, blocker, heading) ?? target;
    waypoint.x = x;
    waypoint.y = y;
    return waypoint;
  }

  /** Returns the first corner of the shortest way found, or the most promising corner when no way was found. */
  private search(target: Readonly<Point>, blocker: Readonly<Rect>, heading: Readonly<Point>): Readonly<Point> | null {
    const { start, position } = this;
    start.x = position.x;
    start.y = position.y;
    this.cornerCount = 0;
    this.openCorners(start, blocker);
    for (let i = 0; i < this.cornerCount; i++) {
      const corner = this.corners[i];
      if (corner) corner.cost -= KEEP_GOING * alignment(start, corner, heading);
    }
    let best: Corner | null = null;
    for (let step = 0; step < MOST_STEPS; step++) {
      const corner = this.takeBestCorner(target);
      if (!corner) break;
      best ??= corner;
      const next = this.findBlocker(corner, target);
      if (!next) return corner.first;
      this.openCorners(corner, next);
    }
    return best;
  }

  private takeBestCorner(target: Readonly<Point>): Corner | null {
    let best: Corner | null = null;
    let least = Infinity;
    for (let i = 0; i < this.cornerCount; i++) {
      const corner = this.corners[i];
      if (!corner?.isOpen) continue;
      const length = corner.cost + distanceBetween(corner, target);
      if (length >= least) continue;
      least = length;
      best = corner;
    }
    if (best) best.isOpen = false;
    return best;
  }

  /** Adds the reachable corners of the blocker to the search, or those of the obstacle that hides them. */
  private openCorners(from: Corner, blocker: Readonly<Rect>, isHiding = false): void {
    const room = this.radius + ELBOW_ROOM;
    for (let i = 0; i < 4; i++) {
      const corner = this.corners[this.cornerCount];
      if (!corner) return;
      corner.x = i % 2 === 0 ? blocker.x - room : blocker.x + blocker.width + room;
      corner.y = i < 2 ? blocker.y - room : blocker.y + blocker.height + room;
      corner.x = clampWithMargin(corner.x, this.world.width, this.radius);
      corner.y = clampWithMargin(corner.y, this.world.height, this.radius);
      if (this.isKnown(corner) || this.isCramped(corner)) continue;
      const hiding = this.findBlocker(from, corner);
      if (!hiding) {
        corner.cost = from.cost + distanceBetween(from, corner);
        corner.first = from.first ?? corner;
        corner.isOpen = true;
        this.cornerCount++;
      } else if (!isHiding && hiding !== blocker) {
        this.openCorners(from, hiding, true);
      }
    }
  }

  private isKnown({ x, y }: Readonly<Point>): boolean {
    for (let i = 0; i < this.cornerCount; i++) {
      const corner = this.corners[i];
      if (corner?.x === x && corner.y === y) return true;
    }
    return false;
  }

  private isCramped(point: Readonly<Point>): boolean {
    for (const rect of this.nearBlockers()) if (roomBetween(point, rect) < this.radius) return true;
    return false;
  }

  private findBlocker(from: Readonly<Point>, to: Readonly<Point>): Readonly<Rect> | null {
    let first: Readonly<Rect> | null = null;
    let least = Infinity;
    for (const rect of this.nearBlockers()) {
      const progress = pathContact(from, to, rect, this.radius + ELBOW_ROOM);
      if (progress === null || progress >= least) continue;
      first = rect;
      least = progress;
    }
    return first;
  }

  /** Filters the obstacles once per frame: a level has hundreds, most of them far away. */
  private nearBlockers(): readonly Readonly<Rect>[] {
    const { near, position } = this;
    if (this.isNearKnown) return near;
    this.isNearKnown = true;
    let count = 0;
    for (const rect of this.blockers) if (roomBetween(position, rect) < LOOK_AHEAD) near[count++] = rect;
    // Truncated last: emptying the array first would reallocate it each time.
    near.length = count;
    return near;
  }
}

function createCorner(): Corner {
  return { x: 0, y: 0, cost: 0, first: null, isOpen: false };
}

/** Returns 1 when the point lies straight ahead, -1 when it lies behind. */
function alignment(from: Readonly<Point>, to: Readonly<Point>, heading: Readonly<Point>): number {
  const distance = distanceBetween(from, to);
  return distance > 0 ? ((to.x - from.x) * heading.x + (to.y - from.y) * heading.y) / distance : 0;
}

/**
 * Returns the share of the way (0 to 1) after which it comes closer to the rectangle than `room`, or null if it never
 * does. If one end of the way is closer already, that smaller distance is enough.
 */
function pathContact(from: Readonly<Point>, to: Readonly<Point>, rect: Readonly<Rect>, room: number): number | null {
  const isFarOff =
    Math.max(from.x, to.x) <= rect.x - room ||
    Math.max(from.y, to.y) <= rect.y - room ||
    Math.min(from.x, to.x) >= rect.x + rect.width + room ||
    Math.min(from.y, to.y) >= rect.y + rect.height + room;
  if (isFarOff) return null;
  const clearance = Math.min(room, roomBetween(from, rect), roomBetween(to, rect)) - TOUCH;
  if (clearance <= 0) return null;
  const dx = to.x - from.x;
  const dy = to.y - from.y;
  const left = rect.x - clearance - from.x;
  const top = rect.y - clearance - from.y;
  const right = left + rect.width + 2 * clearance;
  const bottom = top + rect.height + 2 * clearance;
  // If the way is parallel to an axis and outside the rectangle on it, the two never meet.
  if (Math.abs(dx) < NO_LENGTH && (left >= 0 || right <= 0)) return null;
  if (Math.abs(dy) < NO_LENGTH && (top >= 0 || bottom <= 0)) return null;
  const enterX = Math.abs(dx) < NO_LENGTH ? 0 : (dx > 0 ? left : right) / dx;
  const leaveX = Math.abs(dx) < NO_LENGTH ? 1 : (dx > 0 ? right : left) / dx;
  const enterY = Math.abs(dy) < NO_LENGTH ? 0 : (dy > 0 ? top : bottom) / dy;
  const leaveY = Math.abs(dy) < NO_LENGTH ? 1 : (dy > 0 ? bottom : top) / dy;
  const enter = Math.max(0, enterX, enterY);
  return enter <= Math.min(1, leaveX, leaveY) ? enter : null;
}

/** Distance along the axis on which the point is farther away; negative inside the rectangle. */
function roomBetween({ x, y }: Readonly<Point>, rect: Readonly<Rect>): number {
  return Math.max(rect.x - x, x - rect.x - rect.width, rect.y - y, y - rect.y - rect.height);
}
