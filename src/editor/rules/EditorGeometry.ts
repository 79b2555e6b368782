import type { Point, Rect } from '../../game/core/Geometry.ts';
import { distanceBetween } from '../../game/core/Geometry.ts';
import { clamp } from '../../game/core/Numbers.ts';

// Here touching counts as overlapping, unlike in the game's own geometry.

export interface Circle extends Point {
  radius: number;
}

export function pointInRect(point: Readonly<Point>, { x, y, width, height }: Readonly<Rect>): boolean {
  return point.x >= x && point.x <= x + width && point.y >= y && point.y <= y + height;
}

export function circleTouchesRect(circle: Readonly<Circle>, { x, y, width, height }: Readonly<Rect>): boolean {
  const nearest = { x: clamp(circle.x, x, x + width), y: clamp(circle.y, y, y + height) };
  return distanceBetween(circle, nearest) <= circle.radius;
}

/** Whether a line of this radius touches the rectangle. The rectangle grows by the radius and keeps square corners. */
export function segmentTouchesInflatedRect(
  start: Readonly<Point>,
  end: Readonly<Point>,
  radius: number,
  rect: Readonly<Rect>,
): boolean {
  // The parts of the line, from 0 to 1, that lie within the rectangle's columns and within its rows.
  const columns = partWithin(start.x, end.x, rect.x - radius, rect.x + rect.width + radius);
  const rows = partWithin(start.y, end.y, rect.y - radius, rect.y + rect.height + radius);
  return Math.max(0, columns.from, rows.from) <= Math.min(1, columns.to, rows.to);
}

function partWithin(start: number, end: number, min: number, max: number): { from: number; to: number } {
  if (start === end) return start >= min && start <= max ? { from: 0, to: 1 } : { from: 1, to: 0 };
  const [from, to] = [(min - start) / (end - start), (max - start) / (end - start)];
  return from < to ? { from, to } : { from: to, to: from };
}
