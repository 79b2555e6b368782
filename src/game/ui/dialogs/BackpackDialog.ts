import type { Text } from 'pixi.js';
import { Container } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../core/GameConstants.ts';
import type { Rect } from '../../core/Geometry.ts';
import { createLogger } from '../../core/Logger.ts';
import { requireFound } from '../layout/NodeLookup.ts';
import { loadPanelithScreen } from '../layout/PanelithScreenLoader.ts';
import { BackdropFade, createBackdrop } from '../widgets/BackdropFade.ts';
import { getHitAreaHeight, getHitAreaWidth } from '../widgets/HitAreas.ts';
import { createOutlinedText } from './BackpackDialogArt.ts';
import type { BackpackDialogState } from './BackpackDialogContent.ts';
import { BackpackDialogContent } from './BackpackDialogContent.ts';
import type { ManualDropSlotState } from './BackpackSlots.ts';
import { ManualDropSlots } from './BackpackSlots.ts';

const log = createLogger('BackpackDialog');

export interface BackpackDialogOptions {
  onSelectItem: (itemId: string) => void;
  onDropSelectedItem: () => void;
  /** It closed by itself. */
  onClose: () => void;
}

/** Shows what the worker carries, and lets the player throw some of it away. */
export class BackpackDialog extends Container {
  private readonly backdrop = createBackdrop();
  private readonly backdropFade: BackdropFade;
  private readonly notice: Text;
  private readonly dropSlots = new ManualDropSlots();
  /** Null until the layout has arrived, and for good when it fails to. */
  private content: BackpackDialogContent | null = null;
  private lastState: BackpackDialogState | null = null;

  constructor(private readonly options: BackpackDialogOptions) {
    super({ label: 'backpack-dialog', isRenderGroup: true, visible: false });
    // The close button comes with the layout. Without it there must be another way out.
    this.backdrop.on('pointertap', () => {
      if (!this.content) this.close();
    });
    this.backdropFade = new BackdropFade(this.backdrop);
    this.notice = createOutlinedText('Loading', { size: 28, outlineWidth: 5, anchor: { x: 0.5, y: 0.5 } });
    this.notice.position.set(DESIGN_WIDTH / 2, DESIGN_HEIGHT / 2);
    this.addChild(this.backdrop, this.notice);
    void this.load();
  }

  override destroy(): void {
    this.backdropFade.dispose();
    super.destroy({ children: true });
  }

  setOpen(isOpen: boolean): void {
    if (isOpen === this.visible) return;
    this.visible = isOpen;
    if (isOpen) {
      this.backdropFade.play();
      this.content?.screen.show();
    } else {
      this.backdropFade.stop();
      this.dropSlots.clear();
      this.content?.forget();
    }
  }

  updateState(state: BackpackDialogState): void {
    this.lastState = state;
    this.content?.update(state);
  }

  /** Never, when the layout failed to load. */
  isReady(): boolean {
    return this.content !== null;
  }

  captureManualDropSlotState(): ManualDropSlotState {
    return this.dropSlots.capture();
  }

  restoreManualDropSlotState(state: ManualDropSlotState): void {
    this.dropSlots.restore(state);
  }

  // For tutorials, which have to wait until it is ready. Places are in the dialog's own space, the HUD's.

  scrollItemSlotIntoView(itemId: string): void {
    const content = this.requireContent();
    content.grid.scrollIntoView(content.findSlot(itemId));
  }

  getItemSlotScreenBounds(itemId: string): Rect {
    return this.boundsOf(this.requireContent().findSlot(itemId));
  }

  getDropButtonScreenBounds(): Rect {
    return this.boundsOf(this.requireContent().dropButton);
  }

  private close(): void {
    this.setOpen(false);
    this.options.onClose();
  }

  private async load(): Promise<void> {
    try {
      const { screen, exportData } = await loadPanelithScreen('backpack-dialog');
      if (this.destroyed) {
        screen.destroy({ children: true });
        return;
      }
      this.content = new BackpackDialogContent({
        ...this.options,
        screen,
        designHeight: exportData.designSize.height,
        dropSlots: this.dropSlots,
        onClose: () => this.close(),
      });
      this.notice.visible = false;
      this.addChild(screen);
      if (this.lastState) this.content.update(this.lastState);
      if (this.visible) screen.show();
    } catch (error) {
      this.notice.text = 'Backpack failed to load';
      log.warn('Failed to load Panelith backpack dialog.', error);
    }
  }

  private requireContent(): BackpackDialogContent {
    return requireFound(this.content, 'Backpack dialog tutorial target requested before Panelith content was ready.');
  }

  private boundsOf(node: Container): Rect {
    const { x, y } = this.toLocal({ x: 0, y: 0 }, node);
    const end = this.toLocal({ x: getHitAreaWidth(node), y: getHitAreaHeight(node) }, node);
    return { x, y, width: end.x - x, height: end.y - y };
  }
}
