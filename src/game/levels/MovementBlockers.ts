import { DEFAULT_WORLD_HEIGHT, DEFAULT_WORLD_WIDTH } from '../core/GameConstants.ts';
import type { Point, Rect } from '../core/Geometry.ts';
import { circleIntersectsRect, NO_LENGTH } from '../core/Geometry.ts';
import type { BlockerRect, SweepHit } from '../core/SweptCollision.ts';
import { sweepAgainstRect, sweepAgainstRects, sweepCircleAgainstRect } from '../core/SweptCollision.ts';
import { placementBlocksMovement } from './CropPlacements.ts';
import type { CropPlacement, LevelDefinition, ObstacleKind } from './LevelDefinition.ts';
import { createRoadGrid, hasGridCell, isInRoadGrid, roadCellRect } from './LevelGrid.ts';
import { WATER_LEVEL_CONFIG, WATER_LEVEL_ID } from './test/WaterLevel.ts';
import { windmillBaseBlocker } from './WindmillLayout.ts';

export interface TreeCropBlocker extends BlockerRect {
  cropId: string;
}

/** Everything that stops the worker: the world's edges, and lists of rectangles that the run keeps up to date. */
export interface MovementBlockers {
  worldWidth: number;
  worldHeight: number;
  obstacles: readonly Readonly<BlockerRect>[];
  treeCropBlockers: TreeCropBlocker[];
  waterBlockers: readonly Readonly<BlockerRect>[];
  /** Bases of the windmill and the well. */
  windmillBlockers: readonly Readonly<BlockerRect>[];
  /** Closes the exit in the first level until its goals are met; otherwise empty. */
  tutorialGateBlocker: readonly Readonly<BlockerRect>[];
}

/** If two blockers are hit at the same moment, the one from the earlier list counts. */
const LISTS = ['obstacles', 'treeCropBlockers', 'waterBlockers', 'windmillBlockers', 'tutorialGateBlocker'] as const;

const BLOCKING_KINDS: readonly ObstacleKind[] = ['tree', 'bush', 'rock', 'fence'];

const STEP = 4;
/** Free ground is searched in rings around a point, this far apart and up to `LAST_RING` away. */
const RING_GAP = 2;
const LAST_RING = 240;
const RING_DIRECTIONS = 16;
/** Height of the strip before a north shore that blocks the worker. */
const SHORE_HEIGHT = 28;

type KnownObstacle = Readonly<BlockerRect & { kind: ObstacleKind }>;

export function isMovementBlockingObstacle({ kind }: Readonly<Pick<KnownObstacle, 'kind'>>): boolean {
  return BLOCKING_KINDS.includes(kind);
}

/** @public */
export function appendBlockingObstacles(out: Readonly<BlockerRect>[], obstacles: readonly KnownObstacle[]): void {
  for (const obstacle of obstacles) if (isMovementBlockingObstacle(obstacle)) out.push(obstacle);
}

/**
 * Updates the hit if this move touches an obstacle earlier that blocks the way.
 * @public
 */
export function sweepAgainstObstacles(
  hit: SweepHit,
  start: Readonly<Point>,
  end: Readonly<Point>,
  radius: number,
  obstacles: readonly KnownObstacle[],
): void {
  for (const obstacle of obstacles) {
    if (isMovementBlockingObstacle(obstacle)) sweepAgainstRect(hit, start, end, radius, obstacle);
  }
}

export function circleOverlapsAnyBlocker(
  x: number,
  y: number,
  radius: number,
  blockers: Readonly<MovementBlockers>,
): boolean {
  for (const list of LISTS) {
    for (const rect of blockers[list]) if (circleIntersectsRect(x, y, radius, rect)) return true;
  }
  return false;
}

/** Updates the hit if this move touches a blocker earlier. */
export function sweepAgainstBlockers(
  hit: SweepHit,
  start: Readonly<Point>,
  end: Readonly<Point>,
  radius: number,
  blockers: Readonly<MovementBlockers>,
): void {
  for (const list of LISTS) sweepAgainstRects(hit, start, end, radius, blockers[list]);
}

export function sweepHitsAnyBlocker(
  startX: number,
  startY: number,
  endX: number,
  endY: number,
  radius: number,
  blockers: Readonly<MovementBlockers>,
): boolean {
  for (const list of LISTS) {
    for (const rect of blockers[list]) {
      if (sweepCircleAgainstRect(startX, startY, endX, endY, radius, rect) !== null) return true;
    }
  }
  return false;
}

/**
 * Lets a move along the level's border slide past trees that stand out of their row. The whole move is shifted towards
 * the middle of the world, by as little as possible and at most by the step height of the tree that was hit. On
 * success, `out` is the end of the shifted move.
 */
