import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../core/GameConstants.ts';
import type { Rect } from '../../core/Geometry.ts';
import { registerPanelithAssets, scopePanelithLayout } from './GeneratedUiAtlas.ts';
import type { LayoutExport } from './LayoutExport.ts';
import { normalizeLayoutExport } from './LayoutExport.ts';
import { fetchLayoutExport } from './LayoutExportLoader.ts';
import type { UIFactoryOptions } from './UIFactory.ts';
import { UIFactory } from './UIFactory.ts';
import type { UILayout } from './UILayout.ts';

export interface PanelithScreenOptions extends UIFactoryOptions {
  viewportWidth?: number;
  viewportHeight?: number;
  safeArea?: Readonly<Rect>;
}

export interface LoadedLayoutScreen {
  name: string;
  jsonPath: string;
  exportData: LayoutExport;
  screen: UILayout;
}

/** Fetches an export and builds its screen, sized to the view. The caller owns the screen. */
export async function loadPanelithScreen(
  requestedName: string,
  options: PanelithScreenOptions = {},
): Promise<LoadedLayoutScreen> {
  const { viewportWidth = DESIGN_WIDTH, viewportHeight = DESIGN_HEIGHT, safeArea, ...factoryOptions } = options;
  const { name, path, data } = await fetchLayoutExport(requestedName);
  const exportData = scopePanelithLayout(normalizeLayoutExport(data), name);
  await registerPanelithAssets(exportData, `${name} Panelith`);
  const factory = new UIFactory({ assetBasePath: '/generated-ui', ...factoryOptions });
  const screen = await factory.createScreen(exportData);
  screen.resize(viewportWidth, viewportHeight, safeArea);
  return { name, jsonPath: path, exportData, screen };
}
