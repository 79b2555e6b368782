/*
 * Checks which crops the compass points to, and where its marks may stand on the screen. Targets
 * are chosen and ranked within their kind, and their distance decides the text in metres and how
 * far the bubble fades. An arrow is moved in place into the free part of the view, and a mark then
 * tells how much room another one or the HUD leaves it.
 */
import { describe, expect, it } from 'vitest';
import type { Point } from '../../../src/game/core/Geometry.ts';
import type { ItemType } from '../../../src/game/levels/CropCatalog.ts';
import { comeInFromTarget, stepBackFromTarget } from '../../../src/game/ui/effects/CompassLayout.ts';
import { CompassMark } from '../../../src/game/ui/effects/CompassMark.ts';
import type { CompassTarget } from '../../../src/game/ui/effects/CompassTargets.ts';
import {
  compassBubbleFade,
  selectCompassTargets,
  toCompassMetres,
} from '../../../src/game/ui/effects/CompassTargets.ts';

it('picks the four nearest crops of each kind, the nearest first', () => {
  const target = (cropType: ItemType, x: number): CompassTarget => ({ cropType, x, y: 0, distance: 0, rank: 0 });
  const carrots = [600, 100, 500, 200, 400, 300].map((x) => target('Carrot', x));
  const corn = [150, 30].map((x) => target('Corn', x));
  // The list is filled in place, and what it held before must go: the potato is not in the result.
  const selected: CompassTarget[] = [target('Potato', 0)];
  selectCompassTargets({ x: 0, y: 0 }, [...carrots.slice(0, 3), ...corn, ...carrots.slice(3)], selected);
  // A distance is world units divided by 100. Ranks count within a kind, so the corn at 1.5 has
  // rank 1 though it comes third. The carrots at 500 and 600 fall out as fifth and sixth.
  expect(selected.map(({ cropType, distance, rank }) => [cropType, distance, rank])).toEqual([
    ['Corn', 0.3, 0],
    ['Carrot', 1, 0],
    ['Corn', 1.5, 1],
    ['Carrot', 2, 1],
    ['Carrot', 3, 2],
    ['Carrot', 4, 3],
  ]);
});

it('tells metres, and lets arrows fade close to their target', () => {
  // Metres are twice the distance, rounded: 2.6 gives 5.2 and so 5, 2.75 gives 5.5 and so 6.
  expect([0, 2.6, 2.75].map(toCompassMetres)).toEqual([0, 5, 6]);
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
  // Arrows stay 56 from the edge, 390 - 56 = 334, and 44 from a covered rect. Below the top one
  // that is 43 + 54 + 44 = 141, and above the lower left one 610 - 44 = 566.
  expect(place(comeInFromTarget, 1000, 340)).toEqual({ x: 334, y: 340 });
  expect(place(comeInFromTarget, 195, -500)).toEqual({ x: 195, y: 141 });
  expect(place(comeInFromTarget, 195, 900)).toEqual({ x: 195, y: 624 });
  expect(place(comeInFromTarget, -84, 1000)).toMatchObject({ y: 566 });

  // The target has the x of the point, so the arrow can step back just up or down.
  const stepBack = (point: Point) => stepBackFromTarget(point, { x: point.x, y: 340 }, view);
  expect(place(stepBack, 60, 150)).toEqual({ x: 60, y: 224 });
  expect(place(stepBack, 130, 150)).toEqual({ x: 130, y: 168 });
});

describe('a mark of the compass', () => {
  const UP = -Math.PI / 2;
  const arrow = (x: number, y: number, direction = UP) => {
    const mark = new CompassMark();
    mark.setArrow({ x, y }, direction);
    return mark;
  };

  it.each([
    ['close to it', arrow(136, 200), 1],
    ['half under it', arrow(121, 200), 0],
    ['a little on it', arrow(132, 200), 0.5],
    ['on its distance', arrow(100, 150), 0],
    ['whose distance it would hide', arrow(100, 250), 0],
    ['over its distance', arrow(100, 120), 1],
  ])('shows beside another arrow %s as far as there is room', (_, other, room) => {
    // Room grows with the gap between the arrows: none at 21, half at 32, full at 36. An arrow
    // that points up has its distance above it, so another one 50 above or below is in the way,
    // while one 80 above is not.
    expect(arrow(100, 200).findRoomBeside(other)).toBe(room);
  });

  it('knows when the HUD lies over its target or its distance', () => {
    const ring = new CompassMark();
    ring.setRing(100, 200);
    const isCovered = (y: number) => ring.isCovered([{ x: 90, y, width: 20, height: 10 }]);
    // The distance of a ring lies below it, so a rect that starts 70 below still covers the mark,
    // while one that ends 55 above does not.
    expect([120, 135, 200, 270, 280].map(isCovered)).toEqual([false, false, true, true, false]);
  });
});
