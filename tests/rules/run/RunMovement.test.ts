/*
 * Walks a worker through real levels and checks where collisions, pushes and landing places leave
 * him. Walk ties a bare worker to a RunMovement and to the level's obstacles. Tests place him, add
 * obstacles to the level if they need more, let the movement resolve the collision, and then
 * compare his place or ask whether it is free for his radius.
 */
import { describe, expect, it } from 'vitest';
import { PLAYER_RADIUS } from '../../../src/game/core/GameConstants.ts';
import type { Point } from '../../../src/game/core/Geometry.ts';
import { distanceBetween, rectCenter } from '../../../src/game/core/Geometry.ts';
import { getLevelCatalog } from '../../../src/game/levels/LevelCatalog.ts';
import type { CatalogLevel, ObstaclePlacement } from '../../../src/game/levels/LevelDefinition.ts';
import { isFreePosition, moveToFreePosition } from '../../../src/game/levels/MovementBlockers.ts';
import { boundaryTreesClearOfGate } from '../../../src/game/levels/Strokes.ts';
import { WATER_LEVEL_CONFIG, WATER_LEVEL_ID } from '../../../src/game/levels/test/WaterLevel.ts';
import { RunMovement } from '../../../src/game/screens/run/RunMovement.ts';
import { findLevel } from '../../FindLevel.ts';

/** A worker who walks through a level as it is at the start of a run. */
class Walk {
  /**
   * The arrow function keeps "this" on the Walk, so position.set changes the same x and y that the
   * tests read.
   */
  readonly worker = {
    x: 0,
    y: 0,
    position: {
      set: (x: number, y: number) => {
        this.worker.x = x;
        this.worker.y = y;
      },
    },
  };
  readonly movement: RunMovement;

  constructor(readonly level: CatalogLevel) {
    // An obstacle or crop without a tier counts as tier 0, there from the start. Those of higher
    // tiers are left out.
    const isThere = ({ awakeningTier = 0 }) => awakeningTier === 0;
    // The list is replaced before RunMovement is built, so that both work from the same one. Tests
    // push walls and hedges onto it later and expect the movement to notice them.
    level.obstacles = [...level.obstacles.filter(isThere), ...boundaryTreesClearOfGate(level)];
    const { worldWidth, worldHeight } = level;
    const facts = { worldWidth, worldHeight, useLevel1Ftue: level.id === 'level-1' };
    // Goals that are never met keep the gate of the first level shut, which a test below relies
    // on.
    const goals = { areGoalsMet: () => false };
    this.movement = new RunMovement({ level, facts, goals, worker: this.worker });
    for (const crop of level.cropPlacements.filter(isThere)) this.movement.addTreeCropBlocker(crop);
    this.worker.x = level.gate.x + level.gate.width / 2;
    this.worker.y = level.gate.y - 54;
  }

  static on(levelId: string): Walk {
    const level = findLevel(levelId);
    return new Walk(level);
  }

  get place(): Point {
    return { x: this.worker.x, y: this.worker.y };
  }

  get isFree(): boolean {
    return isFreePosition(this.worker.x, this.worker.y, PLAYER_RADIUS, this.movement.blockers);
  }

  moveBy(x: number, y: number): Point {
    // The getter returns a new object, so this stays the old place when the worker moves on the
    // next line.
    const previous = this.place;
    this.worker.position.set(previous.x + x, previous.y + y);
    this.movement.resolveWorldCollision(previous);
    // The result is the step that is left after the collision, not the step that was asked for.
    return { x: this.worker.x - previous.x, y: this.worker.y - previous.y };
  }
}

