import type { Sprite } from 'pixi.js';
import { Container } from 'pixi.js';
import { DEFAULT_WORLD_HEIGHT, DEFAULT_WORLD_WIDTH } from '../../core/GameConstants.ts';
import type { Rect } from '../../core/Geometry.ts';
import type { LevelDefinition } from '../../levels/LevelDefinition.ts';
import type { WorldViewport } from '../WorldViewport.ts';
import { createGroundCover } from './GroundCover.ts';
import { createGroundRegionsVisual } from './GroundRegions.ts';
import type { GroundTileFill } from './GroundTileFill.ts';
import { createGroundTileFill } from './GroundTileFill.ts';
import type { GroundWaterHoles } from './GroundWaterHoles.ts';
import { createWaterLayer } from './GroundWaterHoles.ts';
import { createRoadVisual } from './RoadView.ts';

/** Everything that lies flat in a level, from bottom to top: ground, ponds, roads and beds. */
export class FieldGround extends Container {
  readonly road: Container;
  /** The caller must cull these sprites. */
  readonly roadTiles: readonly Sprite[];
  private readonly fill: GroundTileFill;
  private readonly water: GroundWaterHoles;
  private readonly puddles: Container;

  constructor(level: Readonly<LevelDefinition>, bounds: Readonly<Rect>) {
    super({ label: 'field-ground', eventMode: 'none' });
    const { worldWidth = DEFAULT_WORLD_WIDTH, worldHeight = DEFAULT_WORLD_HEIGHT } = level;
    const { groundColor, waterCells, roadCells, groundRegions } = level;
    const size = { worldWidth, worldHeight };
    const road = createRoadVisual({ ...size, roadCells });
    this.road = road.view;
    this.roadTiles = road.tiles;
    this.fill = createGroundTileFill({ ...size, bounds, groundColor });
    this.water = createWaterLayer({ ...size, waterCells });
    const { plants, puddles } = createGroundCover(level);
    this.puddles = puddles;
    this.setWetness(0);
    this.addChild(this.fill, this.water, this.road, plants, puddles, createGroundRegionsVisual(groundRegions));
  }

  updateViewport(view: Readonly<WorldViewport>): void {
    this.fill.updateViewport(view);
  }

  /** `wetness` runs from 0 to 1 and fades the puddles in. */
  setWetness(wetness: number): void {
    this.puddles.visible = wetness > 0;
    this.puddles.alpha = wetness;
  }

  updateWaterWaves(dt: number, view: Readonly<WorldViewport>): void {
    this.water.updateWaterWaves(dt, view);
  }
}
