import type { PlacedBackpackItem } from '../../../entities/backpack/Backpack.ts';
import { droppedCarryStackVisualKey } from '../../../entities/crops/CarryStackBlocks.ts';
import type { CarryStackItem } from '../../../entities/worker/CarriedStack.ts';
import type { RunContext } from '../RunContext.ts';

const SCORE_PER_CELL = 18;
const LIVING_SCORE = 24;

/** Things that the worker carries on his back besides the harvest, such as water buckets. */
export interface CarriedCargo {
  appendCarryStackItems(stack: CarryStackItem[]): void;
  /** Returns a number from 0 to 1. */
  getCarryStackFullness(): number;
}

/** Shows the contents of the backpack on the worker's back. */
export class CarryStackSync {
  private cargo: CarriedCargo | null = null;

  constructor(private readonly needs: Pick<RunContext, 'worker' | 'backpack'>) {
    this.syncPlayerBackpackStack();
  }

  addCargo(cargo: CarriedCargo): void {
    this.cargo = cargo;
  }

  /** Must be called after every change of the backpack. With `animateLast`, the newest block hops onto the stack. */
  syncPlayerBackpackStack(animateLast = false): void {
    const { backpack, worker } = this.needs;
    const { items, usedCells, totalCells } = backpack.getLiveState();
    const stack: CarryStackItem[] = items.map((item, index) => ({
      identity: item.id,
      assetKey: droppedCarryStackVisualKey(item, index) ?? item.cropType ?? item.name,
      color: item.color,
      label: item.abbreviation,
      priority: getCarryStackScore(item),
      sizeCells: item.size.columns * item.size.rows + item.extraCells.length,
    }));
    this.cargo?.appendCarryStackItems(stack);
    const cargoFullness = this.cargo?.getCarryStackFullness() ?? 0;
    worker.setBackpackStack(stack, animateLast, Math.max(usedCells / Math.max(1, totalCells), cargoFullness));
  }

  /** Returns the item that falls off first: the one with the highest score, or the oldest of several. */
  getTopCarryStackItem(): Readonly<PlacedBackpackItem> | null {
    let top: PlacedBackpackItem | null = null;
    for (const item of this.needs.backpack.getLiveState().items) {
      if (!top || getCarryStackScore(item) > getCarryStackScore(top)) top = item;
    }
    return top;
  }

  /** Returns the block that shows a carried item on the ground; null if a bag shows it. */
  getDroppedCarryStackVisualKeyForItem(id: string): string | null {
    const { items } = this.needs.backpack.getLiveState();
    const index = items.findIndex((item) => item.id === id);
    const item = items[index];
    return item ? droppedCarryStackVisualKey(item, index) : null;
  }

  getNextCarryStackIndex(): number {
    return this.needs.backpack.getLiveState().items.length;
  }
}

function getCarryStackScore({ value, size, traits }: Readonly<PlacedBackpackItem>): number {
  return value + size.columns * size.rows * SCORE_PER_CELL + (traits.includes('living') ? LIVING_SCORE : 0);
}
