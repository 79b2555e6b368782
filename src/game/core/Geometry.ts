import { clamp, clamp01 } from './Numbers.ts';

export interface Point {
  x: number;
  y: number;
}

export interface Size {
  width: number;
  height: number;
}

/** `x` and `y` are the top left corner. */
export interface Rect extends Point, Size {}

/** Lengths up to this count as 0, because rounding errors leave such remainders. */
export const NO_LENGTH = 1e-6;

export function rectCenter({ x, y, width, height }: Readonly<Rect>): Point {
  return { x: x + width / 2, y: y + height / 2 };
}

/** Adds the margin on each side; a negative margin shrinks the rectangle. */
export function growRect({ x, y, width, height }: Readonly<Rect>, margin: number): Rect {
  return { x: x - margin, y: y - margin, width: width + 2 * margin, height: height + 2 * margin };
}

export function sameRect(a: Readonly<Rect>, b: Readonly<Rect>): boolean {
  return a.x === b.x && a.y === b.y && a.width === b.width && a.height === b.height;
}

/** Rectangles that only share an edge do not overlap. */
export function rectsOverlap(a: Readonly<Rect>, b: Readonly<Rect>): boolean {
  return a.x < b.x + b.width && b.x < a.x + a.width && a.y < b.y + b.height && b.y < a.y + a.height;
}

/** A circle that only touches the rectangle does not overlap it. */
export function circleIntersectsRect(x: number, y: number, radius: number, rect: Readonly<Rect>): boolean {
  const dx = x - clamp(x, rect.x, rect.x + rect.width);
  const dy = y - clamp(y, rect.y, rect.y + rect.height);
  return dx * dx + dy * dy < radius * radius;
}

/** Avoids `Math.hypot`, which allocates on every call and whose last digit differs between browsers. */
export function vectorLength({ x, y }: Readonly<Point>): number {
  return Math.sqrt(x * x + y * y);
}

export function distanceBetween(a: Readonly<Point>, b: Readonly<Point>): number {
  const dx = b.x - a.x;
  const dy = b.y - a.y;
  return Math.sqrt(dx * dx + dy * dy);
}

/** A zero vector stays zero. Hot paths pass `out`, which may be the vector itself. */
export function normalizeVector(vector: Readonly<Point>, out: Point = { x: 0, y: 0 }): Point {
  const length = vectorLength(vector) || 1;
  out.x = vector.x / length;
  out.y = vector.y / length;
  return out;
}

export function distanceToSegment(point: Readonly<Point>, a: Readonly<Point>, b: Readonly<Point>): number {
  const dx = b.x - a.x;
  const dy = b.y - a.y;
  const lengthSquared = dx * dx + dy * dy;
  const t = lengthSquared === 0 ? 0 : clamp01(((point.x - a.x) * dx + (point.y - a.y) * dy) / lengthSquared);
  return Math.hypot(point.x - (a.x + dx * t), point.y - (a.y + dy * t));
}

/** Returns the largest size with the same aspect ratio inside the limits, rounded down; `scale` is not rounded. */
export function fitSizeWithin(
  width: number,
  height: number,
  maxWidth: number,
  maxHeight: number,
): Size & { scale: number } {
  const scale = Math.min(maxWidth / width, maxHeight / height);
  return { width: Math.floor(width * scale), height: Math.floor(height * scale), scale };
}

/** Does not clamp t, so that a flight can continue past its end. */
export function quadraticBezierPoint(
  a: Readonly<Point>,
  control: Readonly<Point>,
  b: Readonly<Point>,
  t: number,
  out: Point = { x: 0, y: 0 },
): Point {
  const u = 1 - t;
  const ofA = u * u;
  const ofControl = 2 * u * t;
  const ofB = t * t;
  out.x = ofA * a.x + ofControl * control.x + ofB * b.x;
  out.y = ofA * a.y + ofControl * control.y + ofB * b.y;
  return out;
}

/** Clamps t to 0..1. */
export function cubicBezierPoint(
  a: Readonly<Point>,
  controlA: Readonly<Point>,
  controlB: Readonly<Point>,
  b: Readonly<Point>,
  t: number,
  out: Point = { x: 0, y: 0 },
): Point {
  const p = clamp01(t);
  const u = 1 - p;
  const ofA = u * u * u;
  const ofControlA = 3 * u * u * p;
  const ofControlB = 3 * u * p * p;
  const ofB = p * p * p;
  out.x = ofA * a.x + ofControlA * controlA.x + ofControlB * controlB.x + ofB * b.x;
  out.y = ofA * a.y + ofControlA * controlA.y + ofControlB * controlB.y + ofB * b.y;
  return out;
}
