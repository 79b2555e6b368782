/*
 * Checks what stops the worker: rectangles from obstacles, uncut trees and water, met by a circle
 * that moves from one point to another. A sweep finds the first blocker on the way, and a trees'
 * border may then let the worker step sideways around it instead of stopping. Other tests build
 * the rectangles from crops and water cells. The coordinates are chosen so that the expected
 * numbers follow from the edges and the radius.
 */
import { describe, expect, test } from 'vitest';
import type { Point } from '../../../src/game/core/Geometry.ts';
import type { SweepHit } from '../../../src/game/core/SweptCollision.ts';
import type { CropPlacement, LevelDefinition } from '../../../src/game/levels/LevelDefinition.ts';
import type { MovementBlockers, TreeCropBlocker } from '../../../src/game/levels/MovementBlockers.ts';
import {
  addTreeCropBlocker,
  removeTreeCropBlocker,
  sweepAgainstBlockers,
  tryBoundaryStepAround,
  waterBlockersFromLevel,
} from '../../../src/game/levels/MovementBlockers.ts';
import { DEFAULT_STAR_THRESHOLDS } from '../../../src/game/levels/StarThresholds.ts';

const RADIUS = 15;

/**
 * Starts with an empty world of 1000 by 1000, so a test names only the blockers it is about.
 */
function worldWith(blockers: Partial<MovementBlockers>): MovementBlockers {
  return {
    worldWidth: 1000,
    worldHeight: 1000,
    obstacles: [],
    treeCropBlockers: [],
    waterBlockers: [],
    windmillBlockers: [],
    tutorialGateBlocker: [],
    ...blockers,
  };
}

function at(x: number, y: number): Point {
  return { x, y };
}

test('of two blockers met at once the one from the earlier list counts', () => {
  const tree = { x: 100, y: 0, width: 50, height: 50 };
  // A copy with equal numbers but its own identity, so that toBe can tell which of the two was
  // reported.
  const water = { ...tree };
  // The sweep writes its result into this object. Progress 1 with no blocker stands for the whole
  // way being free.
  const hit: SweepHit = { blocker: null, progress: 1 };
  sweepAgainstBlockers(
    hit,
    { x: 50, y: 25 },
    { x: 150, y: 25 },
    RADIUS,
    worldWith({ waterBlockers: [water], obstacles: [tree] }),
  );
  expect(hit.blocker).toBe(tree);
  // The circle touches the left edge at x = 100 - 15 = 85, which is 35 of the 100 px from 50 to
  // 150.
  expect(hit.progress).toBeCloseTo(0.35);
});

describe('sliding around a border tree', () => {
  // The step height limits how far the worker may be pushed aside. This tree ends at y = 60, so a
  // circle of radius 15 is put down at 60 + 15 + 1 = 76.
  const top = { x: 500, y: 0, width: 100, height: 60, boundaryStepHeight: 18 };
  const left = { x: 0, y: 500, width: 60, height: 100, boundaryStepHeight: 18 };
  const middle = { x: 450, y: 450, width: 100, height: 100, boundaryStepHeight: 18 };
  const rock = { x: 500, y: 0, width: 100, height: 60 };
  const wall = { x: 400, y: 80, width: 300, height: 20 };

  // From y = 68 the step to 76 is 8 px and is allowed. From 60 it is 16 px, still within 18, but
  // at 76 the circle would reach 91 and touch the wall that begins at 80. From 56 it would be 20
  // px, which is too far. The rock has the shape of the top tree but no step height, so it gives
  // no way around.
  test.each([
    { name: 'down from the top edge', tree: top, from: at(480, 68), to: at(510, 68), lands: at(510, 76) },
    { name: 'right from the left edge', tree: left, from: at(68, 480), to: at(68, 510), lands: at(76, 510) },
    { name: 'not into a wall', tree: top, from: at(480, 60), to: at(510, 60), others: [wall], lands: null },
    { name: 'not when it stands out too far', tree: top, from: at(480, 56), to: at(510, 56), lands: null },
    { name: 'not when running straight at the border', tree: top, from: at(550, 80), to: at(550, 70), lands: null },
    { name: 'not around a tree in the middle', tree: middle, from: at(430, 460), to: at(440, 460), lands: null },
    { name: 'not around a rock', tree: rock, from: at(480, 68), to: at(510, 68), lands: null },
  ])('$name', ({ tree, from, to, others = [], lands }) => {
    const blockers = worldWith({ obstacles: [tree, ...others] });
    const out = at(0, 0);
    const slid = tryBoundaryStepAround(out, { blocker: tree, progress: 0.5 }, from, to, RADIUS, blockers);
    // The position in out counts only when the function returns true, so a refusal is turned into
    // null before comparing.
    expect(slid ? out : null).toEqual(lands);
  });
});

test('a tree blocks until it is cut, when it is marked so', () => {
  const tree: CropPlacement = { id: 'tree', cropType: 'Tree', x: 100, y: 100, blocksMovementUntilCut: true };
  const list: TreeCropBlocker[] = [];
  addTreeCropBlocker(list, tree);
  addTreeCropBlocker(list, { ...tree, id: 'free', blocksMovementUntilCut: undefined });
  // The rectangle is centred on the crop across, from 73 to 127, but lies mostly above it, from 57
  // to 103. The tree without the mark adds nothing.
  expect(list).toEqual([{ cropId: 'tree', x: 73, y: 57, width: 54, height: 46 }]);
  expect(removeTreeCropBlocker(list, 'free')).toBeNull();
  expect(removeTreeCropBlocker(list, 'tree')).toMatchObject({ x: 73 });
  expect(list).toEqual([]);
});

test('water stops the worker a little before a north shore', () => {
  const level: LevelDefinition = {
    id: 'pond',
    name: 'Pond',
    isTutorial: false,
    durationSeconds: 60,
    starThresholds: DEFAULT_STAR_THRESHOLDS,
    groundColor: 0,
    gate: { x: 0, y: 0, width: 1, height: 1 },
    obstacles: [],
    cropPlacements: [],
    goal: [],
    waterCells: [
      { column: 0, row: 0 },
      { column: 3, row: 3 },
      { column: 3, row: 4 },
    ],
  };
  // Cells are 128 px wide and high, with the first at -104, -60, so column 3 begins at -104 + 3 *
  // 128 = 280. The cell in row 3 has land to its north and gets an extra strip of 28 px, from 296
  // to 324. The cell below it has water to its north and gets none, and neither does the one in
  // row 0.
  expect(waterBlockersFromLevel(level)).toEqual([
    { x: -104, y: -60, width: 128, height: 128 },
    { x: 280, y: 324, width: 128, height: 128 },
    { x: 280, y: 296, width: 128, height: 28 },
    { x: 280, y: 452, width: 128, height: 128 },
  ]);
});
