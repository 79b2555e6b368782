import type { Point } from '../../core/Geometry.ts';
import { clamp, clamp01 } from '../../core/Numbers.ts';

/** Arrows keep this far from the edges of the view. */
const EDGE_INSET = 56;
/** An arrow has its distance over it. */
const LABEL_ROOM = 36;
/** Arrows stand this far before a target that is in view. */
const BUBBLE_DISTANCE = 18;

export interface CompassView {
  screenWidth: number;
  screenHeight: number;
  /** How far down the HUD covers the view. Arrows stay below it. */
  hudBottom: number;
}

/** From its target in view, a mark steps back a little towards the actor. */
export function stepBackFromTarget(place: Point, actor: Readonly<Point>, view: Readonly<CompassView>): void {
  const { screenWidth, screenHeight } = view;
  const gap = Math.hypot(place.x - actor.x, place.y - actor.y);
  const directionX = gap < 0.0002 ? 0 : (place.x - actor.x) / gap;
  const directionY = gap < 0.0002 ? -1 : (place.y - actor.y) / gap;
  place.x = clamp(place.x - BUBBLE_DISTANCE * directionX, EDGE_INSET, screenWidth - EDGE_INSET);
  place.y = clamp(place.y - BUBBLE_DISTANCE * directionY, findTop(view), screenHeight - EDGE_INSET);
}

/** From its target out of view, a mark comes towards the middle until it is in the free part of the view. */
export function comeInFromTarget(place: Point, view: Readonly<CompassView>): void {
  const middleX = view.screenWidth / 2;
  const middleY = view.screenHeight / 2;
  const insetY = place.y < middleY ? findTop(view) : EDGE_INSET;
  const share = Math.min(
    Math.max(1, middleX - EDGE_INSET) / Math.abs(place.x - middleX),
    Math.max(1, middleY - insetY) / Math.abs(place.y - middleY),
  );
  place.x = middleX + (place.x - middleX) * share;
  place.y = middleY + (place.y - middleY) * share;
}

function findTop({ hudBottom }: Readonly<CompassView>): number {
  return Math.max(EDGE_INSET, hudBottom + LABEL_ROOM);
}

/** How much shows of a mark this far from another one: nothing at half its own width, all at its width. */
export function crowdedMarkFade(gap: number, markWidth: number): number {
  return clamp01((2 * gap) / markWidth - 1);
}
