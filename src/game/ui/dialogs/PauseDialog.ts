import { Container } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../core/GameConstants.ts';
import type { Rect } from '../../core/Geometry.ts';
import { loadOnce } from '../../core/LoadOnce.ts';
import { createPreloadedLayout, preloadLayoutExport } from '../layout/PreloadedExports.ts';
import { ScreenNodes } from '../layout/ScreenNodes.ts';
import type { UILayout } from '../layout/UILayout.ts';
import { BackdropFade, createBackdrop } from '../widgets/BackdropFade.ts';
import { onPress } from '../widgets/ButtonPress.ts';

const LAYOUT_NAME = 'pause-dialog';

/** Needed before the first dialog, which has to open at once. */
export const loadPauseDialogExport = loadOnce(() => preloadLayoutExport({ name: LAYOUT_NAME, label: 'pause dialog' }));

export interface PauseDialogOptions {
  onContinue: () => void;
  onSettings: () => void;
  onQuit: () => void;
}

/** Shown while the run stands still. It pops in whenever it appears; its owner hides and destroys it. */
export class PauseDialog extends Container {
  private readonly screen: UILayout;
  private readonly backdropFade: BackdropFade;

  constructor({ onContinue, onSettings, onQuit }: PauseDialogOptions) {
    super({ label: 'pause-dialog', isRenderGroup: true });
    const backdrop = createBackdrop({ label: 'pause-dialog-dim' });
    this.backdropFade = new BackdropFade(backdrop);
    this.screen = createPreloadedLayout(LAYOUT_NAME, 'Pause dialog Panelith assets were requested before loading.');
    this.setSafeArea();
    this.addChild(backdrop, this.screen);

    const nodes = new ScreenNodes(this.screen, 'Pause dialog');
    onPress(nodes.get('continue-button'), onContinue);
    onPress(nodes.get('settings-button'), onSettings);
    onPress(nodes.get('quit-button'), onQuit);
    onPress(nodes.get('close-button'), onContinue, 1.05);

    this.on('visibleChanged', (isVisible) => (isVisible ? this.popIn() : this.backdropFade.stop()));
    this.popIn();
  }

  override destroy(): void {
    this.backdropFade.dispose();
    super.destroy({ children: true });
  }

  setSafeArea(rect?: Readonly<Rect>): void {
    this.screen.resize(DESIGN_WIDTH, DESIGN_HEIGHT, rect);
  }

  private popIn(): void {
    this.backdropFade.play();
    this.screen.show();
  }
}
