import { hashString32 } from '../../game/core/Hashing.ts';
import type { CatalogLevel } from '../../game/levels/LevelDefinition.ts';
import type { LevelReorderEntry } from '../../game/levels/LevelIds.ts';
import { CONFLICT_STATUS, FileConflict } from './FileConflict.ts';

/**
 * The versions of the files that the editor has read or written last, by their ids. It sends them with every change, and
 * the server refuses to touch a file that has another version by now.
 */
export type FileVersions = Readonly<Record<string, number>>;

/** A short mark by which two texts of a file can be told apart. */
export function fileVersionOf(text: string): number {
  return hashString32(text);
}

/** The server's answer to a change of the level files. */
export interface FilesWritten {
  /** The versions of the files that it wrote, by their ids; null for a file that is gone. */
  versions: Readonly<Record<string, number | null>>;
}

/** How the levels are called after one was copied: the copy stands in the mapping under an id that no level had. */
export interface LevelDuplicateResult extends FilesWritten {
  duplicateSourceId: string;
  duplicateId: string;
  mapping: LevelReorderEntry[];
}

/** `previousId` names the file that the level had before it was renamed. */
export function saveLevel(known: FileVersions, level: CatalogLevel, previousId: string | null): Promise<FilesWritten> {
  return post('/api/save-level', { known, level, previousId });
}

export function deleteLevel(known: FileVersions, id: string): Promise<FilesWritten> {
  return post('/api/delete-level', { known, id });
}

export function duplicateLevel(known: FileVersions, level: CatalogLevel): Promise<LevelDuplicateResult> {
  return post('/api/duplicate-level', { known, level });
}

export function reorderLevels(known: FileVersions, orderedIds: readonly string[]): Promise<FilesWritten> {
  return post('/api/reorder-levels', { known, orderedIds });
}

/** Sends JSON to the developer server. Its answer may be a refusal. */
export async function postJson(path: string, body: object, signal: AbortSignal | null = null): Promise<Response> {
  const headers = { 'content-type': 'application/json' };
  try {
    return await fetch(path, { method: 'POST', headers, body: JSON.stringify(body), signal });
  } catch {
    throw new Error('the server does not answer. Start it again with "npm start": nothing here is lost.');
  }
}

async function post<Answer>(path: string, body: object): Promise<Answer> {
  const response = await postJson(path, body);
  if (response.status === CONFLICT_STATUS) throw new FileConflict(await response.json());
  if (!response.ok) throw new Error((await response.text()) || response.statusText);
  return response.json();
}
