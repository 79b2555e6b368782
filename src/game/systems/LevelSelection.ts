import { PERF_AUDIT_LEVEL_ID, parseLevelNumber } from '../levels/LevelIds.ts';

// The levels handed in are the catalogue's, in its order: the numbered ones first, by number.

export interface LevelSelection {
  levelId: string;
  levelNumber: number;
}

interface CatalogLevel {
  readonly id: string;
}

export function getNumberedLevels<Level extends CatalogLevel>(levels: readonly Level[]): Level[] {
  return levels.filter((level) => parseLevelNumber(level.id) !== null);
}

/** 1 when no level has a number. */
export function getMaxAvailableLevelNumber(levels: readonly CatalogLevel[]): number {
  return Math.max(1, ...levels.map((level) => parseLevelNumber(level.id) ?? 1));
}

/** The level that Start plays: the highest one unlocked. */
export function getCurrentLevelSelection(levels: readonly CatalogLevel[], unlockedLevel: number): LevelSelection {
  const numbered = getNumberedLevels(levels);
  const unlocked = numbered.filter(({ id }) => (parseLevelNumber(id) ?? 1) <= unlockedLevel);
  const level = unlocked.at(-1) ?? numbered[0] ?? levels[0];
  const levelId = level?.id ?? PERF_AUDIT_LEVEL_ID;
  return { levelId, levelNumber: (level && parseLevelNumber(level.id)) ?? 1 };
}
