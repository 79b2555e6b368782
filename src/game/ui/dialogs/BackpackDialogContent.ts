import type { Container, Text } from 'pixi.js';
import type { GameplayHudState } from '../hud/GameplayHudState.ts';
import { requireFound } from '../layout/NodeLookup.ts';
import type { UILayout } from '../layout/UILayout.ts';
import { onPress } from '../widgets/ButtonPress.ts';
import type { UIButton } from '../widgets/UIButton.ts';
import { createCoinIcon, createOutlinedText, createValueText, findSlotBackground } from './BackpackDialogArt.ts';
import { BackpackSlotGrid, SLOT_VIEW_HEIGHT } from './BackpackSlotGrid.ts';
import type { ManualDropSlots } from './BackpackSlots.ts';
import { backpackGoalAmountText, formatWeightKg } from './BackpackSlots.ts';
import type { BackpackSlotView } from './BackpackSlotView.ts';

const COLUMNS = 4;
const LEAST_SLOTS = 20;
const GRID_WIDTH = 908;
/** Between the pieces below the slots. */
const GAPS = { info: 30, dropButton: 28, close: 86 };
const PRICE_AT = { x: 188, y: 65 };
const WEIGHT_AT = { x: 262, y: 188 };
const CAPACITY_AT = { x: 876, y: 188 };
const COIN_GAP = 42;
const DISABLED_ALPHA = 0.55;

/** What the dialog reads of the HUD's state. */
export type BackpackDialogState = Readonly<Pick<GameplayHudState, 'backpack' | 'selectedItem' | 'goalProgress'>>;

export interface BackpackDialogContentOptions {
  /** Built from the export. Its pieces are moved and filled here. */
  screen: UILayout;
  designHeight: number;
  dropSlots: ManualDropSlots;
  onSelectItem: (itemId: string) => void;
  onDropSelectedItem: () => void;
  onClose: () => void;
}

/** What the backpack dialog shows once its layout is there: the carried items, and facts about the chosen one. */
export class BackpackDialogContent {
  readonly screen: UILayout;
  readonly grid: BackpackSlotGrid;
  readonly dropButton: UIButton;
  private readonly outline: Container;
  private readonly price: Text;
  private readonly weight: Text;
  private readonly capacity: Text;
  private readonly coin = createCoinIcon();
  private readonly dropSlots: ManualDropSlots;
  private selectedId: string | null = null;
  /** What is on show; null when it has to be laid out anew. */
  private shownIds: readonly string[] | null = null;
  private shownCells = 0;

  constructor(options: BackpackDialogContentOptions) {
    const { screen, designHeight, dropSlots, onSelectItem, onDropSelectedItem, onClose } = options;
    this.screen = screen;
    this.dropSlots = dropSlots;
    this.makeRoom(designHeight);

    const background = findSlotBackground(this.requireNode('carrotSlot_01'));
    this.outline = this.requireNode('selected-item');
    this.outline.removeFromParent();
    const window = this.requireNode('itemss');
    for (const sample of window.removeChildren()) sample.destroy({ children: true });
    this.grid = new BackpackSlotGrid({ width: GRID_WIDTH, columns: COLUMNS, background, onSelect: onSelectItem });
    window.addChild(this.grid);

    this.price = createValueText(PRICE_AT);
    this.weight = createValueText(WEIGHT_AT);
    this.capacity = createOutlinedText('', { size: 48, outlineWidth: 6, anchor: { x: 1, y: 0.5 } });
    this.capacity.position.copyFrom(CAPACITY_AT);
    this.coin.y = PRICE_AT.y;
    this.requireNode('dialog-front').addChild(this.price, this.weight, this.capacity, this.coin);

    this.dropButton = requireFound(screen.getButton('startButton'), 'Backpack dialog requires the drop button.');
    const drop = () => {
      this.reserveSelectedSlot();
      onDropSelectedItem();
    };
    onPress(this.dropButton, drop, 1.055);
    onPress(this.requireNode('close'), onClose, 1.05);
  }

  /** Called on every frame that the dialog is open, but there is seldom anything new. */
  update(state: BackpackDialogState): void {
    const { backpack, selectedItem, goalProgress } = state;
    const selectedId = selectedItem?.id ?? null;
    if (this.isShown(backpack) && selectedId === this.selectedId) return;
    this.shownIds = backpack.items.map(({ id }) => id);
    this.shownCells = backpack.totalCells;
    this.selectedId = selectedId;

    this.grid.addSlotsUpTo(Math.max(LEAST_SLOTS, backpack.totalCells));
    const items = this.dropSlots.arrange(backpack.items, this.grid.slots.length);
    this.outline.removeFromParent();
    for (const [index, slot] of this.grid.slots.entries()) {
      const item = items[index] ?? null;
      slot.show(item, item ? backpackGoalAmountText(item, goalProgress) : '');
      if (item && item.id === selectedId) slot.addChild(this.outline);
    }

    this.price.text = selectedItem ? String(selectedItem.value) : '-';
    this.weight.text = selectedItem ? formatWeightKg(selectedItem.weight) : '-';
    this.capacity.text = `${backpack.usedCells}/${backpack.totalCells}`;
    this.coin.visible = selectedItem !== null;
    this.coin.x = this.price.x + this.price.width + COIN_GAP;
    this.dropButton.idleAlpha = selectedItem ? 1 : DISABLED_ALPHA;
    this.dropButton.setEnabled(selectedItem !== null);
  }

  /** The next update lays everything out anew. */
  forget(): void {
    this.shownIds = null;
  }

  findSlot(itemId: string): BackpackSlotView {
    const slot = this.grid.slots.find(({ item }) => item?.id === itemId);
    return requireFound(slot, `Backpack dialog has no slot for item "${itemId}".`);
  }

  private isShown({ items, totalCells }: BackpackDialogState['backpack']): boolean {
    const { shownIds, shownCells } = this;
    if (shownIds?.length !== items.length || shownCells !== totalCells) return false;
    return items.every(({ id }, index) => id === shownIds[index]);
  }

  private reserveSelectedSlot(): void {
    const slotIndex = this.grid.slots.findIndex(({ item }) => item && item.id === this.selectedId);
    if (this.selectedId !== null && slotIndex >= 0) this.dropSlots.drop(this.selectedId, slotIndex);
  }

  /** The slots get more room than the export gives them: what is below moves down, and all of it back to the middle. */
  private makeRoom(designHeight: number): void {
    const back = this.requireNode('dialog-back');
    const title = this.requireNode('title');
    const window = this.requireNode('itemss');
    const info = this.requireNode('dialog-front');
    const dropButton = this.requireNode('startButton');
    const close = this.requireNode('close');
    back.height += SLOT_VIEW_HEIGHT - window.height;
    info.y = window.y + SLOT_VIEW_HEIGHT + GAPS.info;
    dropButton.y = info.y + info.height + GAPS.dropButton;
    close.y = back.y + back.height + GAPS.close;
    const middle = (back.y + close.y + close.height) / 2;
    for (const node of [back, title, window, info, dropButton, close]) node.y += designHeight / 2 - middle;
  }

  private requireNode(name: string): Container {
    return requireFound(this.screen.get(name), `Backpack dialog is missing required node: ${name}.`);
  }
}
