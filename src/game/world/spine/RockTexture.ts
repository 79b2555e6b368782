import type { TextureAtlas, TextureAtlasRegion } from '@esotericsoftware/spine-pixi-v8';
import { SpineTexture } from '@esotericsoftware/spine-pixi-v8';
import { Assets, Rectangle, Texture } from 'pixi.js';
import { spineFiles } from './SpineAssets.ts';

const ROCK_REGION_NAME = 'char-rock-2';

let rockTexture: Texture | null = null;

/** Returns the picture of the levels' rocks, which is a piece of the home screen's backdrop. */
export function getRockObstacleTexture(): Texture {
  rockTexture ??= textureFromAtlasRegion(findRockRegion());
  return rockTexture;
}

/** The figures share their atlas, so it is there even if the backdrop itself failed to load. */
function findRockRegion(): TextureAtlasRegion {
  const { atlas } = spineFiles('mainMenu');
  if (!Assets.cache.has(atlas)) {
    throw new Error('Main menu background atlas must be loaded before creating rock obstacles.');
  }
  const region = Assets.get<TextureAtlas>(atlas).findRegion(ROCK_REGION_NAME);
  if (!region) throw new Error(`Main menu background atlas is missing rock region "${ROCK_REGION_NAME}".`);
  if (region.degrees !== 0) throw new Error(`Main menu rock region "${ROCK_REGION_NAME}" must not be rotated.`);
  return region;
}

/** Returns a texture of the region in its untrimmed size. Atlases measure offsets from the lower left corner. */
export function textureFromAtlasRegion(region: TextureAtlasRegion): Texture {
  const { texture } = region.page;
  if (!(texture instanceof SpineTexture)) throw new Error(`The page of atlas region "${region.name}" is not loaded.`);
  const { x, y, width, height, offsetX, offsetY, originalWidth, originalHeight } = region;
  return new Texture({
    source: texture.texture.source,
    frame: new Rectangle(x, y, width, height),
    orig: new Rectangle(0, 0, originalWidth, originalHeight),
    trim: new Rectangle(offsetX, originalHeight - offsetY - height, width, height),
  });
}
