import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { GAME_ATLAS_URL, normalizeAtlasKey } from '../src/game/engine/pictures/PicturePaths.ts';
import type { PictureAtlasIndex } from '../src/game/engine/pictures/PictureSheets.ts';

const SOURCES = 'src';
const PUBLIC = 'public';
const ASKED = /['"`](\/assets\/[^'"`$\n]+\.\w+)['"`]/g;

/** Returns the asset paths that the game's code mentions, but that are neither a file in `public` nor a packed picture. */
export function findMissingFiles(): string[] {
  const asked = new Set<string>();
  for (const file of readdirSync(SOURCES, { recursive: true, encoding: 'utf8' })) {
    if (!file.endsWith('.ts')) continue;
    for (const [, path = ''] of readFileSync(join(SOURCES, file), 'utf8').matchAll(ASKED)) asked.add(path);
  }
  const isPacked = findPackedPictures();
  return [...asked].filter((path) => !existsSync(join(PUBLIC, path)) && !isPacked(path)).sort();
}

function findPackedPictures(): (path: string) => boolean {
  const atlas: PictureAtlasIndex = JSON.parse(readFileSync(join(PUBLIC, GAME_ATLAS_URL), 'utf8'));
  const keys = new Set(Object.values(atlas).flatMap(({ frames }) => Object.keys(frames)));
  return (path) => keys.has(normalizeAtlasKey(path));
}
