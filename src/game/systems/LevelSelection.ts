import { PERF_AUDIT_LEVEL_ID, parseLevelNumber } from '../levels/LevelIds.ts';

// All functions expect the levels in the order of the catalogue: numbered levels first, by number.

export interface LevelSelection {
  levelId: string;
  levelNumber: number;
}

export interface LevelEntry {
  readonly id: string;
}

export function getNumberedLevels<Level extends LevelEntry>(levels: readonly Level[]): Level[] {
  return levels.filter((level) => parseLevelNumber(level.id) !== null);
}

/** Returns 1 if no level has a number. */
export function getMaxAvailableLevelNumber(levels: readonly LevelEntry[]): number {
  return Math.max(1, ...levels.map((level) => parseLevelNumber(level.id) ?? 1));
}

/** Returns the level that the Start button plays: the unlocked one or the next that exists, otherwise the last one. */
export function getCurrentLevelSelection(levels: readonly LevelEntry[], unlockedLevel: number): LevelSelection {
  const numbered = getNumberedLevels(levels);
  const level =
    numbered.find(({ id }) => Number(parseLevelNumber(id)) >= unlockedLevel) ?? numbered.at(-1) ?? levels[0];
  const levelId = level?.id ?? PERF_AUDIT_LEVEL_ID;
  return { levelId, levelNumber: (level && parseLevelNumber(level.id)) ?? 1 };
}

/** Levels without a number are always unlocked. */
export function isLevelUnlocked(levels: readonly LevelEntry[], levelId: string, unlockedLevel: number): boolean {
  return (parseLevelNumber(levelId) ?? 0) <= getCurrentLevelSelection(levels, unlockedLevel).levelNumber;
}

/** After a win there, the player stays on this level. */
export function isLastLevel(levels: readonly LevelEntry[], levelId: string): boolean {
  return getNumberedLevels(levels).at(-1)?.id === levelId;
}
