import type { LayoutExport } from './LayoutExport.ts';
import type { LegacyLayoutExport } from './LegacyLayoutExport.ts';

/** What an export may be called: its name becomes part of a URL. */
const LAYOUT_EXPORT_NAME_PATTERN = /^[a-z0-9_-]+$/i;

export interface FetchedLayoutExport {
  name: string;
  path: string;
  data: LayoutExport | LegacyLayoutExport;
}

function normalizeLayoutExportName(name: string): string {
  const bare = name.trim().replace(/\.json$/i, '');
  if (!LAYOUT_EXPORT_NAME_PATTERN.test(bare)) {
    throw new Error(`Panelith export name "${name}" must use only letters, numbers, underscores, or dashes.`);
  }
  return bare;
}

export function layoutExportUrl(name: string): string {
  return `/generated-ui/${normalizeLayoutExportName(name)}.json`;
}

/** Always asks the server anew, so that an export can be edited while the game runs. */
export async function fetchLayoutExport(requestedName: string): Promise<FetchedLayoutExport> {
  const name = normalizeLayoutExportName(requestedName);
  const path = layoutExportUrl(name);
  const response = await fetch(path, { cache: 'no-store' });
  if (!response.ok) throw new Error(`Could not load Panelith export "${name}" (${response.status}) at ${path}.`);
  return { name, path, data: await readLayoutExport(name, response) };
}

/** The record as the file has it, neither checked nor normalised. */
export async function readLayoutExport(name: string, response: Response): Promise<LayoutExport | LegacyLayoutExport> {
  const body = await response.text();
  // A server that knows no such file may well answer with its start page and status 200.
  if (response.headers.get('content-type')?.includes('text/html') || /^\s*<(!doctype html|html)/i.test(body)) {
    throw new Error(`Panelith export "${name}" resolved to HTML instead of JSON.`);
  }
  try {
    return JSON.parse(body);
  } catch (error) {
    const reason = error instanceof Error ? error.message : String(error);
    throw new Error(`Panelith export "${name}" is not valid JSON: ${reason}`);
  }
}
