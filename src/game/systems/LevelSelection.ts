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

/** The level that Start plays: the unlocked one, or the next that exists; after the last level it stays there. */
export function getCurrentLevelSelection(levels: readonly CatalogLevel[], unlockedLevel: number): LevelSelection {
  const numbered = getNumberedLevels(levels);
  const level =
    numbered.find(({ id }) => Number(parseLevelNumber(id)) >= unlockedLevel) ?? numbered.at(-1) ?? levels[0];
  const levelId = level?.id ?? PERF_AUDIT_LEVEL_ID;
  return { levelId, levelNumber: (level && parseLevelNumber(level.id)) ?? 1 };
}

/** Whether the player has come as far as this level. Levels without a number are open to everybody. */
export function isLevelUnlocked(levels: readonly CatalogLevel[], levelId: string, unlockedLevel: number): boolean {
  return (parseLevelNumber(levelId) ?? 0) <= getCurrentLevelSelection(levels, unlockedLevel).levelNumber;
}
