import type { Texture } from 'pixi.js';
import { Sprite } from 'pixi.js';
import type { Rect } from '../../core/Geometry.ts';
import { hashString32, hashToUnit } from '../../core/Hashing.ts';
import type { GroundDecorItem, Lantern, ObstaclePlacement } from '../../levels/LevelDefinition.ts';
import type { DepthItem } from '../DepthSorter.ts';
import { getSpriteCullBounds } from '../StaticCuller.ts';
import { getRockObstacleTexture } from '../spine/RockTexture.ts';
import type { BiomeDecorTextures } from './BiomeDecorTextures.ts';

/** The obstacle width at which the tree picture has its own size. */
const TREE_OBSTACLE_WIDTH = 106;
const TREE_SIZE = 1.06;
const TREE_PICTURE_SCALE = 0.42;
/** From the obstacle's middle down to the lower edge of the picture. */
const TREE_FOOT_OFFSET = 48;

/** One picture makes a whole forest. */
const TREE_TINTS = [0xffffff, 0xe2f0c8, 0xc4e0d0, 0xfff4c8];

const GROUND_DECOR_SCALE = 0.58;

/** A picture that stands on the point given, by the middle of its lower edge. */
export function createStandingSprite(texture: Texture, label: string, x: number, y: number): Sprite {
  return new Sprite({ texture, label, x, y, anchor: { x: 0.5, y: 1 } });
}

/** Flowers, grass, bushes and stones that a level lays on its ground. */
export function createDecorSprite(item: Readonly<GroundDecorItem>, textures: BiomeDecorTextures): Sprite {
  const { kind, x, y, scale, rotation = 0 } = item;
  const sprite = createStandingSprite(textures[kind], `ground-decor-${kind}`, x, y);
  sprite.scale.set(scale * GROUND_DECOR_SCALE);
  sprite.rotation = rotation;
  sprite.alpha = 0.94;
  return sprite;
}

export function createTree(tree: Readonly<ObstaclePlacement>, textures: BiomeDecorTextures): DepthItem {
  const { id, x, y, width, height } = tree;
  const size = (TREE_SIZE * width) / TREE_OBSTACLE_WIDTH;
  const footY = y + height / 2 + TREE_FOOT_OFFSET * size;
  const sprite = createStandingSprite(textures.tree2, 'tree-obstacle', x + width / 2, footY);
  const seed = hashString32(id);
  sprite.scale.set(size * TREE_PICTURE_SCALE * (hashToUnit(seed, 0) < 0.5 ? -1 : 1), size * TREE_PICTURE_SCALE);
  sprite.tint = TREE_TINTS[Math.floor(hashToUnit(seed, 1) * TREE_TINTS.length)] ?? 0xffffff;
  sprite.alpha = 0.98;
  return standingItem(sprite);
}

/** As wide as its obstacle. */
export function createRock({ x, y, width, height }: Readonly<Rect>): DepthItem {
  const texture = getRockObstacleTexture();
  const sprite = createStandingSprite(texture, 'rock-obstacle', x + width / 2, y + height);
  sprite.scale.set(width / texture.width);
  sprite.roundPixels = true;
  return standingItem(sprite);
}

export function createLanternPost({ x, y, scale }: Readonly<Lantern>, textures: BiomeDecorTextures): DepthItem {
  const sprite = createStandingSprite(textures.lantern3, 'lantern-decor', x, y);
  sprite.scale.set(scale);
  sprite.alpha = 0.96;
  return standingItem(sprite);
}

/** For sprites that never move again. */
export function standingItem(view: Sprite): DepthItem {
  return { view, getDepthY: () => view.y, cullBounds: getSpriteCullBounds(view), indexedCull: true };
}
