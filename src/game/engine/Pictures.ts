/*
 * Cuts the game's pictures out of a few shared sheets and hands them out by name. `loadPictures`
 * has to finish first, as it fills the map that `getPicture` reads and `pictureTable` reaches
 * through it.
 */
import { Rectangle, Texture } from 'pixi.js';
import { loadFile } from './AssetFiles.ts';
import type { PictureName } from './PictureNames.ts';
import type { PictureIndex, PicturePlace } from './PictureSheets.ts';
import { PICTURE_FOLDER, PICTURE_SHEETS } from './PictureSheets.ts';

const textures = new Map<string, Texture>();

/** Loads every picture of the game before the first screen, so that no screen has to wait for one. */
export async function loadPictures(): Promise<void> {
  // Results keep the order of the requests, so `sheets[number]` belongs to the same position in
  // PICTURE_SHEETS. One failed file rejects the whole load before any picture is registered.
  const [index, ...sheets] = await Promise.all([
    loadFile<PictureIndex>(`${PICTURE_FOLDER}/index.json`),
    ...PICTURE_SHEETS.map((name) => loadFile<Texture>(`${PICTURE_FOLDER}/${name}.webp`)),
  ]);
  for (const [number, name] of PICTURE_SHEETS.entries()) {
    const sheet = sheets[number];
    if (!sheet) continue;
    // Names share one map across sheets, so a repeated name would replace the earlier picture.
    for (const [picture, place] of Object.entries(index[name])) textures.set(picture, cutOut(sheet, place));
  }
}

export function getPicture(name: PictureName): Texture {
  const texture = textures.get(name);
  if (!texture) throw new Error(`There is no picture "${name}". Was it asked for before loading?`);
  return texture;
}

/** Returns a table of pictures under the caller's own keys, resolved on first use. */
export function pictureTable<Key extends string>(
  names: Readonly<Record<Key, PictureName>>,
): () => Readonly<Record<Key, Texture>> {
  let table: Readonly<Record<Key, Texture>> | null = null;
  // The lookup waits for the first call, so a table can be declared before loading. Later calls
  // return the same object.
  return () => {
    table ??= Object.fromEntries(
      Object.entries<PictureName>(names).map(([key, name]) => [key, getPicture(name)]),
    ) as Record<Key, Texture>;
    return table;
  };
}

/**
 * Pictures share the sheet's source. A 200 by 100 frame with `size` [100, 50] measures 100 by 50.
 */
function cutOut({ source }: Texture, { frame, size, borders }: PicturePlace): Texture {
  const [left = 0, top = 0, right = 0, bottom = 0] = borders ?? [];
  return new Texture({
    source,
    frame: new Rectangle(...frame),
    ...(size && { orig: new Rectangle(0, 0, ...size) }),
    ...(borders && { defaultBorders: { left, top, right, bottom } }),
  });
}
