import type { Point, Rect } from '../../game/core/Geometry.ts';
import { distanceBetween } from '../../game/core/Geometry.ts';
import { keysOf } from '../../game/core/Tables.ts';
import type { CatalogLevel, StrokePath } from '../../game/levels/LevelDefinition.ts';
import { isInRoadGrid, ROAD_TILE_SIZE } from '../../game/levels/LevelGrid.ts';
import type { CellKind, SelectionRef } from '../LevelItems.ts';
import { CELL_FIELDS, gridOf, itemLists } from '../LevelItems.ts';
import { clampFarmingWindmillToWorld } from '../rules/WindmillZones.ts';
import type { WorldSize } from '../rules/WorldBounds.ts';
import { clampToWorld, placeInWorld } from '../rules/WorldBounds.ts';

/**
 * Resizes the world by moving its right and lower edge. The grid of roads and water is centred on the world, so its
 * cells are renumbered to stay in place, and all things move by the remainder, which is less than a cell. Things that
 * would lie outside are moved inside, and cells outside are removed. Returns how many things of each kind did not fit.
 */
export function resizeWorld(level: CatalogLevel, size: Partial<WorldSize>): Map<SelectionRef['kind'], number> {
  const { worldWidth, worldHeight } = level;
  Object.assign(level, size);
  const across = splitGridShift((level.worldWidth - worldWidth) / 2);
  const down = splitGridShift((level.worldHeight - worldHeight) / 2);
  const shift = { x: across.rest, y: down.rest };

  const lists = itemLists(level);
  const outside = new Map<SelectionRef['kind'], number>(
    keysOf(lists).map((kind) => [kind, lists[kind].filter((item) => moveWithGrid(level, item, shift)).length]),
  );
  for (const pickup of level.pickupPlacements) moveWithGrid(level, pickup, shift);
  if (level.windmill) level.windmill = clampFarmingWindmillToWorld(level.windmill, level);

  const grid = gridOf(level);
  for (const kind of ['road', 'water'] satisfies CellKind[]) {
    const field = CELL_FIELDS[kind].own;
    const cells = level[field]?.map(({ column, row }) => ({ column: column - across.cells, row: row - down.cells }));
    if (!cells) continue;
    level[field] = cells.filter(({ column, row }) => isInRoadGrid(grid, column, row));
    outside.set(kind, cells.length - level[field].length);
  }
  return outside;
}

/** Moves the thing or line with the grid. Returns whether any part of it would lie outside the world. */
function moveWithGrid(level: CatalogLevel, item: Point | Rect | StrokePath, shift: Readonly<Point>): boolean {
  let isOutside = false;
  for (const place of 'points' in item ? item.points : [item]) {
    const moved = { ...place, x: place.x + shift.x, y: place.y + shift.y };
    Object.assign(place, 'points' in item ? clampToWorld(level, moved, 0) : placeInWorld(level, moved));
    isOutside ||= distanceBetween(place, moved) > 0;
  }
  return isOutside;
}

/** Splits the grid's shift into whole cells and the remaining pixels. */
function splitGridShift(shift: number): { cells: number; rest: number } {
  const cells = Math.round(shift / ROAD_TILE_SIZE);
  return { cells, rest: shift - cells * ROAD_TILE_SIZE };
}
