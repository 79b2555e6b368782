import { Cache, Rectangle, Texture } from 'pixi.js';
import { loadFile } from './AssetFiles.ts';
import type { PictureAtlasIndex, PictureFrame } from './PictureSheets.ts';
import { PICTURE_FOLDER, PICTURE_SHEETS } from './PictureSheets.ts';

export interface PictureAtlas {
  /** Textures by path, such as "assets/road/road-tilemap.png". */
  readonly textures: Partial<Record<string, Texture>>;
}

/**
 * Loads an atlas and the sheets that it shares with the others. The renderer's texture cache then has every picture that
 * has a name, so that layouts and code find it there.
 */
export async function loadPictureAtlas(alias: string, url: string): Promise<PictureAtlas> {
  const loadPage = (name: string) => loadFile<Texture>(`${PICTURE_FOLDER}/${name}.webp`);
  const [index] = await Promise.all([loadFile<PictureAtlasIndex>(url, alias), ...PICTURE_SHEETS.map(loadPage)]);
  const textures: PictureAtlas['textures'] = {};
  for (const [name, { frames }] of Object.entries(index)) {
    // Only the index names further pages of full sheets, so these load last.
    const page = await loadPage(name);
    // Otherwise, the renderer drops what no screen has shown for a minute, and the next one has to wait for it.
    page.source.autoGarbageCollect = false;
    for (const [path, frame] of Object.entries(frames)) {
      const texture = cutOut(page, frame);
      textures[path] = texture;
      if (frame.name) Cache.set(frame.name, texture);
    }
  }
  return { textures };
}

/** Returns null for an id that no picture has yet. */
export function findCachedTexture(id: string): Texture | null {
  const cached: unknown = Cache.has(id) ? Cache.get(id) : null;
  return cached instanceof Texture ? cached : null;
}

function cutOut({ source }: Texture, { frame: { x, y, w, h }, sourceSize, borders }: PictureFrame): Texture {
  return new Texture({
    source,
    frame: new Rectangle(x, y, w, h),
    orig: new Rectangle(0, 0, sourceSize.w, sourceSize.h),
    ...(borders && { defaultBorders: borders }),
  });
}
