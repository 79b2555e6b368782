import { GAMEPLAY_VIEW_HEIGHT } from '../../core/GameConstants.ts';
import type { Point, Rect } from '../../core/Geometry.ts';

/** How far a mark reaches from its point. */
export interface MarkReach {
  side: number;
  up: number;
  down: number;
}

/** Moves a mark off what covers it: down from what hangs at the top of the view, up from what stands at its bottom. */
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
