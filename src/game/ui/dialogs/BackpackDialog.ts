/*
 * Opens and closes the backpack overlay, and ties the slot grid to the memory of dropped items.
 * The content and this class share one `ManualDropSlots`: the content records drops in it and
 * arranges items by it, while this class clears, captures and restores it. State flows in through
 * `updateState`, and the player's choices flow out through the callbacks in the options.
 */
import type { Container } from 'pixi.js';
import type { Rect } from '../../core/Geometry.ts';
import { BackdropOverlay } from '../layout/BackdropOverlay.ts';
import { getHitAreaHeight, getHitAreaWidth } from '../widgets/HitAreas.ts';
import type { BackpackContentOptions, BackpackDialogState } from './BackpackDialogContent.ts';
import { BackpackDialogContent } from './BackpackDialogContent.ts';
import type { ManualDropSlotState } from './BackpackSlots.ts';
import { ManualDropSlots } from './BackpackSlots.ts';

export interface BackpackDialogOptions extends BackpackContentOptions {
  onClose?: () => void;
}

/** Shows what the worker carries, and lets the player drop items. */
export class BackpackDialog extends BackdropOverlay {
  private readonly dropSlots = new ManualDropSlots();
  private readonly content: BackpackDialogContent;

  constructor(private readonly options: BackpackDialogOptions) {
    super({ label: 'backpack-dialog', isRenderGroup: true });
    const onClose = () => this.close();
    // `onClose` comes after the spread, so it replaces the caller's. The close button thus runs
    // `close`, which cleans up before it calls the caller.
    this.content = new BackpackDialogContent({ ...options, dropSlots: this.dropSlots, onClose });
    this.addChild(this.content.screen);
  }

  isOpen(): boolean {
    return this.visible;
  }

  setOpen(isOpen: boolean): void {
    if (isOpen) this.open();
    else this.close(false);
  }

  open(): void {
    if (this.visible) return;
    this.appear();
    this.content.screen.show();
  }

  /** `notify` tells whether to call `onClose`. */
  close(notify = true): void {
    // A second call stops here, so one closing does not notify twice.
    if (!this.visible) return;
    this.hide();
    this.dropSlots.clear();
    // Without this, reopening with the same items and selection would skip the update, and gaps
    // left by drops would still show.
    this.content.forget();
    if (notify) this.options.onClose?.();
  }

  updateState(state: BackpackDialogState): void {
    this.content.update(state);
  }

  captureManualDropSlotState(): ManualDropSlotState {
    return this.dropSlots.capture();
  }

  /**
   * Call this before the first update. Later, restored gaps show only once the items, the cell
   * count or the selection change.
   */
  restoreManualDropSlotState(state: ManualDropSlotState): void {
    this.dropSlots.restore(state);
  }

  // The methods below serve tutorials. Bounds are in the dialog's own space, which is that of the HUD.

  scrollItemSlotIntoView(itemId: string): void {
    const slot = this.content.findSlot(itemId);
    if (slot) this.content.grid.ensureSlotVisible(slot);
  }

  /** Returns null unless the whole slot is visible. */
  getItemSlotScreenBounds(itemId: string): Rect | null {
    const slot = this.content.findSlot(itemId);
    return slot && this.content.grid.isInView(slot) ? this.boundsOf(slot) : null;
  }

  getDropButtonScreenBounds(): Rect {
    return this.boundsOf(this.content.dropButton);
  }

  private boundsOf(node: Container): Rect {
    // Two opposite corners are converted, so the scales between the node and the dialog are
    // included. A hit area 206 wide, shown at half scale, gives a width of 103.
    const { x, y } = this.toLocal({ x: 0, y: 0 }, node);
    const end = this.toLocal({ x: getHitAreaWidth(node), y: getHitAreaHeight(node) }, node);
    return { x, y, width: end.x - x, height: end.y - y };
  }
}
