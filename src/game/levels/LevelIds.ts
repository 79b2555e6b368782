export const FIRST_LEVEL_ID = 'level-1';

export const PERF_AUDIT_LEVEL_ID = 'level-2';

/** Matches numbered levels only; others have names, such as "menu". */
const LEVEL_ID_PATTERN = /^level-(\d+)$/;

/** Returns the N of "level-N", which must be at least 1; null for any other id. */
export function parseLevelNumber(id: string): number | null {
  const digits = LEVEL_ID_PATTERN.exec(id)?.[1];
  const number = Number(digits);
  return Number.isFinite(number) && number >= 1 ? number : null;
}

export function formatLevelId(levelNumber: number): string {
  if (!Number.isInteger(levelNumber) || levelNumber < 1) throw new Error('level index must be a positive integer');
  return `level-${levelNumber}`;
}

/** Whether the id is exactly what `formatLevelId` returns: "level-7", not "level-007". */
export function isCanonicalLevelId(id: string): boolean {
  const levelNumber = parseLevelNumber(id);
  return levelNumber !== null && formatLevelId(levelNumber) === id;
}

interface CatalogSortKeys {
  id: string;
  isTutorial: boolean;
}

/** Sorts numbered levels by number, followed by the others: tutorials first, then by id. */
export function sortLevelsForCatalog<Level extends CatalogSortKeys>(levels: readonly Level[]): Level[] {
  return [...levels].sort((a, b) => {
    const numberA = parseLevelNumber(a.id) ?? Number.POSITIVE_INFINITY;
    const numberB = parseLevelNumber(b.id) ?? Number.POSITIVE_INFINITY;
    if (numberA !== numberB) return numberA - numberB;
    if (a.isTutorial !== b.isTutorial) return a.isTutorial ? -1 : 1;
    return a.id.localeCompare(b.id);
  });
}

export interface LevelReorderEntry {
  sourceId: string;
  targetId: string;
}

/** Returns the new id of every numbered level for this order. The new numbers have no gaps. */
export function buildLevelReorderMapping(orderedIds: readonly string[]): LevelReorderEntry[] {
  const seen = new Set<string>();
  for (const id of orderedIds) {
    if (seen.has(id)) throw new Error(`duplicate level id: ${id}`);
    if (!isCanonicalLevelId(id)) throw new Error(`level id must be a canonical numeric id: ${id}`);
    seen.add(id);
  }
  return orderedIds.map((sourceId, index) => ({ sourceId, targetId: formatLevelId(index + 1) }));
}
