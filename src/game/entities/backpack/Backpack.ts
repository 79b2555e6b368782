import type { Point } from '../../core/Geometry.ts';
import { trackGameAllocation } from '../../core/ProfilerHooks.ts';
import type { ItemType } from '../../levels/CropCatalog.ts';
import { BackpackGrid } from './BackpackGrid.ts';
import type { BackpackItem } from './BackpackItem.ts';
import { assignBackpackItem, CROP_CATEGORY, createBlankHarvestItem, getItemType } from './BackpackItem.ts';

const DEFAULT_SMELLY_AWAKENING_PER_SECOND = 0.16;
const SPREAD_SECONDS = 20;
const PANIC_AWAKENING = 10;
const SLOWDOWN_PER_KILOGRAM = 0.025;
const SLOWDOWN_PER_HEAVY_ITEM = 0.02;
const SLOWEST_FACTOR = 0.75;
/** Search order of a living item, which grows into the first free neighbouring cell. */
const NEIGHBOURS: readonly Readonly<Point>[] = [
  { x: 1, y: 0 },
  { x: -1, y: 0 },
  { x: 0, y: 1 },
  { x: 0, y: -1 },
];

export interface PlacedBackpackItem extends BackpackItem {
  /** Top left cell of the item; -1 for items outside the grid. */
  gridX: number;
  gridY: number;
  /** Cells that a living item has grown into. */
  extraCells: Point[];
  carriedSeconds: number;
  /** Seconds counted towards the next growth of a living item. */
  livingElapsedSeconds: number;
}

export interface BackpackCellCounts {
  usedCells: number;
  totalCells: number;
}

export interface BackpackLiveState extends BackpackCellCounts {
  totalWeight: number;
  movementSpeedMultiplier: number;
  columns: number;
  /** Includes the rows that hold bonus cells. */
  rows: number;
  baseRows: number;
  bonusCells: number;
  /** Items in the grid, in the order in which they were added. */
  items: PlacedBackpackItem[];
}

export interface BackpackUpdateResult {
  awakeningGain: number;
  messages: string[];
}

export interface BackpackOptions {
  columns: number;
  rows: number;
  /** At 0, weight never slows the worker. */
  weightPenaltyMultiplier?: number;
  /** Bonus cells fill extra rows below the base rows, from the left. */
  bonusCells?: number;
}

/** Packs the harvest of a run into a grid: each item takes the first place where it fits and stays there. */
export class Backpack {
  private readonly grid: BackpackGrid;
  private readonly weightPenaltyMultiplier: number;
  private readonly placed: PlacedBackpackItem[] = [];
  private readonly spare: PlacedBackpackItem[] = [];
  private readonly liveState: BackpackLiveState;
  /** Whether the live state and the total value must be recomputed. */
  private hasChanged = true;
  private totalValue = 0;
  private readonly updateResult: BackpackUpdateResult = { awakeningGain: 0, messages: [] };

  constructor({ columns, rows, weightPenaltyMultiplier = 1, bonusCells = 0 }: BackpackOptions) {
    this.grid = new BackpackGrid(columns, rows, bonusCells);
    this.weightPenaltyMultiplier = weightPenaltyMultiplier;
    for (let i = columns * this.grid.rows; i > 0; i--) this.spare.push(createPlacedItem());
    this.liveState = {
      usedCells: 0,
      totalCells: 0,
      totalWeight: 0,
      movementSpeedMultiplier: 1,
      columns,
      rows,
      baseRows: rows,
      bonusCells,
      items: [],
    };
  }

  /** Stores a copy of the item and returns it, or returns null when there is no room. */
  tryAddItem(item: Readonly<BackpackItem>): PlacedBackpackItem | null {
    if (item.category !== CROP_CATEGORY) return this.place(item, -1, -1);
    const cell = this.grid.findRoom(item.size);
    if (cell < 0) return null;
    const placed = this.place(item, cell % this.grid.columns, Math.floor(cell / this.grid.columns));
    this.occupyCells(placed);
    return placed;
  }

  canFitItem(item: Readonly<BackpackItem>): boolean {
    return item.category !== CROP_CATEGORY || this.grid.findRoom(item.size) >= 0;
  }

