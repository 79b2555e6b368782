import type { TextureAtlas } from '@esotericsoftware/spine-pixi-v8';
import { SpineTexture } from '@esotericsoftware/spine-pixi-v8';
import { Assets, Rectangle, Texture } from 'pixi.js';
import { getBiomeDecorTextures } from '../decor/BiomeDecorTextures.ts';
import { isSpineFamilyLoaded, spineAssetAliases } from './SpineAssets.ts';

const ROCK_REGION_NAME = 'char-rock-2';

let rockTexture: Texture | null = null;

/** The levels' rocks are a piece of the home screen's backdrop. Without it they are large stones. */
export function getRockObstacleTexture(): Texture {
  if (!isSpineFamilyLoaded('mainMenu')) return getBiomeDecorTextures()?.rock1 ?? Texture.WHITE;
  rockTexture ??= cutRockTexture();
  return rockTexture;
}

function cutRockTexture(): Texture {
  const region = Assets.get<TextureAtlas>(spineAssetAliases('mainMenu').atlas).findRegion(ROCK_REGION_NAME);
  if (!region) throw new Error(`Main menu background atlas is missing rock region "${ROCK_REGION_NAME}".`);
  if (region.degrees !== 0) throw new Error(`Main menu rock region "${ROCK_REGION_NAME}" must not be rotated.`);
  const page = region.page.texture;
  if (!(page instanceof SpineTexture)) throw new Error(`The page of rock region "${ROCK_REGION_NAME}" is not loaded.`);
  const { x, y, width, height, offsetX, offsetY, originalWidth, originalHeight } = region;
  return new Texture({
    source: page.texture.source,
    frame: new Rectangle(x, y, width, height),
    orig: new Rectangle(0, 0, originalWidth, originalHeight),
    trim: new Rectangle(offsetX, offsetY, width, height),
  });
}
