import { GAMEPLAY_VIEW_HEIGHT } from '../../core/GameConstants.ts';
import type { Point, Rect } from '../../core/Geometry.ts';

/** How far a mark extends from its position. */
export interface MarkReach {
  side: number;
  up: number;
  down: number;
}

export function isUnderHud(
  place: Readonly<Point>,
  reach: Readonly<MarkReach>,
  covered: readonly Readonly<Rect>[],
): boolean {
  return covered.some((area) => isCoveredBy(area, place, reach));
}

/** Moves a mark clear of the covered areas: down in the upper half of the view, up in the lower half. */
export function keepClearOfHud(place: Point, reach: Readonly<MarkReach>, covered: readonly Readonly<Rect>[]): void {
  for (const area of covered) {
    if (!isCoveredBy(area, place, reach)) continue;
    place.y = area.y < GAMEPLAY_VIEW_HEIGHT / 2 ? area.y + area.height + reach.up : area.y - reach.down;
  }
}

export function isCoveredBy(
  { x, y, width, height }: Readonly<Rect>,
  place: Readonly<Point>,
  { side, up, down }: Readonly<MarkReach>,
): boolean {
  return place.x + side > x && place.x - side < x + width && place.y + down > y && place.y - up < y + height;
}
