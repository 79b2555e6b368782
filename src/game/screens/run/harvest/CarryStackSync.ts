import type { PlacedBackpackItem } from '../../../entities/backpack/Backpack.ts';
import { carryStackBlockKey } from '../../../entities/crops/CarryStackBlocks.ts';
import type { CarryStackItem } from '../../../entities/worker/CarriedStack.ts';
import type { RunContext } from '../RunContext.ts';

const SCORE_PER_CELL = 18;
const LIVING_SCORE = 24;

/** What lies on the worker's back beside the harvest. */
export interface CarriedCargo {
  appendCarryStackItems(stack: CarryStackItem[]): void;
  /** From 0 to 1. */
  getCarryStackFullness(): number;
}

/** Shows on the worker's back what is in his backpack. */
export class CarryStackSync {
  private cargo: CarriedCargo | null = null;

  constructor(private readonly needs: Pick<RunContext, 'worker' | 'backpack'>) {}

  /** Some levels let the worker carry more than his harvest. */
  addCargo(cargo: CarriedCargo): void {
    this.cargo = cargo;
  }

  /** After every change of the backpack. With `animateLast` the newest block hops onto the stack. */
  syncPlayerBackpackStack(animateLast = false): void {
    const { backpack, worker } = this.needs;
    const { items, usedCells, totalCells } = backpack.getLiveState();
    const stack: CarryStackItem[] = items.map((item, index) => ({
      identity: item.id,
      assetKey: carryStackBlockKey(item, index) ?? item.cropType,
      color: item.color,
      label: item.abbreviation,
      priority: getCarryStackScore(item),
      sizeCells: item.size.columns * item.size.rows + item.extraCells.length,
    }));
    this.cargo?.appendCarryStackItems(stack);
    const cargoFullness = this.cargo?.getCarryStackFullness() ?? 0;
    worker.setBackpackStack(stack, animateLast, Math.max(usedCells / Math.max(1, totalCells), cargoFullness));
  }

  /** What falls off first: the most precious item, and of equals the one that was carried the longest. */
  getTopCarryStackItem(): Readonly<PlacedBackpackItem> | null {
    let top: PlacedBackpackItem | null = null;
    for (const item of this.needs.backpack.getLiveState().items) {
      if (!top || getCarryStackScore(item) > getCarryStackScore(top)) top = item;
    }
    return top;
  }

  /** How a carried item looks on the ground: as a block of its own, or in a bag when it is null. */
  getDroppedCarryStackVisualKeyForItem(id: string): string | null {
    const { items } = this.needs.backpack.getLiveState();
    const index = items.findIndex((item) => item.id === id);
    const item = items[index];
    return item ? carryStackBlockKey(item, index) : null;
  }

  /** The place on the stack of an item that comes now. */
  getNextCarryStackIndex(): number {
    return this.needs.backpack.getLiveState().items.length;
  }
}

function getCarryStackScore({ value, size, traits }: Readonly<PlacedBackpackItem>): number {
  return value + size.columns * size.rows * SCORE_PER_CELL + (traits.includes('living') ? LIVING_SCORE : 0);
}
