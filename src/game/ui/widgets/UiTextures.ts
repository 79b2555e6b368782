import type { Texture } from 'pixi.js';
import { NineSliceSprite, Sprite } from 'pixi.js';
import { loadFile } from '../../engine/pictures/AssetFiles.ts';
import { findGameAtlasTexture, getGameAtlasTexture, loadGameAtlas } from '../../engine/pictures/GameAtlas.ts';
import { getGeneratedUiTexture } from '../../engine/pictures/GeneratedUiAtlas.ts';
import { isGeneratedUiAtlasPath } from '../../engine/pictures/PicturePaths.ts';
import { getPicture } from '../../engine/pictures/Pictures.ts';
import type { UiTextureKey } from './UiTexturePaths.ts';
import { UI_SEPARATE_TEXTURE_KEYS, uiTexturePaths } from './UiTexturePaths.ts';

// Pictures of the UI by their keys. Most code uses `getPicture` instead, which finds every picture and lets the compiler
// check the name.

let textures: ReadonlyMap<string, Texture> | null = null;

/** Finds the picture of every key. If one is missing, it throws and `getUiTexture` returns null for all keys. */
export async function loadUiTextures(): Promise<ReadonlyMap<string, Texture>> {
  if (textures) return textures;
  await loadGameAtlas();
  const load = async ([key, path]: readonly [string, string]): Promise<readonly [string, Texture]> => [
    key,
    UI_SEPARATE_TEXTURE_KEYS.has(key) ? await loadUiSeparateTexture(path) : getGameAtlasTexture(path),
  ];
  textures = new Map(await Promise.all(Object.entries(uiTexturePaths).map(load)));
  return textures;
}

/** Returns a picture of the atlases by its path, or else loads the file at that path. */
export async function loadUiSeparateTexture(path: string): Promise<Texture> {
  if (isGeneratedUiAtlasPath(path)) return getGeneratedUiTexture(path);
  await loadGameAtlas();
  return findGameAtlasTexture(path) ?? loadFile<Texture>(path);
}

/** Returns null before loading, and for a key that is not in the table. */
export function getUiTexture(key: string): Texture | null {
  return textures?.get(key) ?? null;
}

/** @public */
export function requireUiTexture(key: string): Texture {
  const texture = getUiTexture(key);
  if (!texture) throw new Error(`UI texture missing for ${key}.`);
  return texture;
}

/**
 * Stretches the picture by its own borders. Returns null without a picture.
 * @public
 */
export function createUiNineSliceSprite(key: UiTextureKey, width: number, height: number): NineSliceSprite | null {
  const texture = getUiTexture(key);
  return texture && new NineSliceSprite({ texture, width, height, roundPixels: true });
}

/** Creates the sign that replaces an energy count while energy is infinite. It is hidden until then. */
export function createEnergyInfinityIcon(label: string): Sprite {
  const texture = getPicture('home_currency_infinity_icon');
  return new Sprite({ texture, label, anchor: 0.5, scale: 1.75, visible: false, roundPixels: true });
}
