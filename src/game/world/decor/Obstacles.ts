import type { ObstacleKind, ObstaclePlacement } from '../../levels/LevelDefinition.ts';
import type { DepthItem } from '../DepthSorter.ts';
import { getBiomeDecorTextures } from './BiomeDecorTextures.ts';
import { createRock, createTree } from './DecorSprites.ts';
import { createFenceObstacleView } from './FenceObstacleView.ts';
import { createThornyBush } from './ThornyBush.ts';

type ObstacleBuilder = (
  obstacle: Readonly<ObstaclePlacement>,
  obstacles: readonly ObstaclePlacement[],
) => DepthItem | null;

const BUILDERS: Readonly<Record<ObstacleKind, ObstacleBuilder>> = {
  tree: (tree) => {
    const textures = getBiomeDecorTextures();
    return textures && createTree(tree, textures);
  },
  bush: createThornyBush,
  rock: createRock,
  fence: createFenceObstacleView,
};

/** What stands where an obstacle blocks the way. Fences join others of the list. Null for trees without pictures. */
export function createObstacle(
  obstacle: Readonly<ObstaclePlacement>,
  obstacles: readonly ObstaclePlacement[],
): DepthItem | null {
  return BUILDERS[obstacle.kind](obstacle, obstacles);
}
