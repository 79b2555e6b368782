import type { Text } from 'pixi.js';
import { Container, Rectangle, Sprite } from 'pixi.js';
import type { Size } from '../../core/Geometry.ts';
import { getPicture } from '../../engine/Pictures.ts';
import type { PlacedBackpackItem } from '../../entities/backpack/Backpack.ts';
import { createItemIcon, createOutlinedText } from './BackpackDialogArt.ts';

export const SLOT_SIZE: Readonly<Size> = { width: 206, height: 226 };
const ICON_BOX = { x: 103, y: 92, width: 108, height: 136 };
const EMPTY_ALPHA = 0.88;

/** One slot of the backpack dialog. It is empty, or shows an item with the progress of its goal. */
export class BackpackSlotView extends Container {
  item: Readonly<PlacedBackpackItem> | null = null;
  private icon: Container | null = null;
  private readonly amount: Text;

  constructor() {
    super({ alpha: EMPTY_ALPHA, hitArea: new Rectangle(0, 0, SLOT_SIZE.width, SLOT_SIZE.height) });
    this.amount = createOutlinedText({ size: 46, outlineWidth: 7, anchor: { x: 1, y: 1 } });
    this.amount.position.set(190, 212);
    this.addChild(new Sprite(getPicture('shared/slot-206x226')), this.amount);
  }

  setData(item: Readonly<PlacedBackpackItem> | null, amountText: string): void {
    this.item = item;
    this.eventMode = item ? 'static' : 'none';
    this.alpha = item ? 1 : EMPTY_ALPHA;
    this.amount.text = amountText;
    this.icon?.destroy();
    this.icon = item && createItemIcon(item, ICON_BOX.width, ICON_BOX.height);
    if (!this.icon) return;
    this.icon.position.set(ICON_BOX.x, ICON_BOX.y);
    this.addChildAt(this.icon, 1);
  }
}
