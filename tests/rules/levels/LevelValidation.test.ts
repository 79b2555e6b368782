import { describe, expect, test } from 'vitest';
import type { LevelDefinition } from '../../../src/game/levels/LevelDefinition.ts';
import { normalizeLevelDefinition } from '../../../src/game/levels/LevelNormalizer.ts';
import { assertEditedLevelKeepsFields, validateEditedLevel } from '../../../src/game/levels/LevelValidation.ts';

const carrot = { id: 'carrot', cropType: 'Carrot', x: 300, y: 300 };
const tree = { id: 'tree', cropType: 'Tree', x: 300, y: 300 };
const rock = { id: 'rock', kind: 'rock', x: 0, y: 0, width: 10, height: 10 };
const place = { id: 'a', x: 1, y: 2 };

/** A small valid level with some of its fields replaced by whatever a file may hold. */
function levelWith(fields: Record<string, unknown> = {}): LevelDefinition {
  const level: Record<string, unknown> & LevelDefinition = {
    id: 'level-9',
    name: 'Level 9',
    isTutorial: false,
    durationSeconds: 95,
    starThresholds: { threeStarsRemainingSeconds: 50, twoStarsRemainingSeconds: 20 },
    groundColor: 0x94a862,
    gate: { x: 0, y: 0, width: 132, height: 54 },
    obstacles: [],
    cropPlacements: [],
    goal: [],
  };
  return Object.assign(level, fields);
}

describe('the check of an edited level', () => {
  test.each<[Record<string, unknown>, string]>([
    [{ foo: 1 }, 'level.foo is not a supported level field'],
    [{ id: 'level-8' }, 'edited level id must remain level-9'],
    [{ name: '  ' }, 'level.name must be a non-empty string'],
    [{ isTutorial: 'no' }, 'level.isTutorial must be a boolean'],
    [{ durationSeconds: Number.NaN }, 'level.durationSeconds must be a finite number'],
    [{ ftueVersion: 'v3' }, 'level.ftueVersion has an invalid value'],
    [{ starThresholds: [] }, 'Level level-9 starThresholds must be an object.'],
    [{ gate: null }, 'level.gate must be an object'],
    [{ gate: { x: 0, y: 0, width: 0, height: 5 } }, 'level.gate.width must be greater than zero'],
    [{ obstacles: [rock, null] }, 'level.obstacles must be an array of objects'],
    [{ obstacles: [rock, rock, { ...rock, tint: 1 }] }, 'level.obstacles[2].tint is not a supported level field'],
    [
      { obstacles: [{ ...rock, awakeningTier: 30 }] },
      'level.obstacles[0].awakeningTier must be one of 0, 25, 50, 75, or 100',
    ],
    [{ cropPlacements: [{ ...carrot, id: 'a b' }] }, 'level.cropPlacements[0].id must match /^[A-Za-z0-9_-]+$/'],
    [
      { cropPlacements: [{ ...carrot, cropType: 'Flour' }] },
      'level.cropPlacements[0].cropType has an unknown crop type',
    ],
    [
      { cropPlacements: [{ ...carrot, cropStyle: 1 }] },
      'level.cropPlacements[0].cropStyle must be an object when present',
    ],
    [
      { cropPlacements: [{ ...carrot, cropStyle: { poolCount: 'x' } }] },
      'level.cropPlacements[0].cropStyle.poolCount must be a finite number',
    ],
    [{ cropPlacements: [{ ...tree, treeSkin: 'pink' }] }, 'level.cropPlacements[0].treeSkin has an invalid tree skin'],
    [
      { cropPlacements: [{ ...carrot, treeSkin: 'dark-tree-2' }] },
      'level.cropPlacements[0].treeSkin can be used only on Tree crops',
    ],
    [
      { cropPlacements: [{ ...carrot, blocksMovementUntilCut: false }] },
      'level.cropPlacements[0].blocksMovementUntilCut can be used only on Tree or Bush crops',
    ],
    [{ goal: [{ cropType: 'carrot', count: 1 }] }, 'level.goal[0].cropType has an unknown crop type'],
    [{ goal: [{ cropType: 'Carrot', count: 1.5 }] }, 'level.goal[0].count must be a positive integer'],
    [{ pickupPlacements: null }, 'level.pickupPlacements must be an array of objects'],
    [{ enemies: [{ ...place, kind: 'chomp' }] }, 'level.enemies[0].awakeningTier must be one of 0, 25, 50, 75, or 100'],
    [{ groundDecor: [{ ...place, kind: 'oak', scale: 1 }] }, 'level.groundDecor[0].kind has an invalid value'],
    [
      { grassStrokes: [{ id: 'a', points: [{ x: 1, y: 1 }, { x: 1 }], density: 3 }] },
      'level.grassStrokes[0].points[1].y must be a finite number',
    ],
    [{ windmill: [] }, 'level.windmill must be an object when present'],
    [{ roadCells: [{ column: 1.5, row: 1 }] }, 'level.roadCells[0].column must be an integer'],
    [{ gardenBedMode: { enabled: 1 } }, 'level.gardenBedMode.enabled must be a boolean when present'],
    [{ gardenBedMode: { biteRadius: null } }, 'level.gardenBedMode.biteRadius must be a finite number'],
    [{ worldWidth: -100, waterCells: [] }, 'Invalid road grid world size -100.'],
  ])('%j: %s', (fields, message) => {
    expect(() => validateEditedLevel(levelWith(fields), 'level-9')).toThrow(new Error(message));
  });

  test('lets levels place things freely', () => {
    const level = levelWith({
      worldWidth: -100,
      obstacles: [{ ...rock, x: 5000 }],
      cropPlacements: [carrot, carrot],
      goal: [
        { cropType: 'dark_tree', count: 1 },
        { cropType: 'Flour', count: 2 },
      ],
    });
    expect(() => validateEditedLevel(level, 'level-9')).not.toThrow();
  });

  test('an edit may add fields but not drop one', () => {
    const plain = levelWith();
    const lit = levelWith({ lanterns: [] });
    expect(() => assertEditedLevelKeepsFields(plain, lit)).not.toThrow();
    expect(() => assertEditedLevelKeepsFields(lit, plain)).toThrow('edited level must include level.lanterns');
  });
});

