import { GAMEPLAY_VIEW_HEIGHT } from '../../core/GameConstants.ts';
import type { Point, Rect } from '../../core/Geometry.ts';

/** How far a mark extends from its position. */
export interface MarkReach {
  side: number;
  up: number;
  down: number;
}

/** Moves a mark clear of the covered areas: down in the upper half of the view, up in the lower half. */
export function keepClearOfHud(
  place: Point,
  { side, up, down }: Readonly<MarkReach>,
  covered: readonly Readonly<Rect>[],
): void {
  for (const { x, y, width, height } of covered) {
    const isCovered =
      place.x + side > x && place.x - side < x + width && place.y + down > y && place.y - up < y + height;
    if (isCovered) place.y = y < GAMEPLAY_VIEW_HEIGHT / 2 ? y + height + up : y - down;
  }
}
