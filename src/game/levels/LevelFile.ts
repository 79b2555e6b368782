import type { CatalogLevel, LevelDefinition } from './LevelDefinition.ts';
import { normalizeLevelDefinition } from './LevelNormalizer.ts';

export function parseLevelFile(path: string, text: string): LevelDefinition {
  try {
    return JSON.parse(text);
  } catch (error) {
    throw new Error(`Level file ${path} is not valid JSON.`, { cause: error });
  }
}

/** Checks and copies a level. Many faults name only the field, so the error's cause tells the file. */
export function checkLevel(path: string, level: LevelDefinition): CatalogLevel {
  try {
    return normalizeLevelDefinition(level);
  } catch (error) {
    if (error instanceof Error) error.cause = path;
    throw error;
  }
}
