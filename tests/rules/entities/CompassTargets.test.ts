import { expect, it } from 'vitest';
import {
  compassBubbleFade,
  formatCompassDistance,
  selectCompassTargets,
} from '../../../src/game/ui/effects/CompassTargets.ts';

it('picks the four nearest crops of each kind, the nearest first', () => {
  const carrots = [600, 100, 500, 200, 400, 300].map((x) => ({ cropType: 'Carrot', x, y: 0 }));
  const corn = [70, 30].map((y) => ({ cropType: 'Corn', x: 0, y }));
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
