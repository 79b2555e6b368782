import { findLevelById } from '../src/game/levels/LevelCatalog.ts';
import type { CatalogLevel } from '../src/game/levels/LevelDefinition.ts';

/** Returns a copy of a level of the game, which the test may change. */
export function findLevel(id: string): CatalogLevel {
  const level = findLevelById(id);
  if (!level) throw new Error(`There is no level ${id}.`);
  return level;
}
