import type { Point } from './Geometry.ts';

export interface GridArea {
  left: number;
  right: number;
  top: number;
  bottom: number;
}

/** More than the number of cells in a column of any field, so that every cell key is unique. */
const CELLS_PER_COLUMN = 4096;

export function gridCellKey(x: number, y: number): number {
  return x * CELLS_PER_COLUMN + y;
}

/** Finds immovable things by position; the cost of a search depends only on how many are near. */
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

  /** Refills `out` with everything inside the area, and some things just outside it, in no particular order. */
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
    // Shortened last, because an array that is emptied first allocates again while it fills.
    out.length = count;
    return out;
  }

  /** Like `findIn`, for the square that reaches `distance` from the point on each side. */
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
