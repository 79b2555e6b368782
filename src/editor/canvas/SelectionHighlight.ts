/*
 * Draws the marks that lie over or around things in the editor: the highlight of the selection,
 * its resize handles and the grids of the road and water brushes. Each function reads the level
 * and returns a new display object in world pixels, keeping no state, so the caller replaces the
 * old one after a change. Selections come in two forms: things are looked up by kind and id, while
 * road and water cells are located by the cell key in their id.
 */
import { Container, Graphics } from 'pixi.js';
import type { Point, Rect } from '../../game/core/Geometry.ts';
import { growRect } from '../../game/core/Geometry.ts';
import type { CatalogLevel } from '../../game/levels/LevelDefinition.ts';
import { parseRoadCellKey, roadCellRect, sortRoadCells } from '../../game/levels/LevelGrid.ts';
import { GRASS_CLUMP_RADIUS, grassSideSpread } from '../../game/levels/Strokes.ts';
import type { CellKind, ItemKind, ItemOf, SelectionRef } from '../LevelItems.ts';
import { findItem, gridOf, isCellKind } from '../LevelItems.ts';
import { boundaryStrokeWidth, DECOR_RADIUS, lanternRadius } from '../rules/Footprints.ts';
import { getFarmingWindmillZones } from '../rules/WindmillZones.ts';
import { getResizeHandles } from '../selection/HitTest.ts';
import { DEFAULT_REGION_RADIUS } from '../tools/EditorCatalogs.ts';
import { drawRect, drawStroke } from './ItemViews.ts';

const HIGHLIGHT = 0xe0c36a;
const BRIGHT = 0xfff2a4;
const CELL_COLORS: Readonly<Record<CellKind, number>> = { road: HIGHLIGHT, water: 0x9edbff };
const RESIZE_HANDLE_SIZE = 26;

/**
 * One highlight per kind, matched to the thing's shape: frames for rectangles, rings for things at
 * a point and broad lines for strokes. A new item kind needs an entry here as well as a view
 * builder.
 */
const HIGHLIGHTS: { readonly [Kind in ItemKind]: (item: ItemOf[Kind]) => Container } = {
  gate: (gate) => drawFrame(gate, 10),
  obstacle: (obstacle) => drawFrame(obstacle, 8),
  // The frame lies 4 pixels outside the region, so its corner radius grows by the same 4 to run
  // parallel to the edge.
  region: (region) => drawFrame(region, (region.cornerRadius ?? DEFAULT_REGION_RADIUS) + 4),
  crop: (crop) => drawRing(crop, 19),
  enemy: (enemy) => drawRing(enemy, 23),
  // Grows with the decor's scale, plus a fixed margin of 12 that keeps the ring clear of small
  // decor.
  decor: (decor) => drawRing(decor, DECOR_RADIUS * decor.scale + 12),
  grassClump: (clump) => drawRing(clump, GRASS_CLUMP_RADIUS + 5),
  lantern: (lantern) => drawRing(lantern, lanternRadius(lantern.scale)),
  windmill: (windmill) => {
    const frames = new Graphics();
    // A windmill is highlighted by its zones. All frames are collected in one path and stroked
    // together after the loop.
    for (const { rect } of getFarmingWindmillZones(windmill)) {
      const { x, y, width, height } = growRect(rect, 5);
      frames.roundRect(x, y, width, height, 12);
    }
    return frames.stroke({ color: BRIGHT, width: 4, alpha: 0.95 });
  },
  // The extra 8 pixels of width let the highlight stick out by 4 on either side of the boundary's
  // own band.
  boundary: (stroke) =>
    drawStroke(stroke, [
      { width: boundaryStrokeWidth(stroke.density) + 8, color: HIGHLIGHT, alpha: 0.38 },
      { width: 5, color: BRIGHT, alpha: 0.95 },
    ]),
  grass: (stroke) =>
    drawStroke(stroke, [{ width: grassSideSpread(stroke.density) + 8, color: HIGHLIGHT, alpha: 0.86 }]),
};

/** Marks the selected thing, even if the preview hides it. Returns null if the thing no longer exists. */
export function drawSelectionHighlight(level: CatalogLevel, { kind, id }: SelectionRef): Container | null {
  return isCellKind(kind) ? drawSelectedCellOutline(level, kind, id ?? '') : highlightItem(level, kind, id);
}

