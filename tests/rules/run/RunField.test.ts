/*
 * Pins down two rules of the field: when grass hides the player, and where the floor of a forest
 * may scatter its spots. The grass cases build rings of clumps around a player at (500, 500) and
 * vary their number, distance and arc. The floor cases scatter over one small level with 40 trees,
 * a rock and a gate, and measure each spot against them.
 */
import { describe, expect, it } from 'vitest';
import type { Point } from '../../../src/game/core/Geometry.ts';
import { distanceBetween } from '../../../src/game/core/Geometry.ts';
import type { CropPlacement, LevelDefinition } from '../../../src/game/levels/LevelDefinition.ts';
import { DEFAULT_STAR_THRESHOLDS } from '../../../src/game/levels/StarThresholds.ts';
import { ForestFloor } from '../../../src/game/screens/run/field/ForestFloor.ts';
import { isPlayerHiddenByThickGrass } from '../../../src/game/screens/run/field/GrassStealth.ts';

describe('grass', () => {
  /** Returns clumps on a circle between two angles, which are given as fractions of a full turn. */
  const ring = (count: number, radius: number, from = 0, to = 1): Point[] =>
    Array.from({ length: count }, (_, i) => {
      // The added half puts each clump in the middle of its share of the arc, so that none lies on
      // either end.
      const angle = 2 * Math.PI * (from + ((to - from) * (i + 0.5)) / count);
      return { x: 500 + Math.cos(angle) * radius, y: 500 + Math.sin(angle) * radius };
    });

  // The first three rows fix the counts: ten clumps hide him when three of them are at 43. Nine in
  // all are too few, and so are two near ones, even with twenty at 69. The last row shows that
  // fifty clumps at 71 add nothing.
  it.each([
    ['hides him where it is thick', [...ring(7, 69), ...ring(3, 43)], true],
    ['does not where it is thin', [...ring(6, 69), ...ring(3, 43)], false],
    ['does not when he stands in a clearing', [...ring(20, 69), ...ring(2, 43)], false],
    ['does not on one side of him', ring(20, 40, -0.2, 0.2), false],
    ['does not at its edge', [...ring(20, 69, -0.26, 0.26), ...ring(3, 20)], false],
    ['does not count from afar', [...ring(3, 43), ...ring(50, 71)], false],
  ])('%s', (_, clumps, isHidden) => {
    expect(isPlayerHiddenByThickGrass({ x: 500, y: 500 }, clumps)).toBe(isHidden);
  });
});

describe('the floor of a forest', () => {
  const trees: CropPlacement[] = Array.from({ length: 40 }, (_, i) => ({
    id: `tree-${i}`,
    cropType: 'Tree',
    x: 100 + (i % 8) * 140,
    y: 100 + Math.floor(i / 8) * 160,
  }));
  const level: LevelDefinition = {
    id: 'forest',
    name: 'Forest',
    isTutorial: false,
    durationSeconds: 60,
    starThresholds: DEFAULT_STAR_THRESHOLDS,
    groundColor: 0,
    gate: { x: 500, y: 400, width: 132, height: 54 },
    obstacles: [{ id: 'rock', kind: 'rock', x: 200, y: 150, width: 150, height: 150 }],
    cropPlacements: trees,
    goal: [],
    roadCells: [{ column: 5, row: 7 }],
  };
  const world = { worldWidth: 1200, worldHeight: 1800 };
  const scatter = { seed: 7, perTree: 0.72, triesEach: 9, cropClearance: 42, firstDraw: 23, drawsPerTry: 17 };

  it('is the same in every run, and free where the player needs to see', () => {
    const spots = new ForestFloor(level, world).scatter(scatter);
    // 40 trees at 0.72 each come to 28.8, and 29 spots are expected.
    expect(spots).toHaveLength(29);
    expect(new ForestFloor(level, world).scatter(scatter)).toEqual(spots);
    for (const spot of spots) {
      expect(Math.min(...trees.map((tree) => distanceBetween(tree, spot)))).toBeGreaterThanOrEqual(42);
      // The point is the middle of the world, 1200 / 2 and 1800 / 2.
      expect(distanceBetween(spot, { x: 600, y: 900 })).toBeGreaterThanOrEqual(54);
      // The rock spans 200 to 350 and 150 to 300, and a margin of 18 is kept on each side of it.
      expect(spot.x > 182 && spot.x < 368 && spot.y > 132 && spot.y < 318).toBe(false);
      // The gate spans 500 to 632 and 400 to 454. Its margin is wider, 92 on each side.
      expect(spot.x > 408 && spot.x < 724 && spot.y > 308 && spot.y < 546).toBe(false);
    }
  });

  it('is bare without trees', () => {
    expect(new ForestFloor({ ...level, cropPlacements: [] }, world).scatter(scatter)).toEqual([]);
  });
});