  dropItem(id: string | null): PlacedBackpackItem | null {
    const index = this.placed.findIndex((item) => item.id === id);
    const item = this.placed[index];
    if (!item) return null;
    this.placed.splice(index, 1);
    this.refillGrid();
    const copy = copyPlacedItem(item);
    this.recycle(item);
    return copy;
  }

  removeItem(id: string | null): PlacedBackpackItem | null {
    return this.dropItem(id);
  }

  getItem(id: string | null): PlacedBackpackItem | null {
    if (!id) return null;
    const item = this.placed.find((candidate) => candidate.id === id);
    return item ? copyPlacedItem(item) : null;
  }

  hasItem(id: string): boolean {
    return this.countItems(id) > 0;
  }

  /** Also counts items outside the grid. */
  countItems(id: string): number {
    return this.placed.filter((item) => item.id === id).length;
  }

  /** Checks only the items in the grid. */
  hasAnyItem(matches: (item: Readonly<PlacedBackpackItem>) => boolean): boolean {
    return this.placed.some((item) => isInGrid(item) && matches(item));
  }

  countItemsByCropType(type: ItemType): number {
    let count = 0;
    for (const item of this.getLiveState().items) if (getItemType(item) === type) count++;
    return count;
  }

  getTotalValue(): number {
    if (this.hasChanged) this.updateLiveState();
    return this.totalValue;
  }

  getTotalWeight(): number {
    return this.getLiveState().totalWeight;
  }

  getUsedCells(): number {
    return this.getLiveState().usedCells;
  }

  getMovementSpeedMultiplier(): number {
    return this.getLiveState().movementSpeedMultiplier;
  }

  /** Returns one shared record that changes with the backpack. */
  getLiveState(): BackpackLiveState {
    if (this.hasChanged) this.updateLiveState();
    return this.liveState;
  }

  /** Returns a copy, which stays as it is when the backpack changes. */
  getState(): BackpackLiveState {
    const state = this.getLiveState();
    trackGameAllocation('backpack-state', 3 + state.items.length, 128 + 8 * state.items.length);
    return { ...state, items: state.items.map(copyPlacedItem) };
  }

  /** Advances smelly and living items. The returned record is reused by the next call. */
  update(dt: number): Readonly<BackpackUpdateResult> {
    const result = this.updateResult;
    result.awakeningGain = 0;
    result.messages.length = 0;
    for (const item of this.placed) {
      if (!isInGrid(item)) continue;
      item.carriedSeconds += dt;
      if (item.traits.includes('smelly')) {
        result.awakeningGain += (item.smellyAwakeningPerSecond ?? DEFAULT_SMELLY_AWAKENING_PER_SECOND) * dt;
      }
      if (item.traits.includes('living')) this.growLivingItem(item, dt);
    }
    return result;
  }

  addBonusCells(count: number): void {
    const added = Math.max(0, Math.floor(count));
    if (added === 0) return;
    this.grid.addBonusCells(added);
    this.refillGrid();
  }

  /** Removes all items. Bonus cells stay. */
  reset(): void {
    for (const item of this.placed) this.recycle(item);
    this.placed.length = 0;
    this.refillGrid();
  }

  /** Runs only after a change, because the live state is read several times a frame. */
  private updateLiveState(): void {
    const { liveState: state, grid } = this;
    this.hasChanged = false;
    this.totalValue = 0;
    state.items = this.placed.filter(isInGrid);
    state.usedCells = 0;
    state.totalCells = grid.totalCells;
    state.totalWeight = 0;
    let heavyItems = 0;
    for (const { value, weight, size, extraCells, traits } of state.items) {
      this.totalValue += value;
      state.totalWeight += weight;
      state.usedCells += size.columns * size.rows + extraCells.length;
      if (traits.includes('heavy')) heavyItems++;
    }
    const slowdown = state.totalWeight * SLOWDOWN_PER_KILOGRAM + heavyItems * SLOWDOWN_PER_HEAVY_ITEM;
    state.movementSpeedMultiplier = Math.max(SLOWEST_FACTOR, 1 - slowdown * this.weightPenaltyMultiplier);
    state.rows = grid.rows;
    state.bonusCells = grid.bonusCells;
  }

