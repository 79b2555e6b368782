import type { Sprite } from 'pixi.js';
import { Container, Graphics } from 'pixi.js';
import { GAME_COLORS } from '../../core/GameConstants.ts';
import type { GridCell } from '../../levels/LevelDefinition.ts';
import type { RoadGrid } from '../../levels/LevelGrid.ts';
import { createRoadGrid, roadCellNeighbours, roadCellRect, sortRoadCells } from '../../levels/LevelGrid.ts';
import { getRoadTiles } from '../TileSheets.ts';

export interface RoadViewOptions {
  worldWidth: number;
  worldHeight: number;
  roadCells?: readonly GridCell[];
  /** Of the plain squares that stand in until the road tiles are loaded. */
  fallbackColor?: number;
}

export interface RoadView {
  view: Container;
  /** One sprite a cell, for its owner to cull; none while plain squares stand in. */
  tiles: readonly Sprite[];
}

/** A level's roads, a tile for every cell of the level grid that they cross. */
export function createRoadView(options: RoadViewOptions): RoadView {
  const { worldWidth, worldHeight, roadCells, fallbackColor = GAME_COLORS.path } = options;
  const grid = createRoadGrid(worldWidth, worldHeight, roadCells);
  const view = new Container({ label: 'road-tile-grid', eventMode: 'none' });
  const sheet = getRoadTiles();
  if (!sheet) {
    view.addChild(drawPlainRoad(grid, fallbackColor));
    return { view, tiles: [] };
  }
  const layer = new Container({ label: 'road-tile-layer' });
  const tiles = sortRoadCells(grid.cells).map((cell) => {
    const tile = sheet.createTile(grid, cell, roadCellNeighbours(grid, cell.column, cell.row));
    tile.label = 'road-tile';
    return layer.addChild(tile);
  });
  view.addChild(layer);
  return { view, tiles };
}

function drawPlainRoad(grid: Readonly<RoadGrid>, color: number): Graphics {
  const road = new Graphics();
  for (const { column, row } of sortRoadCells(grid.cells)) {
    const { x, y, width, height } = roadCellRect(grid, column, row);
    road.rect(x, y, width, height);
  }
  return road.fill({ color, alpha: 0.76 });
}
