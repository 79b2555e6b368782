/*
 * Checks on the real levels that the bonus pickups of a streak find free places near the gate. The
 * blockers of a level are gathered once, and the pickups are then placed one after another, each
 * with the list of places already taken. A place that cannot be found is null, which must not
 * happen on a real level but must on one that is blocked everywhere.
 */
import { expect, it } from 'vitest';
import type { Point } from '../../../src/game/core/Geometry.ts';
import { distanceBetween } from '../../../src/game/core/Geometry.ts';
import { placeStreakBonusPickup } from '../../../src/game/entities/pickups/StreakBonusPlacement.ts';
import { getLevelCatalog } from '../../../src/game/levels/LevelCatalog.ts';
import type { LevelDefinition } from '../../../src/game/levels/LevelDefinition.ts';
import type { MovementBlockers, TreeCropBlocker } from '../../../src/game/levels/MovementBlockers.ts';
import {
  addTreeCropBlocker,
  buildingBlockersFromLevel,
  circleOverlapsAnyBlocker,
  waterBlockersFromLevel,
} from '../../../src/game/levels/MovementBlockers.ts';
import { boundaryTreesClearOfGate } from '../../../src/game/levels/Strokes.ts';

/** Returns everything that blocks the way when a run of the level begins. */
function blockersOf(level: LevelDefinition): MovementBlockers {
  const { worldWidth = 0, worldHeight = 0, obstacles, cropPlacements } = level;
  // What has a higher awakening tier does not block at the start. A missing tier counts as 0.
  const isThere = ({ awakeningTier = 0 }) => awakeningTier === 0;
  const treeCrops: TreeCropBlocker[] = [];
  for (const crop of cropPlacements.filter(isThere)) addTreeCropBlocker(treeCrops, crop);
  return {
    worldWidth,
    worldHeight,
    obstacles: [...obstacles.filter(isThere), ...boundaryTreesClearOfGate(level)],
    treeCropBlockers: treeCrops,
    waterBlockers: waterBlockersFromLevel(level),
    windmillBlockers: buildingBlockersFromLevel(level),
    tutorialGateBlocker: [],
  };
}

function placeAll(level: LevelDefinition, blockers: MovementBlockers, count: number): (Point | null)[] {
  const { id: levelId, gate } = level;
  const startPosition = { x: gate.x + gate.width / 2, y: gate.y - 54 };
  const taken: Point[] = [];
  // The two boosters take turns, one in each lane. With a count of 3 there are six requests, and
  // the fifth, i = 4, is slot 2 of the time booster.
  return Array.from({ length: 2 * count }, (_, i) => {
    const [boosterId, lane] = i % 2 === 0 ? ['time', -1] : ['backpack', 1];
    const slotIndex = Math.floor(i / 2);
    const request = { levelId, boosterId: String(boosterId), slotIndex, count, lane: Number(lane) };
    const spot = placeStreakBonusPickup({ ...request, startPosition, blockers, taken });
    // Later requests must see this place, or two pickups could lie on each other. A failed one
    // takes up nothing.
    if (spot) taken.push(spot);
    return spot;
  });
}

const LEVELS = getLevelCatalog().map((level) => ({ level, blockers: blockersOf(level) }));

it.each([1, 2, 3])('every level has room for the pickups of a streak of %i, clear of each other', (count) => {
  for (const { level, blockers } of LEVELS) {
    const spots = placeAll(level, blockers, count);
    expect(spots, level.id).not.toContain(null);
    for (const [i, spot] of spots.entries()) {
      if (!spot) continue;
      expect(circleOverlapsAnyBlocker(spot.x, spot.y, 28, blockers), level.id).toBe(false);
      expect(level.gate.y - spot.y, `${level.id} keeps its gate free`).toBeGreaterThan(20);
      // A pickup is compared with those before it, so each pair is checked once.
      for (const other of spots.slice(0, i)) expect(distanceBetween(spot, other ?? spot), level.id).toBeGreaterThan(55);
    }
    // The same level and count must give the same places again.
    expect(placeAll(level, blockers, count)).toEqual(spots);
  }
});

it('leaves a pickup out where all is full', () => {
  const [first] = LEVELS;
  if (!first) throw new Error('There are no levels.');
  const { worldWidth: width, worldHeight: height } = first.blockers;
  // One obstacle covers the whole world. The spread makes a new object, so the shared blockers of
  // the level stay as they are.
  const full = { ...first.blockers, obstacles: [{ x: 0, y: 0, width, height }] };
  expect(placeAll(first.level, full, 1)).toEqual([null, null]);
});
