import { hashString32 } from '../../game/core/Hashing.ts';
import type { CatalogLevel } from '../../game/levels/LevelDefinition.ts';
import type { LevelReorderEntry } from '../../game/levels/LevelIds.ts';
import type { FileChangeName } from './FileConflict.ts';
import { CONFLICT_STATUS, FileConflict } from './FileConflict.ts';

/**
 * Versions of the files that the editor last read or wrote, by id. The editor sends them with every change, and the
 * server refuses to touch a file whose version is now different.
 */
export type FileVersions = Readonly<Record<string, number>>;

/** Returns a short hash that tells two versions of a file apart. */
export function fileVersionOf(text: string): number {
  return hashString32(text);
}

export interface FilesWritten {
  /** Versions of the files that the server wrote, by id; null for a deleted file. */
  versions: Readonly<Record<string, number | null>>;
}

/** The new level ids after a level was copied. In the mapping, the copy's source id is one that no level can have. */
export interface LevelDuplicateResult extends FilesWritten {
  duplicateSourceId: string;
  duplicateId: string;
  mapping: LevelReorderEntry[];
}

/** `previousId` is the id that the level's file still has after a rename; null if the level was not renamed. */
export function saveLevel(known: FileVersions, level: CatalogLevel, previousId: string | null): Promise<FilesWritten> {
  return post('Save', '/api/save-level', { known, level, previousId });
}

export function deleteLevel(known: FileVersions, id: string): Promise<FilesWritten> {
  return post('Delete', '/api/delete-level', { known, id });
}

export function duplicateLevel(known: FileVersions, level: CatalogLevel): Promise<LevelDuplicateResult> {
  return post('Duplicate', '/api/duplicate-level', { known, level });
}

export function reorderLevels(known: FileVersions, orderedIds: readonly string[]): Promise<FilesWritten> {
  return post('Reorder', '/api/reorder-levels', { known, orderedIds });
}

/** Sends JSON to the developer server. The returned response may be a refusal. */
export async function postJson(path: string, body: object, signal: AbortSignal | null = null): Promise<Response> {
  const headers = { 'content-type': 'application/json' };
  try {
    return await fetch(path, { method: 'POST', headers, body: JSON.stringify(body), signal });
  } catch {
    throw new Error('the server does not answer. Start it again with "npm start": nothing here is lost.');
  }
}

/** The server has refused a request, for instance because the level is faulty. */
export class RequestRefusal extends Error {
  constructor(
    operation: FileChangeName,
    readonly status: number,
    readonly reason: string,
  ) {
    super(`${operation} failed (${status}): ${reason}`);
  }
}

async function post<Answer>(operation: FileChangeName, path: string, body: object): Promise<Answer> {
  const response = await postJson(path, body);
  if (response.status === CONFLICT_STATUS) throw new FileConflict(await response.json());
  if (!response.ok) {
    throw new RequestRefusal(operation, response.status, (await response.text()) || response.statusText);
  }
  return response.json();
}
