import type { PlacedBackpackItem } from '../../entities/backpack/Backpack.ts';
import type { NamedItem } from '../../entities/backpack/BackpackItem.ts';
import { getItemType } from '../../entities/backpack/BackpackItem.ts';
import type { GoalProgressRow } from '../../systems/RunResult.ts';

/** The slots of dropped items, which are kept when the HUD is rebuilt. */
export interface ManualDropSlotState {
  pendingManualDropSlot: Readonly<{ itemId: string; slotIndex: number }> | null;
  reservedSlotIndexes: readonly number[];
}

/** Keeps the slots of dropped items empty while the dialog is open, so that the other items do not move. */
export class ManualDropSlots {
  /** The item that the player drops, as long as the backpack still contains it. */
  private pending: ManualDropSlotState['pendingManualDropSlot'] = null;
  private readonly reserved = new Set<number>();

  drop(itemId: string, slotIndex: number): void {
    this.pending = { itemId, slotIndex };
  }

  /** Returns the content of each slot. Items are in the order in which they lie in the backpack. */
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
    for (const index of reservedSlotIndexes) {
      if (!Number.isInteger(index) || index < 0) {
        throw new Error(`Backpack manual-drop slot index must be non-negative. Received: ${index}.`);
      }
      this.reserved.add(index);
    }
  }
}

export function sortBackpackItemsByCell<T extends Pick<PlacedBackpackItem, 'id' | 'gridX' | 'gridY'>>(
  items: readonly T[],
): T[] {
  return [...items].sort((a, b) => a.gridY - b.gridY || a.gridX - b.gridX || a.id.localeCompare(b.id));
}

/** Puts one item into each slot. Reserved slots stay empty as long as there is room for all items. */
export function assignItemsToVisualSlots<T>(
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

/** Returns the progress of the goal for this crop, such as "3/10", or an empty text if there is no such goal. */
export function backpackGoalAmountText(item: NamedItem, goals: readonly Readonly<GoalProgressRow>[]): string {
  const type = getItemType(item);
  const goal = goals.find((row) => row.cropType === type);
  return goal ? `${goal.held}/${goal.required}` : '';
}

export function formatWeightKg(weight: number): string {
  return `${Number.isInteger(weight) ? weight : weight.toFixed(1)}kg`;
}
