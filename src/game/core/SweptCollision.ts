import type { Point, Rect } from './Geometry.ts';
import { circleIntersectsRect, NO_LENGTH } from './Geometry.ts';
import { clamp } from './Numbers.ts';

/** A rectangle that blocks the worker. With a step height, he can slide around its end by up to that many pixels. */
export interface BlockerRect extends Rect {
  boundaryStepHeight?: number;
}

/** The earliest contact of a move so far; `progress` is the fraction of the move completed at that contact. */
export interface SweepHit {
  blocker: Readonly<BlockerRect> | null;
  progress: number;
}

export function resetSweepHit(hit: SweepHit): void {
  hit.blocker = null;
  hit.progress = 1;
}

/**
 * Returns the fraction (0..1) of the move at which the circle first touches the rectangle, or null. A circle that
 * already overlaps it gets no contact, so that it can always walk out again.
 */
export function sweepCircleAgainstRect(
  startX: number,
  startY: number,
  endX: number,
  endY: number,
  radius: number,
  rect: Readonly<Rect>,
): number | null {
  const dx = endX - startX;
  const dy = endY - startY;
  if (Math.abs(dx) < NO_LENGTH && Math.abs(dy) < NO_LENGTH) return null;
  if (circleIntersectsRect(startX, startY, radius, rect)) return null;

  const right = rect.x + rect.width;
  const bottom = rect.y + rect.height;
  let first = Math.min(
    cornerCrossingFraction(startX - rect.x, startY - rect.y, dx, dy, radius),
    cornerCrossingFraction(startX - right, startY - rect.y, dx, dy, radius),
    cornerCrossingFraction(startX - rect.x, startY - bottom, dx, dy, radius),
    cornerCrossingFraction(startX - right, startY - bottom, dx, dy, radius),
  );
  // Only the sides that face the moving circle can be hit.
  if (Math.abs(dx) > NO_LENGTH) {
    const t = ((dx > 0 ? rect.x - radius : right + radius) - startX) / dx;
    const y = startY + dy * t;
    if (isFraction(t) && y >= rect.y && y <= bottom) first = Math.min(first, t);
  }
  if (Math.abs(dy) > NO_LENGTH) {
    const t = ((dy > 0 ? rect.y - radius : bottom + radius) - startY) / dy;
    const x = startX + dx * t;
    if (isFraction(t) && x >= rect.x && x <= right) first = Math.min(first, t);
  }
  return first <= 1 ? first : null;
}

/** Updates the hit if this rectangle is touched earlier; on equal fractions the first hit stays. */
export function sweepAgainstRect(
  hit: SweepHit,
  start: Readonly<Point>,
  end: Readonly<Point>,
  radius: number,
  rect: Readonly<BlockerRect>,
): void {
  const progress = sweepCircleAgainstRect(start.x, start.y, end.x, end.y, radius, rect);
  if (progress === null || progress >= hit.progress) return;
  hit.blocker = rect;
  hit.progress = progress;
}

export function sweepAgainstRects(
  hit: SweepHit,
  start: Readonly<Point>,
  end: Readonly<Point>,
  radius: number,
  rects: readonly Readonly<BlockerRect>[],
): void {
  for (const rect of rects) sweepAgainstRect(hit, start, end, radius, rect);
}

/** Returns the fraction of the move at which the circle touches a corner at the origin, or Infinity. */
function cornerCrossingFraction(x: number, y: number, dx: number, dy: number, radius: number): number {
  const a = dx * dx + dy * dy;
  const b = x * dx + y * dy;
  const c = x * x + y * y - radius * radius;
  const discriminant = b * b - a * c;
  if (discriminant < 0) return Infinity;
  const root = Math.sqrt(discriminant);
  const enter = (-b - root) / a;
  if (isFraction(enter)) return enter;
  const leave = (-b + root) / a;
  return isFraction(leave) ? leave : Infinity;
}

function isFraction(t: number): boolean {
  return t >= 0 && t <= 1;
}

/** How to move a circle out of a rectangle: the direction, and the distance until they only touch. */
export interface WayOut {
  normalX: number;
  normalY: number;
  depth: number;
}

/** Writes the shortest way out of the rectangle; returns false if the circle does not overlap it. */
export function writeWayOut(
  out: WayOut,
  center: Readonly<Point>,
  radius: number,
  { x, y, width, height }: Readonly<Rect>,
): boolean {
  const dx = center.x - clamp(center.x, x, x + width);
  const dy = center.y - clamp(center.y, y, y + height);
  const squaredDistance = dx * dx + dy * dy;
  if (squaredDistance >= radius * radius) return false;
  const distance = Math.sqrt(squaredDistance);
  if (distance > NO_LENGTH) {
    out.normalX = dx / distance;
    out.normalY = dy / distance;
    out.depth = radius - distance;
    return true;
  }
  const left = center.x - x;
  const right = width - left;
  const top = center.y - y;
  const bottom = height - top;
  const least = Math.min(left, right, top, bottom);
  out.normalX = least === left ? -1 : least === right ? 1 : 0;
  out.normalY = out.normalX !== 0 ? 0 : least === top ? -1 : 1;
  out.depth = least + radius;
  return true;
}
