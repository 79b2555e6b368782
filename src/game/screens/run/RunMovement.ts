import { PLAYER_RADIUS } from '../../core/GameConstants.ts';
import type { Point, Rect, Size } from '../../core/Geometry.ts';
import { distanceBetween, growRect, NO_LENGTH } from '../../core/Geometry.ts';
import type { GridArea } from '../../core/PointGrid.ts';
import { PointGrid } from '../../core/PointGrid.ts';
import type { BlockerRect, SweepHit, WayOut } from '../../core/SweptCollision.ts';
import { resetSweepHit, writeWayOut } from '../../core/SweptCollision.ts';
import type { Hazard } from '../../entities/hazards/Hazard.ts';
import type { CropPlacement } from '../../levels/LevelDefinition.ts';
import type { MovementBlockers } from '../../levels/MovementBlockers.ts';
import {
  addTreeCropBlocker,
  buildingBlockersFromLevel,
  isFreePosition,
  moveToFreePosition,
  removeTreeCropBlocker,
  sweepAgainstBlockers,
  tryBoundaryStepAround,
  waterBlockersFromLevel,
} from '../../levels/MovementBlockers.ts';
import { findReachableGround } from '../../levels/ReachableGround.ts';
import { clampWithMargin } from '../../levels/WorldSize.ts';
import type { RunContext, RunFacts } from './RunContext.ts';
import type { RunGoals } from './RunGoals.ts';

/** Gap that remains between the worker and a blocker when he stops before it or is pushed out of it. */
const SKIN = 0.5;
const PASSES = 4;
/** Distance within which blockers can affect the worker's next step. */
const WORKER_REACH = 120;
/** Distance within which enemies take blockers into account. */
const HAZARD_REACH = 260;
/** Distance within which blockers matter for a dropped item; covers the whole search of `findReachableGround`. */
const LANDING_REACH = 260;
const SHUT_GATE_MARGIN = 24;
const CELL_SIZE = 128;

interface RunMovementNeeds extends Pick<RunContext, 'level'> {
  facts: Pick<RunFacts, 'worldWidth' | 'worldHeight' | 'useLevel1Ftue'>;
  worker: Point & { readonly position: { set(x: number, y: number): void } };
  goals: Pick<RunGoals, 'areGoalsMet'>;
}

/** Keeps the worker and the enemies out of everything that blocks their way. */
export class RunMovement {
  /** Blockers of the whole level, kept up to date during the run. */
  readonly blockers: MovementBlockers;
  /** The same blockers by position, except the gate: a level has hundreds, and only those nearby matter. */
  private readonly grid = new PointGrid<Readonly<BlockerRect>>(CELL_SIZE);
  private indexedObstacles = 0;
  private readonly largest: Size = { width: 0, height: 0 };
  private readonly area: GridArea = { left: 0, right: 0, top: 0, bottom: 0 };
  /** Blockers around the worker, all in the `obstacles` list. */
  private readonly near: MovementBlockers & { readonly obstacles: Readonly<BlockerRect>[] };
  private readonly nearHazard: Readonly<BlockerRect>[] = [];
  private readonly start: Point = { x: 0, y: 0 };
  private readonly end: Point = { x: 0, y: 0 };
  private readonly hit: SweepHit = { blocker: null, progress: 1 };
  private readonly wayOut: WayOut = { normalX: 0, normalY: 0, depth: 0 };

