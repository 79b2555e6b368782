import type { Spritesheet, Texture } from 'pixi.js';
import { Assets } from 'pixi.js';
import { loadOnce } from '../core/LoadOnce.ts';

const GAME_ATLAS_ALIAS = 'burrowlark-game-atlas';
const GAME_ATLAS_URL = '/assets/generated/burrowlark-atlas.json';

let sheet: Spritesheet | null = null;

/** The sheet of most static pictures. One failure is final until the page reloads. */
export const loadGameAtlas = loadOnce(
  async () => {
    Assets.add({ alias: GAME_ATLAS_ALIAS, src: GAME_ATLAS_URL });
    sheet = await Assets.load<Spritesheet>(GAME_ATLAS_ALIAS);
    return sheet;
  },
  { keepFailure: true },
);

/** Null before loading and for pictures that are not packed. */
export function findGameAtlasTexture(path: string): Texture | null {
  return sheet?.textures[normalizeAtlasKey(path)] ?? null;
}

export function getGameAtlasTexture(path: string): Texture {
  const texture = findGameAtlasTexture(path);
  if (!texture) throw new Error(`Atlas texture missing for ${path}. Run "npm run content" to rebuild the game atlas.`);
  return texture;
}

/** Frames are named by the picture's path with forward slashes and none in front. */
function normalizeAtlasKey(path: string): string {
  return path.replaceAll('\\', '/').replace(/^\/+/, '');
}
