/*
 * Lays out backpack slots in rows and scrolls them behind a mask by wheel, by drag or on request.
 * The scroll position is not stored separately: it is the negated `y` of the content, and
 * `scrollTo` is where it changes and is kept within limits. Slots are added on demand and then
 * reused, while their items are set from outside. A drag beyond the tolerance switches off the
 * slots' input until the pointer is released.
 */
import type { FederatedPointerEvent, FederatedWheelEvent } from 'pixi.js';
import { Container, Graphics, Rectangle } from 'pixi.js';
import { clamp } from '../../core/Numbers.ts';
import { onPress } from '../widgets/ButtonPress.ts';
import { SHOP_TAP_DRAG_TOLERANCE } from '../widgets/ScrollArea.ts';
import { createGeneratedSlot } from './BackpackSlotArt.ts';
import { BackpackSlotView, SLOT_SIZE } from './BackpackSlotView.ts';

const COLUMN_PITCH = 234;
const ROW_PITCH = 254;
/** The last row is cut in half, as a hint that there are more. */
const VISIBLE_ROWS = 3.5;
/**
 * This is 2.5 * 254 + 226 = 861. The fourth row starts at 762, so 99 units of it show.
 */
const SLOT_VIEW_HEIGHT = Math.round((VISIBLE_ROWS - 1) * ROW_PITCH + SLOT_SIZE.height);
const SCROLL_BAR = { gap: 13, width: 12, color: 0xb06c44, alpha: 0.65 };

const SLOT_PRESS = { peakScale: 1.025, clickVolume: 0.82 };

export interface BackpackSlotGridOptions {
  /** The slots of the layout. If more are needed, they look like the first one. */
  layoutSlots: readonly Container[];
  width: number;
  columns: number;
  onSelect: (itemId: string) => void;
}

/** The scrollable grid of slots in the backpack dialog. */
export class BackpackSlotGrid extends Container {
  readonly slots: BackpackSlotView[] = [];
  private readonly content = new Container();
  private readonly scrollBar = new Graphics({ label: 'backpack-scroll-bar', eventMode: 'none' });
  private dragStartY: number | null = null;
  private dragStartScroll = 0;

  constructor(private readonly options: BackpackSlotGridOptions) {
    super({ label: 'backpack-slots', eventMode: 'static', cursor: 'grab' });
    const { width } = options;
    this.hitArea = new Rectangle(0, 0, width, SLOT_VIEW_HEIGHT);
    const mask = new Graphics().rect(0, 0, width, SLOT_VIEW_HEIGHT).fill(0xffffff);
    this.content.mask = mask;
    this.scrollBar.x = width + SCROLL_BAR.gap;
    this.addChild(this.content, mask, this.scrollBar);
    this.on('wheel', (event) => this.turnWheel(event));
    this.on('pointerdown', (event) => this.startDrag(event));
    // The global event also arrives when the pointer has left the grid, so a drag goes on there.
    this.on('globalpointermove', (event) => this.moveDrag(event));
    for (const end of ['pointerup', 'pointerupoutside'] as const) this.on(end, () => this.endDrag());
  }

  ensureSlotCount(count: number): void {
    // The grid never shrinks. Slots beyond a smaller count stay and are simply filled with null.
    if (this.slots.length >= count) return;
    const { layoutSlots, columns, onSelect } = this.options;
    while (this.slots.length < count) {
      const index = this.slots.length;
      const name = `carrotSlot_${String(index + 1).padStart(2, '0')}`;
      const slot = new BackpackSlotView(layoutSlots[index] ?? createGeneratedSlot(name, layoutSlots[0]));
      // With four columns, index 5 is in column 1 of row 1, at (234, 254).
      slot.position.set((index % columns) * COLUMN_PITCH, Math.floor(index / columns) * ROW_PITCH);
      slot.label = `backpack-slot-${index}`;
      // The item is read at the time of the tap, because a slot's item changes while its handler
      // stays.
      onPress(slot, () => slot.item && onSelect(slot.item.id), SLOT_PRESS);
      this.slots.push(this.content.addChild(slot));
    }
    // New slots change the content height, on which the bar's length and the scroll limits depend.
    this.drawScrollBar();
    this.scrollTo(this.scroll);
  }

  /** Scrolls only as far as necessary. */
  ensureSlotVisible({ y }: Readonly<BackpackSlotView>): void {
    // The lower limit shows the slot's bottom edge and the upper one its top edge. For a slot at y
    // 1016 they are 381 and 1016, so a scroll of 0 becomes 381, while 500 stays.
    this.scrollTo(clamp(this.scroll, y + SLOT_SIZE.height - SLOT_VIEW_HEIGHT, y));
  }

  /** Whether the whole slot is visible. */
  isInView({ y }: Readonly<BackpackSlotView>): boolean {
    return y >= this.scroll && y + SLOT_SIZE.height <= this.scroll + SLOT_VIEW_HEIGHT;
  }

  private get scroll(): number {
    return -this.content.y;
  }

  private get contentHeight(): number {
    // Slots are added row by row, so the last one is in the lowest row.
    const lastSlot = this.slots.at(-1);
    return lastSlot ? lastSlot.y + SLOT_SIZE.height : 0;
  }

  private scrollTo(scroll: number): void {
    // The inner maximum keeps the limit at 0 when the content is shorter than the view. Twenty
    // slots in four columns are 1242 high, so the scroll ends at 381.
    this.content.y = -clamp(scroll, 0, Math.max(0, this.contentHeight - SLOT_VIEW_HEIGHT));
    this.scrollBar.y = (this.scroll * SLOT_VIEW_HEIGHT) / this.contentHeight;
  }

  private drawScrollBar(): void {
    const { width, color, alpha } = SCROLL_BAR;
    // The bar is to the view as the view is to the content. For a height of 1242 it is about 597
    // long, and at the full scroll of 381 it starts at about 264, ending exactly at 861.
    const height = SLOT_VIEW_HEIGHT ** 2 / this.contentHeight;
    this.scrollBar.visible = height < SLOT_VIEW_HEIGHT;
    this.scrollBar
      .clear()
      .roundRect(0, 0, width, height, width / 2)
      .fill({ color, alpha });
  }

  private turnWheel(event: FederatedWheelEvent): void {
    event.stopPropagation();
    this.scrollTo(this.scroll + event.deltaY);
  }

  private startDrag(event: FederatedPointerEvent): void {
    this.dragStartY = event.global.y;
    this.dragStartScroll = this.scroll;
    this.cursor = 'grabbing';
  }

  private moveDrag(event: FederatedPointerEvent): void {
    if (this.dragStartY === null) return;
    const distance = this.dragStartY - event.global.y;
    // Without interactive children, the end of this drag does not tap a slot.
    if (Math.abs(distance) > SHOP_TAP_DRAG_TOLERANCE) this.content.interactiveChildren = false;
    // Once the tolerance is passed, the content follows even if the pointer comes back. Pointer
    // distances are global, so they are divided by the vertical scale: 30 at scale 0.5 scrolls by
    // 60.
    if (!this.content.interactiveChildren) this.scrollTo(this.dragStartScroll + distance / this.worldTransform.d);
  }

  private endDrag(): void {
    this.dragStartY = null;
    // Without this, slots could not be tapped after a drag.
    this.content.interactiveChildren = true;
    this.cursor = 'grab';
  }
}
