import { PLAYER_RADIUS } from '../../core/GameConstants.ts';
import type { Point, Rect } from '../../core/Geometry.ts';
import { clamp } from '../../core/Numbers.ts';
import type { BlockerRect, SweepHit } from '../../core/SweptCollision.ts';
import { resetSweepHit } from '../../core/SweptCollision.ts';
import type { Hazard } from '../../entities/hazards/Hazard.ts';
import type { CropPlacement } from '../../levels/LevelDefinition.ts';
import type { MovementBlockers } from '../../levels/MovementBlockers.ts';
import {
  addTreeCropBlocker,
  isFreePosition,
  moveToFreePosition,
  removeTreeCropBlocker,
  sweepAgainstBlockers,
  tryBoundaryStepAround,
  waterBlockersFromLevel,
} from '../../levels/MovementBlockers.ts';
import { windmillBaseBlocker } from '../../levels/WindmillLayout.ts';
import { clampWithMargin } from '../../levels/WorldSize.ts';
import type { RunContext } from './RunContext.ts';

const NO_MOVE = 1e-6;
/** He stops this far before a wall, and is pushed out of one this much farther than he must. */
const SKIN = 0.5;
const PASSES = 4;
/** What is farther from the worker than this has no part in his next step. */
const REACH = 160;
const SHUT_GATE_MARGIN = 24;

/** Keeps the worker and the enemies out of all that stands in their way. */
export class RunMovement {
  /** Of the whole level, as it is now. */
  readonly blockers: MovementBlockers;
  /** Those around the worker, in one list: a level has hundreds. */
  private readonly near: MovementBlockers & { readonly obstacles: Readonly<BlockerRect>[] };
  private readonly hazardList: Readonly<Rect>[] = [];
  private readonly start: Point = { x: 0, y: 0 };
  private readonly end: Point = { x: 0, y: 0 };
  private readonly hit: SweepHit = { blocker: null, progress: 1 };

  constructor(private readonly run: RunContext) {
    const { level, facts, goals } = run;
    const { worldWidth, worldHeight, hasFirstLevelGuide } = facts;
    const shutGate = [growRect(level.gate, SHUT_GATE_MARGIN)];
    const nothing = { treeCrops: [], water: [], windmill: [], gate: [] };
    this.blockers = {
      worldWidth,
      worldHeight,
      obstacles: level.obstacles,
      treeCrops: [],
      water: waterBlockersFromLevel(level),
      windmill: level.windmill ? [windmillBaseBlocker(level.windmill)] : [],
      get gate() {
        return hasFirstLevelGuide && !goals.areGoalsMet() ? shutGate : nothing.gate;
      },
    };
    this.near = { worldWidth, worldHeight, obstacles: [], ...nothing };
  }

  /** The crop's trunk is in the way until it is cut, where the level wants that. */
  addTreeCropBlocker(placement: Readonly<CropPlacement>): void {
    addTreeCropBlocker(this.blockers.treeCrops, placement);
  }

  removeTreeCropBlocker(cropId: string): void {
    removeTreeCropBlocker(this.blockers.treeCrops, cropId);
  }

  clampWorldX(x: number): number {
    return clampWithMargin(x, this.run.facts.worldWidth, PLAYER_RADIUS);
  }

  clampWorldY(y: number): number {
    return clampWithMargin(y, this.run.facts.worldHeight, PLAYER_RADIUS);
  }

  /**
   * Puts the worker where he may stand. With the place that he came from, his way there is stopped by what lies across
   * it; without one he only leaves what he stands in.
   */
  resolveWorldCollision(previous?: Readonly<Point>): void {
    this.findNearBlockers();
    if (previous) this.resolveSweptWorldCollision(previous);
    this.leaveBlockers();
  }

  /** One list, the same every time and filled anew. */
  hazardBlockers(): readonly Readonly<Rect>[] {
    const { blockers, hazardList } = this;
    hazardList.length = 0;
    appendAll(hazardList, blockers.obstacles);
    appendAll(hazardList, blockers.treeCrops);
    appendAll(hazardList, blockers.water);
    appendAll(hazardList, blockers.windmill);
    appendAll(hazardList, blockers.gate);
    return hazardList;
  }

  /** A cactus never leaves its place. */
  resolveHazardWorldCollision(hazard: Hazard, blockers: readonly Readonly<Rect>[]): void {
    if (hazard.kind === 'cactus') return;
    for (let pass = 0; pass < PASSES; pass++) {
      let hasMoved = false;
      for (const blocker of blockers) if (hazard.resolveBlockerCollision(blocker)) hasMoved = true;
      if (!hasMoved) return;
    }
  }

