import type { Texture } from 'pixi.js';
import { findGameAtlasTexture, loadGameAtlas } from './GameAtlas.ts';
import type { PictureAtlas } from './PictureAtlas.ts';
import { loadPictureAtlas } from './PictureAtlas.ts';
import { GENERATED_UI_ATLAS_URL, generatedUiFrameName } from './PicturePaths.ts';

const GENERATED_UI_ATLAS_ALIAS = 'burrowlark-panelith-ui-atlas';

export const REBUILD_UI_ATLAS_HINT = 'Run "npm run content" to rebuild the UI atlas.';

let loading: Promise<PictureAtlas> | null = null;

/** Loads the pictures of all layouts. A failure is final until the page reloads. */
export function loadGeneratedUiAtlas(): Promise<PictureAtlas> {
  loading ??= loadPictureAtlas(GENERATED_UI_ATLAS_ALIAS, GENERATED_UI_ATLAS_URL);
  return loading;
}

/** Returns the picture at a path such as "/generated-ui/assets/ui/shared/panel.png". */
export async function getGeneratedUiTexture(path: string): Promise<Texture> {
  const frame = generatedUiFrameName(path);
  const texture = (await loadGeneratedUiFrames()).find(frame);
  if (texture) return texture;
  throw new Error(`Generated UI atlas texture missing for "${path}" as frame "${frame}". ${REBUILD_UI_ATLAS_HINT}`);
}

/** Loads everything that a layout may show. Frames that begin with "../" lie outside of its folder, in the game atlas. */
export async function loadGeneratedUiFrames(): Promise<{ find: (frame: string) => Texture | null }> {
  const [{ textures }] = await Promise.all([loadGeneratedUiAtlas(), loadGameAtlas()]);
  return {
    find: (frame) =>
      textures[frame] ?? (frame.startsWith('../') ? findGameAtlasTexture(frame.slice('../'.length)) : null),
  };
}
