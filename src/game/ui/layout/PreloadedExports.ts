import { registerPanelithAssets, scopePanelithLayout } from './GeneratedUiAtlas.ts';
import type { LayoutExport } from './LayoutExport.ts';
import { normalizeLayoutExport } from './LayoutExport.ts';
import { layoutExportUrl, readLayoutExport } from './LayoutExportLoader.ts';
import { UIFactory } from './UIFactory.ts';
import type { UILayout } from './UILayout.ts';

// Screens that must open at once keep their export from the start of the game on, and build from it without waiting.

const loadedExports = new Map<string, LayoutExport>();

export interface PreloadedExport {
  /** The file's name without ending. */
  name: string;
  /** How error texts call it, such as "main menu". */
  label: string;
  /** In front of its picture ids in the texture cache; its name by default. */
  scope?: string;
}

export async function preloadLayoutExport({ name, label, scope = name }: PreloadedExport): Promise<LayoutExport> {
  const path = layoutExportUrl(name);
  const response = await fetch(path, { cache: 'default' });
  if (!response.ok) throw new Error(`Could not load ${label} Panelith export (${response.status}) at ${path}.`);
  const layout = scopePanelithLayout(normalizeLayoutExport(await readLayoutExport(name, response)), scope);
  await registerPanelithAssets(layout, `${label} Panelith`);
  loadedExports.set(name, layout);
  return layout;
}

/** A new tree with every call, still to be sized with `resize`. Before loading it throws the caller's message. */
export function createPreloadedLayout(name: string, messageBeforeLoading: string): UILayout {
  const layout = loadedExports.get(name);
  if (!layout) throw new Error(messageBeforeLoading);
  return new UIFactory({ assetBasePath: '/generated-ui' }).createScreenSync(layout);
}
