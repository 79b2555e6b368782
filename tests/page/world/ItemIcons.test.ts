import { expect, it } from 'vitest';
import { CROP_DEFINITIONS, DARK_TREE_GOAL_TYPE, FLOUR_GOAL_TYPE } from '../../../src/game/levels/CropCatalog.ts';
import { itemIconTexture, itemKindFromName, loadItemIconTextures } from '../../../src/game/world/textures/ItemIcons.ts';

it.each([
  ['  Tree   log ', 'tree'],
  ['tree house', null],
  ['dark_tree log', 'darkTree'],
  ['Gold_carrot', 'carrot'],
  ['Branch', 'bush'],
])('takes "%s" for %s', (name, kind) => {
  expect(itemKindFromName(name)).toBe(kind);
});

it('has an icon for everything that a goal may ask for', async () => {
  await loadItemIconTextures();
  for (const name of [...CROP_DEFINITIONS.map(({ type }) => type), DARK_TREE_GOAL_TYPE, FLOUR_GOAL_TYPE]) {
    expect(itemIconTexture(itemKindFromName(name) ?? '').width, name).toBeGreaterThan(1);
  }
});
