import { Container } from 'pixi.js';
import { DEFAULT_WORLD_HEIGHT, DEFAULT_WORLD_WIDTH, DESIGN_HEIGHT } from '../core/GameConstants.ts';
import type { LevelDefinition } from '../levels/LevelDefinition.ts';
import { boundaryTreesClearOfGate } from '../levels/Strokes.ts';
import type { CullViewport, DepthItem } from './DepthSorter.ts';
import { CULL_PADDINGS, DepthSorter } from './DepthSorter.ts';
import type { BiomeDecorTextures } from './decor/BiomeDecorTextures.ts';
import { getBiomeDecorTextures } from './decor/BiomeDecorTextures.ts';
import { createDecorSprite, createLanternPost } from './decor/DecorSprites.ts';
import { createGateEntrance } from './decor/EntranceView.ts';
import { createForestBeyond } from './decor/ForestBeyond.ts';
import { createLevelGrass, standingClump } from './decor/GrassClumpLook.ts';
import type { LanternLight } from './decor/LanternLight.ts';
import { createLanternLight } from './decor/LanternLight.ts';
import { createObstacle } from './decor/Obstacles.ts';
import { getSpriteCullBounds, StaticCuller } from './StaticCuller.ts';
import { FieldGround } from './terrain/FieldGround.ts';
import type { WorldViewport } from './WorldViewport.ts';

/** Ground beyond the world's edges, so that the camera never finds an end. */
const GROUND_MARGIN = DESIGN_HEIGHT;

/** A level's whole field as a run finds it, without anything that plays: no crops, no worker. */
export class LevelFieldView extends Container {
  /** The glow of the lanterns, to be drawn as light. Moves with the field. */
  readonly lights = new Container({ label: 'level-field-lights', isRenderGroup: true });
  private readonly ground: FieldGround;
  private readonly lanternLights: readonly LanternLight[];
  private readonly culler = new StaticCuller();
  private readonly sorter: DepthSorter;
  private readonly cullViewport: CullViewport = { ...CULL_PADDINGS, left: 0, right: 0, top: 0, bottom: 0 };

  constructor(level: LevelDefinition) {
    // As a group it moves under the camera without a look at each of its hundreds of parts.
    super({ label: 'level-field', eventMode: 'none', isRenderGroup: true });
    const { worldWidth = DEFAULT_WORLD_WIDTH, worldHeight = DEFAULT_WORLD_HEIGHT } = level;
    this.ground = new FieldGround(level, {
      x: -GROUND_MARGIN,
      y: -GROUND_MARGIN,
      width: worldWidth + 2 * GROUND_MARGIN,
      height: worldHeight + 2 * GROUND_MARGIN,
    });
    const decor = new Container({ label: 'level-field-decor' });
    const standing = new Container({ label: 'level-field-standing' });
    this.addChild(this.ground, createGateEntrance(level.gate), decor, standing);
    // Nobody walks here, so one layer holds all that stands.
    this.sorter = new DepthSorter(standing, standing);

    const textures = getBiomeDecorTextures();
    const decorSprites = textures ? (level.groundDecor ?? []).map((item) => createDecorSprite(item, textures)) : [];
    for (const sprite of decorSprites) decor.addChild(sprite);
    for (const sprite of [...this.ground.roadTiles, ...decorSprites])
      this.culler.add(sprite, getSpriteCullBounds(sprite));
    for (const item of standingItems(level, textures)) this.sorter.register(item, 0);

    this.lanternLights = (level.lanterns ?? []).map((lantern) => createLanternLight(lantern));
    for (const light of this.lanternLights) {
      this.lights.addChild(light);
      this.culler.add(light, light.getCullBounds());
    }
  }

  update(dt: number, view: Readonly<WorldViewport>): void {
    Object.assign(this.cullViewport, view);
    this.ground.updateViewport(view);
    this.ground.updateWaterWaves(dt, view);
    this.culler.update(this.cullViewport);
    this.sorter.update(0, this.cullViewport);
    for (const light of this.lanternLights) light.update(dt);
  }
}

function standingItems(level: LevelDefinition, textures: BiomeDecorTextures | null): DepthItem[] {
  const obstacles = level.obstacles.filter(({ awakeningTier = 0 }) => awakeningTier === 0);
  const items = [...boundaryTreesClearOfGate(level), ...obstacles].flatMap(
    (obstacle) => createObstacle(obstacle, level.obstacles) ?? [],
  );
  if (!textures) return items;
  const clumps = createLevelGrass(level, textures).map(standingClump);
  const beyond = createForestBeyond(level, textures);
  return [
    ...items,
    ...beyond,
    ...clumps,
    ...(level.lanterns ?? []).map((lantern) => createLanternPost(lantern, textures)),
  ];
}
