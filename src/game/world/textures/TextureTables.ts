import { Assets, Texture } from 'pixi.js';
import { getGameAtlasTexture, loadGameAtlas } from '../GameAtlas.ts';

export type TextureTable<K extends string> = Readonly<Record<K, Texture>>;
type PathTable<K extends string> = Readonly<Record<K, string>>;

/** Frames of the game atlas under short keys. A picture that is not packed fails them all. */
export async function loadAtlasTextures<K extends string>(paths: PathTable<K>): Promise<TextureTable<K>> {
  await loadGameAtlas();
  return loadTextures(paths, getGameAtlasTexture);
}

export async function loadTextures<K extends string>(
  paths: PathTable<K>,
  load: (path: string, key: K) => Texture | Promise<Texture>,
): Promise<TextureTable<K>> {
  const keys = Object.keys(paths) as K[];
  const entries = await Promise.all(keys.map(async (key) => [key, await load(paths[key], key)] as const));
  return Object.fromEntries(entries) as Record<K, Texture>;
}

/** A picture in a file of its own; `name` tells in the error what it is. */
export async function loadTextureFile(path: string, alias = path, name = `Picture ${path}`): Promise<Texture> {
  const texture: unknown = await Assets.load({ alias, src: path, parser: 'texture' });
  if (!(texture instanceof Texture)) throw new Error(`${name} did not load as a texture.`);
  return texture;
}
