/*
 * Checks edited levels against the rules for their fields, and checks the copy that is normalised
 * for the catalogue. Nearly every case starts from the small valid level of levelWith and replaces
 * a few fields, so that a single fault decides the message. The validator throws at a fault and
 * names the file and the path of the field. The normaliser instead returns a new level with
 * defaults filled in, which must not share objects with its source.
 */
import { describe, expect, test } from 'vitest';
import type { LevelDefinition } from '../../../src/game/levels/LevelDefinition.ts';
import { normalizeLevelDefinition } from '../../../src/game/levels/LevelNormalizer.ts';
import { assertEditedLevelKeepsFields, validateEditedLevel } from '../../../src/game/levels/LevelValidation.ts';

const carrot = { id: 'carrot', cropType: 'Carrot', x: 300, y: 300 };
const tree = { id: 'tree', cropType: 'Tree', x: 300, y: 300 };
const rock = { id: 'rock', kind: 'rock', x: 0, y: 0, width: 10, height: 10 };
const place = { id: 'a', x: 1, y: 2 };
/**
 * Used in both the road list and the water list of one case, to make them overlap.
 */
const cell = { column: 2, row: 2 };
/** This crop is on the first cell of the level grid. */
const wet = { ...carrot, x: 0, y: 0 };
/** The middle cell of the field. It begins 64 px above the centre, and crops must stay 22 px away from it. */
const pond = [{ column: 5, row: 7 }];
/**
 * The lowest y at which a crop may still stand north of the pond: the water begins at 900 - 64 =
 * 836, and 22 px of distance leave 814. Exactly 814 is accepted, and 814.01 is refused.
 */
const shoreY = 900 - 64 - 22;

/** Returns a small valid level in which some fields are replaced, possibly by invalid values. */
function levelWith(fields: Record<string, unknown> = {}): LevelDefinition {
  // The wider type lets tests put in unknown fields and wrong types, while the result still passes
  // as a LevelDefinition.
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
  // A field given as undefined overwrites the valid value too, which is how the cases for a
  // missing id and missing crops are made. The object is built anew in each call, so changing one
  // level leaves the base values of the next intact.
  return Object.assign(level, fields);
}

