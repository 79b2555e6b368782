import type { Texture } from 'pixi.js';
import { Preloaded } from '../../world/Preloaded.ts';
import { loadWindmillSpineAssets } from '../../world/spine/SpineAssets.ts';
import { loadTextureFile, loadTextures } from '../../world/textures/TextureTables.ts';

const ZONE_PATHS = {
  wheatDropZone: '/assets/test-level-55/drop-off-zone-small.png',
  flourZone: '/assets/test-level-55/drop-off-zone-big.png',
};

const zones = new Preloaded(async () => {
  await loadWindmillSpineAssets();
  return loadTextures(ZONE_PATHS, (path, key) =>
    loadTextureFile(path, `test-level-55:${key}`, `Farming windmill asset "${key}"`),
  );
});

/** Everything that only the windmill needs, its skeleton too: nothing else has to load that. */
export const loadFarmingWindmillAssets = zones.load;

/** The pads on which the worker unloads and collects. */
export function getWindmillZoneTexture(key: keyof typeof ZONE_PATHS): Texture {
  return zones.require('Farming windmill assets must be loaded before requesting zone textures.')[key];
}