  constructor(private readonly needs: RunMovementNeeds) {
    const { level, facts, goals } = needs;
    const { worldWidth, worldHeight, useLevel1Ftue } = facts;
    const shutGate = [growRect(level.gate, SHUT_GATE_MARGIN)];
    const nothing = { treeCropBlockers: [], waterBlockers: [], windmillBlockers: [], tutorialGateBlocker: [] };
    this.blockers = {
      worldWidth,
      worldHeight,
      obstacles: level.obstacles,
      treeCropBlockers: [],
      waterBlockers: waterBlockersFromLevel(level),
      windmillBlockers: buildingBlockersFromLevel(level),
      get tutorialGateBlocker() {
        return useLevel1Ftue && !goals.areGoalsMet() ? shutGate : nothing.tutorialGateBlocker;
      },
    };
    this.near = { worldWidth, worldHeight, obstacles: [], ...nothing };
    for (const blocker of [...this.blockers.waterBlockers, ...this.blockers.windmillBlockers]) this.index(blocker);
  }

  /** Frees the worker if a hit or a tree that has just appeared has left him inside a blocker. */
  update(): void {
    this.resolveWorldCollision();
  }

  /** Blocks the way with the crop's trunk until it is cut, if the level asks for that. */
  addTreeCropBlocker(placement: Readonly<CropPlacement>): void {
    const trunk = addTreeCropBlocker(this.blockers.treeCropBlockers, placement);
    if (trunk) this.index(trunk);
  }

  removeTreeCropBlocker(cropId: string): void {
    const trunk = removeTreeCropBlocker(this.blockers.treeCropBlockers, cropId);
    if (trunk) this.grid.remove(trunk);
  }

  clampWorldX(x: number): number {
    return clampWithMargin(x, this.needs.facts.worldWidth, PLAYER_RADIUS);
  }

  clampWorldY(y: number): number {
    return clampWithMargin(y, this.needs.facts.worldHeight, PLAYER_RADIUS);
  }

  /**
   * Moves the worker out of blockers. With `previous`, his position before this step, he also stops at blockers in
   * between.
   */
  resolveWorldCollision(previous?: Readonly<Point>): void {
    this.findAround(this.needs.worker, WORKER_REACH, this.near.obstacles);
    if (previous) this.resolveSweptWorldCollision(previous);
    this.leaveBlockers();
  }

  /** Pushes the worker straight away from the point, by `distance` or up to the first blocker. */
  pushAwayFrom({ x, y }: Readonly<Point>, distance: number): void {
    const { worker } = this.needs;
    const { x: fromX, y: fromY } = worker;
    const gap = Math.hypot(fromX - x, fromY - y);
    if (gap === 0) return;
    const way = distance / gap;
    this.findAround(worker, WORKER_REACH, this.near.obstacles);
    this.moveStraight(this.clampWorldX(fromX + (fromX - x) * way), this.clampWorldY(fromY + (fromY - y) * way));
    if (!isFreePosition(worker.x, worker.y, PLAYER_RADIUS, this.near)) worker.position.set(fromX, fromY);
  }

  /** Returns where an item lands that falls off the worker: near the target, and always within his reach. */
  findLandingPlace(target: Readonly<Point>): Point {
    const { worker } = this.needs;
    const obstacles = [...this.findAround(worker, LANDING_REACH, this.nearHazard)];
    return findReachableGround({ from: worker, target, radius: PLAYER_RADIUS, blockers: { ...this.near, obstacles } });
  }

  /** Returns the blockers around an enemy. The list is reused by the next call. */
  getHazardWorldBlockers(hazard: Readonly<Point>): readonly Readonly<Rect>[] {
    return this.findAround(hazard, HAZARD_REACH, this.nearHazard);
  }

  resolveHazardWorldCollision(hazard: Hazard, blockers: readonly Readonly<Rect>[]): void {
    if (hazard.isRooted) return;
    for (let pass = 0; pass < PASSES; pass++) {
      let hasMoved = false;
      for (const blocker of blockers) if (hazard.resolveBlockerCollision(blocker)) hasMoved = true;
      if (!hasMoved) return;
    }
  }

