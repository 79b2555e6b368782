import type { Container } from 'pixi.js';
import { Graphics } from 'pixi.js';
import { GAME_COLORS } from '../../../core/GameConstants.ts';
import type { Rect } from '../../../core/Geometry.ts';
import type { GateRect, ObstaclePlacement } from '../../../levels/LevelDefinition.ts';
import { getBiomeDecorTextures } from '../../../world/decor/BiomeDecorTextures.ts';
import { createDecorSprite } from '../../../world/decor/DecorSprites.ts';
import type { EntranceView } from '../../../world/decor/EntranceView.ts';
import { createEntranceVisual, placeEntranceAtGate } from '../../../world/decor/EntranceView.ts';
import { createForestBeyond } from '../../../world/decor/ForestBeyond.ts';
import { createObstacle } from '../../../world/decor/Obstacles.ts';
import { startThornyBushSpawnAnimation } from '../../../world/decor/ThornyBush.ts';
import { getSpriteCullBounds } from '../../../world/StaticCuller.ts';
import { FieldGround } from '../../../world/terrain/FieldGround.ts';
import type { RunBasics } from '../RunBasics.ts';
import { fieldBounds } from '../rules/RunViewports.ts';
import { createForestDecor } from './ForestDecor.ts';
import { ForestFloor } from './ForestFloor.ts';
import type { RunWeather } from './RunWeather.ts';

interface RunFieldNeeds extends Pick<RunBasics, 'options' | 'level' | 'facts' | 'layers' | 'camera' | 'culling'> {
  weather: RunWeather;
}

/** Builds the field of a run: ground, roads, burrow, decor and obstacles. */
export class RunField {
  readonly mainEntrance: EntranceView;
  readonly mainRoad: Container;
  readonly forestFloor: ForestFloor;
  private readonly ground: FieldGround;
  /** Tints over the whole field. No level shows them. */
  private readonly fieldTint: Graphics;
  private readonly fieldPurpleTint: Graphics;

  constructor(private readonly needs: RunFieldNeeds) {
    const { level, facts, layers, culling, options } = needs;
    const bounds = fieldBounds(facts.worldWidth, facts.worldHeight);
    this.ground = new FieldGround(level, bounds);
    this.fieldTint = createTint(bounds, GAME_COLORS.warning);
    this.fieldPurpleTint = createTint(bounds, GAME_COLORS.guardian);
    for (const tile of this.ground.roadTiles) culling.registerStaticCullItem(tile, getSpriteCullBounds(tile));
    this.mainRoad = this.ground.road;
    const carried = options.introOptions?.carriedEntrance;
    this.mainEntrance = carried ? adoptCarriedEntrance(carried, level.gate) : createEntranceVisual(level.gate);
    layers.field.addChild(this.ground, this.mainEntrance, this.fieldTint, this.fieldPurpleTint);
    this.forestFloor = new ForestFloor(level, facts);
    this.addGardenDecor();
    for (const obstacle of level.obstacles) {
      // After the home screen's transition, hedges appear with the rest of the field.
      if (options.introOptions) this.placeObstacle(obstacle);
      else this.addObstacleVisual(obstacle);
    }
  }

  /** Adds an obstacle; hedges pop up. */
  addObstacleVisual(obstacle: Readonly<ObstaclePlacement>): void {
    const view = this.placeObstacle(obstacle);
    if (obstacle.kind === 'bush') startThornyBushSpawnAnimation(view);
  }

  /** Must run after the camera has moved. */
  update(dt: number): void {
    const { camera, culling, weather } = this.needs;
    this.ground.updateWaterWaves(dt, camera.viewport);
    this.ground.setWetness(weather.darkness);
    this.ground.updateViewport(culling.getScreenView());
    this.updateFieldTint();
  }

  updateFieldTint(): void {
    const { fieldTint, fieldPurpleTint } = this;
    fieldTint.alpha = 0;
    fieldTint.renderable = false;
    fieldPurpleTint.alpha = 0;
    fieldPurpleTint.renderable = false;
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

function createTint({ x, y, width, height }: Readonly<Rect>, color: number): Graphics {
  return new Graphics({ alpha: 0, renderable: false }).rect(x, y, width, height).fill(color);
}

/** Takes over the entrance that the home screen has already shown, as it must look in a run. */
function adoptCarriedEntrance(entrance: EntranceView, gate: Readonly<GateRect>): EntranceView {
  entrance.alpha = 1;
  entrance.visible = true;
  return placeEntranceAtGate(entrance, gate);
}
