import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../core/GameConstants.ts';
import type { Point, Rect } from '../../core/Geometry.ts';

/** Shape of a tutorial's target, in design units. */
export type TutorialTargetShape =
  { kind: 'rect'; rect: Rect } | { kind: 'circle'; center: Point; radius: number } | { kind: 'point'; point: Point };

const TUTORIAL_CUTOUT_MAX_RADIUS = 18;
/** Distance that keeps the ring around the cutout clear of the screen's edges and of the HUD. */
const RING_MARGIN = 6;
/** Radius around a point target in which taps count. */
const POINT_REACH = 22;

// Tutorials redraw every frame, so these functions can write to an existing object, `out`.

export function tutorialShapeAnchor(shape: Readonly<TutorialTargetShape>, out: Point = { x: 0, y: 0 }): Point {
  const { x, y, width, height } = tutorialShapeBounds(shape, 0, scratchBounds);
  out.x = x + width / 2;
  out.y = y + height / 2;
  return out;
}

/** Returns the bounding box of the shape, with padding on every side. */
export function tutorialShapeBounds(shape: Readonly<TutorialTargetShape>, padding = 0, out: Rect = emptyRect()): Rect {
  if (shape.kind === 'rect') {
    out.x = shape.rect.x - padding;
    out.y = shape.rect.y - padding;
    out.width = shape.rect.width + 2 * padding;
    out.height = shape.rect.height + 2 * padding;
    return out;
  }
  const center = shape.kind === 'circle' ? shape.center : shape.point;
  const reach = (shape.kind === 'circle' ? shape.radius : 0) + padding;
  out.x = center.x - reach;
  out.y = center.y - reach;
  out.width = 2 * reach;
  out.height = 2 * reach;
  return out;
}

/** Returns the area around the shape that is not dimmed: its padded bounding box, clipped just inside the screen. */
export function tutorialCutout(shape: Readonly<TutorialTargetShape>, padding: number, out: Rect = emptyRect()): Rect {
  return clipRectToDesign(tutorialShapeBounds(shape, padding, out), out);
}

function clipRectToDesign(rect: Readonly<Rect>, out: Rect = emptyRect()): Rect {
  const right = Math.min(rect.x + rect.width, DESIGN_WIDTH - RING_MARGIN);
  const bottom = Math.min(rect.y + rect.height, DESIGN_HEIGHT - RING_MARGIN);
  out.x = Math.max(RING_MARGIN, rect.x);
  out.y = Math.max(RING_MARGIN, rect.y);
  out.width = Math.max(0, right - out.x);
  out.height = Math.max(0, bottom - out.y);
  return out;
}

/** Cuts off the part of a cutout that is level with a piece of the HUD above the target's middle. */
export function trimBelowHud(cutout: Rect, middleY: number, covered: readonly Readonly<Rect>[]): void {
  for (const { x, y, width, height } of covered) {
    const top = y + height + RING_MARGIN;
    const isInTheWay = x < cutout.x + cutout.width && x + width > cutout.x && top > cutout.y && top < middleY;
    if (!isInTheWay) continue;
    cutout.height -= top - cutout.y;
    cutout.y = top;
  }
}

export function cutoutCornerRadius({ width, height }: Readonly<Rect>): number {
  return Math.min(TUTORIAL_CUTOUT_MAX_RADIUS, width / 2, height / 2);
}

/** Whether the middle of the shape is on the screen. */
export function isShapeInView(shape: Readonly<TutorialTargetShape>): boolean {
  const { x, y } = tutorialShapeAnchor(shape, scratchAnchor);
  return x >= 0 && y >= 0 && x <= DESIGN_WIDTH && y <= DESIGN_HEIGHT;
}

/** Whether a point is on the shape or its edge. */
export function isOnShape(shape: Readonly<TutorialTargetShape>, x: number, y: number): boolean {
  if (shape.kind === 'rect') {
    const { rect } = shape;
    return x >= rect.x && y >= rect.y && x <= rect.x + rect.width && y <= rect.y + rect.height;
  }
  const center = tutorialShapeAnchor(shape, scratchAnchor);
  return Math.hypot(x - center.x, y - center.y) <= (shape.kind === 'circle' ? shape.radius : POINT_REACH);
}

function emptyRect(): Rect {
  return { x: 0, y: 0, width: 0, height: 0 };
}

const scratchBounds = emptyRect();
const scratchAnchor: Point = { x: 0, y: 0 };
