import type { LevelModule } from './CodeLevels.ts';
import { CODE_LEVEL_MODULES } from './CodeLevels.ts';
import type { CatalogLevel, LevelDefinition } from './LevelDefinition.ts';
import { sortLevelsForCatalog } from './LevelIds.ts';
import { normalizeLevelDefinition } from './LevelNormalizer.ts';

/** The files come as texts: parsing 2 MB of JSON takes the browser half as long as reading it as code. */
const levelTexts = import.meta.glob<string>('./data/*.json', { eager: true, query: '?raw', import: 'default' });

/** Every file of the data folder, by its path. A new level is a new file there. */
export const LEVEL_FILE_MODULES: Record<string, LevelModule> = Object.fromEntries(
  Object.entries(levelTexts).map(([path, text]) => [path, { default: parseLevelFile(path, text) }]),
);

/** The field behind the home screen, as it stands in its file: neither copied nor checked. */
export const MENU_LEVEL = requireLevelFile('./data/menu.json');

/** Every level, checked and copied anew on each call: the caller may change what it gets. One bad level throws. */
export function getLevelCatalog(): CatalogLevel[] {
  const modules = Object.entries({ ...LEVEL_FILE_MODULES, ...CODE_LEVEL_MODULES });
  return sortLevelsForCatalog(modules.map(([path, module]) => readLevel(path, module.default)));
}

export function findLevelById(id: string): CatalogLevel | null {
  return getLevelCatalog().find((level) => level.id === id) ?? null;
}

/** Many faults name only the field, so the error's cause tells the file. */
function readLevel(path: string, level: LevelDefinition): CatalogLevel {
  try {
    return normalizeLevelDefinition(level);
  } catch (error) {
    if (error instanceof Error) error.cause = path;
    throw error;
  }
}

function parseLevelFile(path: string, text: string): LevelDefinition {
  try {
    return JSON.parse(text);
  } catch (error) {
    throw new Error(`Level file ${path} is not valid JSON.`, { cause: error });
  }
}

function requireLevelFile(path: string): LevelDefinition {
  const module = LEVEL_FILE_MODULES[path];
  if (!module) throw new Error(`Level file ${path} is missing.`);
  return module.default;
}
