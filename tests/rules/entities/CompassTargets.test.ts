import { expect, it } from 'vitest';
import { comeInFromTarget, crowdedMarkFade } from '../../../src/game/ui/effects/CompassLayout.ts';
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

it('points out of the view from its free part, below the HUD', () => {
  const view = { screenWidth: 390, screenHeight: 680, hudBottom: 180 };
  const place = (x: number, y: number) => {
    const point = { x, y };
    comeInFromTarget(point, view);
    return point;
  };
  expect(place(1000, 340)).toEqual({ x: 334, y: 340 });
  expect(place(195, -500)).toEqual({ x: 195, y: 216 });
  expect(place(195, 900)).toEqual({ x: 195, y: 624 });
});

it('leaves of arrows that would lie on each other only one', () => {
  expect([0, 21, 31.5, 42, 100].map((gap) => crowdedMarkFade(gap, 42))).toEqual([0, 0, 0.5, 1, 1]);
});
