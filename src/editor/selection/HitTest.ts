import type { Point, Rect } from '../../game/core/Geometry.ts';
import { distanceBetween } from '../../game/core/Geometry.ts';
import type { CatalogLevel } from '../../game/levels/LevelDefinition.ts';
import { createRoadGrid, roadCellAtPoint, roadCellKey } from '../../game/levels/LevelGrid.ts';
import { GRASS_CLUMP_RADIUS, isPointNearStroke } from '../../game/levels/Strokes.ts';
import type { CellKind, ItemOf, SelectionRef } from '../LevelItems.ts';
import { itemLists } from '../LevelItems.ts';
import { pointInRect } from '../rules/EditorGeometry.ts';
import { CROP_MARKER_RADIUS, DECOR_RADIUS, ENEMY_RADIUS, LANTERN_RADIUS } from '../rules/Footprints.ts';
import { getFarmingWindmillZones } from '../rules/WindmillZones.ts';

/** Decorations are small, and easily missed. */
const DECOR_REACH = 10;
const RESIZE_HANDLE_RADIUS = 24;

type HitTest = (level: CatalogLevel, point: Readonly<Point>) => SelectionRef | null;

/** What lies uppermost comes first, but for small things that larger ones would bury. */
const HIT_TESTS: readonly HitTest[] = [
  itemHit('decor', (decor, point) => isNear(decor, point, DECOR_RADIUS * decor.scale + DECOR_REACH)),
  itemHit('grassClump', (clump, point) => isNear(clump, point, GRASS_CLUMP_RADIUS)),
  itemHit('enemy', (enemy, point) => isNear(enemy, point, ENEMY_RADIUS)),
  itemHit('grass', (stroke, point) => isPointNearStroke(point, stroke)),
  itemHit('lantern', (lantern, point) => isNear(lantern, point, LANTERN_RADIUS)),
  itemHit('crop', (crop, point) => isNear(crop, point, CROP_MARKER_RADIUS)),
  itemHit('boundary', (stroke, point) => isPointNearStroke(point, stroke)),
  itemHit('obstacle', (obstacle, point) => pointInRect(point, obstacle)),
  itemHit('region', (region, point) => pointInRect(point, region)),
  ({ gate }, point) => (pointInRect(point, gate) ? { kind: 'gate' } : null),
  ({ windmill }, point) =>
    windmill && getFarmingWindmillZones(windmill).some(({ rect }) => pointInRect(point, rect))
      ? { kind: 'windmill', id: windmill.id }
      : null,
  cellHit('water'),
  cellHit('road'),
];

/** The thing under a point of the world, whether or not the preview shows it. */
export function hitTestAt(level: CatalogLevel, point: Readonly<Point>): SelectionRef | null {
  for (const test of HIT_TESTS) {
    const hit = test(level, point);
    if (hit) return hit;
  }
  return null;
}

/** Among things of one kind the newest lies on top. */
function itemHit<Kind extends Exclude<SelectionRef['kind'], CellKind | 'gate'>>(
  kind: Kind,
  isHit: (item: ItemOf[Kind], point: Readonly<Point>) => boolean,
): HitTest {
  return (level, point) => {
    const hit = itemLists(level)
      [kind].filter((item) => isHit(item, point))
      .at(-1);
    return hit?.id ? { kind, id: hit.id } : null;
  };
}

function cellHit(kind: CellKind): HitTest {
  return ({ worldWidth, worldHeight, roadCells, waterCells }, { x, y }) => {
    const grid = createRoadGrid(worldWidth, worldHeight, kind === 'road' ? roadCells : waterCells);
    const cell = roadCellAtPoint(grid, x, y);
    const key = cell && roadCellKey(cell.column, cell.row);
    return key && grid.cells.has(key) ? { kind, id: key } : null;
  };
}

function isNear(item: Readonly<Point>, point: Readonly<Point>, radius: number): boolean {
  return distanceBetween(item, point) <= radius;
}

/** The edges that a handle moves, by the compass. */
export type ResizeHandle = 'nw' | 'n' | 'ne' | 'e' | 'se' | 's' | 'sw' | 'w';

export interface HandlePoint extends Point {
  handle: ResizeHandle;
}

export function getResizeHandles({ x, y, width, height }: Readonly<Rect>): HandlePoint[] {
  const [middleX, right, middleY, bottom] = [x + width / 2, x + width, y + height / 2, y + height];
  return [
    { handle: 'nw', x, y },
    { handle: 'n', x: middleX, y },
    { handle: 'ne', x: right, y },
    { handle: 'e', x: right, y: middleY },
    { handle: 'se', x: right, y: bottom },
    { handle: 's', x: middleX, y: bottom },
    { handle: 'sw', x, y: bottom },
    { handle: 'w', x, y: middleY },
  ];
}

export function hitResizeHandleAt(rect: Readonly<Rect>, point: Readonly<Point>): ResizeHandle | undefined {
  return getResizeHandles(rect).find((handle) => isNear(handle, point, RESIZE_HANDLE_RADIUS))?.handle;
}
