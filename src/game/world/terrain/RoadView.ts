/*
 * Turns a level's road cells into tile sprites, passing the sheet each cell's neighbours so that
 * adjoining tiles can connect. The sprites go into one layer and are also returned as a list.
 */
import type { Sprite } from 'pixi.js';
import { Container } from 'pixi.js';
import type { GridCell } from '../../levels/LevelDefinition.ts';
import { createRoadGrid, roadCellNeighbours, sortRoadCells } from '../../levels/LevelGrid.ts';
import { getRoadTiles } from '../TileSheets.ts';

export interface RoadViewOptions {
  worldWidth: number;
  worldHeight: number;
  roadCells?: readonly GridCell[];
}

export interface RoadView {
  view: Container;
  /** One sprite per cell, which the caller must cull. */
  tiles: readonly Sprite[];
}

export function createRoadVisual(options: RoadViewOptions): RoadView {
  const { worldWidth, worldHeight, roadCells } = options;
  const grid = createRoadGrid(worldWidth, worldHeight, roadCells);
  const view = new Container({ label: 'road-tile-grid', eventMode: 'none' });
  const sheet = getRoadTiles();
  const layer = new Container({ label: 'road-tile-layer' });
  const tiles = sortRoadCells(grid.cells).map((cell) => {
    const tile = sheet.createTile(grid, cell, roadCellNeighbours(grid, cell.column, cell.row));
    tile.label = 'road-tile';
    // `addChild` returns the sprite it was given, so `tiles` holds the displayed sprites
    // themselves, in drawing order, and hiding one there hides it on screen.
    return layer.addChild(tile);
  });
  view.addChild(layer);
  return { view, tiles };
}
