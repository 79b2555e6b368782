import type { Point, Rect } from '../../game/core/Geometry.ts';
import { distanceBetween, rectCenter } from '../../game/core/Geometry.ts';
import { keysOf } from '../../game/core/Tables.ts';
import type { CatalogLevel } from '../../game/levels/LevelDefinition.ts';
import { roadCellAtPoint, roadCellKey } from '../../game/levels/LevelGrid.ts';
import { GRASS_CLUMP_RADIUS, isPointNearStroke } from '../../game/levels/Strokes.ts';
import type { EditorContext } from '../EditorContext.ts';
import type { CellKind, ItemKind, ItemOf, SelectionRef } from '../LevelItems.ts';
import { gridOf, isOnField, itemLists } from '../LevelItems.ts';
import { pointInRect } from '../rules/EditorGeometry.ts';
import { CROP_MARKER_RADIUS, DECOR_RADIUS, ENEMY_RADIUS, LANTERN_RADIUS } from '../rules/Footprints.ts';
import { findFarmingWindmillZoneAtPoint } from '../rules/WindmillZones.ts';

/** Added to the radius of decorations, which are small and easily missed. */
const DECOR_REACH = 10;
const RESIZE_HANDLE_RADIUS = 24;
/** Distance from an edge of the thing to the centres of the handles along it. */
const HANDLE_DISTANCE = 18;

type HitTest<Kind extends ItemKind> = (item: ItemOf[Kind], point: Readonly<Point>) => boolean;

/** In order of priority: small things come before those that would cover them, and the ground comes last. */
const HIT_TESTS: { readonly [Kind in ItemKind]: HitTest<Kind> } = {
  decor: (decor, point) => isNear(decor, point, DECOR_RADIUS * decor.scale + DECOR_REACH),
  grassClump: (clump, point) => isNear(clump, point, GRASS_CLUMP_RADIUS),
  enemy: (enemy, point) => isNear(enemy, point, ENEMY_RADIUS),
  lantern: (lantern, point) => isNear(lantern, point, LANTERN_RADIUS),
  crop: (crop, point) => isNear(crop, point, CROP_MARKER_RADIUS),
  obstacle: (obstacle, point) => pointInRect(point, obstacle),
  gate: (gate, point) => pointInRect(point, gate),
  windmill: (windmill, point) => findFarmingWindmillZoneAtPoint({ windmill }, point) !== undefined,
  grass: (stroke, point) => isPointNearStroke(point, stroke),
  boundary: (stroke, point) => isPointNearStroke(point, stroke),
  region: (region, point) => pointInRect(point, region),
};
const CELL_KINDS: readonly CellKind[] = ['water', 'road'];

/** Returns the topmost thing at a world point. Ignores things that the preview hides. */
export function hitTestAt(editor: Readonly<EditorContext>, point: Readonly<Point>): SelectionRef | null {
  for (const kind of keysOf(HIT_TESTS)) {
    const hit = findHitItem(editor, kind, point);
    if (hit) return hit;
  }
  for (const kind of CELL_KINDS) {
    const key = findCellKey(editor.currentLevel, kind, point);
    if (key) return { kind, id: key };
  }
  return null;
}

/** Returns the newest matching thing of the kind, because it lies on top. */
function findHitItem<Kind extends ItemKind>(
  { currentLevel, previewTier }: Readonly<EditorContext>,
  kind: Kind,
  point: Readonly<Point>,
): SelectionRef | null {
  const hit = itemLists(currentLevel)
    [kind].filter((item) => isOnField(item, previewTier) && HIT_TESTS[kind](item, point))
    .at(-1);
  if (kind === 'gate') return hit ? { kind } : null;
  return hit?.id ? { kind, id: hit.id } : null;
}

function findCellKey(level: CatalogLevel, kind: CellKind, { x, y }: Readonly<Point>): string | null {
  const grid = gridOf(level, kind);
  const cell = roadCellAtPoint(grid, x, y);
  const key = cell && roadCellKey(cell.column, cell.row);
  return key && grid.cells.has(key) ? key : null;
}

function isNear(item: Readonly<Point>, point: Readonly<Point>, radius: number): boolean {
  return distanceBetween(item, point) <= radius;
}

export type ResizeHandle = 'nw' | 'n' | 'ne' | 'e' | 'se' | 's' | 'sw' | 'w';

export interface HandlePoint extends Point {
  handle: ResizeHandle;
}

/** Handles lie outside the thing, so that dragging the thing itself always moves it, however small it is. */
export function getResizeHandles(rect: Readonly<Rect>): HandlePoint[] {
  const [left, right] = [rect.x - HANDLE_DISTANCE, rect.x + rect.width + HANDLE_DISTANCE];
  const [top, bottom] = [rect.y - HANDLE_DISTANCE, rect.y + rect.height + HANDLE_DISTANCE];
  const middle = rectCenter(rect);
  return [
    { handle: 'nw', x: left, y: top },
    { handle: 'n', x: middle.x, y: top },
    { handle: 'ne', x: right, y: top },
    { handle: 'e', x: right, y: middle.y },
    { handle: 'se', x: right, y: bottom },
    { handle: 's', x: middle.x, y: bottom },
    { handle: 'sw', x: left, y: bottom },
    { handle: 'w', x: left, y: middle.y },
  ];
}

export function hitResizeHandleAt(rect: Readonly<Rect>, point: Readonly<Point>): ResizeHandle | undefined {
  if (pointInRect(point, rect)) return undefined;
  const [nearest] = getResizeHandles(rect)
    .filter((handle) => isNear(handle, point, RESIZE_HANDLE_RADIUS))
    .sort((a, b) => distanceBetween(a, point) - distanceBetween(b, point));
  return nearest?.handle;
}
