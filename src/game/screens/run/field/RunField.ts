import type { Container } from 'pixi.js';
import type { ObstaclePlacement } from '../../../levels/LevelDefinition.ts';
import { getBiomeDecorTextures } from '../../../world/decor/BiomeDecorTextures.ts';
import { createDecorSprite } from '../../../world/decor/DecorSprites.ts';
import type { EntranceView } from '../../../world/decor/EntranceView.ts';
import { createGateEntrance, placeEntranceAtGate } from '../../../world/decor/EntranceView.ts';
import { createForestBeyond } from '../../../world/decor/ForestBeyond.ts';
import { createObstacle } from '../../../world/decor/Obstacles.ts';
import { playThornyBushSpawn } from '../../../world/decor/ThornyBush.ts';
import { getSpriteCullBounds } from '../../../world/StaticCuller.ts';
import { FieldGround } from '../../../world/terrain/FieldGround.ts';
import type { RunCamera } from '../RunCamera.ts';
import type { RunContext } from '../RunContext.ts';
import { fieldBounds } from '../rules/RunViewports.ts';
import { createForestDecor } from './ForestDecor.ts';
import { ForestFloor } from './ForestFloor.ts';
import type { RunWeather } from './RunWeather.ts';
import type { WorldCulling } from './WorldCulling.ts';

interface RunFieldNeeds extends Pick<RunContext, 'options' | 'level' | 'facts' | 'layers'> {
  camera: RunCamera;
  culling: WorldCulling;
  weather: RunWeather;
}

/** Builds the field of a run: ground, roads, burrow, decor and obstacles. */
export class RunField {
  readonly mainEntrance: EntranceView;
  readonly mainRoad: Container;
  readonly forestFloor: ForestFloor;
  private readonly ground: FieldGround;

  constructor(private readonly needs: RunFieldNeeds) {
    const { level, facts, layers, culling, options } = needs;
    this.ground = new FieldGround(level, fieldBounds(facts.worldWidth, facts.worldHeight));
    for (const tile of this.ground.roadTiles) culling.registerStaticCullItem(tile, getSpriteCullBounds(tile));
    this.mainRoad = this.ground.road;
    const carried = options.introOptions?.carriedEntrance;
    this.mainEntrance = carried ? placeEntranceAtGate(carried, level.gate) : createGateEntrance(level.gate);
    layers.field.addChild(this.ground, this.mainEntrance);
    this.forestFloor = new ForestFloor(level, facts);
    this.addGardenDecor();
    for (const obstacle of level.obstacles) this.placeObstacle(obstacle);
  }

  /** Adds an obstacle that appears during the run. */
  addObstacleVisual(obstacle: Readonly<ObstaclePlacement>): void {
    const view = this.placeObstacle(obstacle);
    if (obstacle.kind === 'bush') playThornyBushSpawn(view);
  }

  /** Must run after the camera has moved. */
  update(dt: number): void {
    const { camera, culling, weather } = this.needs;
    this.ground.updateWaterWaves(dt, camera.viewport);
    this.ground.setWetness(weather.darkness);
    this.ground.updateViewport(culling.getScreenView());
  }

  private addGardenDecor(): void {
    const { level, layers, culling } = this.needs;
    const textures = getBiomeDecorTextures();
    for (const item of level.groundDecor ?? []) {
      const sprite = layers.decor.addChild(createDecorSprite(item, textures));
      culling.registerStaticCullItem(sprite, getSpriteCullBounds(sprite));
    }
    for (const item of createForestBeyond(level, textures)) culling.registerDepthItem(item);
    for (const item of createForestDecor(level.id, this.forestFloor, textures)) culling.registerDepthItem(item);
  }

  private placeObstacle(obstacle: Readonly<ObstaclePlacement>): Container {
    const item = createObstacle(obstacle, this.needs.level.obstacles);
    this.needs.culling.registerDepthItem(item);
    return item.view;
  }
}
