import type { Point } from './Geometry.ts';

export interface GridArea {
  left: number;
  right: number;
  top: number;
  bottom: number;
}

/** More than any field has. */
const CELLS_PER_COLUMN = 4096;

/** One number for each cell, to be used as a key in maps. */
export function gridCellKey(x: number, y: number): number {
  return x * CELLS_PER_COLUMN + y;
}

/** Finds things that never move by their place: a search costs what stands near, however many there are in all. */
export class PointGrid<T extends Readonly<Point>> {
  private readonly cells = new Map<number, T[]>();
  private readonly square: GridArea = { left: 0, right: 0, top: 0, bottom: 0 };

  constructor(private readonly cellSize: number) {}

  add(item: T): void {
    const key = this.keyOf(item);
    const cell = this.cells.get(key);
    if (cell) cell.push(item);
    else this.cells.set(key, [item]);
  }

  remove(item: T): void {
    const cell = this.cells.get(this.keyOf(item));
    const index = cell?.indexOf(item) ?? -1;
    if (index >= 0) cell?.splice(index, 1);
  }

  /** Refills `out` with all that stands in the area, and some that stands just outside it; in no order. */
  findIn({ left, right, top, bottom }: Readonly<GridArea>, out: T[]): readonly T[] {
    const minX = this.toCell(left);
    const maxX = this.toCell(right);
    const minY = this.toCell(top);
    const maxY = this.toCell(bottom);
    let count = 0;
    for (let x = minX; x <= maxX; x++) {
      for (let y = minY; y <= maxY; y++) {
        const cell = this.cells.get(gridCellKey(x, y));
        if (cell) for (const item of cell) out[count++] = item;
      }
    }
    // Only now: a list that is emptied first would get new memory each time.
    out.length = count;
    return out;
  }

  /** The same for all within that distance of a point. */
  findAround({ x, y }: Readonly<Point>, distance: number, out: T[]): readonly T[] {
    const { square } = this;
    square.left = x - distance;
    square.right = x + distance;
    square.top = y - distance;
    square.bottom = y + distance;
    return this.findIn(square, out);
  }

  private keyOf({ x, y }: Readonly<Point>): number {
    return gridCellKey(this.toCell(x), this.toCell(y));
  }

  private toCell(coordinate: number): number {
    return Math.floor(coordinate / this.cellSize);
  }
}
