/*
 * Checks that each defined item has a real icon texture, and that loosely written names lead to
 * the right kind of icon or to none.
 */
import { expect, it } from 'vitest';
import { keysOf } from '../../../src/game/core/Tables.ts';
import { loadPictures } from '../../../src/game/engine/pictures/Pictures.ts';
import { ITEM_DEFINITIONS } from '../../../src/game/levels/CropCatalog.ts';
import { itemIconTexture, itemKindFromName } from '../../../src/game/world/textures/ItemIcons.ts';

it('has an icon for everything that a goal may ask for', async () => {
  await loadPictures();
  for (const type of keysOf(ITEM_DEFINITIONS)) expect(itemIconTexture(type).width, type).toBeGreaterThan(1);
});

// Case, outer spaces, hyphens and underscores do not matter, and extra words may be harmless, as
// in "gold carrot". "tree house" still gives null, so containing "tree" is not enough.
it.each([
  [' Tree-Log', 'tree'],
  ['dark_tree log', 'darkTree'],
  ['tree house', null],
  ['gold carrot', 'carrot'],
  ['Radioactive coal', 'radioactiveOre'],
])('knows the icon of "%s"', (name, kind) => {
  expect(itemKindFromName(name)).toBe(kind);
});
