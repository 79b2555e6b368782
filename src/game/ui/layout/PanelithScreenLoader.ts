/*
 * Builds a screen by its name, in steps that depend on each other. The export is brought to the
 * current form before it is scoped, and its pictures are registered under the scoped ids before
 * the factory builds from them. A step that throws rejects the promise, so the caller gets no
 * half-built screen.
 */
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../core/GameConstants.ts';
import type { SafeAreaRect } from '../../engine/page/SafeArea.ts';
import { registerPanelithAssets, scopePanelithLayout } from './LayoutAssets.ts';
import type { LayoutExport } from './LayoutExport.ts';
import { fetchLayoutExport } from './LayoutExportLoader.ts';
import { normalizeLayoutExport } from './LegacyLayoutExport.ts';
import type { UIFactoryOptions } from './UIFactory.ts';
import { UIFactory } from './UIFactory.ts';
import type { UILayout } from './UILayout.ts';

export interface PanelithScreenOptions extends UIFactoryOptions {
  /** By default, the whole design space. */
  viewportWidth?: number;
  viewportHeight?: number;
  safeArea?: Readonly<SafeAreaRect>;
}

export interface LoadedLayoutScreen {
  name: string;
  jsonPath: string;
  /**
   * The converted and scoped export from which the screen was built, not the fetched data.
   */
  exportData: LayoutExport;
  screen: UILayout;
}

/** Fetches an export by its name and builds its screen, which the caller owns. */
export async function loadPanelithScreen(
  requestedName: string,
  { viewportWidth = DESIGN_WIDTH, viewportHeight = DESIGN_HEIGHT, safeArea, ...options }: PanelithScreenOptions = {},
): Promise<LoadedLayoutScreen> {
  const { name, path, data } = await fetchLayoutExport(requestedName);
  // The caller's options are spread last, so their `assetBasePath` replaces this one.
  const factory = new UIFactory({ assetBasePath: '/generated-ui', ...options });
  const exportData = scopePanelithLayout(normalizeLayoutExport(data), name);
  await registerPanelithAssets(exportData, `${name} Panelith`);
  const screen = await factory.createScreen(exportData);
  screen.resize(viewportWidth, viewportHeight, safeArea);
  return { name, jsonPath: path, exportData, screen };
}
