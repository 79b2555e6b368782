import type { Texture } from 'pixi.js';
import { Sprite } from 'pixi.js';
import type { Rect } from '../../core/Geometry.ts';
import { hashString32, hashToUnit } from '../../core/Hashing.ts';
import type { GroundDecorItem, Lantern, ObstaclePlacement } from '../../levels/LevelDefinition.ts';
import type { BoundaryTree } from '../../levels/Strokes.ts';
import { planTree } from '../../levels/TreePlan.ts';
import type { DepthItem } from '../DepthSorter.ts';
import { getSpriteCullBounds } from '../StaticCuller.ts';
import { getRockObstacleTexture } from '../spine/RockTexture.ts';
import type { BiomeDecorTextures } from './BiomeDecorTextures.ts';

/** The tree's picture at size 1, and how far its roots and shadow reach below the foot of its trunk. */
const TREE_PICTURE_SCALE = 0.42;
const TREE_ROOTS = 19;

/** One picture makes a whole forest, from fresh green to deep. */
const TREE_TINTS = [0xe6f2d8, 0xc2e6c0, 0xa4d4b4, 0xb4dcae, 0x94c8b0];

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

/** A level's border knows its gate. */
type Tree = Readonly<ObstaclePlacement & Pick<BoundaryTree, 'gate'>>;

export function createTree(tree: Tree, textures: BiomeDecorTextures): DepthItem {
  const { x, y, size } = planTree(tree, tree.gate);
  const sprite = createStandingSprite(textures.tree2, 'tree-obstacle', x, y + TREE_ROOTS * size);
  const seed = hashString32(tree.id);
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
