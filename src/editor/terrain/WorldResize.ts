import type { CatalogLevel } from '../../game/levels/LevelDefinition.ts';
import { createRoadGrid, isInRoadGrid, ROAD_TILE_SIZE } from '../../game/levels/LevelGrid.ts';
import { itemLists } from '../LevelItems.ts';
import { clampFarmingWindmillToWorld } from '../rules/WindmillZones.ts';
import type { WorldSize } from '../rules/WorldBounds.ts';
import { clampToWorld, placeInWorld } from '../rules/WorldBounds.ts';

/**
 * Gives the world another size by moving its right and lower edge. The grid of roads and water lies around the world's
 * middle, so its cells are renumbered to stay in their places, and all things move along by the rest, less than a cell.
 * What would then lie outside moves in.
 */
export function resizeWorld(level: CatalogLevel, size: Partial<WorldSize>): void {
  const { worldWidth, worldHeight } = level;
  Object.assign(level, size);
  const across = splitGridShift((level.worldWidth - worldWidth) / 2);
  const down = splitGridShift((level.worldHeight - worldHeight) / 2);

  for (const item of [...Object.values(itemLists(level)).flat(), ...level.pickupPlacements]) {
    for (const place of 'points' in item ? item.points : [item]) {
      place.x += across.rest;
      place.y += down.rest;
      Object.assign(place, 'points' in item ? clampToWorld(level, place, 0) : placeInWorld(level, place));
    }
  }
  if (level.windmill) level.windmill = clampFarmingWindmillToWorld(level.windmill, level);

  const grid = createRoadGrid(level.worldWidth, level.worldHeight);
  for (const field of ['roadCells', 'waterCells'] as const) {
    if (!level[field]) continue;
    level[field] = level[field]
      .map(({ column, row }) => ({ column: column - across.cells, row: row - down.cells }))
      .filter(({ column, row }) => isInRoadGrid(grid, column, row));
  }
}

/** The shift of the grid in whole cells, and the pixels that are left over. */
function splitGridShift(shift: number): { cells: number; rest: number } {
  const cells = Math.round(shift / ROAD_TILE_SIZE);
  return { cells, rest: shift - cells * ROAD_TILE_SIZE };
}
