import type { Container } from 'pixi.js';
import type { Point } from '../core/Geometry.ts';
import { gridCellKey } from '../core/PointGrid.ts';
import type { WorldViewport } from './WorldViewport.ts';

/** Area that a view covers, relative to its position. Its own paddings, if set, replace those of the viewport. */
export interface CullBounds {
  left: number;
  right: number;
  top: number;
  bottom: number;
  paddingLeft?: number;
  paddingRight?: number;
  paddingTop?: number;
  paddingBottom?: number;
}

/** The visible part of the world. Things outside it still count as visible within the padding. */
export interface CullViewport extends WorldViewport {
  paddingLeft: number;
  paddingRight: number;
  paddingTop: number;
  paddingBottom: number;
}

/** Default paddings. The bottom one is the largest, because tall things below the view reach up into it. */
export const CULL_PADDINGS = { paddingLeft: 32, paddingRight: 32, paddingTop: 48, paddingBottom: 56 };

/** Area in which a thing hides the worker: `halfWidth` to each side of its foot and `height` above it. */
export interface CoverShape {
  halfWidth: number;
  height: number;
}

/** A thing on the field that is drawn behind or in front of the worker, depending on its depth. */
export interface DepthItem {
  view: Container;
  /** World y of the item's foot; greater values are drawn further in front. */
  getDepthY: () => number;
  /** Without bounds the sorter never hides the item. */
  cullBounds?: Readonly<CullBounds>;
  /** Called on each update of the item. By default, the item stays as renderable as it was when registered. */
  isRenderable?: () => boolean;
  /** For items with bounds that never move: a spatial index skips those far from the view. */
  indexedCull?: boolean;
  /** Makes the item transparent while it hides the worker. Only for items that never move. */
  cover?: Readonly<CoverShape>;
}

/** All entries share one object shape, which halves the time to read hundreds of them each frame. */
interface DepthSorterEntry extends Pick<DepthItem, 'view' | 'getDepthY' | 'cullBounds'> {
  isRenderable: () => boolean;
  depthY: number;
  /** Grid cells that an indexed item covers; null for all others. */
  cells: CellRange | null;
  /** Position of the item: the view itself, or for indexed items a plain copy, which is faster to read. */
  place: Readonly<Point>;
  lastUpdate: number;
}

interface CellRange {
  minX: number;
  maxX: number;
  minY: number;
  maxY: number;
}

const DEPTH_SORT_CELL_SIZE = 256;

/**
 * Sorts everything that stands on the field by depth, into one layer behind the worker and one in front of him, and
 * hides what is out of view.
 */
export class DepthSorter {
  private readonly moving: DepthSorterEntry[] = [];
  private readonly indexed: DepthSorterEntry[] = [];
  private readonly cells = new Map<number, DepthSorterEntry[]>();
  /** Indexed items shown by the last update; the next one hides those that have left the view. */
  private shown: DepthSorterEntry[] = [];
  private shownBefore: DepthSorterEntry[] = [];
  private shownCount = 0;
  private readonly largestPadding = { left: 0, right: 0, top: 0, bottom: 0 };
  private updateCount = 0;

  constructor(
    private readonly backLayer: Container,
    private readonly frontLayer: Container,
  ) {
    backLayer.sortableChildren = true;
    frontLayer.sortableChildren = true;
  }

  /** `referenceDepth` is the worker's depth. */
  register(item: DepthItem, referenceDepth: number): void {
    const { view, getDepthY, cullBounds, indexedCull } = item;
    const wasRenderable = view.renderable;
    const cells = indexedCull && cullBounds ? coveredCells(view, cullBounds) : null;
    const entry: DepthSorterEntry = {
      view,
      getDepthY,
      cullBounds: cullBounds && copyBounds(cullBounds),
      isRenderable: item.isRenderable ?? (() => wasRenderable),
      depthY: getDepthY(),
      cells,
      place: cells ? { x: view.x, y: view.y } : view,
      lastUpdate: 0,
    };
    view.zIndex = entry.depthY;
    this.layerFor(entry, referenceDepth).addChild(view);
    if (entry.cells) this.addToIndex(entry, entry.cells);
    else this.moving.push(entry);
  }

  remove(view: Container): void {
    const entry = takeOut(this.moving, view) ?? takeOut(this.indexed, view);
    if (entry) view.renderable = entry.isRenderable();
    if (entry?.cells) {
      takeOut(this.shown, view);
      for (const key of cellKeys(entry.cells)) takeOut(this.cells.get(key), view);
    }
    view.removeFromParent();
  }

  /** Without a viewport nothing is culled. Without the spatial index every item is checked. */
  update(referenceDepth: number, viewport: Readonly<CullViewport> | null, useSpatialIndex = true): void {
    this.updateCount++;
    const shownBefore = this.shown;
    this.shown = this.shownBefore;
    this.shownBefore = shownBefore;
    this.shownCount = 0;

    this.visitAll(this.moving, referenceDepth, viewport);
    if (viewport && useSpatialIndex) {
      this.visitAll(shownBefore, referenceDepth, viewport);
      this.visitNear(referenceDepth, viewport);
    } else {
      this.visitAll(this.indexed, referenceDepth, viewport);
    }
    // Truncated last: emptying the array first would reallocate it each time.
    this.shown.length = this.shownCount;
  }

