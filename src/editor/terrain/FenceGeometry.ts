import type { Point, Rect } from '../../game/core/Geometry.ts';
import { distanceBetween } from '../../game/core/Geometry.ts';
import { roundToHundredths } from '../../game/core/Numbers.ts';
import { ENDPOINT_TOLERANCE, FENCE_ASSET_SIZES, FENCE_SCALE, planFenceObstacle } from '../../game/levels/FencePlan.ts';
import type { CatalogLevel, ObstaclePlacement } from '../../game/levels/LevelDefinition.ts';
import { clampWithMargin } from '../../game/levels/WorldSize.ts';
import { clampToWorld } from '../rules/WorldBounds.ts';

const FENCE_THICKNESS = 24;
/** Lengths that differ by less than this count as equal. */
const TOLERANCE = 0.01;

const { horizontalLeft, horizontalMid, horizontalRight, verticalTop, verticalMid, verticalBottom } = FENCE_ASSET_SIZES;
/** The shortest fence consists of its two ends; longer ones grow by whole pieces. */
const HORIZONTAL = {
  baseLength: ((horizontalLeft.width + horizontalRight.width) / 2) * FENCE_SCALE,
  pieceLength: horizontalMid.width * FENCE_SCALE,
};
const VERTICAL = {
  baseLength: (verticalTop.height + verticalBottom.height) * FENCE_SCALE,
  pieceLength: verticalMid.height * FENCE_SCALE,
};

/** Returns the start of a new fence: the nearest corner of another fence if one is near, or else the point. */
export function snapFenceStartCorner(level: CatalogLevel, point: Readonly<Point>): Point {
  const corner = nearestTo(
    point,
    fenceCornersOf(level.obstacles).filter((other) => distanceBetween(point, other) <= ENDPOINT_TOLERANCE),
  );
  return corner ?? roundPoint(clampToWorld(level, point, 0));
}

export interface FencePaint {
  startCorner: Readonly<Point>;
  pointer: Readonly<Point>;
  level: CatalogLevel;
  /** Fences at whose corners the new fence can end. */
  others?: readonly ObstaclePlacement[];
}

/** Returns the fence from its start corner towards the pointer, along one axis and in whole pieces. */
export function computeFencePaintRect({ startCorner, pointer, level, others = [] }: FencePaint): Rect {
  const isVertical = Math.abs(pointer.y - startCorner.y) > Math.abs(pointer.x - startCorner.x);
  const axis = isVertical ? 'y' : 'x';
  const direction = pointer[axis] < startCorner[axis] ? -1 : 1;
  const start = fitStartCorner({ startCorner, level, isVertical, direction });

  const end = snapFenceEndToCorner({ start, pointer, axis, direction, corners: fenceCornersOf(others) });
  const length = lengthInPieces(Math.abs(end - start[axis]), isVertical);
  const from = end < start[axis] ? start[axis] - length : start[axis];

  const rect = isVertical
    ? { x: start.x - FENCE_THICKNESS / 2, y: from, width: FENCE_THICKNESS, height: length }
    : { x: from, y: start.y, width: length, height: FENCE_THICKNESS };
  return { ...roundPoint(rect), width: roundToHundredths(rect.width), height: roundToHundredths(rect.height) };
}

/** Returns the length of the shortest fence in whole pieces that is at least this long. */
function lengthInPieces(length: number, isVertical: boolean): number {
  const { baseLength, pieceLength } = isVertical ? VERTICAL : HORIZONTAL;
  const pieces = Math.ceil((length - baseLength) / pieceLength - TOLERANCE);
  return baseLength + pieceLength * Math.max(0, pieces);
}

/** Returns the fence in its new size. It keeps its thickness, and its length is rounded up to whole pieces. */
export function resizeFence(fence: Readonly<Rect>, wanted: Readonly<Rect>): Rect {
  const isVertical = fence.height > fence.width;
  const [axis, side] = isVertical ? (['y', 'height'] as const) : (['x', 'width'] as const);
  const length = roundToHundredths(lengthInPieces(wanted[side], isVertical));
  // If the start is dragged, the end stays in place. A move of less than a pixel is only rounding.
  const isStartPulled = Math.abs(wanted[axis] - fence[axis]) >= 1;
  const start = isStartPulled ? roundToHundredths(fence[axis] + fence[side] - length) : fence[axis];
  return { x: fence.x, y: fence.y, width: fence.width, height: fence.height, [axis]: start, [side]: length };
}

interface StartCorner {
  startCorner: Readonly<Point>;
  level: CatalogLevel;
  isVertical: boolean;
  direction: 1 | -1;
}

/** Moves the corner so far that the shortest fence in this direction fits into the world. */
function fitStartCorner({ startCorner, level, isVertical, direction }: StartCorner): Point {
  const { worldWidth, worldHeight } = level;
  const moveIn = (value: number, worldSize: number, baseLength: number): number =>
    direction < 0 ? Math.max(baseLength, Math.min(worldSize, value)) : clampWithMargin(value, worldSize - baseLength);
  return roundPoint(
    isVertical
      ? {
          x: clampWithMargin(startCorner.x, worldWidth, FENCE_THICKNESS / 2),
          y: moveIn(startCorner.y, worldHeight, VERTICAL.baseLength),
        }
      : {
          x: moveIn(startCorner.x, worldWidth, HORIZONTAL.baseLength),
          y: clampWithMargin(startCorner.y, worldHeight - FENCE_THICKNESS),
        },
  );
}

interface FenceEnd {
  start: Readonly<Point>;
  pointer: Readonly<Point>;
  axis: 'x' | 'y';
  direction: 1 | -1;
  corners: readonly Point[];
}

/** Returns where the fence ends on its axis: at a corner ahead that the pointer is near, or else at the pointer. */
function snapFenceEndToCorner({ start, pointer, axis, direction, corners }: FenceEnd): number {
  const near = corners.filter(
    (corner) =>
      (corner[axis] - start[axis]) * direction >= TOLERANCE &&
      Math.abs(corner.x - pointer.x) <= ENDPOINT_TOLERANCE &&
      Math.abs(corner.y - pointer.y) <= ENDPOINT_TOLERANCE,
  );
  return (nearestTo(pointer, near) ?? pointer)[axis];
}

/**
 * Returns the points where other fences can join: both ends of a vertical fence, and the points above and below the end
 * posts of a horizontal one.
 */
function fenceCornersOf(obstacles: readonly ObstaclePlacement[]): Point[] {
  return obstacles.filter(({ kind }) => kind === 'fence').flatMap(getFenceCornerPoints);
}

function getFenceCornerPoints(fence: Readonly<ObstaclePlacement>): Point[] {
  const middle = fence.x + fence.width / 2;
  const sides = [fence.y, fence.y + fence.height];
  const { orientation, pieces } = planFenceObstacle(fence);
  const ends = orientation === 'vertical' ? [0] : [pieces.at(0), pieces.at(-1)].map(pieceCenter);
  return ends.flatMap((end) => sides.map((y) => roundPoint({ x: middle + end, y })));
}

function pieceCenter(piece: Readonly<Rect> | undefined): number {
  return piece ? piece.x + piece.width / 2 : 0;
}

function nearestTo(point: Readonly<Point>, others: readonly Point[]): Point | undefined {
  return [...others].sort((a, b) => distanceBetween(point, a) - distanceBetween(point, b))[0];
}

function roundPoint({ x, y }: Readonly<Point>): Point {
  return { x: roundToHundredths(x), y: roundToHundredths(y) };
}
