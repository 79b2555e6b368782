import { fetchFile } from '../core/FetchFile.ts';
import { loadOnce } from '../core/LoadOnce.ts';
import type { CatalogLevel, LevelDefinition } from './LevelDefinition.ts';
import { levelIdOfFile, parseLevelFile } from './LevelFile.ts';
import { formatLevelId, parseLevelNumber } from './LevelIds.ts';
import { normalizeLevelDefinition } from './LevelNormalizer.ts';
import { UnknownLevelError } from './UnknownLevelError.ts';

/** URL of each level file. On the developer server, this is the very file that the level editor writes. */
const levelUrls = import.meta.glob<string>('./data/*.json', {
  eager: true,
  query: '?url&no-inline',
  import: 'default',
});

/** Loads levels on demand, each from its own file, and keeps them. */
export class LevelLibrary {
  /** Ids of all numbered levels in order, loaded or not. */
  readonly numbered = Object.keys(levelUrls)
    .flatMap((path) => parseLevelNumber(levelIdOfFile(path)) ?? [])
    .sort((a, b) => a - b)
    .map((levelNumber) => ({ id: formatLevelId(levelNumber) }));
  private readonly levels = new Map<string, CatalogLevel>();
  private readonly readings = new Map<string, () => Promise<CatalogLevel>>();

  has(id: string): boolean {
    return this.levels.has(id);
  }

  /** Returns a level that has been read before; throws otherwise. The level is shared: copy it before changing it. */
  loadRequiredLevel(id: string): CatalogLevel {
    const level = this.levels.get(id);
    if (!level) throw new Error(`Missing required level "${id}".`);
    return level;
  }

  /** Callers share one load. After a failure, the next call tries again. */
  read(id: string): Promise<CatalogLevel> {
    const reading = this.readings.get(id) ?? loadOnce(() => this.load(id));
    this.readings.set(id, reading);
    return reading();
  }

  /** Loads a level that the player may want next. Ignores errors; `read` reports them when the level is needed. */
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
  const module = Object.hasOwn(CODE_LEVEL_MODULES, id) ? CODE_LEVEL_MODULES[id] : null;
  if (!module) throw new UnknownLevelError(`Missing required level "${id}".`);
  return module.default;
}