describe('the catalogue copy', () => {
  test.each<[Record<string, unknown>, string]>([
    [{ cropPlacements: undefined }, 'Level level-9 cropPlacements must be an array of objects'],
    [
      { cropPlacements: [{ ...carrot, cropType: 'Kale' }] },
      'Level level-9 crop placement carrot has unknown crop type "Kale".',
    ],
    [
      { cropPlacements: [{ ...tree, blocksMovementUntilCut: 1 }] },
      'Level level-9 crop placement tree blocksMovementUntilCut must be a boolean when present.',
    ],
    [
      { cropPlacements: [{ ...carrot, blocksMovementUntilCut: true }] },
      'Level level-9 crop placement carrot can define blocksMovementUntilCut only when cropType is "Tree" or "Bush".',
    ],
    [
      { cropPlacements: [{ ...tree, treeSkin: 'pink' }] },
      'Level level-9 crop placement tree has unknown tree skin "pink".',
    ],
    [
      { cropPlacements: [{ ...carrot, treeSkin: 'dark-tree-2' }] },
      'Level level-9 crop placement carrot can define treeSkin only when cropType is "Tree".',
    ],
    [{ goal: [{ cropType: 'Kale', count: 1 }] }, 'Level level-9 goal has unknown crop type "Kale".'],
    [{ pickupPlacements: [{ ...place, id: ' ', kind: 'time' }] }, 'Level level-9 pickup placement has an invalid id.'],
    [
      { pickupPlacements: [{ ...place, kind: 'key' }] },
      'Level level-9 pickup placement a has unknown pickup kind "key".',
    ],
    [{ windmill: { id: 'mill', x: '1', y: 1 } }, 'Level level-9 windmill placement mill must have finite coordinates.'],
    [{ waterCells: {} }, 'Level level-9 waterCells must be an array when present.'],
    [{ foo: 1 }, 'level.foo is not a supported level field'],
  ])('%j: %s', (fields, message) => {
    expect(() => normalizeLevelDefinition(levelWith(fields))).toThrow(new Error(message));
  });

  test('has its defaults filled in and shares nothing with the original', () => {
    const original = levelWith({
      starThresholds: { threeStarsRemainingSeconds: 50, twoStarsRemainingSeconds: 20, note: 'dropped' },
      obstacles: [rock],
      cropPlacements: [{ ...carrot, cropStyle: { poolCount: 2 } }],
      goal: [{ cropType: 'dark_tree', count: 1 }],
      boundaryStrokes: [{ id: 'edge', points: [{ x: 0, y: 0 }], density: 5 }],
      waterCells: [{ column: 0, row: 0 }],
      gardenBedMode: { enabled: true },
    });
    const before = structuredClone(original);
    const copy = normalizeLevelDefinition(original);
    expect(copy).toStrictEqual({
      ...before,
      starThresholds: { threeStarsRemainingSeconds: 50, twoStarsRemainingSeconds: 20 },
      obstacles: [{ ...rock, awakeningTier: 0 }],
      cropPlacements: [{ ...carrot, cropStyle: { poolCount: 2 }, awakeningTier: 0 }],
      goal: [{ cropType: 'Dark Tree', count: 1 }],
      worldWidth: 1200,
      worldHeight: 1800,
      pickupPlacements: [],
      enemies: [],
      groundRegions: [],
      groundDecor: [],
      grassClumps: [],
      grassStrokes: [],
      lanterns: [],
    });

    overwriteNumbers(copy);
    expect(original).toStrictEqual(before);
  });
});

/** Changes every number at any depth. */
function overwriteNumbers(value: object): void {
  for (const [key, inner] of Object.entries(value)) {
    if (typeof inner === 'number') Object.assign(value, { [key]: -1 });
    else if (typeof inner === 'object' && inner !== null) overwriteNumbers(inner);
  }
}