  private addToIndex(entry: DepthSorterEntry, range: CellRange): void {
    const { paddingLeft = 0, paddingRight = 0, paddingTop = 0, paddingBottom = 0 } = entry.cullBounds ?? {};
    const largest = this.largestPadding;
    largest.left = Math.max(largest.left, paddingLeft);
    largest.right = Math.max(largest.right, paddingRight);
    largest.top = Math.max(largest.top, paddingTop);
    largest.bottom = Math.max(largest.bottom, paddingBottom);
    this.indexed.push(entry);
    for (const key of cellKeys(range)) {
      const cell = this.cells.get(key);
      if (cell) cell.push(entry);
      else this.cells.set(key, [entry]);
    }
    if (entry.view.renderable && entry.isRenderable()) this.shown.push(entry);
  }

  private visitNear(referenceDepth: number, viewport: Readonly<CullViewport>): void {
    const largest = this.largestPadding;
    const minX = toCell(viewport.left - Math.max(viewport.paddingLeft, largest.left));
    const maxX = toCell(viewport.right + Math.max(viewport.paddingRight, largest.right));
    const minY = toCell(viewport.top - Math.max(viewport.paddingTop, largest.top));
    const maxY = toCell(viewport.bottom + Math.max(viewport.paddingBottom, largest.bottom));
    for (let x = minX; x <= maxX; x++) {
      for (let y = minY; y <= maxY; y++) {
        const cell = this.cells.get(gridCellKey(x, y));
        if (cell) this.visitAll(cell, referenceDepth, viewport);
      }
    }
  }

  /** Index loops, here and below, avoid allocating iterators every frame. */
  private visitAll(
    entries: readonly DepthSorterEntry[],
    referenceDepth: number,
    viewport: Readonly<CullViewport> | null,
  ): void {
    for (let i = 0; i < entries.length; i++) {
      const entry = entries[i];
      if (!entry || entry.lastUpdate === this.updateCount) continue;
      entry.lastUpdate = this.updateCount;
      this.visit(entry, referenceDepth, viewport);
    }
  }

  private visit(entry: DepthSorterEntry, referenceDepth: number, viewport: Readonly<CullViewport> | null): void {
    const { view, cullBounds, place } = entry;
    if (!entry.cells) {
      entry.depthY = entry.getDepthY();
      view.zIndex = entry.depthY;
    }
    let isShown = entry.isRenderable();
    if (cullBounds) {
      if (viewport) isShown &&= isInView(place, cullBounds, viewport);
      if (view.renderable !== isShown) view.renderable = isShown;
    }
    if (!isShown) return;
    if (entry.cells) this.shown[this.shownCount++] = entry;
    const layer = this.layerFor(entry, referenceDepth);
    if (view.parent !== layer) layer.addChild(view);
  }

  /** At equal depth, the worker is drawn in front. */
  private layerFor(entry: DepthSorterEntry, referenceDepth: number): Container {
    return referenceDepth < entry.depthY ? this.frontLayer : this.backLayer;
  }
}

export function isInView(
  { x, y }: Readonly<Point>,
  bounds: Readonly<CullBounds>,
  viewport: Readonly<CullViewport>,
): boolean {
  return (
    x + bounds.right >= viewport.left - (bounds.paddingLeft ?? viewport.paddingLeft) &&
    x + bounds.left <= viewport.right + (bounds.paddingRight ?? viewport.paddingRight) &&
    y + bounds.bottom >= viewport.top - (bounds.paddingTop ?? viewport.paddingTop) &&
    y + bounds.top <= viewport.bottom + (bounds.paddingBottom ?? viewport.paddingBottom)
  );
}

function takeOut(entries: DepthSorterEntry[] | undefined, view: Container): DepthSorterEntry | undefined {
  const index = entries?.findIndex((entry) => entry.view === view) ?? -1;
  return index < 0 ? undefined : entries?.splice(index, 1)[0];
}

function copyBounds(bounds: Readonly<CullBounds>): CullBounds {
  const { left, right, top, bottom, paddingLeft, paddingRight, paddingTop, paddingBottom } = bounds;
  return { left, right, top, bottom, paddingLeft, paddingRight, paddingTop, paddingBottom };
}

function coveredCells(view: Container, bounds: Readonly<CullBounds>): CellRange {
  return {
    minX: toCell(view.x + bounds.left),
    maxX: toCell(view.x + bounds.right),
    minY: toCell(view.y + bounds.top),
    maxY: toCell(view.y + bounds.bottom),
  };
}

function cellKeys({ minX, maxX, minY, maxY }: CellRange): number[] {
  const keys: number[] = [];
  for (let x = minX; x <= maxX; x++) for (let y = minY; y <= maxY; y++) keys.push(gridCellKey(x, y));
  return keys;
}

function toCell(coordinate: number): number {
  return Math.floor(coordinate / DEPTH_SORT_CELL_SIZE);
}
