import { errorMessage } from '../../core/ErrorMessages.ts';
import type { LayoutExport } from './LayoutExport.ts';
import type { LegacyLayoutExport } from './LegacyLayoutExport.ts';

/** The names that an export may have. They become part of a URL. */
const LAYOUT_EXPORT_NAME_PATTERN = /^[a-z0-9_-]+$/i;

export interface FetchedLayoutExport {
  name: string;
  path: string;
  /** The parsed file, neither checked nor converted. */
  data: LayoutExport | LegacyLayoutExport;
}

export function normalizeLayoutExportName(name: string): string {
  const bareName = name.trim().replace(/\.json$/i, '');
  if (LAYOUT_EXPORT_NAME_PATTERN.test(bareName)) return bareName;
  throw new Error(`Panelith export name "${name}" must use only letters, numbers, underscores, or dashes.`);
}

export function layoutExportUrl(name: string): string {
  return `/generated-ui/${normalizeLayoutExportName(name)}.json`;
}

/** Asks the server anew each time, so that an export can be edited while the game runs. */
export async function fetchLayoutExport(requestedName: string): Promise<FetchedLayoutExport> {
  const name = normalizeLayoutExportName(requestedName);
  const path = layoutExportUrl(name);
  const response = await fetch(path, { cache: 'no-store' });
  if (!response.ok) throw new Error(`Could not load Panelith export "${name}" (${response.status}) at ${path}.`);
  return { name, path, data: await parseLayoutExport(name, response) };
}

async function parseLayoutExport(name: string, response: Response): Promise<FetchedLayoutExport['data']> {
  const body = await response.text();
  // Many servers answer with their start page and status 200 if a file is missing.
  if (response.headers.get('content-type')?.includes('text/html') || /^\s*<(!doctype html|html)/i.test(body)) {
    throw new Error(`Panelith export "${name}" resolved to HTML instead of JSON.`);
  }
  try {
    return JSON.parse(body);
  } catch (error) {
    throw new Error(`Panelith export "${name}" is not valid JSON: ${errorMessage(error)}`);
  }
}