describe('the worker', () => {
  it('stands still on free ground at the start of every level, even between two trees', () => {
    for (const level of getLevelCatalog()) {
      const walk = new Walk(level);
      const start = walk.place;
      // This moves the worker itself and returns whether it found a free place.
      expect(moveToFreePosition(walk.worker, PLAYER_RADIUS, walk.movement.blockers)).toBe(true);
      const landing = walk.place;
      expect(Math.hypot(landing.x - start.x, landing.y - start.y), level.id).toBeLessThan(20);
      // Both ways of resolving must agree on what is free. Otherwise he would creep on in each
      // frame while he stands still.
      for (let frame = 0; frame < 5; frame++) walk.movement.resolveWorldCollision();
      expect(walk.place, level.id).toEqual(landing);
    }
  });

  it('cannot walk through the well, but stands free where it fills his buckets', () => {
    const { well, wellBase, wellZone } = WATER_LEVEL_CONFIG;
    const walk = Walk.on(WATER_LEVEL_ID);
    for (const way of [-4, 4]) {
      // He starts 80 before the middle of the base and walks 40 times 4, which is 160. Without a
      // blocker he would end 80 beyond it, and the sign would flip.
      walk.worker.position.set(well.x, wellBase.y - 20 * way);
      for (let frame = 0; frame < 40; frame++) walk.moveBy(0, way);
      expect(Math.sign(walk.place.y - wellBase.y)).toBe(-Math.sign(way));
    }
    walk.worker.position.set(wellZone.x + wellZone.width, wellZone.y + wellZone.height / 2);
    expect(walk.isFree).toBe(true);
  });

  it('comes out of a gap that is too narrow for him once, and stays out', () => {
    const walk = Walk.on('level-35');
    walk.movement.resolveWorldCollision();
    expect(walk.isFree).toBe(true);
    const place = walk.place;
    // No previous place is passed, so he must stay because the ground is free and not because he
    // is put back.
    for (let frame = 0; frame < 5; frame++) walk.movement.resolveWorldCollision();
    expect(walk.place).toEqual(place);
  });

  it.each([
    { name: 'a hedge that comes up under him', around: [] },
    { name: 'hedges on all sides of it too', around: [-1, 1] },
  ])('is pushed to free ground by $name', ({ around }) => {
    const walk = Walk.on('level-3');
    const { x, y } = walk.place;
    // The hedge at (0, 0) is centred on him, 80 by 30. Its neighbours are set 84 and 34 away,
    // which leaves gaps of 4 between them, so he has to get past a neighbour or slip out at a
    // corner.
    const hedge = (dx: number, dy: number): ObstaclePlacement => ({
      id: `hedge-${dx}-${dy}`,
      kind: 'bush',
      x: x - 40 + 84 * dx,
      y: y - 15 + 34 * dy,
      width: 80,
      height: 30,
    });
    walk.level.obstacles.push(hedge(0, 0), ...around.flatMap((side) => [hedge(side, 0), hedge(0, side)]));
    walk.movement.resolveWorldCollision();
    expect(walk.isFree).toBe(true);
    expect(Math.hypot(walk.worker.x - x, walk.worker.y - y)).toBeLessThan(70);
  });

  it('slides along a wall, half a pixel off it', () => {
    const walk = Walk.on('level-3');
    const { x, y } = walk.place;
    walk.level.obstacles.push({ id: 'wall', kind: 'rock', x: x + 20, y: y - 200, width: 20, height: 400 });
    // The wall begins 20 to his right, so of the 12 asked for he gets what his radius and the half
    // pixel leave. The way along the wall stays whole.
    expect(walk.moveBy(12, -6)).toEqual({ x: expect.closeTo(20 - PLAYER_RADIUS - 0.5), y: -6 });
    expect(walk.moveBy(12, -6)).toEqual({ x: expect.closeTo(0), y: -6 });
  });

  it('is not thrown through the trees that he stands beside', () => {
    const walk = Walk.on('level-12');
    const { worker, movement, level } = walk;
    for (const tree of level.obstacles) {
      const trunk = rectCenter(tree);
      worker.position.set(trunk.x, trunk.y);
      // A trunk with no free place near it is skipped, as nobody can stand beside it.
      if (!moveToFreePosition(worker, PLAYER_RADIUS, movement.blockers)) continue;
      const { x, y } = walk.place;
      // The push comes from the mirror image of the trunk, so it drives him straight at the trunk.
      // With the trunk at 100 and him at 140, it comes from 180. He must end less than the full 42
      // away.
      movement.pushAwayFrom({ x: 2 * x - trunk.x, y: 2 * y - trunk.y }, 42);
      movement.update();
      expect(distanceBetween(worker, { x, y }), tree.id).toBeLessThan(42);
    }
  });

  it('finds the gate of the first level shut until he has what it wants', () => {
    const walk = Walk.on('level-1');
    // The shut gate blocks from 24 above its top edge. He walks 240 in all from 54 above it, far
    // more than enough to get through if it were open.
    const edge = walk.level.gate.y - 24 - PLAYER_RADIUS;
    for (let frame = 0; frame < 60; frame++) walk.moveBy(0, 4);
    expect(walk.worker.y).toBeLessThanOrEqual(edge);
    expect(walk.worker.y).toBeGreaterThan(edge - 1);
  });

  it('finds all that fell off him again, between trees and beside ponds', () => {
    for (const level of getLevelCatalog()) {
      const walk = new Walk(level);
      moveToFreePosition(walk.worker, PLAYER_RADIUS, walk.movement.blockers);
      const { x, y } = walk.place;
      for (let angle = 0; angle < 360; angle += 45) {
        const target = { x: x + 90 * Math.cos(angle), y: y + 90 * Math.sin(angle) };
        const place = walk.movement.findLandingPlace(target);
        expect(isFreePosition(place.x, place.y, PLAYER_RADIUS, walk.movement.blockers), level.id).toBe(true);
      }
    }
  });

  it('is thrown nothing into a pocket between trees', () => {
    const walk = Walk.on('level-3');
    const { x, y } = walk.place;
    // A free yard with walls on all sides.
    const wall = (left: number, top: number, width: number, height: number): ObstaclePlacement => {
      return { id: `${left},${top}`, kind: 'rock', x: x + left, y: y + top, width, height };
    };
    // Counted from him, the walls enclose a space from 40 to 100 across and from -40 to 50 down.
    // The target at 70 is free ground, but he can't reach it.
    walk.level.obstacles.push(
      wall(30, -40, 10, 90),
      wall(100, -40, 10, 90),
      wall(30, -50, 80, 10),
      wall(30, 50, 80, 10),
    );
    const place = walk.movement.findLandingPlace({ x: x + 70, y });
    // Left of the near wall means outside the yard, on his own side.
    expect(place.x).toBeLessThan(x + 30);
  });
});
