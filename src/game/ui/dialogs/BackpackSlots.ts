import type { PlacedBackpackItem } from '../../entities/backpack/Backpack.ts';
import type { GoalProgressRow } from '../hud/GameplayHudState.ts';

/** What the slots of dropped items are remembered by, to be carried over when the HUD is built anew. */
export interface ManualDropSlotState {
  pendingManualDropSlot: Readonly<{ itemId: string; slotIndex: number }> | null;
  reservedSlotIndexes: readonly number[];
}

/** Keeps the slots of dropped items empty while the dialog is open, so that the others stay where the player saw them. */
export class ManualDropSlots {
  /** On its way out, but still carried when last looked at. */
  private pending: ManualDropSlotState['pendingManualDropSlot'] = null;
  private readonly reserved = new Set<number>();

  drop(itemId: string, slotIndex: number): void {
    this.pending = { itemId, slotIndex };
  }

  /** One item a slot, as they lie in the backpack. */
  arrange(carried: readonly PlacedBackpackItem[], slotCount: number): (PlacedBackpackItem | null)[] {
    const { pending } = this;
    if (pending && !carried.some(({ id }) => id === pending.itemId)) {
      this.reserved.add(pending.slotIndex);
      this.pending = null;
    }
    return assignItemsToVisualSlots(sortBackpackItemsByCell(carried), this.reserved, slotCount);
  }

  clear(): void {
    this.pending = null;
    this.reserved.clear();
  }

  capture(): ManualDropSlotState {
    return { pendingManualDropSlot: this.pending, reservedSlotIndexes: [...this.reserved] };
  }

  restore({ pendingManualDropSlot, reservedSlotIndexes }: ManualDropSlotState): void {
    this.clear();
    this.pending = pendingManualDropSlot;
    for (const index of reservedSlotIndexes) this.reserved.add(index);
  }
}

/** As they lie in the backpack, row by row. */
function sortBackpackItemsByCell<T extends Pick<PlacedBackpackItem, 'id' | 'gridX' | 'gridY'>>(
  items: readonly T[],
): T[] {
  return [...items].sort((a, b) => a.gridY - b.gridY || a.gridX - b.gridX || a.id.localeCompare(b.id));
}

/** The items in their order, one a slot. Reserved slots stay empty as long as there is room for all. */
function assignItemsToVisualSlots<T>(
  items: readonly T[],
  reservedSlots: ReadonlySet<number>,
  slotCount: number,
): (T | null)[] {
  const hasRoom = items.length + reservedSlots.size <= slotCount;
  let next = 0;
  return Array.from({ length: slotCount }, (_, slot) =>
    hasRoom && reservedSlots.has(slot) ? null : (items[next++] ?? null),
  );
}

/** How far the goal for this crop is, such as 3/10; nothing for crops that no goal asks for. */
export function backpackGoalAmountText(
  { cropType }: Readonly<Pick<PlacedBackpackItem, 'cropType'>>,
  goals: readonly Readonly<GoalProgressRow>[],
): string {
  const goal = goals.find((row) => row.cropType === cropType);
  return goal ? `${goal.held}/${goal.required}` : '';
}

/** 2 gives 2kg, 0.5 gives 0.5kg. */
export function formatWeightKg(weight: number): string {
  return `${Number.isInteger(weight) ? weight : weight.toFixed(1)}kg`;
}
