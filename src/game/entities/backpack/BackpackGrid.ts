import { trackGameAllocation } from '../../core/ProfilerHooks.ts';
import type { BackpackItem } from './BackpackItem.ts';

type ItemSize = BackpackItem['size'];

/** Tracks which cells of the backpack are taken. Bonus cells fill extra rows below the base rows, from the left. */
export class BackpackGrid {
  private taken: boolean[][] = [];

  constructor(
    readonly columns: number,
    readonly baseRows: number,
    public bonusCells: number,
  ) {
    this.addBonusCells(0);
  }

  get rows(): number {
    return this.taken.length;
  }

  get totalCells(): number {
    return this.columns * this.baseRows + this.bonusCells;
  }

  /** Also clears the grid, so the caller must place the items again. */
  addBonusCells(count: number): void {
    this.bonusCells += count;
    const rows = this.baseRows + Math.ceil(this.bonusCells / this.columns);
    this.taken = Array.from({ length: rows }, () => new Array<boolean>(this.columns).fill(false));
    trackGameAllocation('backpack-grid', 1 + rows, 32 * (1 + rows));
  }

  clear(): void {
    for (const row of this.taken) row.fill(false);
  }

  isFree(x: number, y: number): boolean {
    const bonusIndex = (y - this.baseRows) * this.columns + x;
    return this.taken[y]?.[x] === false && bonusIndex < this.bonusCells;
  }

  take(x: number, y: number): void {
    const row = this.taken[y];
    if (row) row[x] = true;
  }

  takeArea(left: number, top: number, { columns, rows }: ItemSize): void {
    for (let y = top; y < top + rows; y++) for (let x = left; x < left + columns; x++) this.take(x, y);
  }

  /** Returns the first free place for an item of this size as y × columns + x, or -1 when there is none. */
  findRoom(size: ItemSize): number {
    for (let y = 0; y <= this.rows - size.rows; y++) {
      for (let x = 0; x <= this.columns - size.columns; x++) {
        if (this.isAreaFree(x, y, size)) return y * this.columns + x;
      }
    }
    return -1;
  }

  private isAreaFree(left: number, top: number, { columns, rows }: ItemSize): boolean {
    for (let y = top; y < top + rows; y++) {
      for (let x = left; x < left + columns; x++) if (!this.isFree(x, y)) return false;
    }
    return true;
  }
}
