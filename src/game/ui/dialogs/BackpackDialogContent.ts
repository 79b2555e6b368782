import type { Text } from 'pixi.js';
import type { PlacedBackpackItem } from '../../entities/backpack/Backpack.ts';
import type { GameplayHudState } from '../hud/GameplayHudState.ts';
import { createLayout } from '../layout/Layouts.ts';
import { onPress } from '../widgets/ButtonPress.ts';
import { onClosePress } from '../widgets/CloseButton.ts';
import { tapRest } from '../widgets/TapRest.ts';
import { createCoinIcon, createOutlinedText, createValueText } from './BackpackDialogArt.ts';
import { BackpackSlotGrid } from './BackpackSlotGrid.ts';
import type { ManualDropSlots } from './BackpackSlots.ts';
import { backpackGoalAmountText, formatWeightKg } from './BackpackSlots.ts';
import type { BackpackSlotView } from './BackpackSlotView.ts';

const DEFAULT_COLUMNS = 4;
const DEFAULT_SLOTS = 20;
const GRID_WIDTH = 908;
const PRICE_AT = { x: 188, y: 65 };
const WEIGHT_AT = { x: 262, y: 188 };
const CAPACITY_AT = { x: 876, y: 188 };
const COIN_GAP = 42;
const DISABLED_ALPHA = 0.55;

export type BackpackDialogState = Readonly<Pick<GameplayHudState, 'backpack' | 'selectedItem' | 'goalProgress'>>;

export interface BackpackContentOptions {
  onSelectItem: (itemId: string) => void;
  onDropSelectedItem: (item: Readonly<PlacedBackpackItem>) => void;
  /** Minimum number of slots. */
  slotCount?: number;
  columnCount?: number;
  /** By default, the number of cells of the backpack. */
  maxCapacity?: number;
  /** Marks this item while none is selected. */
  selectedItemId?: string;
}

export interface BackpackDialogContentOptions extends BackpackContentOptions {
  dropSlots: ManualDropSlots;
  onClose: () => void;
}

/** The content of the backpack dialog: the carried items, and details of the selected one. */
export class BackpackDialogContent {
  readonly screen = createLayout('backpack-dialog');
  readonly grid: BackpackSlotGrid;
  readonly dropButton = this.screen.get('drop-button');
  private readonly outline = this.screen.get('selected-item');
  private readonly price: Text;
  private readonly weight: Text;
  private readonly capacity: Text;
  private readonly coin = createCoinIcon();
  private selectedItem: Readonly<PlacedBackpackItem> | null = null;
  private selectedId: string | null = null;
  /** Ids of the shown items. Null forces the next update to show them again. */
  private shownIds: readonly string[] | null = null;
  private shownCells = 0;
  /** Whether the last selected item was dropped. The next one is then selected for the player, so they must see it. */
  private hasDropped = false;
  /** Whether the player has dropped items since they last selected one themselves. */
  private isDroppingOn = false;

  constructor(private readonly options: BackpackDialogContentOptions) {
    const { onSelectItem, onDropSelectedItem, onClose, columnCount: columns = DEFAULT_COLUMNS } = options;
    const { screen } = this;
    const onSelect = (itemId: string) => {
      this.isDroppingOn = false;
      onSelectItem(itemId);
    };
    const items = screen.get('items');
    const layoutSlots = items.removeChildren();
    this.grid = items.addChild(new BackpackSlotGrid({ layoutSlots, width: GRID_WIDTH, columns, onSelect }));
    this.outline.visible = true;
    this.outline.removeFromParent();

    this.price = createValueText(PRICE_AT);
    this.weight = createValueText(WEIGHT_AT);
    this.capacity = createOutlinedText({ size: 48, outlineWidth: 6, anchor: { x: 1, y: 0.5 } });
    this.capacity.position.copyFrom(CAPACITY_AT);
    this.coin.y = PRICE_AT.y;
    screen.get('info').addChild(this.price, this.weight, this.capacity, this.coin);

    const drop = () => {
      if (!this.selectedItem) return;
      this.reserveSelectedSlot();
      this.hasDropped = true;
      onDropSelectedItem(this.selectedItem);
      // The next item is selected by now. A double tap on the first item must not drop it, but further quick taps may.
      if (!this.isDroppingOn) tapRest.beginOn(this.dropButton);
      this.isDroppingOn = true;
    };
    onPress(this.dropButton, drop, { peakScale: 1.055 });
    onClosePress(screen.get('close'), onClose);
  }

  /** Called every frame while the dialog is open. Does nothing if nothing has changed. */
  update(state: BackpackDialogState): void {
    const { backpack, selectedItem, goalProgress } = state;
    const { slotCount = DEFAULT_SLOTS, selectedItemId, dropSlots, maxCapacity = backpack.totalCells } = this.options;
    const selectedId = selectedItem?.id ?? selectedItemId ?? null;
    this.selectedItem = selectedItem;
    if (this.isShown(backpack) && selectedId === this.selectedId) return;
    this.shownIds = backpack.items.map(({ id }) => id);
    this.shownCells = backpack.totalCells;
    this.selectedId = selectedId;

    this.grid.ensureSlotCount(Math.max(slotCount, Math.floor(maxCapacity)));
    const items = dropSlots.arrange(backpack.items, this.grid.slots.length);
    this.outline.removeFromParent();
    for (const [index, slot] of this.grid.slots.entries()) {
      const item = items[index] ?? null;
      slot.setData(item, item ? backpackGoalAmountText(item, goalProgress) : '');
    }
    const selectedSlot = selectedId === null ? undefined : this.findSlot(selectedId);
    selectedSlot?.addChild(this.outline);
    if (this.hasDropped && selectedSlot) this.grid.ensureSlotVisible(selectedSlot);
    this.hasDropped = false;

    this.price.text = selectedItem ? String(selectedItem.value) : '-';
    this.weight.text = selectedItem ? formatWeightKg(selectedItem.weight) : '-';
    this.capacity.text = `${backpack.usedCells}/${maxCapacity}`;
    this.coin.visible = selectedItem !== null;
    this.coin.x = this.price.x + this.price.width + COIN_GAP;
    this.dropButton.idleAlpha = selectedItem ? 1 : DISABLED_ALPHA;
    this.dropButton.setEnabled(selectedItem !== null);
  }

  /** Forces the next update to show all items again. */
  forget(): void {
    this.shownIds = null;
    this.isDroppingOn = false;
  }

  findSlot(itemId: string): BackpackSlotView | undefined {
    return this.grid.slots.find(({ item }) => item?.id === itemId);
  }

  private isShown({ items, totalCells }: BackpackDialogState['backpack']): boolean {
    const { shownIds, shownCells } = this;
    if (shownIds?.length !== items.length || shownCells !== totalCells) return false;
    return items.every(({ id }, index) => id === shownIds[index]);
  }

  private reserveSelectedSlot(): void {
    const slotIndex = this.grid.slots.findIndex(({ item }) => item && item.id === this.selectedId);
    if (this.selectedId !== null && slotIndex >= 0) this.options.dropSlots.drop(this.selectedId, slotIndex);
  }
}
