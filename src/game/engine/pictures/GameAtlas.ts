import type { Texture } from 'pixi.js';
import type { PictureAtlas } from './PictureAtlas.ts';
import { loadPictureAtlas } from './PictureAtlas.ts';
import { GAME_ATLAS_URL, normalizeAtlasKey } from './PicturePaths.ts';

const GAME_ATLAS_ALIAS = 'burrowlark-game-atlas';

let atlas: PictureAtlas | null = null;
let loading: Promise<PictureAtlas> | null = null;

/** Loads the pictures of the field and those that code shows. A failure is final until the page reloads. */
export function loadGameAtlas(): Promise<PictureAtlas> {
  loading ??= loadPictureAtlas(GAME_ATLAS_ALIAS, GAME_ATLAS_URL).then((loaded) => {
    atlas = loaded;
    return loaded;
  });
  return loading;
}

/** Returns null before loading, and for paths that are not in the atlas. */
export function findGameAtlasTexture(path: string): Texture | null {
  return atlas?.textures[normalizeAtlasKey(path)] ?? null;
}

export function getGameAtlasTexture(path: string): Texture {
  const texture = findGameAtlasTexture(path);
  if (!texture) throw new Error(`Atlas texture missing for ${path}. Run "npm run content" to rebuild the game atlas.`);
  return texture;
}
