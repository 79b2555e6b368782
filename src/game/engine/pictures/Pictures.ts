import type { Texture } from 'pixi.js';
import { loadGameAtlas } from './GameAtlas.ts';
import { loadGeneratedUiAtlas } from './GeneratedUiAtlas.ts';
import { findCachedTexture } from './PictureAtlas.ts';
import type { PictureName } from './PictureNames.ts';

/** Loads every picture of the game before the first screen, so that no screen has to wait for one. */
export async function loadPictures(): Promise<void> {
  await Promise.all([loadGameAtlas(), loadGeneratedUiAtlas()]);
}

export function getPicture(name: PictureName): Texture {
  const texture = findCachedTexture(name);
  if (!texture) throw new Error(`There is no picture "${name}". Was it asked for before loading?`);
  return texture;
}

/** Returns a table of pictures under the caller's own keys, resolved on first use. */
export function pictureTable<Key extends string>(
  names: Readonly<Record<Key, PictureName>>,
): () => Readonly<Record<Key, Texture>> {
  let table: Readonly<Record<Key, Texture>> | null = null;
  return () => {
    table ??= Object.fromEntries(
      Object.entries<PictureName>(names).map(([key, name]) => [key, getPicture(name)]),
    ) as Record<Key, Texture>;
    return table;
  };
}
