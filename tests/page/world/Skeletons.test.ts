/*
 * Loads the game's real skeleton files and builds a figure from each family, so that a missing
 * bone, skin or animation shows up here rather than in play. A family has to be loaded before its
 * factory is called, and each test does so itself. Further tests check which skin a crop's name
 * leads to and the size of the rock picture.
 */
import type { Container } from 'pixi.js';
import { expect, it } from 'vitest';
import { getRockObstacleTexture } from '../../../src/game/world/spine/RockTexture.ts';
import type { SpineFamily } from '../../../src/game/world/spine/SpineAssets.ts';
import { loadSpineFamily } from '../../../src/game/world/spine/SpineAssets.ts';
import * as Factories from '../../../src/game/world/spine/SpineFactories.ts';

/** If a file lacks a part, its factory throws an error that names the part. */
it.each<[SpineFamily, () => Container | null]>([
  ['worker', Factories.createWorkerSpine],
  ['item', Factories.createItemSpine],
  ['treeCrop', Factories.createTreeCropSpine],
  ['entrance', Factories.createEntranceSpine],
  ['enemy', Factories.createEnemySpine],
  ['resultStars', Factories.createResultStarsSpine],
  ['mainMenu', Factories.createMainMenuSpine],
  ['waterFrog', Factories.createWaterFrogSpine],
  ['windmill', Factories.createWindmillSpine],
  ['well', Factories.createWellSpine],
  ['scarecrow', Factories.createScarecrowSpine],
  ['splash', Factories.createSplashSpine],
])('builds the %s', async (family, create) => {
  await loadSpineFamily(family);
  const figure = create();
  expect(figure).not.toBeNull();
  figure?.destroy();
});

// Case, outer spaces and the plural are all accepted. An unknown name such as "Gnome" must end in
// undefined, whether there is no figure or just no skin.
it.each([
  ['Carrot', 'item-carrot'],
  ['golden potatoes', 'item-potato'],
  [' Wheat ', 'wheat-state-1'],
  ['Dark Tree', 'item-carrot'],
  ['Gnome', undefined],
])('shows %j with the skin %s', async (name, skin) => {
  await Promise.all([loadSpineFamily('item'), loadSpineFamily('treeCrop')]);
  const figure = Factories.createCropSpine(name);
  expect(figure?.skeleton.skin?.name).toBe(skin);
  figure?.destroy();
});

it("cuts the levels' rocks out of the backdrop's atlas", async () => {
  // The rock has no file of its own here, so the menu's family must be loaded before the texture
  // is asked for.
  await loadSpineFamily('mainMenu');
  expect(getRockObstacleTexture()).toMatchObject({ width: 188, height: 160 });
});
