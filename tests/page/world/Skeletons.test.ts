import type { Container } from 'pixi.js';
import { expect, it } from 'vitest';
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
