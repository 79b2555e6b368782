import type { Container } from 'pixi.js';
import { Texture } from 'pixi.js';
import { errorMessage } from '../core/ErrorMessages.ts';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../core/GameConstants.ts';
import { loadGeneratedUiAtlas, loadGeneratedUiFrames } from '../engine/pictures/GeneratedUiAtlas.ts';
import { exportPictureFile, generatedUiFrameName } from '../engine/pictures/PicturePaths.ts';
import type { LayoutAsset, LayoutExport } from '../ui/layout/LayoutExport.ts';
import { fetchLayoutExport } from '../ui/layout/LayoutExportLoader.ts';
import { isAtlasImageAsset } from '../ui/layout/LayoutRules.ts';
import { LAYOUT_SCALE } from '../ui/layout/Layouts.ts';
import { normalizeLayoutExport } from '../ui/layout/LegacyLayoutExport.ts';
import { loadPanelithScreen } from '../ui/layout/PanelithScreenLoader.ts';
import { fitToScreen } from '../ui/layout/ScreenFit.ts';
import type { UILayout } from '../ui/layout/UILayout.ts';
import { onClosePress } from '../ui/widgets/CloseButton.ts';

declare global {
  interface Window {
    /** The layout that is being previewed, for designers and developers in the browser's console. */
    __panelithUi?: UILayout;
    __panelithUiExport?: LayoutExport;
  }
}

/** Above all dialogs of the game, and below the other developer tools. */
const PREVIEW_Z_INDEX = 800_000;

const NOTICE_STYLE = `position: fixed; inset: 0 0 auto; z-index: 20; padding: 16px; pointer-events: none;
  background: #fff; color: #b00020; font: 16px sans-serif; overflow-wrap: anywhere`;

/** What exports call their close button. */
const CLOSE_BUTTONS = ['btn_close', 'close-button', 'close-icon', 'close'];

/** Shows an export over the game, as the game would show it. */
export class LayoutPreview {
  private screen: UILayout | null = null;
  /** Says why there is nothing to see. */
  private readonly notice = document.createElement('div');
  private isDestroyed = false;

  constructor(private readonly ui: Container) {
    this.notice.style.cssText = NOTICE_STYLE;
  }

  /** With `debug`, it also shows the bounds and names of all nodes. */
  async mountPanelithUiPreview(name: string, debug: boolean): Promise<void> {
    try {
      await loadPictureFiles(name);
      const options = { debug, debugDrawBounds: debug, debugShowNames: debug };
      const { name: exportName, jsonPath, exportData, screen } = await loadPanelithScreen(name, options);
      if (this.isDestroyed) return screen.destroy({ children: true });
      this.dismissPanelithUiPreview();
      this.screen = this.ui.addChild(screen);
      screen.label = `panelith-ui-preview:${exportName}`;
      screen.eventMode = 'static';
      screen.zIndex = PREVIEW_Z_INDEX;
      if (exportData.kind === 'component') showPart(screen);
      else fitToScreen(screen, exportData);
      const closeButton = CLOSE_BUTTONS.map((key) => screen.get(key)).find((node) => node);
      if (closeButton) onClosePress(closeButton, () => this.dismissPanelithUiPreview());
      window.__panelithUi = screen;
      window.__panelithUiExport = exportData;
      console.info(`[Panelith] Mounted ${jsonPath}. Use window.__panelithUi to bind nodes while iterating.`);
    } catch (error) {
      console.warn(`[Panelith] Failed to mount preview "${name}".`, error);
      if (this.isDestroyed) return;
      this.notice.textContent = errorMessage(error);
      document.body.append(this.notice);
    }
  }

  dismissPanelithUiPreview(): void {
    if (window.__panelithUi === this.screen) {
      window.__panelithUi = undefined;
      window.__panelithUiExport = undefined;
    }
    this.screen?.destroy({ children: true });
    this.screen = null;
    this.notice.remove();
  }

  /** Also discards a preview that is still loading. */
  destroy(): void {
    this.isDestroyed = true;
    this.dismissPanelithUiPreview();
  }
}

/** Shows a part alone, as large as on the screens that contain it. */
function showPart(screen: UILayout): void {
  screen.scale.set(LAYOUT_SCALE);
  screen.resize(DESIGN_WIDTH / LAYOUT_SCALE, DESIGN_HEIGHT / LAYOUT_SCALE);
}

/** Takes the pictures that lie beside the exports from their files, because the last build may not have had them yet. */
async function loadPictureFiles(name: string): Promise<void> {
  // Only the developer server has these files. It answers without contents if there is none.
  if (!import.meta.env.DEV) return;
  const [{ data }, { textures }, frames] = await Promise.all([
    fetchLayoutExport(name),
    loadGeneratedUiAtlas(),
    loadGeneratedUiFrames(),
  ]);
  const load = async ({ src }: LayoutAsset): Promise<void> => {
    const response = await fetch(`/generated-ui/${exportPictureFile(src)}`, { cache: 'no-store' });
    if (!response.headers.get('content-type')?.startsWith('image/')) return;
    const frame = generatedUiFrameName(src);
    const bitmap = await createImageBitmap(await response.blob()).catch(() => {
      throw new Error(`${src} is not a picture.`);
    });
    const { source } = Texture.from(bitmap, true);
    // Whatever its resolution, the file is as large as the picture that it replaces.
    textures[frame] = new Texture({ source, orig: frames.find(frame)?.orig });
  };
  await Promise.all(normalizeLayoutExport(data).assets.filter(isAtlasImageAsset).map(load));
}