describe('the check of a level names file and field', () => {
  // Indices in the messages count from zero within the list at fault: the water cell that is also
  // a road cell is the second one, hence waterCells[1]. The gate cases go past the edge by their
  // size: 1100 + 132 = 1232 exceeds the default width of 1200, and 900 + 54 = 954 exceeds the
  // given height of 900. Water on the first cell also lies under the default gate, so the case
  // with the wet crop shows that crops are checked before the gate.
  test.each<[Record<string, unknown>, string]>([
    [{ foo: 1 }, 'foo is not a supported level field'],
    [{ id: undefined }, 'id must match /^[A-Za-z0-9_-]+$/'],
    [{ id: 'level-8' }, 'id must remain level-9'],
    [{ name: '  ' }, 'name must be a non-empty string'],
    [{ isTutorial: 'no' }, 'isTutorial must be a boolean'],
    [{ durationSeconds: Number.NaN }, 'durationSeconds must be a finite number'],
    [{ durationSeconds: 0 }, 'durationSeconds must be greater than zero'],
    [{ durationSeconds: 1e9 }, 'durationSeconds must be 3600 at most'],
    [{ ftueVersion: 'v3' }, 'ftueVersion has an invalid value'],
    [{ worldWidth: -100 }, 'worldWidth must be greater than zero'],
    [{ starThresholds: [] }, 'starThresholds must be an object'],
    [{ gate: null }, 'gate must be an object'],
    [{ gate: { x: 0, y: 0, width: 0, height: 5 } }, 'gate.width must be greater than zero'],
    [{ gate: { x: 1100, y: 0, width: 132, height: 54 } }, 'gate must lie inside the field'],
    [{ gate: { x: 0, y: 900, width: 132, height: 54 }, worldHeight: 900 }, 'gate must lie inside the field'],
    [{ obstacles: [rock, null] }, 'obstacles must be an array of objects'],
    [{ obstacles: [rock, rock, { ...rock, tint: 1 }] }, 'obstacles[2].tint is not a supported level field'],
    [
      { obstacles: [{ ...rock, awakeningTier: 30 }] },
      'obstacles[0].awakeningTier must be one of 0, 25, 50, 75, or 100',
    ],
    [{ cropPlacements: undefined }, 'cropPlacements must be an array of objects'],
    [{ cropPlacements: [{ ...carrot, id: 'a b' }] }, 'cropPlacements[0].id must match /^[A-Za-z0-9_-]+$/'],
    [{ cropPlacements: [{ ...carrot, cropType: 'Flour' }] }, 'cropPlacements[0].cropType has an unknown crop type'],
    [{ cropPlacements: [{ ...carrot, cropStyle: 1 }] }, 'cropPlacements[0].cropStyle must be an object when present'],
    [
      { cropPlacements: [{ ...carrot, cropStyle: { poolCount: 'x' } }] },
      'cropPlacements[0].cropStyle.poolCount must be a finite number',
    ],
    [{ cropPlacements: [{ ...tree, treeSkin: 'pink' }] }, 'cropPlacements[0].treeSkin has an invalid tree skin'],
    [
      { cropPlacements: [{ ...carrot, treeSkin: 'dark-tree-2' }] },
      'cropPlacements[0].treeSkin can be used only on Tree crops',
    ],
    [
      { cropPlacements: [{ ...tree, blocksMovementUntilCut: 1 }] },
      'cropPlacements[0].blocksMovementUntilCut must be a boolean when present',
    ],
    [
      { cropPlacements: [{ ...carrot, blocksMovementUntilCut: false }] },
      'cropPlacements[0].blocksMovementUntilCut can be used only on Tree or Bush crops',
    ],
    [{ goal: [{ cropType: 'carrot', count: 1 }] }, 'goal[0].cropType has an unknown crop type'],
    [{ goal: [{ cropType: 'Carrot', count: 1.5 }] }, 'goal[0].count must be a positive integer'],
    [{ pickupPlacements: null }, 'pickupPlacements must be an array of objects'],
    [{ pickupPlacements: [{ ...place, kind: 'key' }] }, 'pickupPlacements[0].kind has an invalid value'],
    [{ enemies: [{ ...place, kind: 'chomp' }] }, 'enemies[0].awakeningTier must be one of 0, 25, 50, 75, or 100'],
    [{ groundDecor: [{ ...place, kind: 'oak', scale: 1 }] }, 'groundDecor[0].kind has an invalid value'],
    [
      { grassStrokes: [{ id: 'a', points: [{ x: 1, y: 1 }, { x: 1 }], density: 3 }] },
      'grassStrokes[0].points[1].y must be a finite number',
    ],
    [{ windmill: [] }, 'windmill must be an object when present'],
    [{ windmill: { id: 'mill', x: '1', y: 1 } }, 'windmill.x must be a finite number'],
    [{ roadCells: [{ column: 1.5, row: 1 }] }, 'roadCells[0].column must be an integer'],
    [{ waterCells: {} }, 'waterCells must be an array of objects'],
    [{ waterCells: [{ column: 11, row: 0 }] }, 'waterCells[0] is outside the road grid bounds'],
    [{ roadCells: [cell], waterCells: [{ column: 1, row: 1 }, cell] }, 'waterCells[1] is a road cell too'],
    [
      { waterCells: [{ column: 0, row: 0 }], cropPlacements: [carrot, wet] },
      'cropPlacements[1] cannot be placed on water',
    ],
    [
      { waterCells: pond, cropPlacements: [{ ...carrot, x: 600, y: shoreY + 0.01 }] },
      'cropPlacements[0] cannot be placed on water',
    ],
    [{ waterCells: [{ column: 0, row: 0 }] }, 'gate cannot be placed on water'],
    [{ gardenBedMode: { enabled: 1 } }, 'gardenBedMode.enabled must be a boolean when present'],
    [{ gardenBedMode: { biteRadius: null } }, 'gardenBedMode.biteRadius must be a finite number'],
  ])('%j: %s', (fields, message) => {
    // An Error object makes toThrow compare the whole message, where a string would accept any
    // message that contains it. The file name comes from the expected id, so it is level-9.json
    // even when the level's own id is missing or different.
    expect(() => validateEditedLevel(levelWith(fields), 'level-9')).toThrow(new Error(`level-9.json: ${message}`));
  });

  test('lets levels place things freely', () => {
    // Marks where the rules end: an obstacle may lie far outside the field, two crops may have the
    // same id, and a crop may stand exactly at the distance kept from water. A goal also accepts
    // names that a placement or the strict spelling would not suggest, such as dark_tree and
    // Flour, although Flour is refused as a placed crop.
    const level = levelWith({
      obstacles: [{ ...rock, x: 5000 }],
      cropPlacements: [carrot, carrot, { ...carrot, x: 600, y: shoreY }],
      waterCells: pond,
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
    // The order of the arguments matters: the level before the edit comes first, and the fields it
    // has must be present in the second.
    expect(() => assertEditedLevelKeepsFields(plain, lit)).not.toThrow();
    expect(() => assertEditedLevelKeepsFields(lit, plain)).toThrow('edited level must include level.lanterns');
  });
});

test('the catalogue copy has its defaults filled in and shares nothing with the original', () => {
  // The extra note must vanish, dark_tree must become Dark Tree, and the obstacle and the crop
  // lack an awakeningTier, which must be filled in with 0. World size and the absent lists are
  // left out so that their defaults show.
  const original = levelWith({
    starThresholds: { threeStarsRemainingSeconds: 50, twoStarsRemainingSeconds: 20, note: 'dropped' },
    obstacles: [rock],
    cropPlacements: [{ ...carrot, cropStyle: { poolCount: 2 } }],
    goal: [{ cropType: 'dark_tree', count: 1 }],
    boundaryStrokes: [{ id: 'edge', points: [{ x: 0, y: 0 }], density: 5 }],
    waterCells: pond,
    gardenBedMode: { enabled: true },
  });
  // A deep copy is needed because comparing the original with itself later would hide a change
  // made to it.
  const before = structuredClone(original);
  const copy = normalizeLevelDefinition(original, 'level-9');
  // toStrictEqual also tells a missing key from one that is undefined, so an absent optional field
  // must not turn up in the copy as undefined.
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

  // Any object with numbers that the copy shared with the original would now hold -1 in both, and
  // the comparison with the snapshot would fail.
  overwriteNumbers(copy);
  expect(original).toStrictEqual(before);
});

/**
 * Goes down through objects and arrays alike, as Object.entries lists the indices of an array as
 * keys. Null has to be excluded because its typeof is object too. Strings and booleans keep their
 * values.
 */
function overwriteNumbers(value: object): void {
  for (const [key, inner] of Object.entries(value)) {
    if (typeof inner === 'number') Object.assign(value, { [key]: -1 });
    else if (typeof inner === 'object' && inner !== null) overwriteNumbers(inner);
  }
}
