import { expect, test } from 'vitest';
import { createNewLevel } from '../../../src/editor/manager/LevelOrder.ts';
import type { CropType } from '../../../src/game/levels/CropCatalog.ts';
import { getCropDefinition } from '../../../src/game/levels/CropCatalog.ts';
import { findFieldYield } from '../../../src/game/levels/FieldYield.ts';
import type { AwakeningTier, CatalogLevel, CropPlacement } from '../../../src/game/levels/LevelDefinition.ts';

function crops(cropType: CropType, count: number, awakeningTier: AwakeningTier = 0, y = 300): CropPlacement[] {
  return Array.from({ length: count }, (_, index) => ({
    id: `${cropType}-${index}`,
    cropType,
    x: 100 + 40 * index,
    y,
    awakeningTier,
  }));
}

const awakeningOf = (cropType: CropType) => getCropDefinition(cropType).awakeningAmount;
/** Number of carrots whose harvest wakes the crops of the next tier. */
const WAKING_CARROTS = Math.ceil(25 / awakeningOf('Carrot'));

const pen = { id: 'pen', kind: 'fence', x: 0, y: 400, width: 1200, height: 24 } as const;
const windmill = { id: 'mill', x: 600, y: 1200 };

test.each<{ what: string; level: Partial<CatalogLevel>; corn?: number; flour?: number }>([
  { what: 'crops that are there from the start', level: { cropPlacements: crops('Corn', 3) }, corn: 3 },
  {
    what: 'crops whatever lies far outside the field',
    level: { cropPlacements: crops('Corn', 3), obstacles: [{ ...pen, x: 1e17 }] },
    corn: 3,
  },
  { what: 'no crops behind a fence', level: { cropPlacements: crops('Corn', 3), obstacles: [pen] }, corn: 0 },
  {
    what: 'no crops for which the harvest is too small',
    level: { cropPlacements: [...crops('Carrot', WAKING_CARROTS - 1), ...crops('Corn', 3, 25)] },
    corn: 0,
  },
  {
    what: 'crops that the harvest wakes, tier by tier',
    level: {
      cropPlacements: [
        ...crops('Carrot', WAKING_CARROTS),
        ...crops('Carrot', WAKING_CARROTS, 25),
        ...crops('Corn', 3, 25),
        ...crops('Corn', 2, 50, 200),
      ],
    },
    corn: 5,
  },
  {
    what: 'no crops of a later tier in a tutorial',
    level: {
      cropPlacements: [...crops('Carrot', WAKING_CARROTS), ...crops('Corn', 3, 25)],
      isTutorial: true,
      ftueVersion: 'v2',
    },
    corn: 0,
  },
  {
    what: 'the crops of the guided path, and those that it wakes',
    level: {
      cropPlacements: [...crops('Corn', 9), ...crops('Corn', 3, 25), ...crops('Corn', 3, 50)],
      isTutorial: true,
    },
    corn: 4,
  },
  { what: 'no flour without a windmill', level: { cropPlacements: crops('Wheat', 11) }, flour: 0 },
  { what: 'a sack of flour for five sheaves', level: { cropPlacements: crops('Wheat', 11), windmill }, flour: 2 },
])('a run yields $what', ({ level, corn = 0, flour = 0 }) => {
  const { countOf } = findFieldYield({ ...createNewLevel([]), ...level });
  expect([countOf('Corn'), countOf('Flour')]).toEqual([corn, flour]);
});

test('the goals alone wake the field less than the whole harvest', () => {
  const cropPlacements = [...crops('Wheat', 11), ...crops('Carrot', 4)];
  const goal = [
    { cropType: 'Flour' as const, count: 1 },
    { cropType: 'Carrot' as const, count: 2 },
  ];
  const level = { ...createNewLevel([]), cropPlacements, goal, windmill };
  const [wheat, carrot] = [awakeningOf('Wheat'), awakeningOf('Carrot')];
  expect(findFieldYield(level).awakening).toEqual({
    byGoals: 5 * wheat + 2 * carrot,
    byAll: 11 * wheat + 4 * carrot,
  });
  expect(findFieldYield({ ...level, isTutorial: true, ftueVersion: 'v2' }).awakening).toEqual({ byGoals: 0, byAll: 0 });
});