  private place(item: Readonly<BackpackItem>, gridX: number, gridY: number): PlacedBackpackItem {
    const placed = assignBackpackItem(this.spare.pop() ?? createPlacedItem(true), item);
    placed.gridX = gridX;
    placed.gridY = gridY;
    placed.carriedSeconds = 0;
    placed.livingElapsedSeconds = 0;
    this.placed.push(placed);
    this.hasChanged = true;
    return placed;
  }

  private recycle(item: PlacedBackpackItem): void {
    item.extraCells.length = 0;
    this.spare.push(item);
  }

  private growLivingItem(item: PlacedBackpackItem, dt: number): void {
    const { messages } = this.updateResult;
    item.livingElapsedSeconds += dt;
    while (item.livingElapsedSeconds >= SPREAD_SECONDS) {
      item.livingElapsedSeconds -= SPREAD_SECONDS;
      if (this.trySpread(item)) {
        messages.push(`${item.name} spreads`);
      } else {
        this.updateResult.awakeningGain += PANIC_AWAKENING;
        messages.push('Living root panics!');
      }
    }
  }

  private trySpread(item: PlacedBackpackItem): boolean {
    const { gridX, gridY, size, extraCells } = item;
    for (let y = gridY; y < gridY + size.rows; y++) {
      for (let x = gridX; x < gridX + size.columns; x++) if (this.trySpreadFrom(item, x, y)) return true;
    }
    return extraCells.some(({ x, y }) => this.trySpreadFrom(item, x, y));
  }

  private trySpreadFrom(item: PlacedBackpackItem, x: number, y: number): boolean {
    const step = NEIGHBOURS.find((neighbour) => this.grid.isFree(x + neighbour.x, y + neighbour.y));
    if (!step) return false;
    const cell = { x: x + step.x, y: y + step.y };
    trackGameAllocation('backpack-item-cells', 1, 24);
    item.extraCells.push(cell);
    this.hasChanged = true;
    this.grid.take(cell.x, cell.y);
    return true;
  }

  private refillGrid(): void {
    this.hasChanged = true;
    this.grid.clear();
    for (const item of this.placed) if (isInGrid(item)) this.occupyCells(item);
  }

  private occupyCells({ gridX, gridY, size, extraCells }: PlacedBackpackItem): void {
    this.grid.takeArea(gridX, gridY, size);
    for (const { x, y } of extraCells) this.grid.take(x, y);
  }
}

export function isBackpackFull(counts: Readonly<BackpackCellCounts>): boolean {
  assertBackpackCellCounts(counts);
  return counts.usedCells === counts.totalCells;
}

/** Returns why an item did not fit: no free cell at all, or no free area of its shape. */
export function backpackFullReason(counts: Readonly<BackpackCellCounts>): 'full' | 'noRoom' {
  return isBackpackFull(counts) ? 'full' : 'noRoom';
}

export function assertBackpackCellCounts({ usedCells, totalCells }: Readonly<BackpackCellCounts>): void {
  if (![usedCells, totalCells].every((count) => Number.isFinite(count) && count >= 0)) {
    throw new Error('Backpack cell counts must be finite non-negative numbers.');
  }
  if (usedCells > totalCells) throw new Error('Backpack used cells cannot exceed total cells.');
}

function isInGrid(item: Readonly<PlacedBackpackItem>): boolean {
  return item.category === CROP_CATEGORY;
}

function createPlacedItem(isTracked = false): PlacedBackpackItem {
  if (isTracked) trackGameAllocation('backpack-placed-item', 2, 192);
  return {
    ...createBlankHarvestItem(),
    gridX: -1,
    gridY: -1,
    extraCells: [],
    carriedSeconds: 0,
    livingElapsedSeconds: 0,
  };
}

function copyPlacedItem(item: Readonly<PlacedBackpackItem>): PlacedBackpackItem {
  const cells = item.extraCells.length;
  trackGameAllocation('backpack-clone-item', 3 + cells, 160 + 24 * cells);
  return {
    ...item,
    size: { ...item.size },
    traits: [...item.traits],
    extraCells: item.extraCells.map((cell) => ({ ...cell })),
  };
}