  /** Moves the worker along one axis after the other, so that he slides along walls. */
  private resolveSweptWorldCollision(previous: Readonly<Point>): void {
    const { worker } = this.needs;
    const { x, y } = worker;
    if (Math.abs(x - previous.x) <= NO_LENGTH && Math.abs(y - previous.y) <= NO_LENGTH) return;
    worker.position.set(previous.x, previous.y);
    this.resolveSweptWorldAxis(x, previous.y);
    this.resolveSweptWorldAxis(worker.x, y);
  }

  private resolveSweptWorldAxis(x: number, y: number): void {
    const { start, end, hit, near } = this;
    this.moveStraight(x, y);
    if (hit.blocker) tryBoundaryStepAround(this.needs.worker, hit, start, end, PLAYER_RADIUS, near);
  }

  /** Moves the worker up to the first blocker, which `hit` then holds. */
  private moveStraight(x: number, y: number): void {
    const { start, end, hit, near } = this;
    const { worker } = this.needs;
    start.x = worker.x;
    start.y = worker.y;
    end.x = x;
    end.y = y;
    resetSweepHit(hit);
    const length = distanceBetween(start, end);
    if (length <= NO_LENGTH) return;
    sweepAgainstBlockers(hit, start, end, PLAYER_RADIUS, near);
    if (!hit.blocker) {
      worker.position.set(x, y);
      return;
    }
    const way = Math.max(0, hit.progress - SKIN / length);
    worker.position.set(start.x + (x - start.x) * way, start.y + (y - start.y) * way);
  }

  /**
   * Pushes the worker out of blockers. If that only pushes him from one into the next, moves him to the nearest free
   * ground.
   */
  private leaveBlockers(): void {
    const { worker } = this.needs;
    const { x, y } = worker;
    let isPushed = false;
    for (let pass = 0; pass < PASSES && this.pushOutOfAll(); pass++) isPushed = true;
    worker.position.set(this.clampWorldX(worker.x), this.clampWorldY(worker.y));
    if (!isPushed || isFreePosition(worker.x, worker.y, PLAYER_RADIUS, this.near)) return;
    worker.position.set(x, y);
    moveToFreePosition(worker, PLAYER_RADIUS, this.blockers);
  }

  private pushOutOfAll(): boolean {
    let hasMoved = false;
    for (const blocker of this.near.obstacles) if (this.depenetrateRect(blocker)) hasMoved = true;
    return hasMoved;
  }

  /** Returns whether the worker had to move. */
  private depenetrateRect(rect: Readonly<Rect>): boolean {
    const { wayOut } = this;
    const { worker } = this.needs;
    if (!writeWayOut(wayOut, worker, PLAYER_RADIUS, rect)) return false;
    const way = wayOut.depth + SKIN;
    worker.position.set(worker.x + wayOut.normalX * way, worker.y + wayOut.normalY * way);
    return true;
  }

  /** Refills `out` with all blockers within `reach` of the point, and some that are further away. */
  private findAround(
    { x, y }: Readonly<Point>,
    reach: number,
    out: Readonly<BlockerRect>[],
  ): readonly Readonly<BlockerRect>[] {
    const { obstacles, tutorialGateBlocker } = this.blockers;
    // Obstacles are added to the level's list while the field awakens.
    for (; this.indexedObstacles < obstacles.length; this.indexedObstacles++) {
      const obstacle = obstacles[this.indexedObstacles];
      if (obstacle) this.index(obstacle);
    }
    const { area, largest } = this;
    area.left = x - reach - largest.width;
    area.right = x + reach;
    area.top = y - reach - largest.height;
    area.bottom = y + reach;
    this.grid.findIn(area, out);
    for (const blocker of tutorialGateBlocker) out.push(blocker);
    return out;
  }

  /** Indexes the blocker by its top left corner; searches make up for that with the largest blocker's size. */
  private index(blocker: Readonly<BlockerRect>): void {
    const { largest } = this;
    largest.width = Math.max(largest.width, blocker.width);
    largest.height = Math.max(largest.height, blocker.height);
    this.grid.add(blocker);
  }
}
