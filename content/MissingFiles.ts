import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

const SOURCES = 'src';
const PUBLIC = 'public';
/** A sheet serves its frames under their names, seen from the folder told here. */
const SHEETS = [
  { file: 'assets/generated/burrowlark-atlas.json', folder: '/' },
  { file: 'generated-ui/assets/ui/atlas.json', folder: '/generated-ui/' },
] as const;
const ASKED = /['"`](\/(?:assets|generated-ui)\/[^'"`$\n]+\.\w+)['"`]/g;

/** The files and frames that the game's code names and nobody has made: it would stop at its start. */
export function findMissingFiles(): string[] {
  const frames = new Set(
    SHEETS.flatMap(({ file, folder }) => {
      const sheet: { frames: object } = JSON.parse(readFileSync(join(PUBLIC, file), 'utf8'));
      return Object.keys(sheet.frames).map((name) => folder + name);
    }),
  );
  const asked = new Set<string>();
  for (const file of readdirSync(SOURCES, { recursive: true, encoding: 'utf8' })) {
    if (!file.endsWith('.ts')) continue;
    for (const [, path = ''] of readFileSync(join(SOURCES, file), 'utf8').matchAll(ASKED)) asked.add(path);
  }
  return [...asked].filter((path) => !frames.has(path) && !existsSync(join(PUBLIC, path))).sort();
}