function highlightItem<Kind extends ItemKind>(
  level: CatalogLevel,
  kind: Kind,
  id: string | undefined,
): Container | null {
  const item = findItem(level, kind, id);
  return item ? HIGHLIGHTS[kind](item) : null;
}

function drawSelectedCellOutline(level: CatalogLevel, kind: CellKind, key: string): Graphics {
  // For a cell, the selection's id is its key, and the outline's position follows from that key
  // alone.
  const { column, row } = parseRoadCellKey(key);
  const cell = roadCellRect(gridOf(level), column, row);
  return drawRect(growRect(cell, 4), 0).stroke({ color: CELL_COLORS[kind], width: 4 });
}

function drawFrame(rect: Readonly<Rect>, cornerRadius: number): Graphics {
  return drawRect(growRect(rect, 4), cornerRadius).stroke({ color: HIGHLIGHT, width: 3 });
}

/** Creates the handles for resizing the thing. Returns null for a thing without a size. */
export function drawResizeHandles(level: CatalogLevel, { kind, id }: SelectionRef): Container | null {
  // Cells have a fixed size, so they are treated like things without a width and get no handles.
  const item = isCellKind(kind) ? undefined : findItem(level, kind, id);
  if (!item || !('width' in item)) return null;
  const handles = new Graphics();
  for (const { x, y } of getResizeHandles(item)) {
    // Centres each square on its handle point: a handle at (100, 50) covers 87 to 113 across and
    // 37 to 63 down.
    handles.rect(x - RESIZE_HANDLE_SIZE / 2, y - RESIZE_HANDLE_SIZE / 2, RESIZE_HANDLE_SIZE, RESIZE_HANDLE_SIZE);
  }
  return handles.fill({ color: 0xead06d, alpha: 0.98 }).stroke({ color: 0x132019, width: 3, alpha: 0.95 });
}

function drawRing({ x, y }: Readonly<Point>, radius: number): Graphics {
  return new Graphics().circle(x, y, radius).stroke({ color: HIGHLIGHT, width: 3 });
}

interface GridLook {
  color: number;
  cellColor: number;
  cellAlpha: number;
}

const GRID_LOOKS: Readonly<Record<CellKind, GridLook>> = {
  road: { color: 0x17231c, cellColor: 0xf2d980, cellAlpha: 0.48 },
  water: { color: 0x10243b, cellColor: 0x9edbff, cellAlpha: 0.6 },
};

/** Draws the grid of the road or water brush, and outlines its painted cells. */
export function createTerrainGridOutline(level: CatalogLevel, kind: CellKind): Container {
  const { color, cellColor, cellAlpha } = GRID_LOOKS[kind];
  const grid = gridOf(level, kind);
  const { originX, originY, tileSize, minColumn, maxColumn, minRow, maxRow } = grid;
  const top = originY + minRow * tileSize;
  const left = originX + minColumn * tileSize;
  const lines = new Graphics();
  // The last column is included, and its right edge needs a line too. Columns 0 to 3 therefore
  // give five lines; with an origin of 10 and tiles of 50, they run from x = 10 to x = 210.
  for (let column = minColumn; column <= maxColumn + 1; column++) {
    const x = originX + column * tileSize;
    lines.moveTo(x, top).lineTo(x, originY + (maxRow + 1) * tileSize);
  }
  for (let row = minRow; row <= maxRow + 1; row++) {
    const y = originY + row * tileSize;
    lines.moveTo(left, y).lineTo(originX + (maxColumn + 1) * tileSize, y);
  }
  // Strokes all lines as one path, so crossings do not add up to darker spots.
  lines.stroke({ color, width: 2, alpha: 0.34 });
  const cells = new Graphics();
  for (const { column, row } of sortRoadCells(grid.cells)) {
    // The negative margin shrinks each outline, so neighbouring cells stay recognisable as
    // separate ones.
    const { x, y, width, height } = growRect(roadCellRect(grid, column, row), -3);
    cells.rect(x, y, width, height);
  }
  // Without painted cells there is no path to stroke, and the empty graphic is added as it is.
  if (grid.cells.size > 0) cells.stroke({ color: cellColor, width: 2, alpha: cellAlpha });
  const outline = new Container();
  outline.addChild(lines, cells);
  return outline;
}
