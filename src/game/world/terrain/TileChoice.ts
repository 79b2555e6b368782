import type { GridNeighbours } from '../../levels/LevelGrid.ts';

/** Consecutive tiles of the sheet that continue on the same sides, ordered in binary by their open corners. */
interface TileBlock {
  first: number;
  /** Corners between two continuing sides, lowest bit first. */
  corners: readonly ('northWest' | 'northEast' | 'southEast' | 'southWest')[];
}

/** Tile blocks by the sides on which the surface continues. Tiles are numbered row by row; number 0 is never used. */
const TILE_BLOCKS: Readonly<Record<string, TileBlock>> = {
  NESW: { first: 1, corners: ['northWest', 'northEast', 'southEast', 'southWest'] },
  NES: { first: 17, corners: ['northEast', 'southEast'] },
  ESW: { first: 21, corners: ['southEast', 'southWest'] },
  NSW: { first: 25, corners: ['southWest', 'northWest'] },
  NEW: { first: 29, corners: ['northWest', 'northEast'] },
  NS: { first: 33, corners: [] },
  EW: { first: 34, corners: [] },
  ES: { first: 35, corners: ['southEast'] },
  SW: { first: 37, corners: ['southWest'] },
  NW: { first: 39, corners: ['northWest'] },
  NE: { first: 41, corners: ['northEast'] },
  S: { first: 43, corners: [] },
  E: { first: 44, corners: [] },
  N: { first: 45, corners: [] },
  W: { first: 46, corners: [] },
};
const LONELY_TILE = 47;

/** Returns the tile for a cell; `neighbours` tells which cells around it hold the same surface. */
export function pickTileNumber(neighbours: Readonly<GridNeighbours>): number {
  const { north, east, south, west } = neighbours;
  const block = TILE_BLOCKS[`${north ? 'N' : ''}${east ? 'E' : ''}${south ? 'S' : ''}${west ? 'W' : ''}`];
  if (!block) return LONELY_TILE;
  return block.corners.reduce((tile, corner, bit) => (neighbours[corner] ? tile : tile + 2 ** bit), block.first);
}
