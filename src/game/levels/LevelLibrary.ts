import { fetchFile } from '../core/FetchFile.ts';
import { loadOnce } from '../core/LoadOnce.ts';
import type { CatalogLevel, LevelDefinition } from './LevelDefinition.ts';
import { levelIdOfFile, parseLevelFile } from './LevelFile.ts';
import { formatLevelId, parseLevelNumber } from './LevelIds.ts';
import { normalizeLevelDefinition } from './LevelNormalizer.ts';

/** Where each level's file lies. While the game is developed, that is the very file which the level editor writes. */
const levelUrls = import.meta.glob<string>('./data/*.json', {
  eager: true,
  query: '?url&no-inline',
  import: 'default',
});

/** Reads the levels that are asked for, each from a file of its own, and keeps them. */
export class LevelLibrary {
  /** Every level that has a number, read or not, by that number. */
  readonly numbered = Object.keys(levelUrls)
    .flatMap((path) => parseLevelNumber(levelIdOfFile(path)) ?? [])
    .sort((a, b) => a - b)
    .map((levelNumber) => ({ id: formatLevelId(levelNumber) }));
  private readonly levels = new Map<string, CatalogLevel>();
  private readonly readings = new Map<string, () => Promise<CatalogLevel>>();

  has(id: string): boolean {
    return this.levels.has(id);
  }

  /** Only for a level that was read. It is shared: who wants to change it takes a copy. */
  require(id: string): CatalogLevel {
    const level = this.levels.get(id);
    if (!level) throw new Error(`Missing required level "${id}".`);
    return level;
  }

  /** All callers share one reading. After a failure the next call tries again. */
  read(id: string): Promise<CatalogLevel> {
    const reading = this.readings.get(id) ?? loadOnce(() => this.load(id));
    this.readings.set(id, reading);
    return reading();
  }

  /** For a level that the player may want next. What goes wrong now is told when he does. */
  readAhead(id: string): void {
    this.read(id).catch(() => {});
  }

  private async load(id: string): Promise<CatalogLevel> {
    const path = `./data/${id}.json`;
    const url = levelUrls[path];
    const written = url ? parseLevelFile(path, await (await fetchFile(url)).text()) : await buildCodeLevel(id);
    const level = normalizeLevelDefinition(written, id);
    this.levels.set(id, level);
    return level;
  }
}

async function buildCodeLevel(id: string): Promise<LevelDefinition> {
  const { CODE_LEVEL_MODULES } = await import('./CodeLevels.ts');
  const module = CODE_LEVEL_MODULES[id];
  if (!module) throw new Error(`Missing required level "${id}".`);
  return module.default;
}
