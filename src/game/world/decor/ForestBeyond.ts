import { Sprite } from 'pixi.js';
import { DEFAULT_WORLD_HEIGHT, DEFAULT_WORLD_WIDTH } from '../../core/GameConstants.ts';
import { hashString32, hashToUnit } from '../../core/Hashing.ts';
import { lerp } from '../../core/Numbers.ts';
import type { LevelDefinition } from '../../levels/LevelDefinition.ts';
import { createRoadGrid, isOnGridCell } from '../../levels/LevelGrid.ts';
import { boundaryTreesClearOfGate } from '../../levels/Strokes.ts';
import type { DepthItem } from '../DepthSorter.ts';
import type { BiomeDecorTextures } from './BiomeDecorTextures.ts';
import { createTreetop, standingItem } from './DecorSprites.ts';

/** Label of the pictures that form the canopy below the field. */
export const FOREST_CANOPY_LABEL = 'forest-canopy';

/** Dark crowns behind the first trees at the upper edge. */
const BACKDROP = { step: 46, y: [30, 38], size: [1.008, 1.232], tint: 0x6a9f89 } as const;
/** Forest below the field; two or three of its pictures fill the width of the screen. */
const CANOPY = { step: 204, scale: 0.5, above: 30, tint: 0xd0eac4 };
/** Maximum distance of a border tree for the forest to continue beyond the edge of the field. */
const TREE_REACH = { aside: 72, away: 120 };

/** Returns whether there is forest at this place on the field's upper or lower edge. */
type ForestTest = (x: number, edgeY: number) => boolean;

/**
 * Returns the forest outside the field, which the camera sees but the worker cannot reach: dark crowns above the upper
 * edge, and a canopy below the lower edge, under the buttons.
 */
export function createForestBeyond(level: Readonly<LevelDefinition>, textures: BiomeDecorTextures): DepthItem[] {
  const isForest = createForestTest(level);
  return [...createBackdrop(level, isForest, textures), ...createCanopy(level, isForest, textures)];
}

/** Roads interrupt the forest. */
function createForestTest(level: Readonly<LevelDefinition>): ForestTest {
  const { worldWidth = DEFAULT_WORLD_WIDTH, worldHeight = DEFAULT_WORLD_HEIGHT, roadCells } = level;
  const roads = createRoadGrid(worldWidth, worldHeight, roadCells);
  const trees = boundaryTreesClearOfGate(level);
  return (x, edgeY) =>
    !isOnGridCell(roads, x, edgeY === 0 ? 1 : edgeY - 1) &&
    trees.some(
      (tree) =>
        Math.abs(tree.x + tree.width / 2 - x) < TREE_REACH.aside &&
        Math.abs(tree.y + tree.height / 2 - edgeY) < TREE_REACH.away,
    );
}

function createBackdrop(
  level: Readonly<LevelDefinition>,
  isForest: ForestTest,
  textures: BiomeDecorTextures,
): DepthItem[] {
  const { id, worldWidth = DEFAULT_WORLD_WIDTH } = level;
  const items: DepthItem[] = [];
  for (let x = 0; x < worldWidth + BACKDROP.step; x += BACKDROP.step) {
    if (!isForest(x, 0)) continue;
    const seed = hashString32(`${id}-behind-${x}`);
    const sprite = createTreetop({ x, y: lerp(...BACKDROP.y, hashToUnit(seed, 1)), size: 1 }, textures);
    sprite.scale.set(sprite.scale.x * lerp(...BACKDROP.size, hashToUnit(seed, 0)));
    sprite.tint = BACKDROP.tint;
    items.push(standingItem(sprite));
  }
  return items;
}

function createCanopy(
  level: Readonly<LevelDefinition>,
  isForest: ForestTest,
  { canopy }: BiomeDecorTextures,
): DepthItem[] {
  const { id, worldWidth = DEFAULT_WORLD_WIDTH, worldHeight = DEFAULT_WORLD_HEIGHT } = level;
  const { tint } = CANOPY;
  const look = { texture: canopy, label: FOREST_CANOPY_LABEL, anchor: { x: 0.5, y: 0 }, roundPixels: true, tint };
  const items: DepthItem[] = [];
  for (let x = 0; x < worldWidth + CANOPY.step / 2; x += CANOPY.step) {
    if (!isForest(x, worldHeight)) continue;
    const sprite = new Sprite({ ...look, x, y: worldHeight - CANOPY.above, scale: CANOPY.scale });
    if (hashToUnit(hashString32(`${id}-canopy-${x}`), 0) < 0.5) sprite.scale.x *= -1;
    // Depth in front of all trees of the field.
    items.push({ ...standingItem(sprite), getDepthY: () => worldHeight + CANOPY.step });
  }
  return items;
}
