/*
 * Checks which terrain tile is chosen from the eight cells around it. A corner matters only if the
 * surface also continues on both sides next to it, so many surroundings share a tile.
 */
import { expect, it } from 'vitest';
import type { GridNeighbours } from '../../../src/game/levels/LevelGrid.ts';
import { pickTileNumber } from '../../../src/game/world/terrain/TileChoice.ts';

/** The names are those of the sides and corners on which the surface continues. */
function neighbours(names: string): GridNeighbours {
  // Compares whole names; a search within the text would find N and E in "NE" as well.
  const has = (name: string): boolean => names.split(' ').includes(name);
  return {
    north: has('N'),
    east: has('E'),
    south: has('S'),
    west: has('W'),
    northWest: has('NW'),
    northEast: has('NE'),
    southEast: has('SE'),
    southWest: has('SW'),
  };
}

// The pair 36 and 35 differs only in the corner between south and east. In the last case neither
// NE nor SW has both of its sides, so both are ignored.
it.each<[string, string, number]>([
  ['is whole in the middle of a surface', 'N E S W NW NE SE SW', 1],
  ['has four notches where two narrow roads cross', 'N E S W', 16],
  ['has a notch where only one corner is open', 'N E S W NW NE SW', 5],
  ['runs on to three sides', 'N S W SW', 27],
  ['turns a corner', 'S E', 36],
  ['fills the inside of a corner', 'S E SE', 35],
  ['ends a road', 'W', 46],
  ['stands alone', '', 47],
  ['overlooks a corner that no two sides lead to', 'N NE SW', 45],
])('%s', (_, names, tile) => {
  expect(pickTileNumber(neighbours(names))).toBe(tile);
});
