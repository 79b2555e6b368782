import { Rectangle, Sprite, Texture } from 'pixi.js';
import { getPicture } from '../engine/pictures/Pictures.ts';
import type { GridCell } from '../levels/LevelDefinition.ts';
import type { GridNeighbours, RoadGrid } from '../levels/LevelGrid.ts';
import { ROAD_TILE_OVERLAP, roadCellRect } from '../levels/LevelGrid.ts';
import { pickTileNumber } from './terrain/TileChoice.ts';

const COLUMNS = 12;
const ROWS = 4;
const SOURCE_TILE_SIZE = 128;
/** Pixels cut off each side of a tile, so that neighbouring tiles of the sheet don't bleed into it. */
const INSET = 1;

/** Tiles of a surface that continues from cell to cell of the level grid. */
export class TileSheet {
  private readonly tiles: readonly Texture[];

  constructor(sheet: Texture) {
    const numbers = Array.from({ length: COLUMNS * ROWS }, (_, number) => number);
    this.tiles = numbers.map((number) => sliceTile(sheet, number % COLUMNS, Math.floor(number / COLUMNS)));
  }

  getTile(neighbours: Readonly<GridNeighbours>): Texture | undefined {
    return this.tiles[pickTileNumber(neighbours)];
  }

  /** Returns the tile that fits its neighbours, slightly larger than its cell to hide the seams. */
  createTile(grid: Readonly<RoadGrid>, { column, row }: GridCell, neighbours: Readonly<GridNeighbours>): Sprite {
    const { x, y, width } = roadCellRect(grid, column, row);
    const tile = new Sprite({ texture: this.getTile(neighbours), roundPixels: true });
    tile.position.set(x - ROAD_TILE_OVERLAP / 2, y - ROAD_TILE_OVERLAP / 2);
    tile.setSize(width + ROAD_TILE_OVERLAP);
    return tile;
  }
}

/** Tiles of the land around water, and the repeating meadow texture that covers all ground. */
export class GroundTiles extends TileSheet {
  constructor(
    sheet: Texture,
    readonly plain: Texture,
  ) {
    super(sheet);
  }
}

let roadTiles: TileSheet | null = null;
let groundTiles: GroundTiles | null = null;

export function getRoadTiles(): TileSheet {
  roadTiles ??= new TileSheet(getPicture('road/road-tilemap'));
  return roadTiles;
}

export function getGroundTiles(): GroundTiles {
  groundTiles ??= new GroundTiles(getPicture('ground/ground-tiles-1'), getPicture('ground/meadow-1'));
  return groundTiles;
}

function sliceTile(sheet: Texture, column: number, row: number): Texture {
  const { x, y } = sheet.frame;
  const size = SOURCE_TILE_SIZE - 2 * INSET;
  const left = x + column * SOURCE_TILE_SIZE + INSET;
  const top = y + row * SOURCE_TILE_SIZE + INSET;
  return new Texture({ source: sheet.source, frame: new Rectangle(left, top, size, size) });
}
