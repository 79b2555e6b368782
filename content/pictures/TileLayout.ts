import { tableOf } from '../../src/game/core/Tables.ts';
import type { GridNeighbours } from '../../src/game/levels/LevelGrid.ts';
import { pickTileNumber } from '../../src/game/world/terrain/TileChoice.ts';
import { smoothStep } from '../art/PixelPainter.ts';

/** Side of a tile in the sheet, in pixels. */
export const TILE = 128;
export const COLUMNS = 12;
export const ROWS = 4;

export interface TileShape {
  /** Sides on which the surface ends. */
  open: { n: boolean; e: boolean; s: boolean; w: boolean };
  /** Corners notched out of the surface. */
  notched: { nw: boolean; ne: boolean; se: boolean; sw: boolean };
}

const DIRECTIONS = [
  'north',
  'east',
  'south',
  'west',
  'northWest',
  'northEast',
  'southEast',
  'southWest',
] as const satisfies readonly (keyof GridNeighbours)[];

/** Shape of each tile by its number in the sheet, derived from the rule by which the game picks tiles. */
export const TILE_SHAPES: ReadonlyMap<number, TileShape> = new Map(
  Array.from({ length: 2 ** DIRECTIONS.length }, (_, bits) => {
    const neighbours: GridNeighbours = tableOf(DIRECTIONS, (direction) =>
      Boolean(bits & (1 << DIRECTIONS.indexOf(direction))),
    );
    const { north, east, south, west, northWest, northEast, southEast, southWest } = neighbours;
    const shape: TileShape = {
      open: { n: !north, e: !east, s: !south, w: !west },
      notched: {
        nw: north && west && !northWest,
        ne: north && east && !northEast,
        se: south && east && !southEast,
        sw: south && west && !southWest,
      },
    };
    return [pickTileNumber(neighbours), shape];
  }),
);

export interface EdgeRounding {
  /** Radius of outer corners: the distance from the tile's edge to the centre of the circle. */
  outer: number;
  /** Distance from the corner at which a notch has changed from a quarter circle to a square; 0 keeps it round. */
  squareNotchAt: number;
}

/** Returns the distance from a point of a tile to the nearest edge of the surface, including its rounded corners. */
export function distanceToEdge({ open, notched }: TileShape, x: number, y: number, rounding: EdgeRounding): number {
  const right = TILE - x;
  const bottom = TILE - y;
  return Math.min(
    open.n ? y : FAR,
    open.e ? right : FAR,
    open.s ? bottom : FAR,
    open.w ? x : FAR,
    cornerDistance(open.n && open.w, notched.nw, x, y, rounding),
    cornerDistance(open.n && open.e, notched.ne, right, y, rounding),
    cornerDistance(open.s && open.e, notched.se, right, bottom, rounding),
    cornerDistance(open.s && open.w, notched.sw, x, bottom, rounding),
  );
}

const FAR = 1000;

function cornerDistance(isOuter: boolean, isNotched: boolean, dx: number, dy: number, rounding: EdgeRounding): number {
  if (isOuter) {
    const [ex, ey] = [rounding.outer - dx, rounding.outer - dy];
    return ex > 0 && ey > 0 ? rounding.outer - Math.sqrt(ex * ex + ey * ey) : FAR;
  }
  if (!isNotched) return FAR;
  const round = Math.sqrt(dx * dx + dy * dy);
  if (!rounding.squareNotchAt) return round;
  const square = (dx ** 5 + dy ** 5) ** (1 / 5);
  return round + (square - round) * smoothStep(0.4 * rounding.squareNotchAt, rounding.squareNotchAt, square);
}

/**
 * Returns the alpha for a point of a tile. Neighbouring tiles overlap by two pixels, so translucent pixels there are
 * made fainter: together they reach the intended alpha.
 */
export function shareOfAlpha({ open }: TileShape, x: number, y: number, alpha: number): number {
  const overlap = 3;
  let tiles = 1;
  if ((!open.w && x < overlap) || (!open.e && x > TILE - overlap)) tiles *= 2;
  if ((!open.n && y < overlap) || (!open.s && y > TILE - overlap)) tiles *= 2;
  return 1 - (1 - alpha) ** (1 / tiles);
}

/** Returns how much an edge may wander at this point: 1 inside a tile, 0 where it must meet the neighbouring tile. */
export function freedom({ open }: TileShape, x: number, y: number): number {
  const away = (isOpen: boolean, distance: number): number => (isOpen ? 1 : smoothStep(3, 24, distance));
  return away(open.w, x) * away(open.n, y) * away(open.e, TILE - x) * away(open.s, TILE - y);
}
