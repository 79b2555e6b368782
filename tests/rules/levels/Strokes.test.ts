/*
 * Checks how lines drawn in the editor are sampled and turned into boundary trees and grass, and
 * how a click finds them. Positions are scattered, but the same level id and strokes give the same
 * result, so exact ids can be expected. Trees skip bad input and fall back to a default density,
 * whereas grass throws.
 */
import { describe, expect, test } from 'vitest';
import type { StrokePath } from '../../../src/game/levels/LevelDefinition.ts';
import { pointAlongPolyline, segmentsOf } from '../../../src/game/levels/Polyline.ts';
import {
  boundaryStrokeTrees,
  boundaryTreesClearOfGate,
  grassStrokeClumps,
  isPointNearStroke,
  strokeSampleDistances,
} from '../../../src/game/levels/Strokes.ts';

function stroke(id: string, density: number, ...points: [x: number, y: number][]): StrokePath {
  return { id, density, points: points.map(([x, y]) => ({ x, y })) };
}

// The end of the line is added only when enough is left after the last full step: 28 px are enough
// at a spacing of 72, but 8 px are not.
test.each([
  { length: 100, spacing: 52, distances: [0, 52, 100] },
  { length: 100, spacing: 72, distances: [0, 72, 100] },
  { length: 80, spacing: 72, distances: [0, 72] },
])('a line of $length px is sampled every $spacing px', ({ length, spacing, distances }) => {
  expect(strokeSampleDistances(length, spacing)).toEqual(distances);
});

test('a line is followed over corners and repeated points', () => {
  // The repeated points have no length and no direction, so they must not produce a normal. The
  // line is 10 + 20 = 30 px long.
  const { points } = stroke('line', 3, [0, 0], [0, 0], [10, 0], [10, 20], [10, 20]);
  const line = segmentsOf(points);
  expect(pointAlongPolyline(line, 4)).toMatchObject({ x: 4, y: 0, normalY: 1 });
  // After 10 px the corner is passed, and the other 5 lead down to y = 5. The normal turns with
  // the line. A distance past the end, such as 99, stops at the last point.
  expect(pointAlongPolyline(line, 15)).toMatchObject({ x: 10, y: 5, normalX: -1 });
  expect(pointAlongPolyline(line, 99)).toMatchObject({ x: 10, y: 20 });
  // Only the two equal points are left, so there is no line to follow.
  expect(pointAlongPolyline(segmentsOf(points.slice(0, 2)), 0)).toBeNull();
});

describe('boundary trees', () => {
  // Which trees are on the gate depends on every random number drawn, so this notices any change to the scatter.
  test.each([
    { levelId: 'level-15', onGate: [13, 14, 15, 16, 17, 18, 19, 20] },
    { levelId: 'level-18', onGate: [13, 14, 15, 16, 17, 18, 19] },
  ])('leave the gate of $levelId open', ({ levelId, onGate }) => {
    const bottom = stroke(`${levelId}-boundary-bottom`, 5, [1072, 1072], [28, 1072]);
    const level = { id: levelId, boundaryStrokes: [bottom], gate: { x: 484, y: 1000, width: 132, height: 54 } };
    const standing = boundaryTreesClearOfGate(level).map((tree) => tree.id);
    // The trees are planted once more without the gate, to see which are missing. This works only
    // because both calls scatter alike and the remaining trees keep their numbers.
    const planted = boundaryStrokeTrees(levelId, [bottom]).map((tree) => tree.id);
    expect(planted).toHaveLength(34);
    expect(planted.filter((id) => !standing.includes(id))).toEqual(onGate.map((n) => `${bottom.id}-tree-${n}`));
  });

  test('put up with bad points and densities', () => {
    const broken = stroke('edge', Number.NaN, [0, 0], [Number.NaN, 5], [100, 0]);
    // The bad point is left out and the bad density counts as 3, so the result equals that of the
    // clean stroke. A single point, or no strokes at all, gives no trees.
    expect(boundaryStrokeTrees('level-1', [broken])).toEqual(
      boundaryStrokeTrees('level-1', [stroke('edge', 3, [0, 0], [100, 0])]),
    );
    expect(boundaryStrokeTrees('level-1', [stroke('dot', 3, [5, 5])])).toEqual([]);
    expect(boundaryStrokeTrees('level-1')).toEqual([]);
  });
});

describe('grass', () => {
  test('grows along its stroke, within its spread', () => {
    const clumps = grassStrokeClumps('level-1', [stroke('lawn', 5, [0, 0], [140, 0])]);
    expect(clumps.map((clump) => clump.id)).toEqual(Array.from({ length: 11 }, (_, index) => `lawn-grass-${index}`));
    // The stroke lies on y = 0, so y is the distance to it, at most half of the full spread of 57.
    for (const { y } of clumps) expect(Math.abs(y)).toBeLessThanOrEqual(57 / 2);
  });

  test('refuses bad points and densities', () => {
    // A valid point follows the bad one, so enough points would remain if it were dropped; the
    // stroke is refused all the same.
    const badPoint = stroke('lawn', 3, [0, 0], [Number.NaN, 5], [9, 9]);
    expect(() => grassStrokeClumps('level-1', [badPoint])).toThrow('Grass stroke lawn has invalid point at index 1.');
    const badDensity = stroke('lawn', Number.NaN, [0, 0], [99, 9]);
    expect(() => grassStrokeClumps('level-1', [badDensity])).toThrow('Grass density must be a finite number.');
  });
});

test('a point counts as on a stroke within the hit radius', () => {
  const line = stroke('line', 3, [0, 0], [100, 0]);
  expect(isPointNearStroke({ x: 50, y: 34 }, line)).toBe(true);
  expect(isPointNearStroke({ x: 50, y: 35 }, line)).toBe(false);
  // A stroke of one point is still hit by its distance, though it has no segment. One without
  // points is never hit.
  expect(isPointNearStroke({ x: 0, y: 34 }, stroke('dot', 3, [0, 0]))).toBe(true);
  expect(isPointNearStroke({ x: 0, y: 0 }, stroke('nothing', 3))).toBe(false);
});
