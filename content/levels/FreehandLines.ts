import { distanceBetween } from '../../src/game/core/Geometry.ts';
import { lerp } from '../../src/game/core/Numbers.ts';
import type { StrokePath, StrokePoint } from '../../src/game/levels/LevelDefinition.ts';
import { GRASS_POINT_MIN_SPACING } from '../../src/game/levels/Strokes.ts';
import { parsePoints } from './Frames.ts';

interface DrawnLine {
  id: string;
  density: number;
  /** How many points the line has, its corners included. */
  count: number;
  course: string;
}

/** A line from corner to corner, as a hand would draw it in the level editor. */
export function drawnLine({ id, density, count, course }: DrawnLine): StrokePath {
  const points = walk(parsePoints(course), count);
  if (!points) throw new Error(`${id} is too short for ${count} points.`);
  return { id, points, density };
}

/**
 * So many points from corner to corner, in whole pixels, as far as the corners reach on every side. Like the editor this
 * passes over corners too close to the last one. Null when the points would still stand too close to each other.
 */
export function walk(corners: readonly StrokePoint[], count: number): StrokePoint[] | null {
  const kept: StrokePoint[] = [];
  for (const corner of corners) {
    const last = kept.at(-1);
    if (!last || distanceBetween(last, corner) > GRASS_POINT_MIN_SPACING + 1) kept.push(corner);
  }
  const ends = stretchTo(corners, kept);
  const legs = ends.slice(1).map((end, index) => {
    const start = ends[index] ?? end;
    return { start, end, length: distanceBetween(start, end), steps: 1 };
  });
  // Each further point goes where the steps stay widest.
  const stepWithOneMore = (leg: (typeof legs)[number]): number => leg.length / (leg.steps + 1);
  for (let left = count - ends.length; left > 0; left--) {
    legs.reduce((best, leg) => (stepWithOneMore(leg) > stepWithOneMore(best) ? leg : best)).steps++;
  }

  const points = legs.flatMap(({ start, end, steps }) =>
    evenShares(steps + 1)
      .slice(0, -1)
      .map((share) => mix(start, end, share)),
  );
  const drawn = [...points, ...ends.slice(-1)].map(({ x, y }) => ({ x: Math.round(x), y: Math.round(y) }));
  const isCrowded = drawn.some((point, index) => {
    const last = drawn[index - 1];
    return last !== undefined && distanceBetween(last, point) < GRASS_POINT_MIN_SPACING;
  });
  return isCrowded || drawn.length !== count ? null : drawn;
}

/** Moves and stretches points until they reach as far as the outline on every side. */
export function stretchTo(outline: readonly StrokePoint[], points: readonly StrokePoint[]): StrokePoint[] {
  const stretch = (axis: 'x' | 'y'): ((value: number) => number) => {
    const [start, end] = extent(outline.map((point) => point[axis]));
    const [from, to] = extent(points.map((point) => point[axis]));
    return (value) => start + ((value - from) / (to - from || 1)) * (end - start);
  };
  const [stretchX, stretchY] = [stretch('x'), stretch('y')];
  return points.map(({ x, y }) => ({ x: stretchX(x), y: stretchY(y) }));
}

function extent(values: readonly number[]): [min: number, max: number] {
  return [Math.min(...values), Math.max(...values)];
}

export function mix(a: StrokePoint, b: StrokePoint, share: number): StrokePoint {
  return { x: lerp(a.x, b.x, share), y: lerp(a.y, b.y, share) };
}

/** From 0 to 1 in equal steps. */
export function evenShares(count: number): number[] {
  return Array.from({ length: count }, (_, index) => index / (count - 1));
}
