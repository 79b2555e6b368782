import type { Container, Texture } from 'pixi.js';
import { Assets } from 'pixi.js';
import { loadGeneratedUiAtlas } from '../engine/GeneratedUiAtlas.ts';
import { generatedUiFrameName } from '../engine/PicturePaths.ts';
import type { LayoutExport } from '../ui/layout/LayoutExport.ts';
import { fetchLayoutExport } from '../ui/layout/LayoutExportLoader.ts';
import { isAtlasImageAsset } from '../ui/layout/LayoutRules.ts';
import { normalizeLayoutExport } from '../ui/layout/LegacyLayoutExport.ts';
import { loadPanelithScreen } from '../ui/layout/PanelithScreenLoader.ts';
import { fitToGame } from '../ui/layout/ScreenFit.ts';
import type { UILayout } from '../ui/layout/UILayout.ts';
import { onPress } from '../ui/widgets/ButtonPress.ts';

declare global {
  interface Window {
    /** The layout that is being previewed, for designers and developers in the browser's console. */
    __panelithUi?: UILayout | undefined;
    __panelithUiExport?: LayoutExport | undefined;
  }
}

/** Shows an export of the design tool over the game, as the game would show it. */
export class LayoutPreview {
  private screen: UILayout | null = null;
  private isDestroyed = false;

  constructor(private readonly ui: Container) {}

  /** With `debug`, it also shows the bounds and names of all nodes. */
  async mountPanelithUiPreview(name: string, debug: boolean): Promise<void> {
    try {
      await loadNewPictures(name);
      const options = { debug, debugDrawBounds: debug, debugShowNames: debug };
      const { name: exportName, jsonPath, exportData, screen } = await loadPanelithScreen(name, options);
      if (this.isDestroyed) return screen.destroy({ children: true });
      this.dismissPanelithUiPreview();
      this.screen = this.ui.addChild(screen);
      screen.label = `panelith-ui-preview:${exportName}`;
      screen.eventMode = 'static';
      fitToGame(screen, exportData);
      const closeButton = screen.get('btn_close');
      if (closeButton) onPress(closeButton, () => this.dismissPanelithUiPreview());
      window.__panelithUi = screen;
      window.__panelithUiExport = exportData;
      console.info(`[Panelith] Mounted ${jsonPath}. Use window.__panelithUi to bind nodes while iterating.`);
    } catch (error) {
      console.warn(`[Panelith] Failed to mount preview "${name}".`, error);
    }
  }

  dismissPanelithUiPreview(): void {
    if (window.__panelithUi === this.screen) {
      window.__panelithUi = undefined;
      window.__panelithUiExport = undefined;
    }
    this.screen?.destroy({ children: true });
    this.screen = null;
  }

  /** Also discards a preview that is still loading. */
  destroy(): void {
    this.isDestroyed = true;
    this.dismissPanelithUiPreview();
  }
}

/** Takes pictures that no build has packed yet from their files. */
async function loadNewPictures(name: string): Promise<void> {
  const [{ data }, { textures }] = await Promise.all([fetchLayoutExport(name), loadGeneratedUiAtlas()]);
  for (const { src } of normalizeLayoutExport(data).assets.filter(isAtlasImageAsset)) {
    const frame = generatedUiFrameName(src);
    if (frame.startsWith('../') || textures[frame]) continue;
    // A picture without a file stays missing, which the export's loader reports.
    textures[frame] = await Assets.load<Texture>(`/generated-ui/${frame}`).catch(() => undefined);
  }
}
