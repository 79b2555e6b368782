import type { Container } from 'pixi.js';
import { expect, it } from 'vitest';
import * as Assets from '../../../src/game/world/spine/SpineAssets.ts';
import * as Factories from '../../../src/game/world/spine/SpineFactories.ts';

/** What the game makes of each skeleton. Its factory names the part that a file lacks. */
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
  const spine = create();
  const { width = 0, height = 0 } = spine?.getLocalBounds() ?? {};
  expect(Math.min(width, height)).toBeGreaterThan(0);
  spine?.destroy();
});
