import type { CatalogLevel } from '../../game/levels/LevelDefinition.ts';
import type { LevelReorderEntry } from '../../game/levels/LevelIds.ts';

/** How the levels are called after one was copied: the copy stands in the mapping under an id that no level had. */
export interface LevelDuplicateResult {
  duplicateSourceId: string;
  duplicateId: string;
  mapping: LevelReorderEntry[];
}

/** `previousId` names the file that the level had before it was renamed. */
export async function saveLevel(level: CatalogLevel, previousId: string | null): Promise<void> {
  await post('Save', '/api/save-level', { level, previousId });
}

export async function deleteLevel(id: string): Promise<void> {
  await post('Delete', '/api/delete-level', { id });
}

export async function duplicateLevel(level: CatalogLevel): Promise<LevelDuplicateResult> {
  const response = await post('Duplicate', '/api/duplicate-level', { level });
  return response.json();
}

export async function reorderLevels(orderedIds: readonly string[]): Promise<void> {
  await post('Reorder', '/api/reorder-levels', { orderedIds });
}

async function post(operation: string, path: string, body: object): Promise<Response> {
  const response = await fetch(path, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify(body),
  });
  if (response.ok) return response;
  const reason = (await response.text()) || response.statusText;
  throw new Error(`${operation} failed (${response.status}): ${reason}`);
}
