import type { Point, Rect } from '../../game/core/Geometry.ts';
import { distanceBetween } from '../../game/core/Geometry.ts';
import { roundToHundredths } from '../../game/core/Numbers.ts';
import { FENCE_ASSET_SIZES, FENCE_CONNECTION, FENCE_SCALE, planFenceObstacle } from '../../game/levels/FencePlan.ts';
import type { CatalogLevel, ObstaclePlacement } from '../../game/levels/LevelDefinition.ts';
import { clampWithMargin } from '../../game/levels/WorldSize.ts';
import { isFence } from '../LevelItems.ts';
import type { WorldSize } from '../rules/WorldBounds.ts';
import { clampToWorld } from '../rules/WorldBounds.ts';

const { endpointTolerance: ENDPOINT_TOLERANCE } = FENCE_CONNECTION;
const FENCE_THICKNESS = 24;
/** Lengths that differ by less than this count as equal. */
const TOLERANCE = 0.01;

/** The shortest fence consists of its two ends; longer ones grow by whole middle pieces. */
export interface FencePaintMetrics {
  horizontalBaseEndpointDistance: number;
  horizontalMidWidth: number;
  verticalBaseEndpointDistance: number;
  verticalMidHeight: number;
}

export function getFencePaintMetrics(): FencePaintMetrics {
  const { horizontalLeft, horizontalMid, horizontalRight, verticalTop, verticalMid, verticalBottom } =
    FENCE_ASSET_SIZES;
  return {
    horizontalBaseEndpointDistance: ((horizontalLeft.width + horizontalRight.width) / 2) * FENCE_SCALE,
    horizontalMidWidth: requirePositive(horizontalMid.width * FENCE_SCALE, 'Fence horizontal middle asset width'),
    verticalBaseEndpointDistance: (verticalTop.height + verticalBottom.height) * FENCE_SCALE,
    verticalMidHeight: requirePositive(verticalMid.height * FENCE_SCALE, 'Fence vertical middle asset height'),
  };
}

/** Throws if no fence fits into the world. */
export function requireRoomForFence({ worldWidth, worldHeight }: Readonly<WorldSize>): void {
  requirePositive(worldWidth, 'Fence editor world width');
  requirePositive(worldHeight, 'Fence editor world height');
  if (worldWidth <= FENCE_THICKNESS) {
    throw new Error('Fence editor world width must be wider than the fence thickness.');
  }
  if (worldHeight <= FENCE_THICKNESS) {
    throw new Error('Fence editor world height must be taller than the fence thickness.');
  }
}

function requirePositive(value: number, what: string): number {
  if (Number.isFinite(value) && value > 0) return value;
  throw new Error(`${what} must be a positive finite number.`);
}

/** Returns the start of a new fence: the nearest corner of another fence if one is near, or else the point. */
export function snapFenceStartCorner(level: CatalogLevel, point: Readonly<Point>): Point {
  return findFenceCornerNear(level, point) ?? roundPoint(clampToWorld(level, point, 0));
}

export function findFenceCornerNear({ obstacles }: CatalogLevel, point: Readonly<Point>): Point | undefined {
  const corners = obstacles.flatMap(getFenceCornerPoints);
  return nearestTo(
    point,
    corners.filter((corner) => distanceBetween(point, corner) <= ENDPOINT_TOLERANCE),
  );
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

  const end = snapFenceEndToCorner({ start, pointer, axis, direction, corners: others.flatMap(getFenceCornerPoints) });
  const length = lengthInPieces(Math.abs(end - start[axis]), isVertical);
  const from = end < start[axis] ? start[axis] - length : start[axis];

  const rect = isVertical
    ? { x: start.x - FENCE_THICKNESS / 2, y: from, width: FENCE_THICKNESS, height: length }
    : { x: from, y: start.y, width: length, height: FENCE_THICKNESS };
  return { ...roundPoint(rect), width: roundToHundredths(rect.width), height: roundToHundredths(rect.height) };
}

/** Returns the length of the shortest fence in whole pieces that is at least this long. */
function lengthInPieces(length: number, isVertical: boolean): number {
  const { baseLength, pieceLength } = pieceLengths(isVertical);
  const pieces = Math.ceil((length - baseLength) / pieceLength - TOLERANCE);
  return baseLength + pieceLength * Math.max(0, pieces);
}

function pieceLengths(isVertical: boolean): { baseLength: number; pieceLength: number } {
  const metrics = getFencePaintMetrics();
  return isVertical
    ? { baseLength: metrics.verticalBaseEndpointDistance, pieceLength: metrics.verticalMidHeight }
    : { baseLength: metrics.horizontalBaseEndpointDistance, pieceLength: metrics.horizontalMidWidth };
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
  const { baseLength } = pieceLengths(isVertical);
  const moveIn = (value: number, worldSize: number): number =>
    direction < 0 ? Math.max(baseLength, Math.min(worldSize, value)) : clampWithMargin(value, worldSize - baseLength);
  return roundPoint(
    isVertical
      ? { x: clampWithMargin(startCorner.x, worldWidth, FENCE_THICKNESS / 2), y: moveIn(startCorner.y, worldHeight) }
      : { x: moveIn(startCorner.x, worldWidth), y: clampWithMargin(startCorner.y, worldHeight - FENCE_THICKNESS) },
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
export function snapFenceEndToCorner({ start, pointer, axis, direction, corners }: FenceEnd): number {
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
 * posts of a horizontal one. Other obstacles have none.
 */
export function getFenceCornerPoints(obstacle: Readonly<ObstaclePlacement>): Point[] {
  if (!isFence(obstacle)) return [];
  const middle = obstacle.x + obstacle.width / 2;
  const sides = [obstacle.y, obstacle.y + obstacle.height];
  const { orientation, pieces } = planFenceObstacle(obstacle);
  const ends = orientation === 'vertical' ? [0] : [pieces.at(0), pieces.at(-1)].map(pieceCenter);
  return ends.flatMap((end) => sides.map((y) => roundPoint({ x: middle + end, y })));
}

function pieceCenter(piece: Readonly<Rect> | undefined): number {
  if (!piece) throw new Error('Horizontal fence corner lookup requires at least one fence piece.');
  return piece.x + piece.width / 2;
}

function nearestTo(point: Readonly<Point>, others: readonly Point[]): Point | undefined {
  return [...others].sort((a, b) => distanceBetween(point, a) - distanceBetween(point, b))[0];
}

function roundPoint({ x, y }: Readonly<Point>): Point {
  return { x: roundToHundredths(x), y: roundToHundredths(y) };
}
