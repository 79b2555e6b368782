import type { LevelDataModule } from './CodeLevels.ts';
import { CODE_LEVEL_MODULES, createLevelDataModule } from './CodeLevels.ts';
import type { CatalogLevel } from './LevelDefinition.ts';
import { levelIdOfFile, parseLevelFile } from './LevelFile.ts';
import { sortLevelsForCatalog } from './LevelIds.ts';
import { normalizeLevelDefinition } from './LevelNormalizer.ts';

// Importing this module loads every level, as the level editor, tests and tools need it. The game reads one level at a
// time from `LevelLibrary`.

/**
 * The text of every level file by path. Imported as text, because browsers parse 2 MB of JSON text in half the time
 * that the same data takes as code.
 */
export const LEVEL_FILE_TEXTS = import.meta.glob<string>('./data/*.json', {
  eager: true,
  query: '?raw',
  import: 'default',
});

/** All levels of the data folder by path. To add a level, add a file there. */
export const LEVEL_FILE_MODULES: Record<string, LevelDataModule> = Object.fromEntries(
  Object.entries(LEVEL_FILE_TEXTS).map(([path, text]) => [path, createLevelDataModule(parseLevelFile(path, text))]),
);

/** Returns all levels, checked and copied on each call, so that callers may change them. One invalid level throws. */
export function getLevelCatalog(): CatalogLevel[] {
  const modules = Object.entries({ ...LEVEL_FILE_MODULES, ...CODE_LEVEL_MODULES });
  return sortLevelsForCatalog(
    modules.map(([path, module]) => normalizeLevelDefinition(module.default, levelIdOfFile(path))),
  );
}

/**
 * Returns a copy of the level, which the caller may change; null for an unknown id.
 * @public
 */
export function findLevelById(id: string): CatalogLevel | null {
  return getLevelCatalog().find((level) => level.id === id) ?? null;
}