  /** One axis after the other, so that he slides along walls. */
  private resolveSweptWorldCollision(previous: Readonly<Point>): void {
    const { player } = this.run;
    const { x, y } = player;
    if (Math.abs(x - previous.x) <= NO_MOVE && Math.abs(y - previous.y) <= NO_MOVE) return;
    player.position.set(previous.x, previous.y);
    this.resolveSweptWorldAxis(x, previous.y);
    this.resolveSweptWorldAxis(player.x, y);
  }

  private resolveSweptWorldAxis(x: number, y: number): void {
    const { start, end, hit, near } = this;
    const { player } = this.run;
    start.x = player.x;
    start.y = player.y;
    end.x = x;
    end.y = y;
    const length = Math.hypot(x - start.x, y - start.y);
    if (length <= NO_MOVE) return;
    resetSweepHit(hit);
    sweepAgainstBlockers(hit, start, end, PLAYER_RADIUS, near);
    if (!hit.blocker) {
      player.position.set(x, y);
      return;
    }
    if (tryBoundaryStepAround(player, hit, start, end, PLAYER_RADIUS, near)) return;
    const way = Math.max(0, hit.progress - SKIN / length);
    player.position.set(start.x + (x - start.x) * way, start.y + (y - start.y) * way);
  }

  /** Where pushes only send him from one thing into the next, he goes to the nearest free ground. */
  private leaveBlockers(): void {
    const { player } = this.run;
    const { x, y } = player;
    let isPushed = false;
    for (let pass = 0; pass < PASSES && this.pushOutOfAll(); pass++) isPushed = true;
    player.position.set(this.clampWorldX(player.x), this.clampWorldY(player.y));
    if (!isPushed || isFreePosition(player.x, player.y, PLAYER_RADIUS, this.near)) return;
    player.position.set(x, y);
    moveToFreePosition(player, PLAYER_RADIUS, this.blockers);
  }

  private pushOutOfAll(): boolean {
    let hasMoved = false;
    for (const blocker of this.near.obstacles) if (this.depenetrateRect(blocker)) hasMoved = true;
    return hasMoved;
  }

  /** Away from its nearest point, or through its nearest side when his centre is inside. Whether he had to move. */
  private depenetrateRect({ x, y, width, height }: Readonly<Rect>): boolean {
    const { player } = this.run;
    const nearestX = clamp(player.x, x, x + width);
    const nearestY = clamp(player.y, y, y + height);
    const dx = player.x - nearestX;
    const dy = player.y - nearestY;
    const distance = Math.hypot(dx, dy);
    if (distance >= PLAYER_RADIUS) return false;
    const gap = PLAYER_RADIUS + SKIN;
    if (distance > NO_MOVE) {
      player.position.set(nearestX + (dx / distance) * gap, nearestY + (dy / distance) * gap);
      return true;
    }
    const left = player.x - x;
    const right = width - left;
    const top = player.y - y;
    const bottom = height - top;
    const least = Math.min(left, right, top, bottom);
    if (least === left) player.x = x - gap;
    else if (least === right) player.x = x + width + gap;
    else if (least === top) player.y = y - gap;
    else player.y = y + height + gap;
    return true;
  }

  private findNearBlockers(): void {
    const { blockers, near } = this;
    const { player } = this.run;
    near.obstacles.length = 0;
    appendNear(near.obstacles, blockers.obstacles, player);
    appendNear(near.obstacles, blockers.treeCrops, player);
    appendNear(near.obstacles, blockers.water, player);
    appendNear(near.obstacles, blockers.windmill, player);
    appendNear(near.obstacles, blockers.gate, player);
  }
}

function appendAll<T>(list: T[], items: readonly T[]): void {
  for (const item of items) list.push(item);
}

function appendNear(
  list: Readonly<BlockerRect>[],
  blockers: readonly Readonly<BlockerRect>[],
  { x, y }: Readonly<Point>,
): void {
  for (const blocker of blockers) {
    const isNear =
      blocker.x < x + REACH &&
      blocker.x + blocker.width > x - REACH &&
      blocker.y < y + REACH &&
      blocker.y + blocker.height > y - REACH;
    if (isNear) list.push(blocker);
  }
}

function growRect({ x, y, width, height }: Readonly<Rect>, margin: number): Rect {
  return { x: x - margin, y: y - margin, width: width + 2 * margin, height: height + 2 * margin };
}
