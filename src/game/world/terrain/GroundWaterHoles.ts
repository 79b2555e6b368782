/*
 * Builds a level's water from its cells: a colour fill, moving waves, a frog, and land tiles that
 * draw the bank over the fill's edge. The constructor makes one grid for all of them and looks for
 * a frog cell first, because finding none means there is no water to draw. Afterwards
 * `updateWaterWaves` passes time and the view to the waves and culls the frog by the same margin.
 */
import type { Spine } from '@esotericsoftware/spine-pixi-v8';
import { Container, Graphics } from 'pixi.js';
import type { Point } from '../../core/Geometry.ts';
import type { GridCell } from '../../levels/LevelDefinition.ts';
import type { RoadGrid } from '../../levels/LevelGrid.ts';
import { createRoadGrid, ROAD_TILE_SIZE, roadCellRect, sortRoadCells } from '../../levels/LevelGrid.ts';
import { createWaterFrogSpine } from '../spine/SpineFactories.ts';
import { getGroundTiles } from '../TileSheets.ts';
import type { WorldViewport } from '../WorldViewport.ts';
import { isPointNearViewport } from '../WorldViewport.ts';
import { chooseWaterFrogCell, landNeighbours, waterEdgeCells } from './WaterWaveLayout.ts';
import { WATER_CULL_MARGIN, WaterWavesLayer } from './WaterWavesLayer.ts';

const WATER_FILL_COLOR = 0x1ca3ec;
/** How far the water extends under the surrounding land tiles, which draw the bank over it. */
const LIP_WIDTH = 32;

export interface WaterLayerOptions {
  worldWidth: number;
  worldHeight: number;
  waterCells?: readonly GridCell[];
  fillColor?: number;
}

/** A level's ponds: water, waves, one frog, and the bank around them. Empty for a level without water. */
export class GroundWaterHoles extends Container {
  private waves: WaterWavesLayer | null = null;
  private readonly frog: Spine | null = null;

  constructor({ worldWidth, worldHeight, waterCells, fillColor = WATER_FILL_COLOR }: WaterLayerOptions) {
    super({ label: 'ground-water-holes', eventMode: 'none' });
    const grid = createRoadGrid(worldWidth, worldHeight, waterCells);
    const frogCell = chooseWaterFrogCell(grid);
    // Each cell of the grid is a candidate, so null means an empty grid. Both fields then stay
    // null and updates do nothing.
    if (!frogCell) return;
    const waves = new WaterWavesLayer(grid);
    this.setWaterWavesLayer(waves);
    this.frog = placeWaterFrog(frogCell);
    // Children draw in this order, so the bank must come last to cover the overhanging fill.
    this.addChild(drawWaterFill(grid, fillColor), waves, this.frog, createBank(grid));
  }

  /** Sets the layer that `updateWaterWaves` moves. */
  setWaterWavesLayer(layer: WaterWavesLayer): void {
    this.waves = layer;
  }

  /** Also pauses the frog while it is out of view. */
  updateWaterWaves(dt: number, view?: Readonly<WorldViewport>): void {
    this.waves?.update(dt, view);
    if (!this.frog) return;
    this.frog.renderable = !view || isPointNearViewport(this.frog, view, WATER_CULL_MARGIN);
  }
}

export function createWaterLayer(options: WaterLayerOptions): GroundWaterHoles {
  return new GroundWaterHoles(options);
}

export function drawWaterFill(grid: Readonly<RoadGrid>, color: number): Graphics {
  const fill = new Graphics({ roundPixels: true });
  for (const { column, row } of sortRoadCells(grid.cells)) {
    const { x, y, width, height } = roadCellRect(grid, column, row);
    // Cells that touch overlap by 2 * 32 = 64 pixels, which stays invisible because they share one
    // opaque colour.
    fill.rect(x - LIP_WIDTH, y - LIP_WIDTH, width + 2 * LIP_WIDTH, height + 2 * LIP_WIDTH);
  }
  return fill.fill(color);
}

function createBank(grid: Readonly<RoadGrid>): Container {
  const tiles = getGroundTiles();
  const bank = new Container({ label: 'ground-water-edge-tiles' });
  for (const cell of waterEdgeCells(grid)) {
    // The tile lies on a land cell, so its surface continues towards land. Passing the water
    // neighbours would turn the bank inside out.
    bank.addChild(tiles.createTile(grid, cell, landNeighbours(grid, cell.column, cell.row)));
  }
  return bank;
}

export function placeWaterFrog(cell: Readonly<Point>): Spine {
  const frog = createWaterFrogSpine();
  frog.label = 'water-frog-spine';
  const { x, y, width, height } = frog.bounds;
  // Written as a negation so that NaN sizes fail too.
  if (!(width > 0 && height > 0)) throw new Error('Water frog Spine animation bounds are invalid.');
  if (Math.max(width, height) * frog.scale.x > ROAD_TILE_SIZE) {
    throw new Error('Water frog Spine animation bounds exceed the selected water cell.');
  }
  // Centres the picture, whose origin need not be its middle. With x = -10, width = 40 and scale
  // 0.5, the middle lies 5 pixels right of the origin, so the frog goes 5 pixels left of the given
  // point.
  frog.position.set(cell.x - (x + width / 2) * frog.scale.x, cell.y - (y + height / 2) * frog.scale.y);
  return frog;
}
