import { describe, expect, test } from 'vitest';
import { lerpColor } from '../../../src/game/core/Colors.ts';
import { easeInCubic, easeInOutCubic, easeOutBack, easeOutCubic, easeOutQuint } from '../../../src/game/core/Easing.ts';
import {
  circleIntersectsRect,
  cubicBezierPoint,
  distanceToSegment,
  fitSizeWithin,
  normalizeVector,
  quadraticBezierPoint,
  rectsOverlap,
} from '../../../src/game/core/Geometry.ts';
import {
  hashString32,
  hashToUnit,
  stringHash31,
  waterFrogCellSeed,
  waterWaveCellSeed,
} from '../../../src/game/core/Hashing.ts';
import { clampOrMin, lerpToward, minOfNullable } from '../../../src/game/core/Numbers.ts';
import type { SweepHit } from '../../../src/game/core/SweptCollision.ts';
import { resetSweepHit, sweepAgainstRects, sweepCircleAgainstRect } from '../../../src/game/core/SweptCollision.ts';

describe('numbers', () => {
  test.each([
    [Number.NaN, 3],
    [Infinity, 3],
    ['7', 3],
    [undefined, 3],
    [5, 5],
    [12, 8],
  ])('%s clamps to 3..8 as %s', (value, expected) => {
    expect(clampOrMin(value, 3, 8)).toBe(expected);
  });

  test('easing toward a target arrives', () => {
    expect(lerpToward(0.9995, 1, 0.1)).toBe(1);
    expect(lerpToward(0, 1, 0.1)).toBeCloseTo(0.1);
  });

  test('the smaller of two times, where there may be none', () => {
    expect(minOfNullable(null, 5000)).toBe(5000);
    expect(minOfNullable(3000, Infinity)).toBe(3000);
    expect(minOfNullable(3000, 2000)).toBe(2000);
    expect(minOfNullable(null, null)).toBeNull();
  });
});

test.each([
  ['easeInCubic', easeInCubic],
  ['easeOutCubic', easeOutCubic],
  ['easeInOutCubic', easeInOutCubic],
  ['easeOutQuint', easeOutQuint],
  ['easeOutBack', (t: number) => easeOutBack(t, 1.35)],
])('%s starts at 0, ends at 1 and stays there outside', (_name, ease) => {
  expect([ease(-1), ease(0), ease(1), ease(4)].map((value) => Math.round(value * 1e9) / 1e9 + 0)).toEqual([0, 0, 1, 1]);
});

describe('hashing', () => {
  test('texts hash to the published values', () => {
    expect(hashString32('')).toBe(2166136261);
    expect(hashString32('abc')).toBe(0x1a47e90b);
    expect(['', 'a', 'ab'].map(stringHash31)).toEqual([0, 97, 3105]);
  });

  test('draws are exact and never reach 1', () => {
    expect(hashToUnit(0, 0)).toBe(0.007765133399516344);
    const draws = Array.from({ length: 2000 }, (_, i) => hashToUnit(hashString32(`seed:${i}`), i % 18));
    expect(Math.min(...draws)).toBeGreaterThanOrEqual(0);
    expect(Math.max(...draws)).toBeLessThan(1);
    expect(draws.reduce((sum, draw) => sum + draw, 0) / draws.length).toBeCloseTo(0.5, 1);
  });

  test('cells left of and above the base grid have seeds of their own', () => {
    const cells = [-2, -1, 0, 1].flatMap((column) => [-1, 0, 1].map((row) => [column, row] as const));
    const seeds = cells.flatMap(([column, row]) => [
      waterWaveCellSeed(column, row, 0),
      waterWaveCellSeed(column, row, 1),
      waterFrogCellSeed(column, row),
    ]);
    expect(new Set(seeds).size).toBe(seeds.length);
    expect(seeds.every((seed) => Number.isInteger(seed) && seed >= 0 && seed < 2 ** 32)).toBe(true);
  });
});

describe('geometry', () => {
  const rect = { x: 50, y: 40, width: 20, height: 20 };

  test('touching is no overlap', () => {
    expect(rectsOverlap(rect, { x: 70, y: 40, width: 5, height: 5 })).toBe(false);
    expect(rectsOverlap(rect, { x: 69, y: 59, width: 5, height: 5 })).toBe(true);
    expect(circleIntersectsRect(35, 50, 15, rect)).toBe(false);
    expect(circleIntersectsRect(35.1, 50, 15, rect)).toBe(true);
  });

  test('vectors, segments and sizes at their edges', () => {
    expect(normalizeVector({ x: 0, y: 0 })).toEqual({ x: 0, y: 0 });
    expect(normalizeVector({ x: 3, y: -4 })).toEqual({ x: 0.6, y: -0.8 });
    expect(distanceToSegment({ x: 3, y: 4 }, { x: 0, y: 0 }, { x: 0, y: 0 })).toBe(5);
    expect(distanceToSegment({ x: 13, y: 4 }, { x: 0, y: 0 }, { x: 10, y: 0 })).toBe(5);
    expect(fitSizeWithin(390, 844, 1000, 500)).toEqual({ width: 231, height: 500, scale: 500 / 844 });
  });

  test('a quadratic curve runs on past its end, a cubic one stops there', () => {
    const [a, b, c] = [
      { x: 0, y: 0 },
      { x: 5, y: 5 },
      { x: 10, y: 0 },
    ];
    expect(quadraticBezierPoint(a, b, c, 2)).toEqual({ x: 20, y: -20 });
    expect(cubicBezierPoint(a, b, b, c, 2)).toEqual(c);
    expect(cubicBezierPoint(a, b, b, c, -0.5)).toEqual(a);
  });

  test.each([
    ['a face', [0, 50, 100, 50], 0.35],
    ['a face from the other side', [120, 50, 20, 50], 0.35],
    ['a corner that the faces miss', [0, 28, 100, 28], 0.41],
    ['nothing: it stops short', [0, 50, 30, 50], null],
    ['nothing: it starts inside', [45, 50, 100, 50], null],
    ['nothing: it stands still', [0, 50, 0, 50], null],
    ['nothing: it walks away from a touch', [35, 50, 0, 50], null],
  ] as const)('a moving circle meets %s', (_what, [startX, startY, endX, endY], expected) => {
    const progress = sweepCircleAgainstRect(startX, startY, endX, endY, 15, rect);
    if (expected === null) expect(progress).toBeNull();
    else expect(progress).toBeCloseTo(expected, 6);
  });

  test('of two rectangles met together the first one counts, and an earlier one replaces both', () => {
    const hit: SweepHit = { blocker: rect, progress: 0.2 };
    resetSweepHit(hit);
    const twin = { ...rect };
    const nearer = { ...rect, x: 30 };
    const [start, end] = [
      { x: 0, y: 50 },
      { x: 100, y: 50 },
    ];
    sweepAgainstRects(hit, start, end, 15, [rect, twin]);
    expect(hit.blocker).toBe(rect);
    sweepAgainstRects(hit, start, end, 15, [nearer]);
    expect(hit.blocker).toBe(nearer);
  });
});

test('colours blend per channel', () => {
  expect([-1, 0, 0.5, 1, 3].map((t) => lerpColor(0x6fbf73, 0xff5050, t))).toEqual([
    0x6fbf73, 0x6fbf73, 0xb78862, 0xff5050, 0xff5050,
  ]);
});
