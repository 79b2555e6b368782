import type { LevelDefinition } from './LevelDefinition.ts';

/** Returns the id that the level in this file must have. */
export function levelIdOfFile(path: string): string {
  return path.replace(/^.*\/|\.json$/g, '');
}

/** Parses the JSON but does not check the level. */
export function parseLevelFile(path: string, text: string): LevelDefinition {
  try {
    return JSON.parse(text);
  } catch (error) {
    throw new Error(`${levelIdOfFile(path)}.json is not valid JSON.`, { cause: error });
  }
}
