import { writeFileSync } from 'node:fs';
import { normalizeLevelDefinition } from '../../src/game/levels/LevelNormalizer.ts';
import { levelFileText } from './LevelFileText.ts';
import { LEVEL_SOURCES } from './sources/LevelSources.ts';

// Writes level files from their sources: npm run levels -- level-15 level-16
//
// The level editor saves into the same files. So only the levels named are written, and what the editor changed in
// those is lost. "--all" writes every one.

const FOLDER = 'src/game/levels/data';

const names = process.argv.slice(2);
const ids = names.includes('--all') ? [...LEVEL_SOURCES.keys()] : names;
const unknown = ids.filter((id) => !LEVEL_SOURCES.has(id));

if (ids.length === 0 || unknown.length > 0) {
  if (unknown.length > 0) console.error(`Unknown: ${unknown.join(', ')}. Nothing was written.`);
  console.error(
    'Name the levels to write, from "level-1" to "level-58" or "menu": npm run levels -- level-15 level-16',
  );
  process.exit(1);
}

for (const id of ids) {
  const level = LEVEL_SOURCES.get(id)?.();
  if (!level) continue;
  normalizeLevelDefinition(level);
  writeFileSync(`${FOLDER}/${id}.json`, levelFileText(level));
  console.log(`${FOLDER}/${id}.json`);
}