export function tryBoundaryStepAround(
  out: Point,
  hit: Readonly<SweepHit>,
  start: Readonly<Point>,
  end: Readonly<Point>,
  radius: number,
  blockers: Readonly<MovementBlockers>,
): boolean {
  const { blocker } = hit;
  const stepHeight = blocker?.boundaryStepHeight ?? 0;
  if (!blocker || !Number.isFinite(stepHeight)) return false;
  const moveX = Math.abs(end.x - start.x);
  const moveY = Math.abs(end.y - start.y);
  if (moveX < NO_LENGTH && moveY < NO_LENGTH) return false;

  // Applies only along the border: to sideways moves at the top and bottom, to vertical ones at the left and right.
  const inwardX = blockers.worldWidth / 2 - (blocker.x + blocker.width / 2);
  const inwardY = blockers.worldHeight / 2 - (blocker.y + blocker.height / 2);
  const isSideways = moveX >= moveY;
  const isAlongBorder = isSideways ? Math.abs(inwardY) >= Math.abs(inwardX) : Math.abs(inwardX) >= Math.abs(inwardY);
  const directionX = isSideways ? 0 : Math.sign(inwardX);
  const directionY = isSideways ? Math.sign(inwardY) : 0;
  if (!isAlongBorder || (directionX === 0 && directionY === 0)) return false;

  for (let shift = 0; shift < stepHeight; ) {
    shift = Math.min(shift + STEP, stepHeight);
    const x = directionX * shift;
    const y = directionY * shift;
    if (!isMoveFree(start.x + x, start.y + y, end.x + x, end.y + y, radius, blockers)) continue;
    out.x = end.x + x;
    out.y = end.y + y;
    return true;
  }
  return false;
}

function isMoveFree(
  startX: number,
  startY: number,
  endX: number,
  endY: number,
  radius: number,
  blockers: Readonly<MovementBlockers>,
): boolean {
  return (
    isFreePosition(startX, startY, radius, blockers) &&
    isFreePosition(endX, endY, radius, blockers) &&
    !sweepHitsAnyBlocker(startX, startY, endX, endY, radius, blockers)
  );
}

export function isInsideWorldMargin(x: number, y: number, radius: number, width: number, height: number): boolean {
  return x >= radius && x <= width - radius && y >= radius && y <= height - radius;
}

/** Whether the circle lies inside the world and overlaps no blocker. */
export function isFreePosition(x: number, y: number, radius: number, blockers: Readonly<MovementBlockers>): boolean {
  const { worldWidth, worldHeight } = blockers;
  return (
    isInsideWorldMargin(x, y, radius, worldWidth, worldHeight) && !circleOverlapsAnyBlocker(x, y, radius, blockers)
  );
}

/** Moves the point to the nearest place without a blocker. Returns false, without moving it, if there is none. */
export function moveToFreePosition(point: Point, radius: number, blockers: Readonly<MovementBlockers>): boolean {
  const { x, y } = point;
  if (isFreePosition(x, y, radius, blockers)) return true;
  for (let distance = RING_GAP; distance <= LAST_RING; distance += RING_GAP) {
    for (let i = 0; i < RING_DIRECTIONS; i++) {
      const angle = (i / RING_DIRECTIONS) * 2 * Math.PI;
      const ringX = x + Math.cos(angle) * distance;
      const ringY = y + Math.sin(angle) * distance;
      if (!isFreePosition(ringX, ringY, radius, blockers)) continue;
      point.x = ringX;
      point.y = ringY;
      return true;
    }
  }
  return false;
}

export function treeCropBlockerRect({ x, y }: Readonly<Point>): Rect {
  return { x: x - 27, y: y - 43, width: 54, height: 46 };
}

/** Adds the trunk of a crop that blocks the way until it is cut; returns null for other crops. */
export function addTreeCropBlocker(
  list: TreeCropBlocker[],
  placement: Readonly<CropPlacement>,
): TreeCropBlocker | null {
  if (!placementBlocksMovement(placement)) return null;
  const blocker = { cropId: placement.id, ...treeCropBlockerRect(placement) };
  list.push(blocker);
  return blocker;
}

/** Returns null if the crop has no blocker. */
export function removeTreeCropBlocker(list: TreeCropBlocker[], cropId: string): TreeCropBlocker | null {
  const index = list.map((blocker) => blocker.cropId).lastIndexOf(cropId);
  return index < 0 ? null : (list.splice(index, 1)[0] ?? null);
}

export function waterBlockersFromLevel(level: Readonly<LevelDefinition>): Rect[] {
  const { waterCells = [], worldWidth = DEFAULT_WORLD_WIDTH, worldHeight = DEFAULT_WORLD_HEIGHT } = level;
  const grid = createRoadGrid(worldWidth, worldHeight, waterCells);
  return waterCells.flatMap(({ column, row }) => {
    const water = roadCellRect(grid, column, row);
    const hasNorthShore = isInRoadGrid(grid, column, row - 1) && !hasGridCell(grid, column, row - 1);
    return hasNorthShore ? [water, { ...water, y: water.y - SHORE_HEIGHT, height: SHORE_HEIGHT }] : [water];
  });
}

export function buildingBlockersFromLevel({ id, windmill }: Readonly<LevelDefinition>): Rect[] {
  if (id === WATER_LEVEL_ID) return [WATER_LEVEL_CONFIG.wellBase];
  return windmill ? [windmillBaseBlocker(windmill)] : [];
}
