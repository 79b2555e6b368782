import { getLevelCatalog } from '../src/game/levels/LevelCatalog.ts';
import type { CatalogLevel } from '../src/game/levels/LevelDefinition.ts';

/** A level of the game, as its file has it. The test may change what it gets. */
export function findLevel(id: string): CatalogLevel {
  const level = getLevelCatalog().find((known) => known.id === id);
  if (!level) throw new Error(`There is no level ${id}.`);
  return level;
}
