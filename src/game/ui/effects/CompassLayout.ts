import type { Point, Rect } from '../../core/Geometry.ts';
import { distanceBetween } from '../../core/Geometry.ts';
import { clamp } from '../../core/Numbers.ts';
import { keepClearOfHud } from './ClearOfHud.ts';

const COMPASS_EDGE_INSET = 56;
/** Space that an arrow and its distance label need around the arrow's tip. */
const ARROW_REACH = { side: 30, up: 44, down: 44 };
/** Distance between an arrow and its target if the target is in view. */
const COMPASS_BUBBLE_BACKOFF = 18;

export interface CompassView {
  screenWidth: number;
  screenHeight: number;
  /** Areas of the view that the HUD covers, ordered from top to bottom. */
  covered: readonly Readonly<Rect>[];
}

/** Moves an arrow from its target inside the view a little towards the actor. */
export function stepBackFromTarget(place: Point, actor: Readonly<Point>, view: Readonly<CompassView>): void {
  const { screenWidth, screenHeight, covered } = view;
  const gap = distanceBetween(place, actor);
  const directionX = gap < 0.0002 ? 0 : (place.x - actor.x) / gap;
  const directionY = gap < 0.0002 ? -1 : (place.y - actor.y) / gap;
  place.x = clamp(place.x - COMPASS_BUBBLE_BACKOFF * directionX, COMPASS_EDGE_INSET, screenWidth - COMPASS_EDGE_INSET);
  place.y = clamp(place.y - COMPASS_BUBBLE_BACKOFF * directionY, COMPASS_EDGE_INSET, screenHeight - COMPASS_EDGE_INSET);
  keepClearOfHud(place, ARROW_REACH, covered);
}

/** Moves an arrow from its target outside the view towards the middle, into the free part of the view. */
export function comeInFromTarget(place: Point, view: Readonly<CompassView>): void {
  const middleX = view.screenWidth / 2;
  const middleY = view.screenHeight / 2;
  const share = Math.min(
    Math.max(1, middleX - COMPASS_EDGE_INSET) / Math.abs(place.x - middleX),
    Math.max(1, middleY - COMPASS_EDGE_INSET) / Math.abs(place.y - middleY),
  );
  place.x = middleX + (place.x - middleX) * share;
  place.y = middleY + (place.y - middleY) * share;
  keepClearOfHud(place, ARROW_REACH, view.covered);
}
