import type { LevelDefinition } from './LevelDefinition.ts';

/** The id of the level that the file of this path has to hold. */
export function levelIdOfFile(path: string): string {
  return path.replace(/^.*\/|\.json$/g, '');
}

/** What it holds is not checked here. */
export function parseLevelFile(path: string, text: string): LevelDefinition {
  try {
    return JSON.parse(text);
  } catch (error) {
    throw new Error(`${levelIdOfFile(path)}.json is not valid JSON.`, { cause: error });
  }
}
