import { describe, expect, test } from 'vitest';
import type { CropType } from '../../../src/game/levels/CropCatalog.ts';
import { findGoalType } from '../../../src/game/levels/CropCatalog.ts';
import { resolvePlacementCropStyle } from '../../../src/game/levels/CropPlacements.ts';
import type { GardenBedMode } from '../../../src/game/levels/GardenBeds.ts';
import { DEFAULT_GARDEN_BED_MODE, resolveGardenBedMode } from '../../../src/game/levels/GardenBeds.ts';
import type { DarkTreeSkin } from '../../../src/game/levels/TreeCrops.ts';
import {
  resolveTreeCropSkin,
  TREE_CROP_SKINS,
  treeCropDisplayName,
  treeCropTotalHits,
} from '../../../src/game/levels/TreeCrops.ts';

test('a goal names crops exactly, and what is no crop in any spelling', () => {
  const names = ['Mushroom', 'mushroom', 'dark-_tree', ' FLOUR ', 'toString'];
  expect(names.map(findGoalType)).toEqual(['Mushroom', null, 'Dark Tree', 'Flour', null]);
});

describe('tree crops', () => {
  test.each<[CropType, DarkTreeSkin | null, number, string]>([
    ['Tree', null, 4, 'state-4'],
    ['Tree', 'dark-tree-2', 1, 'dark-tree-2'],
    ['Tree', 'dark-tree-2', 3, 'dark-tree-stage-2'],
    ['Bush', null, 2, 'bush-state-2'],
    ['Wheat', null, 2, 'wheat-state-2'],
  ])('%s with skin %s looks in state %i like %s', (type, darkSkin, state, skin) => {
    expect(resolveTreeCropSkin(type, darkSkin, state)).toBe(skin);
    expect(TREE_CROP_SKINS).toContain(skin);
  });

  test.each<[CropType, DarkTreeSkin | null, number, string]>([
    ['Tree', null, 5, 'Tree crop state 5 does not have a standard skin.'],
    ['Tree', 'dark-tree-1', 0, 'Tree crop state 0 does not have a dark tree skin.'],
    ['Wheat', null, 3, 'Wheat crop state 3 does not have a skin.'],
    ['Bush', 'dark-tree-1', 1, 'Bush crop state 1 cannot use tree skin "dark-tree-1".'],
    ['Carrot', null, 1, 'Unknown tree crop type "Carrot".'],
  ])('%s with skin %s has no state %i', (type, darkSkin, state, message) => {
    expect(() => resolveTreeCropSkin(type, darkSkin, state)).toThrow(message);
  });

  test('are cut with so many hits, and dark ones count apart', () => {
    expect((['Tree', 'Bush', 'Wheat'] as const).map(treeCropTotalHits)).toEqual([6, 6, 1]);
    expect(treeCropDisplayName('Tree', 'dark-tree-1')).toBe('Dark Tree');
    expect(treeCropDisplayName('Tree')).toBe('Tree');
  });
});

describe('garden beds', () => {
  test('take the defaults for what is missing or wrong, and the nearest allowed number', () => {
    const given: Record<string, unknown> = {
      poolCount: 9.6,
      cropScale: 'big',
      biteDamage: -3,
      enabled: 'yes',
      biteRadius: 20,
    };
    expect(resolveGardenBedMode({ gardenBedMode: given as Partial<GardenBedMode> })).toEqual({
      ...DEFAULT_GARDEN_BED_MODE,
      poolCount: 8,
      biteDamage: 0,
      biteRadius: 20,
    });
    expect(resolveGardenBedMode({ gardenBedMode: { poolCount: 2.5 } }).poolCount).toBe(3);
    expect(resolveGardenBedMode({})).toEqual(DEFAULT_GARDEN_BED_MODE);
  });

  test('give their crops a style that wins over their own', () => {
    const cropStyle = { cropScale: 2, progressColor: 0xff0000 };
    const carrot = { id: 'a', cropType: 'Carrot' as const, x: 0, y: 0, cropStyle };
    expect(resolvePlacementCropStyle(carrot, DEFAULT_GARDEN_BED_MODE)).toEqual(carrot.cropStyle);
    expect(resolvePlacementCropStyle({ ...carrot, gardenBedStyle: true }, DEFAULT_GARDEN_BED_MODE)).toEqual({
      poolCount: 1,
      cropScale: 1.12,
      cropVisualOffsetY: -4,
      harvestSpeedMultiplier: 2,
      progressColor: 0xd0e63c,
    });
  });
});
