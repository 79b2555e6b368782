import type { LevelModule } from './CodeLevels.ts';
import { CODE_LEVEL_MODULES } from './CodeLevels.ts';
import type { CatalogLevel } from './LevelDefinition.ts';
import { levelIdOfFile, parseLevelFile } from './LevelFile.ts';
import { sortLevelsForCatalog } from './LevelIds.ts';
import { normalizeLevelDefinition } from './LevelNormalizer.ts';

// Whoever imports this has every level with him: the level editor, tests and tools. The game reads one level after the
// other, from the level library.

/**
 * The text of every file, by its path. The browser parses 2 MB of JSON text in half the time that it takes to read the
 * same as code.
 */
export const LEVEL_FILE_TEXTS = import.meta.glob<string>('./data/*.json', {
  eager: true,
  query: '?raw',
  import: 'default',
});

/** Every file of the data folder, by its path. A new level is a new file there. */
export const LEVEL_FILE_MODULES: Record<string, LevelModule> = Object.fromEntries(
  Object.entries(LEVEL_FILE_TEXTS).map(([path, text]) => [path, { default: parseLevelFile(path, text) }]),
);

/** Every level, checked and copied anew on each call: the caller may change what it gets. One bad level throws. */
export function getLevelCatalog(): CatalogLevel[] {
  const modules = Object.entries({ ...LEVEL_FILE_MODULES, ...CODE_LEVEL_MODULES });
  return sortLevelsForCatalog(
    modules.map(([path, module]) => normalizeLevelDefinition(module.default, levelIdOfFile(path))),
  );
}
