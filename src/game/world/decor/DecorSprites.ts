import type { Texture } from 'pixi.js';
import { Sprite } from 'pixi.js';
import type { Rect } from '../../core/Geometry.ts';
import { hashString32, hashToUnit } from '../../core/Hashing.ts';
import { clamp } from '../../core/Numbers.ts';
import type { GroundDecorItem, Lantern, ObstaclePlacement } from '../../levels/LevelDefinition.ts';
import type { BoundaryTree } from '../../levels/Strokes.ts';
import type { TreePlan } from '../../levels/TreePlan.ts';
import { planTree, TREE_CROWN } from '../../levels/TreePlan.ts';
import type { DepthItem } from '../DepthSorter.ts';
import { getSpriteCullBounds } from '../StaticCuller.ts';
import { getRockObstacleTexture } from '../spine/RockTexture.ts';
import type { BiomeDecorTextures } from './BiomeDecorTextures.ts';

/** Scale of the tree picture at size 1, and how far roots and shadow reach below the foot of the trunk. */
const TREE_PICTURE_SCALE = 0.42;
const TREE_ROOTS = 19;

/** Tints that vary the single tree picture. All are a deeper green than the trees that can be cut. */
const TREE_TINTS = [0xb0dab0, 0x9ccbac, 0xa4d4b4, 0x94c8b0, 0x86bda8];

const TREE_COVER = { halfWidth: 40, height: TREE_CROWN.height };

/**
 * Smallest whole tree at the upper edge of the field, where trees shrink so that the camera shows their crowns. Where
 * there is less room, a crown that reaches the ground replaces the tree.
 */
const LEAST_EDGE_TREE = 0.66;
const TREETOP = { scale: 0.46, roots: 6, height: 52, least: 0.7 };

const GROUND_DECOR_SCALE = 0.58;

/** Returns a sprite whose lower edge is centred on the given point. */
export function createStandingSprite(texture: Texture, label: string, x: number, y: number): Sprite {
  return new Sprite({ texture, label, x, y, anchor: { x: 0.5, y: 1 }, roundPixels: true });
}

export function createDecorSprite(item: Readonly<GroundDecorItem>, textures: BiomeDecorTextures): Sprite {
  const { kind, x, y, scale, rotation = 0 } = item;
  const sprite = createStandingSprite(textures[kind], `ground-decor-${kind}`, x, y);
  sprite.scale.set(scale * GROUND_DECOR_SCALE);
  sprite.rotation = rotation;
  sprite.alpha = 0.94;
  return sprite;
}

/** `gate` is set only for trees of a level's border, which must not hide the burrow. */
type Tree = Readonly<ObstaclePlacement & Pick<BoundaryTree, 'gate'>>;

export function createTree(tree: Tree, textures: BiomeDecorTextures): DepthItem {
  const plan = planTree(tree, tree.gate);
  const sizeWithRoom = plan.y / TREE_CROWN.height;
  const sprite =
    sizeWithRoom < LEAST_EDGE_TREE
      ? createTreetop(plan, textures)
      : createWholeTree({ ...plan, size: Math.min(plan.size, sizeWithRoom) }, textures);
  const seed = hashString32(tree.id);
  if (hashToUnit(seed, 0) < 0.5) sprite.scale.x *= -1;
  sprite.tint = TREE_TINTS[Math.floor(hashToUnit(seed, 1) * TREE_TINTS.length)] ?? 0xffffff;
  const cover = { halfWidth: TREE_COVER.halfWidth * plan.size, height: TREE_COVER.height * plan.size };
  return { ...standingItem(sprite), cover };
}

function createWholeTree({ x, y, size }: Readonly<TreePlan>, { tree2 }: BiomeDecorTextures): Sprite {
  const sprite = createStandingSprite(tree2, 'tree-obstacle', x, y + TREE_ROOTS * size);
  sprite.scale.set(size * TREE_PICTURE_SCALE);
  return sprite;
}

export function createTreetop({ x, y, size }: Readonly<TreePlan>, { treetop }: BiomeDecorTextures): Sprite {
  const sprite = createStandingSprite(treetop, 'tree-obstacle', x, y + TREETOP.roots);
  sprite.scale.set(TREETOP.scale * clamp(y / TREETOP.height, TREETOP.least, size));
  return sprite;
}

export function createRock({ x, y, width, height }: Readonly<Rect>): DepthItem {
  const texture = getRockObstacleTexture();
  const sprite = createStandingSprite(texture, 'rock-obstacle', x + width / 2, y + height);
  sprite.scale.set(width / texture.width);
  return standingItem(sprite);
}

export function createLanternPost({ x, y, scale }: Readonly<Lantern>, textures: BiomeDecorTextures): DepthItem {
  const sprite = createStandingSprite(textures.lantern3, 'lantern-decor', x, y);
  sprite.scale.set(scale);
  sprite.alpha = 0.96;
  // Without `roundPixels`, the lantern counts as a figure and keeps its colours at night (see `FigureMask`).
  sprite.roundPixels = false;
  return standingItem(sprite);
}

/** Only for sprites that never move again. */
export function standingItem(view: Sprite): DepthItem {
  return { view, getDepthY: () => view.y, cullBounds: getSpriteCullBounds(view), indexedCull: true };
}
