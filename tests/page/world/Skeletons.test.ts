import type { Container } from 'pixi.js';
import { expect, it } from 'vitest';
import * as Assets from '../../../src/game/world/spine/SpineAssets.ts';
import * as Factories from '../../../src/game/world/spine/SpineFactories.ts';

/** A file that lacks a part fails its factory, which names the part. */
it.each<[string, () => Promise<void>, () => Container | null]>([
  ['worker', Assets.loadWorkerSpineAssets, Factories.createWorkerSpine],
  ['item crop', Assets.loadItemSpineAssets, Factories.createItemSpine],
  ['tree', Assets.loadTreeCropSpineAssets, Factories.createTreeCropSpine],
  ['entrance', Assets.loadEntranceSpineAssets, Factories.createEntranceSpine],
  ['enemy', Assets.loadEnemySpineAssets, Factories.createEnemySpine],
  ['row of stars', Assets.loadResultStarsSpineAssets, Factories.createResultStarsSpine],
  ['home screen', Assets.loadMainMenuSpineAssets, Factories.createMainMenuSpine],
  ['frog', Assets.loadWaterFrogSpineAssets, Factories.createWaterFrogSpine],
  ['windmill', Assets.loadWindmillSpineAssets, Factories.createWindmillSpine],
  ['well', Assets.loadWellSpineAssets, Factories.createWellSpine],
  ['scarecrow', Assets.loadScarecrowSpineAssets, Factories.createScarecrowSpine],
  ['splash screen', Assets.loadSplashSpineAssets, Factories.createSplashSpine],
])('builds the %s', async (_, load, create) => {
  await load();
  const figure = create();
  expect(figure).not.toBeNull();
  figure?.destroy();
});
