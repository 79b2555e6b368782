import { DEFAULT_WORLD_HEIGHT, DEFAULT_WORLD_WIDTH } from '../core/GameConstants.ts';
import type { Point, Rect } from '../core/Geometry.ts';
import { circleOverlapsRect, NO_LENGTH } from '../core/Geometry.ts';
import type { BlockerRect, SweepHit } from '../core/SweptCollision.ts';
import { sweepAgainstRects, sweepCircleAgainstRect } from '../core/SweptCollision.ts';
import { placementBlocksMovement } from './CropPlacements.ts';
import type { CropPlacement, LevelDefinition } from './LevelDefinition.ts';
import { createRoadGrid, hasGridCell, isInRoadGrid, roadCellRect } from './LevelGrid.ts';
import { WATER_LEVEL_CONFIG, WATER_LEVEL_ID } from './test/WaterLevel.ts';
import { windmillBaseBlocker } from './WindmillLayout.ts';

/** A tree or bush in the way until it is cut. */
export interface TreeCropBlocker extends BlockerRect {
  cropId: string;
}

/** All that stops the worker: the world's edges, and rectangles in lists that the run keeps up to date. */
export interface MovementBlockers {
  worldWidth: number;
  worldHeight: number;
  /** Obstacles of every kind block. */
  obstacles: readonly Readonly<BlockerRect>[];
  treeCrops: TreeCropBlocker[];
  water: readonly Readonly<BlockerRect>[];
  /** The feet of windmill and well. */
  buildings: readonly Readonly<BlockerRect>[];
  /** Closes the exit while the first tutorial wants more crops; else empty. */
  gate: readonly Readonly<BlockerRect>[];
}

/** Of two blockers met at the same moment the one from the earlier list counts. */
const LISTS = ['obstacles', 'treeCrops', 'water', 'buildings', 'gate'] as const;

const STEP = 4;
/** Free ground is sought in rings, this far apart and up to this far away. */
const RING_GAP = 2;
const LAST_RING = 240;
const RING_DIRECTIONS = 16;
/** The worker stops a little before a north shore. */
const SHORE_HEIGHT = 28;

export function circleOverlapsAnyBlocker(
  x: number,
  y: number,
  radius: number,
  blockers: Readonly<MovementBlockers>,
): boolean {
  for (const list of LISTS) {
    for (const rect of blockers[list]) if (circleOverlapsRect(x, y, radius, rect)) return true;
  }
  return false;
}

/** Keeps the earlier of the hit and the first contact of this move. */
export function sweepAgainstBlockers(
  hit: SweepHit,
  start: Readonly<Point>,
  end: Readonly<Point>,
  radius: number,
  blockers: Readonly<MovementBlockers>,
): void {
  for (const list of LISTS) sweepAgainstRects(hit, start, end, radius, blockers[list]);
}

function sweepHitsAnyBlocker(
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
 * Lets a move along the level's border slide past the trees that stand out of their row: the whole move is shifted
 * towards the middle of the world, by as little as it takes and at most by the step height of the tree that was hit.
 * On success `out` is where the shifted move ends.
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

  // Only along the border: a sideways move at the top or bottom, a vertical one at the left or right.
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

/** Inside the world and clear of everything. */
export function isFreePosition(x: number, y: number, radius: number, blockers: Readonly<MovementBlockers>): boolean {
  const isInWorld =
    x >= radius && x <= blockers.worldWidth - radius && y >= radius && y <= blockers.worldHeight - radius;
  return isInWorld && !circleOverlapsAnyBlocker(x, y, radius, blockers);
}

/** Moves the point to the nearest place where the circle touches nothing; false, and unmoved, when there is none. */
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

/** Adds the crop's trunk, which stands above its point, when the crop blocks the way until it is cut; else null. */
export function addTreeCropBlocker(
  list: TreeCropBlocker[],
  placement: Readonly<CropPlacement>,
): TreeCropBlocker | null {
  if (!placementBlocksMovement(placement)) return null;
  const blocker = { cropId: placement.id, x: placement.x - 27, y: placement.y - 43, width: 54, height: 46 };
  list.push(blocker);
  return blocker;
}

/** Null when the crop had none. */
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
