import type { Point } from '../core/Geometry.ts';
import { distanceBetween } from '../core/Geometry.ts';
import { clamp01 } from '../core/Numbers.ts';

/** A point on a line, with the line's unit normal at that point. */
export interface StrokeSample extends Point {
  normalX: number;
  normalY: number;
}

export interface Segment {
  start: Point;
  deltaX: number;
  deltaY: number;
  length: number;
}

/** Returns the line's segments, without those of zero length. Call it once per line, which is then sampled often. */
export function segmentsOf(points: readonly Point[]): Segment[] {
  const segments: Segment[] = [];
  points.forEach((end, index) => {
    const start = points[index - 1] ?? end;
    const length = distanceBetween(start, end);
    if (length > 0) segments.push({ start, deltaX: end.x - start.x, deltaY: end.y - start.y, length });
  });
  return segments;
}

export function polylineLength(segments: readonly Segment[]): number {
  return segments.reduce((sum, segment) => sum + segment.length, 0);
}

export function pointAlongPolyline(segments: readonly Segment[], distance: number): StrokeSample | null {
  const last = segments.at(-1);
  let rest = distance;
  for (const segment of segments) {
    const { start, deltaX, deltaY, length } = segment;
    if (rest > length && segment !== last) {
      rest -= length;
      continue;
    }
    const t = clamp01(rest / length);
    return {
      x: start.x + deltaX * t,
      y: start.y + deltaY * t,
      normalX: -deltaY / length,
      normalY: deltaX / length,
    };
  }
  return null;
}
