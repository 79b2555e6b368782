import type { Container } from 'pixi.js';
import type { Point } from '../core/Geometry.ts';
import { gridCellKey } from '../core/PointGrid.ts';
import type { WorldViewport } from './WorldViewport.ts';

/** What a view covers, around its position. Paddings of its own stand in for those of the viewport. */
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

/** Things count as seen this far outside the view. */
export interface CullViewport extends WorldViewport {
  paddingLeft: number;
  paddingRight: number;
  paddingTop: number;
  paddingBottom: number;
}

/** How far, when nothing else is said. Below the view it is farther: there stand tall things with their heads in it. */
export const CULL_PADDINGS = { paddingLeft: 32, paddingRight: 32, paddingTop: 48, paddingBottom: 56 };

/** The part of a thing that can hide the worker, around the middle of its foot. */
export interface CoverShape {
  halfWidth: number;
  height: number;
}

/** Something that stands on the ground, before the worker or behind him. */
export interface DepthItem {
  view: Container;
  /** The world y of its foot: the greater, the nearer to us. */
  getDepthY: () => number;
  /** Without bounds the sorter never hides the item. */
  cullBounds?: Readonly<CullBounds>;
  /** Asked each time the item is looked at. Without it counts whether the view was renderable when it came. */
  isRenderable?: () => boolean;
  /** For items with bounds that never move: they are looked up by place, so those far away cost nothing. */
  indexedCull?: boolean;
  /** With it, the thing turns glassy while it hides the worker. It must never move. */
  cover?: Readonly<CoverShape>;
}

/** Built alike whatever its item is made of: hundreds are read in every frame, and that halves the time it takes. */
interface Entry extends Pick<DepthItem, 'view' | 'getDepthY' | 'cullBounds'> {
  isRenderable: () => boolean;
  depthY: number;
  /** The cells that an indexed item covers; null for all others. */
  cells: CellRange | null;
  /** Where it stands: the view itself, or a plain copy for indexed items, which is quicker to read. */
  place: Readonly<Point>;
  lastUpdate: number;
}

interface CellRange {
  minX: number;
  maxX: number;
  minY: number;
  maxY: number;
}

const CELL_SIZE = 256;

/**
 * Keeps all that stands on the field in front of the worker or behind him, ordered by depth, and hides what the camera
 * does not see. The worker himself stands between the two layers.
 */
export class DepthSorter {
  private readonly moving: Entry[] = [];
  private readonly indexed: Entry[] = [];
  private readonly cells = new Map<number, Entry[]>();
  /** Indexed items that the last update showed: the next one must hide those that have left the view. */
  private shown: Entry[] = [];
  private shownBefore: Entry[] = [];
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

  /** The reference depth is the worker's. */
  register(item: DepthItem, referenceDepth: number): void {
    const { view, getDepthY, cullBounds, indexedCull } = item;
    const wasRenderable = view.renderable;
    const cells = indexedCull && cullBounds ? coveredCells(view, cullBounds) : null;
    const entry: Entry = {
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

  /** Forgets the view and takes it off the field. */
  remove(view: Container): void {
    const entry = takeOut(this.moving, view) ?? takeOut(this.indexed, view);
    if (entry) view.renderable = entry.isRenderable();
    if (entry?.cells) {
      takeOut(this.shown, view);
      for (const key of cellKeys(entry.cells)) takeOut(this.cells.get(key), view);
    }
    view.removeFromParent();
  }

  /** Without a viewport nothing is culled. Without the spatial index every item is looked at, wherever it stands. */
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
    // Only now: a list that is emptied first would get new memory each time.
    this.shown.length = this.shownCount;
  }

  private addToIndex(entry: Entry, range: CellRange): void {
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

  /** Index loops here and below: they run each frame and must leave nothing to collect. */
  private visitAll(entries: readonly Entry[], referenceDepth: number, viewport: Readonly<CullViewport> | null): void {
    for (let i = 0; i < entries.length; i++) {
      const entry = entries[i];
      if (!entry || entry.lastUpdate === this.updateCount) continue;
      entry.lastUpdate = this.updateCount;
      this.visit(entry, referenceDepth, viewport);
    }
  }

  private visit(entry: Entry, referenceDepth: number, viewport: Readonly<CullViewport> | null): void {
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

  /** At equal depth the worker stands in front. */
  private layerFor(entry: Entry, referenceDepth: number): Container {
    return referenceDepth < entry.depthY ? this.frontLayer : this.backLayer;
  }
}

/** Touching the padded viewport counts as seen. */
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

function takeOut(entries: Entry[] | undefined, view: Container): Entry | undefined {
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
  return Math.floor(coordinate / CELL_SIZE);
}
