/*
 * Shows one backpack cell as a stack of background, item icon and amount text. The view lives as
 * long as the grid, and `setData` swaps its content, keeping `item` in step with what is drawn,
 * since taps and slot searches read that field.
 */
import type { Text } from 'pixi.js';
import { Container, Rectangle } from 'pixi.js';
import type { Size } from '../../core/Geometry.ts';
import type { PlacedBackpackItem } from '../../entities/backpack/Backpack.ts';
import { createItemPicture } from '../../entities/backpack/ItemPicture.ts';
import { createOutlinedText } from './BackpackDialogArt.ts';

export const SLOT_SIZE: Readonly<Size> = { width: 206, height: 226 };
const ICON_BOX = { x: 103, y: 92, width: 108, height: 136 };
const EMPTY_ALPHA = 0.88;

/** One slot of the backpack dialog. It is empty, or shows an item with the progress of its goal. */
export class BackpackSlotView extends Container {
  item: Readonly<PlacedBackpackItem> | null = null;
  private icon: Container | null = null;
  private readonly amount: Text;

  /** `slot` is the empty slot, from the dialog's layout. */
  constructor(slot: Container) {
    super({ alpha: EMPTY_ALPHA, hitArea: new Rectangle(0, 0, SLOT_SIZE.width, SLOT_SIZE.height) });
    this.amount = createOutlinedText({ size: 46, outlineWidth: 7, anchor: { x: 1, y: 1 } });
    this.amount.position.set(190, 212);
    // The grid positions the view itself, so an offset left from the layout would be added to it.
    slot.position.set(0, 0);
    this.addChild(slot, this.amount);
  }

  setData(item: Readonly<PlacedBackpackItem> | null, amountText: string): void {
    this.item = item;
    // An empty slot takes no input, so a press there reaches the grid and can still start a drag.
    this.eventMode = item ? 'static' : 'none';
    this.alpha = item ? 1 : EMPTY_ALPHA;
    this.amount.text = amountText;
    // The old icon is destroyed at each call, even if the item is the same, so icons do not pile
    // up.
    this.icon?.destroy({ children: true });
    this.icon = item && createItemPicture(item, ICON_BOX);
    if (!this.icon) return;
    this.icon.position.set(ICON_BOX.x, ICON_BOX.y);
    // Index 1 is above the background and below the amount, which must stay readable over the
    // icon.
    this.addChildAt(this.icon, 1);
  }
}
