import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

const SOURCES = 'src';
const PUBLIC = 'public';
const ASKED = /['"`](\/assets\/[^'"`$\n]+\.\w+)['"`]/g;

/** Returns the asset paths that the game's code mentions but no file in `public` has. */
export function findMissingFiles(): string[] {
  const asked = new Set<string>();
  for (const file of readdirSync(SOURCES, { recursive: true, encoding: 'utf8' })) {
    if (!file.endsWith('.ts')) continue;
    for (const [, path = ''] of readFileSync(join(SOURCES, file), 'utf8').matchAll(ASKED)) asked.add(path);
  }
  return [...asked].filter((path) => !existsSync(join(PUBLIC, path))).sort();
}
