import { expect, it } from 'vitest';
import type { Point } from '../../../src/game/core/Geometry.ts';
import { comeInFromTarget, crowdedMarkFade, stepBackFromTarget } from '../../../src/game/ui/effects/CompassLayout.ts';
import {
  compassBubbleFade,
  formatCompassDistance,
  selectCompassTargets,
} from '../../../src/game/ui/effects/CompassTargets.ts';

it('picks the four nearest crops of each kind, the nearest first', () => {
  const carrots = [600, 100, 500, 200, 400, 300].map((x) => ({ cropType: 'Carrot' as const, x, y: 0 }));
  const corn = [70, 30].map((y) => ({ cropType: 'Corn' as const, x: 0, y }));
  const selected = selectCompassTargets({ x: 0, y: 0 }, [...carrots.slice(0, 3), ...corn, ...carrots.slice(3)]);
  expect(selected.map(({ cropType, distance, rank }) => [cropType, distance, rank])).toEqual([
    ['Carrot', 1, 0],
    ['Carrot', 2, 1],
    ['Carrot', 3, 2],
    ['Carrot', 4, 3],
    ['Corn', 0.3, 0],
    ['Corn', 0.7, 1],
  ]);
});

it('tells metres, and lets arrows fade close to their target', () => {
  expect([0, 2.6, 2.75].map(formatCompassDistance)).toEqual(['0m', '5m', '6m']);
  expect([0.4, 1, 2].map(compassBubbleFade)).toEqual([0, 0.5, 1]);
});

it('keeps arrows in the free part of the view, and clear of just what the HUD covers', () => {
  const covered = [
    { x: 155, y: 43, width: 88, height: 54 },
    { x: 19, y: 107, width: 67, height: 73 },
    { x: 19, y: 610, width: 67, height: 98 },
  ];
  const view = { screenWidth: 390, screenHeight: 680, covered };
  const place = (move: typeof comeInFromTarget, x: number, y: number) => {
    const point = { x, y };
    move(point, view);
    return point;
  };
  expect(place(comeInFromTarget, 1000, 340)).toEqual({ x: 334, y: 340 });
  expect(place(comeInFromTarget, 195, -500)).toEqual({ x: 195, y: 141 });
  expect(place(comeInFromTarget, 195, 900)).toEqual({ x: 195, y: 624 });
  expect(place(comeInFromTarget, -84, 1000)).toMatchObject({ y: 566 });

  const stepBack = (point: Point) => stepBackFromTarget(point, { x: point.x, y: 340 }, view);
  expect(place(stepBack, 60, 150)).toEqual({ x: 60, y: 224 });
  expect(place(stepBack, 130, 150)).toEqual({ x: 130, y: 168 });
});

it('leaves of arrows that would lie on each other only one', () => {
  expect([0, 21, 31.5, 42, 100].map((gap) => crowdedMarkFade(gap, 42))).toEqual([0, 0, 0.5, 1, 1]);
});
