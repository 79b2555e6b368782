/*
 * Checks how a crop spawn becomes a group of plants, which skin a plant wears and how it wobbles.
 * The number and the offsets of the plants are worked out from the spawn alone, with no random
 * state, so the same spot gives the same group again. The wobble does keep state from frame to
 * frame and needs the worker's position and movement in each update.
 */
import { expect, it } from 'vitest';
import { distanceBetween } from '../../../src/game/core/Geometry.ts';
import { getPoolCount, getPoolOffsets } from '../../../src/game/entities/crops/CropPoolLayout.ts';
import type { CropSpawn } from '../../../src/game/entities/crops/CropSpawn.ts';
import { TreeWobble } from '../../../src/game/entities/crops/TreeWobble.ts';
import { getCropDefinition } from '../../../src/game/levels/CropCatalog.ts';
import { pickSkin } from '../../../src/game/world/spine/SpineNames.ts';

function spawnAt(x: number, y: number, facts: Partial<CropSpawn> = {}): CropSpawn {
  return { id: 'crop', x, y, crop: getCropDefinition('Carrot'), ...facts };
}

it('grows four to six plants, three to five of a rare crop, or as many as the style says', () => {
  // The number depends on the place, so many places are needed to meet the whole range.
  const places = Array.from({ length: 60 }, (_, i) => [37 * i, 91 * i + 5] as const);
  const counts = (facts?: Partial<CropSpawn>) => {
    return [...new Set(places.map(([x, y]) => getPoolCount(spawnAt(x, y, facts))))].sort();
  };
  expect(counts()).toEqual([4, 5, 6]);
  expect(counts({ id: 'rare-1' })).toEqual([3, 4, 5]);
  // A style gives one number at every place, rounded down and at least 1.
  expect([0, -3, 2.7].flatMap((poolCount) => counts({ style: { poolCount } }))).toEqual([1, 1, 2]);
});

it('lays the plants out round the spot, apart from each other and the same way every time', () => {
  for (let i = 0; i < 20; i++) {
    const offsets = getPoolOffsets(spawnAt(100 * i, 50 * i), 5);
    // Another id at the same place must not move the plants.
    expect(getPoolOffsets(spawnAt(100 * i, 50 * i, { id: 'other' }), 5)).toEqual(offsets);
    expect(offsets.reduce((sum, { x, y }) => sum + x + y, 0)).toBeCloseTo(0);
    const gaps = offsets.flatMap((a, n) => offsets.slice(n + 1).map((b) => distanceBetween(a, b)));
    expect(Math.min(...gaps)).toBeGreaterThan(12);
  }
});

// Case, spaces and hyphens do not matter in a match. The share picks among the matches: two skins
// fit potato, and 0.5 * 2 = 1 is the second. Without a match the choice is among the skins other
// than the default.
it.each([
  { words: ['carrot'], share: 0.9, skin: 'Item_Carrot' },
  { words: ['red potato'], share: 0, skin: 'item red-potato' },
  { words: ['potato'], share: 0.5, skin: 'item-potato' },
  { words: ['pumpkin'], share: 0, skin: 'Item_Carrot' },
])('finds the skin of $words, or any other', ({ words, share, skin }) => {
  expect(pickSkin(['default', 'Item_Carrot', 'item red-potato', 'item-potato'], words, share)).toBe(skin);
});

it('leans a plant away from the worker who walks into it, and lets it come to rest', () => {
  const plant = { x: 0, y: 0 };
  const lean = (from: number, to: number) => {
    const wobble = new TreeWobble();
    wobble.update(1 / 60, plant, { x: from, y: 0 }, { x: to - from, y: 0 });
    wobble.update(1 / 60, plant, { x: to, y: 0 }, { x: to - from, y: 0 });
    // The lean is read before the loop, which lets 5 seconds pass until the plant stands upright
    // again.
    const { degrees } = wobble;
    for (let i = 0; i < 300; i++) wobble.update(1 / 60, plant, null, null);
    expect(wobble.degrees).toBe(0);
    return Math.sign(degrees);
  };
  expect(lean(90, 80)).toBe(-1);
  expect(lean(-90, -80)).toBe(1);
  expect(lean(80, 80)).toBe(0);
  expect(lean(110, 100)).toBe(0);
});
