import type { ObstacleKind, ObstaclePlacement } from '../../levels/LevelDefinition.ts';
import type { DepthItem } from '../DepthSorter.ts';
import { getBiomeDecorTextures } from './BiomeDecorTextures.ts';
import { createRock, createTree } from './DecorSprites.ts';
import { createFenceObstacleView } from './FenceObstacleView.ts';
import { createThornyBushVisual } from './ThornyBush.ts';

type ObstacleBuilder = (obstacle: Readonly<ObstaclePlacement>, obstacles: readonly ObstaclePlacement[]) => DepthItem;

const BUILDERS: Readonly<Record<ObstacleKind, ObstacleBuilder>> = {
  tree: (tree) => createTree(tree, getBiomeDecorTextures()),
  bush: createThornyBushVisual,
  rock: createRock,
  fence: createFenceObstacleView,
};

/** `obstacles` are all obstacles of the level, because fences join those they touch. */
export function createObstacle(
  obstacle: Readonly<ObstaclePlacement>,
  obstacles: readonly ObstaclePlacement[],
): DepthItem {
  return BUILDERS[obstacle.kind](obstacle, obstacles);
}
